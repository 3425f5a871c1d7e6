#pragma once

#include <array>
#include <functional>

#include "engine/draw/label.h"
#include "game/ui/culling_layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A stage on the way up: its number, the player's stars, and the friends who got as far.
class InfiniteFlightButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  // The stage that was touched and the control event.
  using Callback = std::function<void(InfiniteFlightButtonUi* button, unsigned event)>;

  void SetInfiniteFlightButton(int stageNo);
  int GetStageNo() const { return stageNo_; }

  void SetVisibleCurrentMarkImage(bool visible) { currentMark_->SetVisible(visible); }
  void SetVisibleSelectMarkNode(bool visible) { selectMark_->SetVisible(visible); }
  void SetVisibleSpriteBG(bool visible) { connector_->SetVisible(visible); }

  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetParentScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector(engine::Object* sender, unsigned event);

  int stageNo_ = 0;
  Callback callback_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::BitmapLabel> number_;
  Ref<engine::Sprite> connector_, currentMark_;
  Ref<engine::Node> selectMark_;
  std::array<Ref<engine::Node>, 3> friendNodes_;
  std::array<Ref<engine::Sprite>, 3> friendPictures_;
};
