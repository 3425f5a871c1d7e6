#pragma once

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_ability_lines.h"
#include "game/screens/collection/magic_stone_list_ui.h"
#include "game/ui/base_ui.h"

// Here spirits get their magic stones. The player chooses a spirit, then one of the stones that fit it, and
// sees how the stone finds its way.
class MagicStoneEquipUi : public BaseUi {
 public:
  MagicStoneEquipUi() : BaseUi(UiId::kMagicStoneEquipUi) {}
  void Show() override;

 private:
  enum class EquipState { kSpiritSelect, kMagicStoneSelect, kEquipped };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  // -- What the page shows
  void TryShow(EquipState state);
  void ShowList();
  void ShowNoSpirit();
  void ShowSpirit(const CardData& card);
  void ShowMagicStone();

  // -- Touches
  void SpiritIconSelector(MiddleCardButtonUi* tile);
  void MagicStoneIconSelector(MagicStoneIconUi* icon);
  void SortingBtnSelector();
  void ExitBtnSelector();

  // -- Replies
  void OnEquipped();
  void OnDetached();
  void OnWishChanged();
  void ShowLeavingStone();

  // -- The way from one view to the next. Nothing can be chosen meanwhile.
  void SetAnimation(const char* name);
  void AnimationCompleteCb();
  void SetListsTouchEnabled(bool enabled);

  Ref<engine::Sprite> title_;
  Ref<CardBigButtonUi> spirit_;
  Ref<engine::ControlButton> spiritButton_;  // lies on the spirit and leads back to the others
  Ref<MagicStoneIconUi> stone_, leavingStone_;
  Ref<engine::Node> abilitiesNode_, nothing_;
  MagicStoneAbilityLines abilities_;
  Ref<engine::TextLabel> nothingLabel_;
  Ref<ZoomControlButtonUi> sorting_;
  Ref<engine::ScrollView> spiritView_, stoneView_;
  Ref<MagicStoneListUi> spirits_, stones_;

  EquipState state_ = EquipState::kSpiritSelect;
  CardListSortingType spiritOrder_ = CardListSortingType::kByProperty;
  MagicStoneListSortingType stoneOrder_ = MagicStoneListSortingType::kByGrade;
  int cardNo_ = -1;
  int touchedNo_ = 0;  // of the stone last touched
};
