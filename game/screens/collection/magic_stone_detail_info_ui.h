/*
 * Declares the state and parts of the page: kind_ and rank_ decide its contents, and the fixed
 * arrays set how many tabs, ability lines and rank buttons are looked up in the layout.
 */
#pragma once

#include <array>

#include "game/data/client_db.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/ui/base_ui.h"

// A page of the book of magic stones: what one kind can do at each rank. It lies on the book.
class MagicStoneDetailInfoUi : public BaseUi {
 public:
  MagicStoneDetailInfoUi() : BaseUi(UiId::kMagicStoneDetailInfoUi) {}

 private:
  // The values are indexes into tabs_, so they have to stay 0 and 1.
  enum MagicStoneAbilityTypeUi { kBasic = 0, kSpecial = 1 };
  struct Tab {
    // The file name without its ending; ShowAbilityDetailData adds .png or _disable.png.
    const char* picture;
    Ref<engine::ControlButton> button;
    Ref<engine::Node> page;
  };
  struct Ability {
    Ref<engine::Node> line;
    Ref<engine::TextLabel> description;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnShow(int kind);

  void ShowAbilityDetailData(MagicStoneAbilityTypeUi tab);

  // -- What the rank decides
  void TryShowMagicStoneInfo(MagicStoneRankType rank);
  void ShowMagicStoneInfo(MagicStoneRankType rank);
  void ShowAbilityData();
  void SetMagicStoneRankButtonState();
  int GetAbilityNo(MagicStoneAbilityTypeUi type, size_t place) const;
  void ShowAbility(const Ability& view, MagicStoneAbilityTypeUi type, int ability);
  DBAttribute ReadAbility(MagicStoneAbilityTypeUi type, int ability, const std::string& field) const;

  Ref<MagicStoneIconUi> icon_;
  Ref<engine::TextLabel> name_, power_, abilityCount_;
  std::array<Tab, 2> tabs_{Tab{"tab_basic_ability"}, Tab{"tab_special_ability"}};
  // The size also decides which fields are read: seven places mean basic_ability_1_no to
  // basic_ability_7_no.
  std::array<Ability, 7> basics_;
  std::array<Ability, 4> specials_;
  // Runs parallel to specials_: title i belongs to line i.
  std::array<Ref<engine::TextLabel>, 4> specialTitles_;
  std::array<Ref<engine::ControlButton>, 4> rankButtons_;

  // Stays 0 until OnShow accepts a first kind, which has to be positive.
  int kind_ = 0;
  MagicStoneRankType rank_ = MagicStoneRankType::kNone;
};
