/*
 * Keeps the set-up of a test battle and turns it into the data that a battle starts with. The
 * constructor lists what the client tables offer; Load and Apply then fill config_ and end in
 * Correct, which replaces values that those lists do not have. The presses step through the lists.
 * Skills and abilities are held as places in a list, so GetCard and GetAbility translate them to
 * table rows. StartBattle saves the choice, sets the global variables, hands over the result of
 * MakeInitData and changes the scene.
 */
#include "game/screens/battle_prep/battle_test_choices.h"

#include <algorithm>
#include <sstream>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/user_defaults.h"
#include "game/app/common_const.h"
#include "game/app/common_vars.h"
#include "game/app/game_option.h"
#include "game/app/scene_factory.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/battle/battle_const.h"
#include "game/battle/battle_context.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"

namespace {

// In the order of config_.overlays: one index serves both, so a change here needs its counterpart
// there.
constexpr CommonVars::BoolType kOverlays[] = {CommonVars::kShowCollisionAreas,
                                              CommonVars::kShowDamageStatistics, CommonVars::kShowEntityCount,
                                              CommonVars::kShowPhaseProgress};

std::vector<int> GetRowNumbers(const char* table) {
  std::vector<int> numbers;
  for (const DBRow& row : ClientDb::GetRows(table)) numbers.push_back(row.GetNo());
  return numbers;
}

bool Contains(const std::vector<int>& list, int value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

// The one behind `value`, or before it; from an end to the other one, and from outside to the first or last.
int GetNeighbour(const std::vector<int>& list, int value, int step) {
  // front() and back() below need at least one element.
  if (list.empty()) return 0;
  const auto count = static_cast<int>(list.size());
  const auto place = static_cast<int>(std::find(list.begin(), list.end(), value) - list.begin());
  // A value outside the list, such as a phase 0 without a row, leads to the first one going
  // forward and to the last one going back.
  if (place == count) return step > 0 ? list.front() : list.back();
  // Adding count keeps the sum from going negative: with 5 rows, place 0 and step -1 give (0 - 1 +
  // 5) % 5 = 4, the last one.
  return list[(place + step + count) % count];
}

// Rows with the same base_character_idx count as one pilot, and a weapon may come from any of
// them.
int GetPilot(int character) {
  return ClientDb::GetDBAttribute("character", character, "base_character_idx").ToInt();
}

// Places count from 0 but the ids from 1: card 12 at place 0 is magic_stone_12_special_ability_1.
std::string GetAbilityId(int card, int place) {
  return Util::FormatText("magic_stone_%d_special_ability_%d", {card, place + 1});
}

}  // namespace

BattleTestChoices::BattleTestChoices()
    : phases_(GetRowNumbers("phase")),
      characters_(GetRowNumbers("character")),
      combinations_(GetRowNumbers("card_combination")) {
  for (const DBRow& row : ClientDb::GetRows("card")) {
    const int no = row.GetNo();
    const std::string type = row["type"].ToString();
    // The order gives the skill's number. A type that names two elements puts its card in both
    // lists, while the friend's list takes cards of any type.
    constexpr const char* kElements[] = {"fire", "water", "light"};
    for (int element = 0; element < kFriend; ++element) {
      if (type.find(kElements[element]) != std::string::npos) cards_[element].push_back(no);
    }
    cards_[kFriend].push_back(no);
  }
  for (const DBRow& row : ClientDb::GetRows("magic_stone_total")) {
    const std::string group = row["special_ability_group"].ToString();
    // GetAbility looks abilities up by card number, which is read from behind the first
    // underscore: "x_12" gives 12.
    const size_t separator = group.find('_');
    if (separator == std::string::npos) continue;
    // Empty places are stored too, as 0. A multimap keeps equal keys in the order of insertion, so
    // the n-th entry of a card stays its n-th place.
    for (int place = 1; place <= 4; ++place) {
      const std::string field = "special_ability_" + Util::Int2Str(place) + "_no";
      abilities_.emplace(Util::Str2Int(group.substr(separator + 1)), row[field.c_str()].ToInt());
    }
  }
}

// -- What was chosen before

void BattleTestChoices::Load() {
  const std::string stored = engine::UserDefaults::Get().GetString(BattleTestConfig::kKey);
  if (stored.empty()) {
    config_ = BattleTestConfig();
    config_.skills[kFriend] = -1;
    config_.phase = 0;
    config_.levelUp = 10;
    config_.items = {};
    // Takes the overlays as they are now, because Correct writes config_.overlays back to
    // CommonVars and would otherwise change them.
    for (size_t i = 0; i < config_.overlays.size(); ++i) {
      config_.overlays[i] = CommonVars::GetBool(kOverlays[i]);
    }
  } else {
    config_.ReadFrom(stored);
  }
  Correct();
}

void BattleTestChoices::Save() const {
  std::string text;
  config_.WriteTo(text);
  engine::UserDefaults::Get().SetString(BattleTestConfig::kKey, text);
  engine::UserDefaults::Get().Flush();
}

void BattleTestChoices::Apply(const std::string& words) {
  std::istringstream stream(words);
  bool namesWeapon = false;
  for (std::string word; stream >> word;) {
    // Blanks separate the words, so a value cannot contain one. A word without "=" is a name with
    // an empty value.
    const size_t equals = word.find('=');
    const std::string name = word.substr(0, equals);
    const std::string value = equals == std::string::npos ? "" : word.substr(equals + 1);
    namesWeapon |= name == "basic_weapon_no";
    if (name == "seed") {
      // Kept outside config_, so Save does not store it.
      seed_ = Util::Str2Int(value);
    } else if (!config_.Set(name, value)) {
      engine::LogProblem("A test battle has no value %s", name.c_str());
    }
  }
  // Unless a weapon is named, the character's own one is taken, even if the words name no
  // character either; a weapon loaded before is dropped.
  if (!namesWeapon) config_.basicWeaponNo = config_.characterNo;
  Correct();
}

// Whatever the tables do not have gets its default.
void BattleTestChoices::Correct() {
  // The order matters: the weapon is measured against a character already checked, and an ability
  // against a card already checked.
  BattleTestConfig& c = config_;
  if (!Contains(characters_, c.characterNo)) c.characterNo = 1;
  if (GetPilot(c.basicWeaponNo) != GetPilot(c.characterNo)) c.basicWeaponNo = c.characterNo;
  if (!Contains(phases_, c.phase)) c.phase = 0;
  for (int skill = 0; skill < BattleTestConfig::kSkills; ++skill) {
    const auto count = static_cast<int>(cards_[skill].size());
    // Only the friend may be missing. With an empty card list an element still ends at place 0,
    // for which GetCard answers -1.
    const int lowest = skill == kFriend ? -1 : 0;
    if (c.skills[skill] < lowest || c.skills[skill] >= count) c.skills[skill] = lowest;
    if (GetAbility(skill) < 0) c.magicStoneAbilities[skill] = -1;
  }
  if (c.cardGrade < 1 || c.cardGrade > CommonConst::Get().maxCardGrade) c.cardGrade = 1;
  if (c.levelUp < 1 || c.levelUp > kHighestLevel) c.levelUp = 1;
  for (int& no : c.combinationNos) {
    if (!Contains(combinations_, no)) no = 0;
  }
  for (size_t i = 0; i < c.overlays.size(); ++i) CommonVars::SetBool(kOverlays[i], c.overlays[i]);
}

// -- Skills

int BattleTestChoices::GetCard(int skill) const {
  const int place = config_.skills[skill];
  return place < 0 || place >= static_cast<int>(cards_[skill].size()) ? -1 : cards_[skill][place];
}

int BattleTestChoices::GetAbility(int skill) const {
  const int card = GetCard(skill), place = config_.magicStoneAbilities[skill];
  // Without the comparison with count, std::next could run on into the abilities of another card.
  if (card < 0 || place < 0 || place >= static_cast<int>(abilities_.count(card))) return -1;
  if (std::next(abilities_.lower_bound(card), place)->second == 0) return -1;
  // The stored number only tells whether the place is filled; the row is found by the id made of
  // card and place.
  return ClientDb::ToNo("magic_stone_ability", GetAbilityId(card, place));
}

void BattleTestChoices::NextSkill(int skill) {
  // Ability places belong to a card, so the old one means nothing for the next card.
  config_.magicStoneAbilities[skill] = -1;
  const auto count = static_cast<int>(cards_[skill].size());
  int& place = config_.skills[skill];
  if (skill == kFriend) {
    // With 3 cards the places go -1, 0, 1, 2 and back to -1, no friend.
    place = place + 1 < count ? place + 1 : -1;
    return;
  }
  // Three different spirits; where no other one is left, the former stays.
  for (int tries = 0; tries < count; ++tries) {
    // After count steps the place is back where it began. With no cards the loop does not run, so
    // nothing is divided by zero.
    place = (place + 1) % count;
    if (!IsChosenElsewhere(skill)) return;
  }
}

// Compares card numbers instead of places, because one card can stand at different places in two
// lists. The friend is left out and may repeat a spirit.
bool BattleTestChoices::IsChosenElsewhere(int element) const {
  for (int other = 0; other < kFriend; ++other) {
    if (other != element && GetCard(other) == GetCard(element)) return true;
  }
  return false;
}

void BattleTestChoices::NextAbility(int skill) {
  // Steps from -1 to 0, 1 and on until GetAbility finds nothing there, then returns to none.
  ++config_.magicStoneAbilities[skill];
  if (GetAbility(skill) < 0) config_.magicStoneAbilities[skill] = -1;
}

void BattleTestChoices::ClearFriend() {
  config_.skills[kFriend] = config_.magicStoneAbilities[kFriend] = -1;
}

// -- The others

void BattleTestChoices::NextPhase() {
  config_.phase = GetNeighbour(phases_, config_.phase, 1);
}
void BattleTestChoices::PreviousPhase() {
  config_.phase = GetNeighbour(phases_, config_.phase, -1);
}
void BattleTestChoices::SetPhase(int phase) {
  if (phase == 0 || Contains(phases_, phase)) config_.phase = phase;
}

void BattleTestChoices::NextLevel() {
  // Goes to the next multiple of ten: 1 gives 10, 14 gives 20, 20 gives 30. From 150 it reaches
  // 160, over the limit, and starts again at 1.
  config_.levelUp += 10 - config_.levelUp % 10;
  if (config_.levelUp > kHighestLevel) config_.levelUp = 1;
}

void BattleTestChoices::NextGrade() {
  config_.cardGrade = config_.cardGrade < CommonConst::Get().maxCardGrade ? config_.cardGrade + 1 : 1;
}

void BattleTestChoices::SwitchItem(int item) {
  config_.items[item] = !config_.items[item];
}

void BattleTestChoices::NextCharacter() {
  config_.characterNo = config_.basicWeaponNo = GetNeighbour(characters_, config_.characterNo, 1);
}

// Only those of the same pilot.
void BattleTestChoices::NextWeapon() {
  // Stops at the character's own row at the latest, as long as characterNo is in the list.
  do {
    config_.basicWeaponNo = GetNeighbour(characters_, config_.basicWeaponNo, 1);
  } while (GetPilot(config_.basicWeaponNo) != GetPilot(config_.characterNo));
}

void BattleTestChoices::NextCombination(int slot) {
  int& no = config_.combinationNos[slot];
  const auto isTaken = [&](int candidate) {
    const auto& all = config_.combinationNos;
    for (int other = 0; other < static_cast<int>(all.size()); ++other) {
      if (other != slot && all[other] == candidate) return true;
    }
    return false;
  };
  // Searches behind the present one, or from the front if the slot is empty, and does not wrap
  // round: the end of the list empties the slot. With 1, 2, 3 in the table and 2 in another slot,
  // the presses give 1, 3, 0.
  const auto from = std::find(combinations_.begin(), combinations_.end(), no);
  const auto next = std::find_if_not(from == combinations_.end() ? combinations_.begin() : from + 1,
                                     combinations_.end(), isTaken);
  no = next == combinations_.end() ? 0 : *next;
}

void BattleTestChoices::SwitchOverlay(int overlay) {
  bool& isOn = config_.overlays[overlay];
  isOn = !isOn;
  CommonVars::SetBool(kOverlays[overlay], isOn);
}

// -- The battle

int BattleTestChoices::GetStage() const {
  for (const DBRow& row : ClientDb::GetRows("stage")) {
    if (row["start_phase"].ToInt() == config_.phase) return row.GetNo();
  }
  return 0;
}

BattleInitData BattleTestChoices::MakeInitData() const {
  BattleInitData data;
  data.phase_set_no = ClientDb::GetDBAttribute("phase", config_.phase, "phase_set").ToInt();
  data.start_phase = config_.phase;
  if (Util::GetBattlePlayType(config_.phase) == kPlayStageBattle) data.stage_no = GetStage();
  data.use_mana_enhancer = config_.items[0];
  data.use_unlimited_shield = config_.items[1];
  data.use_one_off_mana_recovery = config_.items[2];
  data.character_no = config_.characterNo;
  data.weapon_character_no = config_.basicWeaponNo;
  // Has no value unless Apply was given a seed.
  data.seed = seed_;
  for (int skill = 0; skill < BattleTestConfig::kSkills; ++skill) {
    BattleCardSkillData& card = data.card_skills[skill];
    if (GetCard(skill) >= 0) {
      card.card_no = GetCard(skill);
      card.grade = config_.cardGrade;
      card.level = config_.levelUp;
      // The first three skill numbers double as their types. The friend's is replaced below by the
      // element of his card, or by kNone if it is none of the three.
      card.skill_type = static_cast<BattleSkillType::Define>(skill);
      if (skill == kFriend) {
        const std::string element =
            ClientDb::GetDBAttribute("card", card.card_no, "today_card_type").ToString();
        card.skill_type = element == "fire"    ? BattleSkillType::kFriendFireCard
                          : element == "water" ? BattleSkillType::kFriendWaterCard
                          : element == "light" ? BattleSkillType::kFriendLightCard
                                               : BattleSkillType::kNone;
      }
    }
    // Has to follow the skill type, which the special ability copies. A skill without a card gets
    // its default stone as well.
    AddMagicStone(skill, card);
  }
  for (int no : config_.combinationNos) {
    if (no > 0) data.card_combination_nos.push_back(no);
  }
  return data;
}

// The default stone of the battle's constants, and the chosen special ability. The friend has three default
// stones, of which the last one counts.
void BattleTestChoices::AddMagicStone(int skill, BattleCardSkillData& card) const {
  const auto& stones = BattleConst::Get().use_magic_stone_data;
  const int lastDefault = skill == kFriend ? BattleSkillType::kFriendLightCard : skill;
  // An element goes round once. A stone found later overwrites the one before instead of adding to
  // it.
  for (int type = skill; type <= lastDefault; ++type) {
    const auto stone = stones.find(static_cast<BattleSkillType::Define>(type));
    if (stone == stones.end()) continue;
    card.magic_stone_rank = stone->second.grade;
    card.abilities = stone->second.abilities;
  }
  const int ability = GetAbility(skill);
  if (ability < 0) return;
  const auto read = [ability](const char* field) {
    return ClientDb::GetDBAttribute("magic_stone_ability", ability, field);
  };
  // The chosen ability joins the default ones, with the values of the two "max" fields, and the
  // rank becomes SS whatever the default was.
  card.magic_stone_rank = MagicStoneRankType::kSS;
  card.abilities.push_back({read("idx").ToInt(), read("type_sub_data_max_1").ToFloat(),
                            read("type_sub_data_max_2").ToFloat(), card.skill_type});
}

// The scene is replaced last, when the global variables and the battle's data are already in place
// for it.
void BattleTestChoices::StartBattle() const {
  Save();
  CommonVars::SetInt(CommonVars::kPlayType, Util::GetBattlePlayType(config_.phase));
  CommonVars::SetBool(CommonVars::kBossBattle, Util::IsRaidPhase(config_.phase));
  CommonVars::SetInt(CommonVars::kBossNumber, 0);
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToBattleTest);
  BattleContext::SetBattleInitData(MakeInitData());
  LobbyContext::GetGameOption().LoadGameOption();
  engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleLoadingScene().get());
}
