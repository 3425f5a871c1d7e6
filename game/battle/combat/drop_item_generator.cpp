/*
 * Decides what a source drops and spawns it. Init loads groups of weighted records;
 * ProcessDropItemGeneration draws from one of them, with weights corrected for the things in
 * sight, cool-downs and buffs. The record then leads to a fixed elemental, an item or a second
 * draw among the elementals in the battle rules. Cool-downs and the streak of normal elementals
 * carry over from drop to drop, so Update has to run them down and ForgetEarlierBattles has to
 * clear them.
 */
#include "game/battle/combat/drop_item_generator.h"

#include <algorithm>

#include "game/app/common_vars.h"
#include "game/app/util_file.h"
#include "game/app/util_text.h"
#include "game/battle/battle_const.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"

namespace {

constexpr float kItemCoolTime = 4, kExtraCoolTime = 8;

const BattleCardCombinationData* FindOnePlusOne() {
  const BattleCoordinator* battle = BattleCoordinator::Get();
  return battle ? battle->FindUniqueCardCombinationData(BattleCardCombinationData::kOnePlusOne) : nullptr;
}

// With the secret buff a factor grows up to its maximum while the play gauge empties.
float GetSecretBuff(float most, int power) {
  if (!CommonVars::GetBool(CommonVars::kSecretBuff)) return 0;
  return std::pow(1 - CommonVars::GetFloat(CommonVars::kPlayGauge), static_cast<float>(power)) * (most - 1);
}

}  // namespace

void BattleDropItemGenerator::Init() {
  constexpr const char* kTypes[] = {"elemental", "elemental_select_system",
                                    "elemental_select_system_normal_only", "item"};
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/drop_item_group_table.xml", document);
  for (const pugi::xml_node element : document.child("root").children("drop_item_gruop")) {
    // Elements with the same id fill one group, so loading the table twice would double its
    // records.
    Group& group = groups_[element.attribute("id").value()];
    for (const pugi::xml_node entry : element.children("drop_item")) {
      const auto type =
          std::find(std::begin(kTypes), std::end(kTypes), std::string(entry.attribute("type").value()));
      // The place in kTypes becomes the enum value, so both must keep the same order. A type not
      // found there gives 4, one past the last.
      group.push_back({static_cast<DropItemRecord::Type>(type - std::begin(kTypes)),
                       entry.attribute("probability").as_float(-1),
                       entry.attribute("drop_item_entity_template_id").value()});
    }
  }
}

void BattleDropItemGenerator::Update(float dt) {
  itemCoolTime_ = std::max(0.f, itemCoolTime_ - dt);
  exCoolTime_ = std::max(0.f, exCoolTime_ - dt);
}

void BattleDropItemGenerator::ForgetEarlierBattles() {
  itemCoolTime_ = exCoolTime_ = 0;
  normalStreak_ = 0;
}

// The fewer things are in sight, the more elementals come.
float BattleDropItemGenerator::ComputeElementalCorrectionMutliplier() const {
  const auto& rule = BattleConst::Get().elemental_drop_correction;
  const auto count =
      static_cast<float>(BattlePlayground::Get()->GetEntityList(BattleEntityData::kDropItem).size());
  const float sight = Ratio(count - rule.min_count, rule.max_count - rule.min_count, count > rule.min_count);
  const float scarcity = 1 - std::clamp(sight, 0.f, 1.f);
  // With counts from 10 to 30 and multipliers from 1 to 3, 15 things in sight leave a scarcity of
  // 0.75 and give 2.5. Below 10 it stays at 3, above 30 at 1.
  return rule.multiplier_min + (rule.multiplier_max - rule.multiplier_min) * scarcity;
}

float BattleDropItemGenerator::ComputeItemCorrectionMutliplier() const {
  // A factor of 0 takes items out of the draw; their share goes to nothing or to the other
  // records.
  if (itemCoolTime_ > 0) return 0;
  const BattleCardCombinationData* onePlusOne = FindOnePlusOne();
  const float base = onePlusOne ? Util::Str2Float(onePlusOne->values[0]) : 1;
  return base + GetSecretBuff(BattleConst::Get().secret_buff_item_mul, 2);
}

const BattleDropItemGenerator::DropItemRecord* BattleDropItemGenerator::Draw(const Group& group) const {
  // Computed once, so that the total and the walk below use the same weights.
  const float elementals = ComputeElementalCorrectionMutliplier(), items = ComputeItemCorrectionMutliplier();
  const auto weigh = [&](const DropItemRecord& record) {
    if (record.type == DropItemRecord::kUnknown) return 0.f;
    return record.probability * (record.type == DropItemRecord::kItem ? items : elementals);
  };
  // Weights of 0.2 and 0.3 leave an even chance of no drop. If they add up to 1.6, the draw is
  // stretched to 1.6 and something always falls.
  float total = 0;
  for (const DropItemRecord& record : group) total += weigh(record);

  // What is missing to 1 is the chance of nothing.
  const float drawn = Uniform() * std::max(total, 1.f);
  float sum = 0;
  for (const DropItemRecord& record : group) {
    sum += weigh(record);
    // The strict comparison keeps a leading record of weight 0 from winning when 0 is drawn.
    if (sum > drawn && record.type != DropItemRecord::kUnknown) return &record;
  }
  return nullptr;
}

void BattleDropItemGenerator::ProcessDropItemGeneration(BattleEntity* source, const std::string& groupId) {
  const auto group = groups_.find(groupId);
  const DropItemRecord* record = group == groups_.end() ? nullptr : Draw(group->second);
  if (!record) return;
  switch (record->type) {
    case DropItemRecord::kElemental: GenerateDropItem(source, record->templateId, 1); break;
    // For the two selected types the record's own template id is not used; SelectElemental
    // supplies it.
    case DropItemRecord::kSelectedElemental: GenerateDropItem(source, SelectElemental(false), 1); break;
    case DropItemRecord::kSelectedNormalElemental: GenerateDropItem(source, SelectElemental(true), 1); break;
    case DropItemRecord::kItem: GenerateItem(source, record->templateId); break;
    case DropItemRecord::kUnknown: break;
  }
}

// An emblem adds a second, different one.
void BattleDropItemGenerator::GenerateItem(BattleEntity* source, const std::string& templateId) {
  itemCoolTime_ = kItemCoolTime;
  GenerateDropItem(source, templateId, 1);
  if (!FindOnePlusOne()) return;
  std::vector<std::string> others = {"drop_item_magnet", "drop_item_power_up", "drop_item_shield",
                                     "drop_item_bomb"};
  // At least three names remain, so the pick below always has something to choose from.
  std::erase(others, templateId);
  // The lower speed scale throws the second item less high than the first, which starts from the
  // same place.
  GenerateDropItem(source, others[*PickIndex(static_cast<int>(others.size()))], 0.7f);
}

// Draws from the elementals in the battle rules and keeps the streak. The factor for extra ones
// grows with it: with a coefficient of 0.1 and no secret buff, four normal ones in a row give 5 *
// 0.1 = 0.5. It is 0 if only normal ones are wanted.
std::string BattleDropItemGenerator::SelectElemental(bool normalOnly) {
  using Elemental = BattleConst::Elemental;
  const BattleConst& rules = BattleConst::Get();
  const bool hasFriend = CommonVars::GetFloat(CommonVars::kFriendCardDamageRate) >= 1;
  // Every normal one in a row makes an extra one likelier.
  const float extra = normalOnly ? 0
                                 : static_cast<float>(normalStreak_ + 1) *
                                       rules.elemental_drop_correction.ex_prd_coeff *
                                       (1 + GetSecretBuff(rules.secret_buff_ex_mul, 3));
  BattleCoordinator::FriendElementalBonus bonus;
  if (const BattleCoordinator* battle = BattleCoordinator::Get()) bonus = battle->GetFriendElementalBonus();

  const auto weigh = [&](const Elemental& elemental) {
    const bool isExtra = elemental.type == Elemental::kEx || elemental.type == Elemental::kExFriend;
    const bool isFriends =
        elemental.type == Elemental::kNormalFriend || elemental.type == Elemental::kExFriend;
    // Extra ones are out during their cool-down, and those of a friend while the friend card's
    // damage rate is below 1.
    if ((isExtra && exCoolTime_ > 0) || (isFriends && !hasFriend)) return 0.f;
    const float more = !isFriends ? 0 : isExtra ? bonus.extra : bonus.normal;
    return (elemental.probability + more) * (isExtra ? extra : 1);
  };
  float total = 0;
  for (const Elemental& elemental : rules.elemental_list) total += weigh(elemental);

  // Unlike in Draw, nothing is left over for an empty result: the last sum reaches the total, so a
  // list with entries yields one.
  const float drawn = Uniform() * total;
  float sum = 0;
  for (const Elemental& elemental : rules.elemental_list) {
    sum += weigh(elemental);
    if (sum < drawn) continue;
    if (elemental.type == Elemental::kEx || elemental.type == Elemental::kExFriend) {
      // An extra one ends the streak and blocks further extra ones for 8 seconds.
      normalStreak_ = 0;
      exCoolTime_ = kExtraCoolTime;
    } else {
      ++normalStreak_;
    }
    return elemental.entity_template_id;
  }
  return "";
}

void BattleDropItemGenerator::GenerateDropItem(BattleEntity* source, const std::string& templateId,
                                               float speedScale) {
  BattleEntity* item = SpawnEntity({.templateId = templateId, .position = source->GetPosition()});
  // BattleDropItem answers this by working out its throw again; a scale of 1 is what it starts
  // with and needs no event.
  if (item && speedScale != 1) item->BroadCastEvent(SetDropSpeedScale{speedScale});
}
