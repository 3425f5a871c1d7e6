#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/screens/collection/card_face.h"
#include "game/ui/boxes/box_tiles.h"
#include "game/ui/widget_parts.h"
#include "game/ui/zoom_button.h"

// A ticket to a later point of a battle is sold only to who has been there: the point that the player still
// has to reach, or 0.
ScoreAchiveIdentifier GetMissingBattlePoint(int itemNo);

// A tile with an item and how many of it the player has, or with anything that was gained.
class ItemButtonUi : public engine::Layer, public BoundLayout, public ItemTile {
 public:
  // The owner's index, the item and the control event.
  using Callback = std::function<void(int index, int itemNo, unsigned event)>;

  // -- What it shows. Only the first is remembered.
  void SetItemData(int itemNo, int count);
  void SetItemData(int itemNo) override;
  void SetItemDataInAdviceGiftUi(int giftNo) override;
  void SetAssetData(const Asset& asset) override;
  int GetItemNo() const { return itemNo_; }

  void SetSelected(bool selected);
  void SetLock(bool locked) { lock_->SetVisible(locked); }
  void SetBuyTensMode(bool buyTens) { buyTens_->SetVisible(buyTens); }

  // -- Touch
  void SetMode(ButtonMode mode) override;
  void SetCallbackFunc(int index, Callback callback);
  void SetButtonTouchEnable(bool enabled);  // a disabled tile is grey

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SelfBtnSelector(engine::Object* sender, unsigned event);
  void ShowItemLook(const std::string& picture);

  Callback callback_;
  int index_ = -1;
  int itemNo_ = 0;
  bool selected_ = false;
  ButtonMode mode_ = ButtonMode::kNone;

  CardFace card_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> item_, lock_, buyTens_;
  Ref<engine::Node> selection_, cardMode_, itemMode_;
  Ref<engine::BitmapLabel> count_;
};
