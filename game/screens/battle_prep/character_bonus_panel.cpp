/*
 * Shows the gold and score bonus of a character in one of two forms. Mostly it is a plain percent
 * for each; for an unowned costume of a pilot whom the player has, it is a comparison of the best
 * bonus so far with the costume's own. Bind has to run first, then Init for the fixed captions,
 * and Show for each character after that.
 */
#include "game/screens/battle_prep/character_bonus_panel.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/character_costumes.h"

namespace {

void ShowPercent(const Ref<engine::TextLabel>& label, int percent) {
  label->SetCaption(Util::FormatText("+%d%%", {percent}));
}

}  // namespace

void CharacterBonusPanel::Bind(LayoutBinder& layout) {
  // Both bonuses use the same pattern of node names: "gold" binds "gold_bonus_label",
  // "label_lock_gold_bonus" and so on.
  const auto bind = [&layout](Bonus& bonus, const std::string& name) {
    layout.Bind(name + "_bonus_label", bonus.value);
    layout.Bind(name + "_bonus_desc_label", bonus.caption);
    layout.Bind("label_lock_" + name + "_bonus", bonus.current);
    layout.Bind("label_lock_" + name + "_bonus_title", bonus.currentCaption);
    layout.Bind("label_upgrade_" + name + "_bonus", bonus.upgraded);
  };
  bind(gold_, "gold");
  bind(score_, "score");
  layout.Bind("node_lock_bonus", comparison_);
  layout.Bind("node_not_change_bonus", noChange_);
  layout.Bind("label_not_change_bonus", noChangeLabel_);
  layout.Bind("node_upgrade_bonus", upgrade_);
}

void CharacterBonusPanel::Init() {
  for (const auto& label : {gold_.caption, gold_.currentCaption}) {
    label->SetCaption(ClientDb::GetCaption("character_property_gold"));
  }
  for (const auto& label : {score_.caption, score_.currentCaption}) {
    label->SetCaption(ClientDb::GetCaption("character_property_score"));
  }
  noChangeLabel_->SetCaption(ClientDb::GetCaption("not_change_character_bonus"));
}

void CharacterBonusPanel::Show(int character) {
  using Percent = UserCharacterWeaponInfo::Bonus;
  const bool isOwned = Me().IsOwnCharater(character);
  // False for a pilot's first costume: it is its own base character, so it can't be unowned while
  // the base is owned.
  const bool isNewCostume = !isOwned && Me().IsOwnCharater(GetBaseCharacter(character));
  const Percent best = LobbyContext::GetUserCharacerWeaponInfo().GetBestBonus(character);
  const Percent own{GetCharacterNumber(character, "gold_bonus"),
                    GetCharacterNumber(character, "score_bonus")};

  // An owned character shows the best bonus the player has for it, an unowned one the values from
  // its table row.
  ShowPercent(gold_.value, isOwned ? best.gold : own.gold);
  ShowPercent(score_.value, isOwned ? best.score : own.score);
  for (const auto& label : {gold_.value, gold_.caption, score_.value, score_.caption}) {
    label->SetVisible(!isNewCostume);
  }

  ShowPercent(gold_.current, best.gold);
  ShowPercent(gold_.upgraded, own.gold);
  ShowPercent(score_.current, best.score);
  ShowPercent(score_.upgraded, own.score);
  // Both values have to rise. With a best of 10 and 10, a costume of 15 and 10 still gets the note
  // that nothing changes.
  const bool isBetter = best.gold < own.gold && best.score < own.score;
  comparison_->SetVisible(isNewCostume);
  upgrade_->SetVisible(isBetter);
  noChange_->SetVisible(!isBetter);
}
