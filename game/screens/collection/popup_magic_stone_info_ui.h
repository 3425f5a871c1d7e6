#pragma once

#include <map>

#include "game/screens/collection/magic_stone_ability_lines.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// Everything about one magic stone, and the one thing that can be done with it where it was touched.
class PopupMagicStoneInfoUi : public BaseUi {
 public:
  PopupMagicStoneInfoUi() : BaseUi(UiId::kPopupMagicStoneInfoUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }

  // -- The stone, of the player or of somebody else
  void OnShowOwn(PopupMagicStoneInfoMode mode, int cardNo, int stoneNo);
  void OnShowOtherPlayers(PopupMagicStoneInfoMode mode, const std::string& userId, int cardNo, int stoneNo);
  bool IsOwn() const { return userId_.empty(); }
  const MagicStoneData* FindStone() const;
  void ShowStone(const MagicStoneData* stone);

  // -- The wish to keep it
  void ShowWish();
  void ShowWishButtons(bool isWished);
  void WishAddBtnSelector();
  void WishRemoveBtnSelector();
  void OnWishChanged();

  // -- What can be done with it
  void ShowAction(PopupMagicStoneInfoMode mode, const MagicStoneData* stone);
  void EquipBtnSelector();
  void ChangeBtnSelector() { AskOfWornStone(UiCommandType::kAskReplaceMagicStone); }
  void DivisionBtnSelector() { AskOfWornStone(UiCommandType::kAskDetachMagicStone); }
  void AskOfWornStone(UiCommandType question);
  void SellBtnSelector();
  void SelectionBtnSelector();

  void OnCardInfoShown();
  void OnCardInfoHidden();

  Ref<MagicStoneIconUi> icon_;
  Ref<engine::TextLabel> name_;
  MagicStoneAbilityLines abilities_;
  Ref<ZoomControlButtonUi> wishAdd_, wishRemove_, close_;
  std::map<PopupMagicStoneInfoMode, Ref<ZoomControlButtonUi>> actions_;
  Ref<engine::Node> price_;
  Ref<engine::BitmapLabel> priceCount_;

  std::string userId_;  // the owner; empty for the player himself
  int cardNo_ = -1;
  int stoneNo_ = 0;
};
