#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "engine/scene/layer.h"
#include "game/screens/collection/card_face.h"
#include "game/ui/boxes/box_tiles.h"
#include "game/ui/widget_parts.h"

// A tile with one thing that was or will be gained. It can lie face down and turn over.
class BattleResultRewardButtonUi : public engine::Layer, public BoundLayout, public RewardTile {
 public:
  // The tile that was touched and the control event. It may destroy the tile.
  using Callback = std::function<void(BattleResultRewardButtonUi* tile, unsigned event)>;

  void SetAssetData(const Asset& asset) override;
  // What a table offers: it names a magic stone by kind and rank, not by the number that the player's has.
  void SetOfferData(const Asset& asset);

  void SetBackGroundImageVisible(bool visible) { ground_->SetVisible(visible); }
  void SetVisibleNewMark(bool visible) { newMark_->SetVisible(visible); }
  void SetVisibleItemCount(bool visible) { count_->SetVisible(visible); }
  void SetVisibleItemCount2(bool visible) { secondCount_->SetVisible(visible); }
  void SetVisibleSpriteGet(bool visible) { received_->SetVisible(visible); }

  // -- Face down. The cover can be touched.
  void ShowBlindPatch();
  void HideBlindPatch() { cover_->SetVisible(false); }
  void PlayTurnOverAction(UiCommandType commandAtItsEnd);

  // -- Touch: off until it is wanted
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetButtonTouchEnable(bool enabled);
  void SetIndex(int index) { index_ = index; }  // the owner's own
  int GetIndex() const { return index_; }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SelfBtnSelector(engine::Object* sender, unsigned event);

  void ShowMode(const Ref<engine::Node>& mode);
  void ShowCard(const Asset& asset);
  void ShowMagicStone(int serverNo);
  void ShowItem(const Asset& asset);

  Callback callback_;
  int index_ = -1;
  CardFace card_;
  Ref<engine::ControlButton> button_;
  Ref<engine::Node> cardMode_, itemMode_, stoneMode_, newMark_;
  Ref<engine::Sprite> ground_, cover_, item_, stone_, received_;
  Ref<engine::BitmapLabel> count_, secondCount_;
};
