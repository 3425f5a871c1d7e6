/*
 * Sets up the player's side of a battle: card abilities first, then the player entity, its two
 * weapons and the entities for the card skills. The player has to exist before the rest, since
 * weapons and skills take it as their master. The coordinator is asked for emblems that upgrade a
 * card's skill, and with one the card gets two entities that share out a random range.
 */
#include <algorithm>

#include "game/app/common_const.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"

namespace {

std::string ReadCharacter(int no, const char* column) {
  return ClientDb::GetDBAttribute("character", no, column).ToString();
}

// The emblem that lets some elementals fire a card's skill one grade higher, and how often.
struct UpgradeEmblem {
  float probability;
};

// The entity that waits for the card's elementals and then fires its skill. With an emblem there are two, and
// the same random number decides for one of them.
void MakeCardSkill(const BattleInitData& data, const BattleCardSkillData& card, const UpgradeEmblem* emblem,
                   bool isUpgraded) {
  const int highest = CommonConst::Get().maxCardGrade;
  // The two reasons for a higher grade don't add up: grade 2 becomes 3 for an upgrade, for today's
  // card or for both, as long as the highest grade allows it.
  const int templateGrade = std::min(card.grade + (isUpgraded || card.is_today_card), highest);
  const std::string column = "template_id_grade_" + Util::Int2Str(templateGrade);
  SpawnEntity({.templateId = ClientDb::GetDBAttribute("card", card.card_no, column).ToString(),
               .master = BattlePlayground::Get()->GetPlayerEntity(),
               .listenToMaster = true,
               .skillType = card.skill_type,
               .beforeEntering = [&](BattleEntity* skill) {
                 // The callback captures the caller's locals by reference, so it has to run before
                 // SpawnEntity returns.
                 skill->SetProperty("card_no", card.card_no);
                 // The card's own grade, even where the template is one higher.
                 skill->SetProperty("card_grade", static_cast<int>(card.grade));
                 skill->SetPropertyInheritance("card_no", true);
                 skill->SetPropertyInheritance("card_grade", true);
                 if (!emblem) return;
                 // With a probability of 0.3 the upgraded entity takes 0 to 0.3 and the plain one
                 // 0.3 to 1. The sections meet without a gap, so one random number picks between
                 // them.
                 skill->SetProperty("random_section_top", isUpgraded ? emblem->probability : 1.f);
                 skill->SetProperty("random_section_bot", isUpgraded ? 0.f : emblem->probability);
                 if (!isUpgraded) return;
                 skill->SetProperty(
                     "skill_fixed_damage_multiplier",
                     Util::CalculateSkillFixedDamageMultiplier(
                         card.level, card.card_no, std::min(card.grade + 1, highest), card.magic_stone_rank,
                         data.weapon_character_no, card.bonus, card.count));
                 skill->SetPropertyInheritance("skill_fixed_damage_multiplier", true);
               }});
}

}  // namespace

void BattlePlayground::Prepare(const BattleInitData& data) {
  for (const BattleCardSkillData& card : data.card_skills) SetAbilityList(card);

  BattleEntity* player =
      SpawnEntity({.templateId = ReadCharacter(data.character_no, "player_entity_template_id")});
  if (!player) return;
  BattleCoordinator* coordinator = BattleCoordinator::Get();
  coordinator->UpdateDataCardCombinationAgent(player->GetAbilityComp());
  for (const char* weapon : {"basic_weapon_entity_template_id", "power_up_weapon_entity_template_id"}) {
    SpawnEntity({.templateId = ReadCharacter(data.weapon_character_no, weapon), .master = player});
  }

  // The order matters: an entry's index is the card slot that it upgrades, so slot 0 goes with
  // fire, 1 with water and 2 with light.
  constexpr BattleCardCombinationData::Type kUpgrades[] = {BattleCardCombinationData::kFireSkillGradeUp,
                                                           BattleCardCombinationData::kWaterSkillGradeUp,
                                                           BattleCardCombinationData::kLightSkillGradeUp};
  for (int slot = 0; slot < 3; ++slot) {
    const BattleCardSkillData& card = data.card_skills[slot];
    const auto* combination = coordinator->FindUniqueCardCombinationData(kUpgrades[slot]);
    if (combination) {
      // The emblem's value is a percentage: 25 becomes 0.25.
      const UpgradeEmblem emblem{Util::Str2Float(combination->values[0]) / 100};
      MakeCardSkill(data, card, &emblem, true);
      MakeCardSkill(data, card, &emblem, false);
    } else {
      MakeCardSkill(data, card, nullptr, false);
    }
  }
  // The fourth card may be missing, shown by a number below 1, and no emblem is looked up for it.
  // The list still needs four entries.
  if (data.card_skills[3].card_no >= 1) MakeCardSkill(data, data.card_skills[3], nullptr, false);
}
