#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// The icon of an emblem: bright once the player has earned it, with a lock while his rank is too low for it.
class SpiritCombinationIconButtonUi : public engine::Layer, public BoundLayout {
 public:
  static constexpr const char* kLayout = "Graphics/Lobby/UI/CCB/1_67/spirit_combination_icon_btn.ccbi";
  static constexpr engine::Size kSize{85, 85};
  // The icon that was touched and the control event.
  using Callback = std::function<void(SpiritCombinationIconButtonUi* icon, unsigned event)>;

  // With `animate` a lock breathes: it can be opened early.
  void SetCombinationId(int no, bool animate);
  void SetCombinationId(const std::string& id, bool animate);
  int GetCombinationNo() const { return no_; }
  bool IsLocked() const { return lock_->IsVisible(); }

  void SetActive(bool active);
  void SetLockMarkVisible(bool visible, bool animate);
  void SetSelected(bool selected) { selectedMark_->SetVisible(selected); }
  void SetUseMarkVisible(bool visible) { useMark_->SetVisible(visible); }
  void SetNewMarkVisible(bool visible) { newMark_->SetVisible(visible); }

  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) override;
  void SetScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }
  void SetParentScrollView(engine::ScrollView* view) { SetScrollView(view); }  // as the grids call it

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SpiritCombinationBtnSelector(engine::Object* sender, unsigned event);

  int no_ = 0;
  Callback callback_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> picture_, lock_, selectedMark_;
  Ref<engine::BitmapLabel> unlockRank_;
  Ref<engine::Node> useMark_, newMark_;
};
