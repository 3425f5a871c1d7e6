/*
 * Turns the player's choices into the record that a battle starts from, and changes to the loading
 * scene. The start is settled first, then pilot, cards, friend, items and emblems are added from
 * the player's data. Besides the record, the kind of battle and the place to return to are written
 * to the common variables. A normal entry and a pilot's trial build the record differently but end
 * in the same hand-over, which refuses a start that has no rows in the tables.
 */
#include "game/screens/battle_prep/battle_hand_over.h"

#include <algorithm>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "game/app/common_vars.h"
#include "game/app/scene_factory.h"
#include "game/app/util_convert.h"
#include "game/battle/battle_context.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_choice.h"

namespace {

enum class BattleEnterType { kReadyRoom = 1, kExperience = 2 };

constexpr int kTicketTrialCharacter = 3;  // the base character whose trial shows what a ticket does

int GetPhaseSet(int phase) {
  return ClientDb::GetDBAttribute("phase", phase, "phase_set").ToInt();
}

// What differs between the two episodes.
struct Episode {
  // Phases are counted from here: episode 2 has 1000, so its first phase is 1001.
  int before;             // the number before its first phase
  int insanePhase;        // where its insane league begins
  // The tickets use consecutive archives: in episode 2 the second ticket reads archive 11 + 1 =
  // 12.
  int firstScoreArchive;  // that of the first ticket
  BattlePlayType general, insane;
};
constexpr Episode kEpisode1 = {0, 2001, 1, kPlayNormalBattle1, kPlayNormalBattle1Insane};
constexpr Episode kEpisode2 = {1000, 3001, 11, kPlayNormalBattle2, kPlayNormalBattle2Insane};

// -- The way in

// A ticket leads to a later phase, with the score that the player once had there.
void UseTicket(BattleInitData& data, const Episode& episode, int ticketIdx) {
  constexpr struct {
    const char* id;
    int phase;
    // Points to the flag in the record that belongs to this ticket, so one loop serves all three.
    bool BattleInitData::*used;
  } kTickets[] = {{"free_ticket_1", 6, &BattleInitData::use_ticket_1},
                  {"free_ticket_2", 11, &BattleInitData::use_ticket_2},
                  {"free_ticket_3", 16, &BattleInitData::use_ticket_3}};
  const std::string id = ClientDb::ToId("item", ticketIdx);
  for (int i = 0; i < 3; ++i) {
    // An item that is none of the three matches nothing, and the start stays at the first phase.
    if (id != kTickets[i].id) continue;
    // With the second ticket episode 1 starts at 0 + 11 = 11 and episode 2 at 1000 + 11 = 1011.
    data.start_phase = episode.before + kTickets[i].phase;
    data.*kTickets[i].used = true;
    Me().FillScoreDataFromScoreArchive(episode.firstScoreArchive + i, data.carried_score);
  }
}

void StartEpisode(BattleInitData& data, const BattleChoice& choice, const Episode& episode,
                  bool freeTicketUse) {
  // The first phase is the default. The insane league replaces it, a ticket moves it, and a league
  // not chosen keeps it and leaves the play type as it was.
  data.start_phase = episode.before + 1;
  data.phase_set_no = GetPhaseSet(data.start_phase);
  data.free_ticket = freeTicketUse;
  if (choice.league_type == BattleLeague::kInsane) {
    data.start_phase = episode.insanePhase;
    // Looked up again because the start has moved. A ticket, by contrast, changes the phase but
    // keeps the set of the first one.
    data.phase_set_no = GetPhaseSet(data.start_phase);
    data.insane_start = true;
    CommonVars::SetInt(CommonVars::kPlayType, episode.insane);
  } else if (choice.league_type == BattleLeague::kGeneral) {
    UseTicket(data, episode, choice.ticket_idx);
    CommonVars::SetInt(CommonVars::kPlayType, episode.general);
  }
}

// A boss or today's battle: its row says where it begins.
void StartAtRow(BattleInitData& data, const char* table, int row, BattlePlayType type) {
  data.phase_set_no = ClientDb::GetDBAttribute(table, row, "phase_set").ToInt();
  data.start_phase = ClientDb::GetDBAttribute(table, row, "start_phase").ToInt();
  CommonVars::SetInt(CommonVars::kPlayType, type);
}

void StartStage(BattleInitData& data, int stage) {
  // A stage number other than 0 also keeps the random deck out, see UserCardSkillSetting.
  data.stage_no = stage;
  data.start_phase = ClientDb::GetDBAttribute("stage", stage, "start_phase").ToInt();
  // The stage's row names only the phase; the set comes from the row of that phase.
  data.phase_set_no = GetPhaseSet(data.start_phase);
  CommonVars::SetInt(CommonVars::kPlayType, kPlayStageBattle);
}

void SetStart(BattleInitData& data, const BattleChoice& choice, bool freeTicketUse) {
  if (choice.battle_mode == BattleMode::kBoss) {
    // The choice holds the server's number of the boss, which is first turned into the row of
    // table "boss".
    StartAtRow(data, "boss", Me().GetBossBattleData(choice.boss_no).idx, kPlayBossBattle);
  } else if (choice.IsTodayBattle()) {
    StartAtRow(data, "today_battle", choice.today_battle_idx, kPlayTodayBattle);
  } else if (choice.IsStage()) {
    StartStage(data, choice.selected_stage_no);
  } else if (choice.IsEpisode(NormalBattleType::kEpisode1)) {
    StartEpisode(data, choice, kEpisode1, freeTicketUse);
  } else if (choice.IsEpisode(NormalBattleType::kEpisode2)) {
    StartEpisode(data, choice, kEpisode2, freeTicketUse);
  }
}

void SetCharacter(BattleInitData& data) {
  data.character_no = Me().GetSelectedCharacterIndex();
  const auto weapon = LobbyContext::GetUserCharacerWeaponInfo().GetWeaponType(data.character_no);
  const int base = ClientDb::GetDBAttribute("character", data.character_no, "base_character_idx").ToInt();
  // Without a weapon the pilot stands for himself. With one, the row is searched that has the same
  // base character and this weapon type.
  data.weapon_character_no =
      weapon == CharacterWeaponType::kNone
          ? data.character_no
          : ClientDb::GetNo("character", "weapon_type", UserCharacterWeaponInfo::GetWeaponTypeName(weapon),
                            "base_character_idx", base);
}

// -- The cards

// Of the magic stone in a card. One without a stone has three empty places.
void AddAbilities(BattleCardSkillData& skill, const MagicStoneData* stone) {
  if (!stone) {
    // Three entries that carry nothing but the skill type of the card.
    skill.abilities.assign(3, {.skill_type = skill.skill_type});
    return;
  }
  skill.magic_stone_rank = stone->grade;
  // The rank is already set at this point; a stone without a type adds no abilities.
  if (stone->type == CardType::kNone) return;
  for (const MagicStoneOptionData& option : stone->options) {
    // Unused options are left out, so a card with a stone can have fewer than three abilities.
    if (option.ability == 0) continue;
    const int no = ClientDb::GetDBAttribute("magic_stone_ability", option.ability, "idx").ToInt();
    skill.abilities.push_back({no, option.value1, option.value2, skill.skill_type});
  }
}

void SetCard(BattleCardSkillData& skill, const UserData& owner, const CardData& card, CardGrade grade) {
  AddAbilities(skill, owner.GetMagicStoneData(card.magicStoneNo));
  skill.card_no = card.cardNo;
  skill.grade = grade;
  skill.count = card.GetCardCount(grade);
  skill.level = Util::ToCardLevel(card.exp);
}

void SetSystemFriendCard(BattleCardSkillData& skill) {
  // A reference into the lobby context, not a copy. The values must be read before the reset at
  // the end, which would otherwise wipe them.
  SystemFriendCard& card = LobbyContext::GetSystemFriendCard();
  AddAbilities(skill, nullptr);
  skill.card_no = card.cardNo;
  skill.grade = card.cardGrade;
  skill.count = 1;
  skill.level = card.cardLevel;
  card.lastHireTime = LobbyContext::GetCurTime();
  card.ResetSystemFriendCardData();  // who hires him again gets another one
}

void SetHiredCard(BattleInitData& data, const std::string& friendId) {
  if (friendId.empty()) return;
  // The friend's card follows tomorrow's element, not the slots of the player's deck.
  const CardType element = LobbyContext::GetTomorrowCardType();
  // Places 0 to 2 belong to the player's deck, place 3 to the friend.
  BattleCardSkillData& skill = data.card_skills[3];
  // Must be set before the card is filled in, because the abilities copy the skill type.
  skill.skill_type = element == CardType::kFire    ? BattleSkillType::kFriendFireCard
                     : element == CardType::kWater ? BattleSkillType::kFriendWaterCard
                                                   : BattleSkillType::kFriendLightCard;
  data.friend_is_system_friend = LobbyContext::IsSystemFriend(friendId);
  if (data.friend_is_system_friend) return SetSystemFriendCard(skill);
  const UserData& owner = *LobbyContext::GetUserData(friendId);
  // A friend without a card of this element leaves the place with its skill type and no card.
  if (const CardData* card = owner.GetCardDataFromDeck(element)) {
    SetCard(skill, owner, *card, owner.GetCardGradeFromDeck(element));
  }
}

// The player's deck, or one drawn at random from the pools that he chose.
void UserCardSkillSetting(BattleInitData& data, BattleEnterType type) {
  UserData& me = Me();
  // The random deck is for the ready room only, and not for stages. It relies on stage_no, so the
  // start must have been set before.
  const bool isRandom = me.GetUseRandomCard() && type == BattleEnterType::kReadyRoom && data.stage_no == 0;
  CardSlotData drawn;
  CardCombinationEffectData effect = me.GetCardCombinationEffectData();
  if (isRandom) {
    me.GetRandomCardSet(drawn);
    me.GetCardCombinationEffectDataByCardSlotDat(effect, drawn);
    // The effect of the drawn cards is stored with the player too, in place of the deck's effect
    // used here otherwise.
    me.SetRandomCardCombinationEffectData(effect);
  }
  for (int slot = 0; slot < 3; ++slot) {
    const CardType element = kDeckElements[slot];
    BattleCardSkillData& skill = data.card_skills[slot];
    // A drawn card is found by its number, a deck card by its element. In both cases the slot
    // decides the place in the record.
    const CardData* card = isRandom ? me.FindCardData(drawn.cardNos[slot]) : me.GetCardDataFromDeck(element);
    if (card) {
      SetCard(skill, me, *card, isRandom ? drawn.grades[slot] : me.GetCardGradeFromDeck(element));
      skill.is_today_card = LobbyContext::IsTodayCard(card->id);
    }
    // The abilities keep the slot that a new record has; the battle sorts them by their card's.
    skill.skill_type = static_cast<BattleSkillType::Define>(slot);
    // Added even where the slot has no card.
    skill.bonus += effect.attackPoints[slot];
  }
}

// -- What comes along

void SetItems(BattleInitData& data) {
  std::vector<int> used;
  Me().GetUsedItemList(used);
  // They are numbered as in table "item".
  const auto isUsed = [&](int item) { return std::find(used.begin(), used.end(), item) != used.end(); };
  data.use_mana_enhancer = isUsed(3);
  data.use_unlimited_shield = isUsed(4);
  data.use_one_off_mana_recovery = isUsed(5);
}

void UserEmblemSetting(BattleInitData& data) {
  for (const auto& [no, slot] : Me().GetSpiritCombinationSlotDataList()) {
    // A slot counts only if it is unlocked and filled; a combination number of 0 means empty.
    if (slot.unlocked && slot.combinationNo > 0) data.card_combination_nos.push_back(slot.combinationNo);
  }
}

void SetReturn(BattleReturn target, int bossNo, bool isBoss) {
  CommonVars::SetBool(CommonVars::kBossBattle, isBoss);
  CommonVars::SetInt(CommonVars::kBossNumber, bossNo);
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, target);
}

// Without these rows there would be nothing to fight, and no way out. Phase 0 is a new player's first flight,
// to which nobody comes from here.
bool HasRows(const BattleInitData& data) {
  return data.start_phase != 0 && ClientDb::VerifyNo("phase_set", data.phase_set_no) &&
         ClientDb::VerifyNo("phase", data.start_phase);
}

// A refused start is logged and the player stays in the present scene, though the common variables
// have been written by then. Otherwise the record is stored before the scene is replaced, so it is
// in place when the loading scene is created.
void HandOver(const BattleInitData& data) {
  if (!HasRows(data)) {
    engine::LogProblem("There is no battle at phase %d of phase set %d", data.start_phase, data.phase_set_no);
    return;
  }
  BattleContext::SetBattleInitData(data);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleLoadingScene().get());
}

}  // namespace

BattleInitData PrepareGame(const BattleChoice& choice, bool freeTicketUse) {
  BattleInitData data;
  // Has to come first: the cards below depend on the stage number that it sets.
  SetStart(data, choice, freeTicketUse);
  SetCharacter(data);
  UserCardSkillSetting(data, BattleEnterType::kReadyRoom);
  SetHiredCard(data, choice.hire_friend_user_id);
  // Items count in episodes only. A boss or a dungeon leaves their flags as a new record has them.
  if (choice.battle_mode == BattleMode::kNormal) SetItems(data);
  UserEmblemSetting(data);
  SetReturn(kReturnToLobby, choice.boss_no, choice.battle_mode == BattleMode::kBoss);
  return data;
}

// A trial starts at phase 1 of set 1 with the player's own deck, never a random one, and without
// friend or items. The pilot is the one on trial, not the one selected, and his weapon is not
// looked up.
BattleInitData PrepareExperienceGame(int characterIndex) {
  BattleInitData data;
  data.phase_set_no = data.start_phase = 1;
  data.character_no = data.weapon_character_no = characterIndex;
  UserCardSkillSetting(data, BattleEnterType::kExperience);
  if (ClientDb::GetDBAttribute("character", characterIndex, "base_character_idx").ToInt() ==
      kTicketTrialCharacter) {
    // Moves the start of this trial from phase 1 to phase 6 and loads score archive 1, as the
    // first ticket does in episode 1.
    UseTicket(data, kEpisode1, ClientDb::ToNo("item", "free_ticket_1"));
    data.free_ticket = true;
  }
  UserEmblemSetting(data);
  // Leads back to the choice of pilots, and clears the boss that an earlier battle may have left
  // in the common variables.
  SetReturn(kReturnToCharacterSelect, 0, false);
  CommonVars::SetInt(CommonVars::kPlayType, kPlayNormalBattle1);
  return data;
}

void EnterGame(const BattleChoice& choice, bool freeTicketUse) {
  HandOver(PrepareGame(choice, freeTicketUse));
}

void EnterExperienceGame(int characterIndex) {
  HandOver(PrepareExperienceGame(characterIndex));
}
