#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "game/data/game_types.h"
#include "game/ui/culling_layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/widget_parts.h"
#include "game/ui/zoom_button.h"

// One magic stone, an empty place for one, or the choice of no stone.
class MagicStoneIconUi : public UiCullingLayer, public BoundLayout {
 public:
  static constexpr const char* kLayout = "Graphics/Lobby/UI/CCB/1_5/magic_stone_icon.ccbi";
  static constexpr engine::Size kSize{114, 114};
  // The icon that was touched and the control event.
  using Callback = std::function<void(MagicStoneIconUi* icon, unsigned event)>;

  // -- What it is. An icon from the pool begins with SetEmptyIcon; its callback is always set anew.
  void SetEmptyIcon();   // an empty place that can't be touched
  void SetExceptIcon();  // the choice of no stone
  void SetBlankMode();   // nothing at all
  void SetQuestionImgVisible(bool visible);
  void SetMagicStoneImage(int idx, MagicStoneRankType rank);
  void SetMagicStoneImage(int serverNo);  // the player's stone, or an empty place without one
  void SetOwnMagicStone(int serverNo);    // the same with its marks, on a clean icon
  void SetMagicStoneEmptyImage();
  void SetLabelName();
  int GetMagicStoneServerNo() const { return serverNo_; }
  int GetMagicStoneIdx() const { return idx_; }
  MagicStoneRankType GetMagicStoneRank() const { return rank_; }
  bool IsExceptIcon() const { return isExcept_; }

  // -- Its parts
  void SetWishVisible(bool visible) { wish_->SetVisible(visible); }
  void SetEquipMarkVisible(bool visible) { equipMark_->SetVisible(visible); }
  void SetCheckVisible(bool visible) { check_->SetVisible(visible); }
  bool GetCheckVisible() const { return check_->IsVisible(); }
  void SetSelectLineVisible(bool visible) { selectLine_->SetVisible(visible); }
  void SetSelectMarkVisible(bool visible) { selectMark_->SetVisible(visible); }
  void SetMagicStoneImageVisible(bool visible) { stone_->SetVisible(visible); }
  void SetSellEffectVisible(bool visible) { sellEffect_->SetVisible(visible); }
  void SetSlotImageVisible(bool visible) { slot_->SetVisible(visible); }
  void SetLabelNameVisible(bool visible) { name_->SetVisible(visible); }
  void SetColor(engine::Color color) override;  // all but the name and the equip mark

  // -- Touch
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) override;
  void SetParentScrollView(engine::ScrollView* view);

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector(engine::Object* sender, unsigned event);

  Callback callback_;
  int serverNo_ = 0;  // the server's number of the player's stone
  int idx_ = 0;       // the stone's kind
  MagicStoneRankType rank_ = MagicStoneRankType::kNone;
  bool isExcept_ = false;

  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> slot_, stone_, wish_, check_, selectLine_;
  Ref<engine::Node> equipMark_, selectMark_, questionMark_, sellEffect_;
  Ref<engine::TextLabel> name_;
};
