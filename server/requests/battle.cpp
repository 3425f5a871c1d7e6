// A battle from its start to its pay.

#include <algorithm>
#include <map>
#include <string>

#include "game/app/common_vars.h"
#include "server/catalogue.h"
#include "server/rules/battle_bonus.h"
#include "server/rules/bosses.h"
#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/items.h"
#include "server/rules/leagues.h"
#include "server/rules/new_day.h"
#include "server/rules/new_player.h"
#include "server/rules/quests.h"
#include "server/rules/rewards.h"
#include "server/rules/week_report.h"
#include "server/rules/wings.h"

namespace loopback {
namespace {

// Notes of a player: what the open battle is about (a boss, a stage, a row of "today_battle"), and the boss's
// row in the game's table
constexpr char kPlayData[] = "play_data";
constexpr char kBossKind[] = "boss_kind";

// Enough for a synthesis every second day
constexpr int kDungeonRune = 2, kRunesOfToday = 5;

// What the client reports of a battle: three parts of the score, then how many phases ended with
// each grade.
struct Score {
  int basic = 0, groupKill = 0, grade = 0, r = 0, ss = 0, s = 0, a = 0, b = 0;
  int Points() const { return basic + groupKill + grade; }
  int Phases() const { return r + ss + s + a + b; }
};

Score ReadScore(const Call& call, const std::string& name) {
  std::vector<int> counters = call.Ints(name);
  // A short or missing list is filled up with zeros and a longer one is cut, so the eight reads
  // below stay in range.
  counters.resize(8);
  // The limit also keeps the sums within an int: three parts reach at most 300,000,000 and five
  // grades 500,000,000.
  for (int& counter : counters) counter = std::clamp(counter, 0, 100'000'000);
  return {counters[0], counters[1], counters[2], counters[3],
          counters[4], counters[5], counters[6], counters[7]};
}

// The first match wins, so a request with both stage_idx and boss_no is a stage battle. The insane
// flag counts only together with normal_battle_type 1 or 2, and a request that names nothing is a
// normal battle of type 1.
BattlePlayType TypeOf(const Call& call) {
  if (call.Int("stage_idx") > 0) return kPlayStageBattle;
  if (call.Int("today_battle_idx") > 0) return kPlayTodayBattle;
  bool isInsane = call.Int("insane_league_battle") == 1;
  if (call.Int("normal_battle_type") == 2) return isInsane ? kPlayNormalBattle2Insane : kPlayNormalBattle2;
  if (call.Int("normal_battle_type") == 1) return isInsane ? kPlayNormalBattle1Insane : kPlayNormalBattle1;
  return call.Int("boss_no") > 0 ? kPlayBossBattle : kPlayNormalBattle1;
}

// A later start phase costs a ticket, or its price.
bool UseTicket(Call& call, int ticketNo) {
  PlayerRow ticket = call.Me().FindWhere("tbl_item", "idx", ticketNo);
  bool isFree = ticket.Int("cnt") > 0;
  if (isFree) {
    ticket.Add("cnt", -1);
  } else if (!Pay(call, PriceOfItem(call.game.content.Get("item").Find(ticketNo)))) {
    return false;
  }
  call.Reply("free_ticket", isFree);
  return true;
}

// Battle items that the player owns come along by themselves.
void UseBattleItems(Call& call) {
  for (const char* id : {"mana_enhancer", "unlimited_shield", "one_off_mama_recovery"}) {
    // The string_view picks the lookup by text id instead of by number. An id without a number
    // above 0 is passed over.
    int no = call.game.content.Get("item").Find(std::string_view(id)).No();
    if (no > 0) call.Me().FindWhere("tbl_item", "idx", no).Add("cnt", -1);
  }
}

void HireFriend(Call& call, const std::string& friendId) {
  int now = call.game.clock.Now();
  // The bond is looked for among the game's friends first, then among the Kakao friends. A
  // stranger gets a new Kakao row, so that the waiting time has a place to be kept.
  PlayerRow bond = call.Me().FindWhere("tbl_game_friend_info", "friend_user_id", friendId);
  if (!bond) {
    bond = call.Me().FindWhere("tbl_kakao_friend_info", "kakao_friend_user_id", friendId);
    if (!bond) bond = call.Me().AddRow("tbl_kakao_friend_info", {{"kakao_friend_user_id", friendId}});
  }
  // Hiring too early is no refusal: the battle starts, but no points are given and the waiting
  // time isn't extended. With a waiting time of 100, a hire at 1000 pays again from 1101 on.
  if (now - bond.Int("last_hire_time") <= call.game.content.Constant("hire_friend_cool_time")) return;
  bond.Set("last_hire_time", now);
  Give(call.game, call.Me(),
       {AssetType::kSummonPoint, 0, 0, call.game.content.Constant("hire_friend_summon_point_reward")});
}

bool StartTodayBattle(Call& call) {
  PlayerRow record = call.Me().One("tbl_today_battle_record");
  // The record is reset by the first try of a new day rather than by a clock.
  if (record.Int("daily_id") != call.game.clock.DailyId()) {
    record.Set("daily_id", call.game.clock.DailyId());
    record.Set("try_cnt", 0);
    record.Set("clear", 0);
  }
  // With a maximum of 3, the fourth try finds try_cnt at 3 and is refused. A cleared battle closes
  // the day at once.
  if (record.Int("clear") ||
      record.Int("try_cnt") >= call.game.content.Constant("today_battle_try_cnt_max")) {
    call.Refuse(Refusal::kNotAvailable);
    return false;
  }
  // Tries count when a battle starts, so one that is never finished is used up too.
  record.Add("try_cnt", 1);
  return true;
}

// Pays for a battle and notes what it is about, for EndPlay to settle. Wings, tickets and tries
// may be spent before a later check refuses, because Run then puts the whole player back.
void StartPlay(Call& call) {
  Player& me = call.Me();
  BattlePlayType type = TypeOf(call);
  bool isInsane = type == kPlayNormalBattle1Insane || type == kPlayNormalBattle2Insane;
  if (!SpendWing(call, isInsane ? Wing::kInsane : type == kPlayStageBattle ? Wing::kStage : Wing::kNormal))
    return;
  // The answer for a battle without a ticket; UseTicket replies again under the same name when one
  // is used.
  call.Reply("free_ticket", false);

  int data = 0;
  if (type == kPlayStageBattle) {
    data = call.Int("stage_idx");
    // Stage 1 is open to everybody. A later one needs its row, which FinishStage has made by
    // clearing the stage before it.
    const bool isOpen = data == 1 || me.FindWhere("tbl_stage", "stage_idx", data);
    if (!isOpen) return call.Refuse(Refusal::kNotAvailable);
  }
  if (type == kPlayBossBattle) data = call.Int("boss_no");
  if (type == kPlayTodayBattle) {
    data = call.Int("today_battle_idx");
    if (!StartTodayBattle(call)) return;
  }
  if (type == kPlayBossBattle) {
    const PlayerRow boss = FindActiveBoss(call.game, me, data);
    if (!boss) return call.Refuse(Refusal::kNotAvailable);
    // Kept beside the boss number because EndPlay hands both to HitBoss.
    me.SetNote(kBossKind, boss.Int("idx"));
  }
  const bool isNormal = type == kPlayNormalBattle1 || type == kPlayNormalBattle2;
  // A ticket named for a stage, boss, today or insane battle is ignored and costs nothing.
  if (isNormal && call.Int("ticket_idx") > 0 && !UseTicket(call, call.Int("ticket_idx"))) return;
  if (isNormal || isInsane) UseBattleItems(call);
  if (call.Int("hire_friend_type") > 0) HireFriend(call, call.Text("hire_friend_user_id"));

  // Written only after all checks have passed. EndPlay takes 0 for "no open battle", so a type
  // must never be 0. A battle that is still open is simply replaced.
  me.SetNote(kOpenPlay, type);
  me.SetNote(kPlayData, data);
  me.One("tbl_play_info").Set("last_play_time", call.game.clock.Now());
  BeginQuestDay(call.game, me);
  me.TellAgain("tbl_quest");  // a flight counts for those that the game knows
  call.Reply("play_battle_type", static_cast<int>(type));
}

void ContinueBattle(Call& call) {
  // Only takes the price; the notes of the open battle stay as they are.
  Pay(call, {.spiritStones = call.game.content.Constant("one_off_mana_recovery_price_in_battle")});
}

// The best score at each checkpoint: later battles may start from there. The last one of an episode opens its
// insane league.
void KeepCheckpoints(Call& call) {
  // The last digit is the checkpoint and the tens digit the episode: ph20 is 4 and ph1020 is 14,
  // the last of each, which the test for 4 below relies on.
  static constexpr std::pair<const char*, int> kCheckpoints[] = {
      {"ph5", 1},     {"ph10", 2},    {"ph15", 3},    {"ph20", 4},
      {"ph1005", 11}, {"ph1010", 12}, {"ph1015", 13}, {"ph1020", 14},
  };
  for (const auto& [name, identifier] : kCheckpoints) {
    if (!call.Has(name)) continue;
    Score score = ReadScore(call, name);
    PlayerRow archive = call.Me().FindWhere("tbl_score_archive", "identifier", identifier);
    if (!archive) {
      archive = call.Me().AddRow("tbl_score_archive", {{"identifier", identifier}});
      // Replied only when the row is new, so the game hears of the opening once per episode,
      // whatever the score was.
      if (identifier % 10 == 4) call.Reply("insane_open", 1);
    }
    int best = archive.Int("basic_score") + archive.Int("group_kill_score") + archive.Int("grade_score");
    // Sums are compared, and a better one replaces all parts together so that they belong to the
    // same battle. An old 500 + 200 + 100 stays when 700 + 50 + 50 comes, as both make 800.
    if (score.Points() <= best) continue;
    archive.Set("basic_score", score.basic);
    archive.Set("group_kill_score", score.groupKill);
    archive.Set("grade_score", score.grade);
    archive.Set("r_grade_cnt", score.r);
    archive.Set("ss_grade_cnt", score.ss);
    archive.Set("s_grade_cnt", score.s);
    archive.Set("a_grade_cnt", score.a);
    archive.Set("b_grade_cnt", score.b);
  }
}

// Raises a field but never lowers it, and tells whether it did. An equal value is not a new best.
bool RaiseTo(PlayerRow row, std::string_view field, int value) {
  if (value <= row.Int(field)) return false;
  row.Set(field, value);
  return true;
}

void KeepBestScore(Call& call, BattlePlayType type, int total) {
  Player& me = call.Me();
  if (type == kPlayNormalBattle1 || type == kPlayNormalBattle2) {
    const char* second = type == kPlayNormalBattle2 ? "2" : "";
    // The best of the week decides whether the deck is kept; the best of all time below it is
    // raised separately and has no say in that.
    const bool isBest = RaiseTo(me.One("tbl_weekly_score"), std::string("score") + second, total);
    RaiseTo(me.One("tbl_play_info"), std::string("best_score") + second, total);
    // Comes before the league is read, so that a player who enters now has the deck kept under the
    // new league.
    if (total > 0) TryEnterLeague(call);
    const int league = std::max(1, me.One("tbl_weekly_league").Int("league"));  // that of who has none yet
    if (isBest) KeepLeagueDeck(me, league, type == kPlayNormalBattle2 ? 2 : 1);
  } else if (type == kPlayNormalBattle1Insane || type == kPlayNormalBattle2Insane) {
    int scoreType = type == kPlayNormalBattle1Insane ? 1 : 2;
    // Insane scores have a row for each type, where the normal ones share a row and tell the types
    // apart by field name.
    PlayerRow row = me.FindWhere("tbl_weekly_score_insane", "score_type", scoreType);
    if (!row) {
      row = me.AddRow("tbl_weekly_score_insane",
                      {{"weekly_id", call.game.clock.WeeklyId()}, {"score_type", scoreType}});
    }
    if (RaiseTo(row, "score", total)) KeepLeagueDeck(me, kInsaneLeague, scoreType);
    RaiseTo(row, "best_score", total);
  }
}

// The emblem for a stage without a hit; the battle knows whether it is worn.
void PayPerfectGame(Call& call) {
  if (call.Int("perfect_game") != 1) return;
  for (const PlayerRow& owned : call.Me().Rows("tbl_card_combination")) {
    const ContentRow& emblem = call.game.content.Get("card_combination").Find(owned.Int("idx"));
    if (emblem.Text("type") != "perfect_game" || !owned.Int("achieved")) continue;
    // Returns at the first achieved emblem that fits, so one battle pays for one emblem at most.
    return Give(call.game, call.Me(), {AssetType::kGold, 0, 0, emblem.Int("type_sub_data_1")},
                "basic_battle_reward");
  }
}

void FinishStage(Call& call, int stage) {
  Player& me = call.Me();
  // Grade 0 is a lost stage: it is replied as not cleared, and nothing is recorded, opened or
  // paid.
  int grade = std::clamp(call.Int("stage_grade"), 0, 3);
  call.Reply("stage_clear", grade > 0 ? 1 : 0);
  if (grade == 0) return;

  PlayerRow record = me.FindWhere("tbl_stage", "stage_idx", stage);
  if (!record) record = me.AddRow("tbl_stage", {{"stage_idx", stage}});
  // Read before the grade is raised, since the rewards below depend on the difference.
  int before = record.Int("grade");
  RaiseTo(record, "grade", grade);
  OpenStage(call.game, me, stage + 1);
  PayPerfectGame(call);

  // The members have to come from the allocator of the reply that takes the value over.
  auto& allocator = call.Allocator();
  rapidjson::Value reward(rapidjson::kObjectType);
  reward.AddMember("stage_idx", stage, allocator);
  reward.AddMember("prev_grade", before, allocator);
  reward.AddMember("grade", grade, allocator);
  call.Reply("stage_reward", std::move(reward));
  // Each grade is paid once. Going from 1 to 3 pays for 2 and 3; another 3, or a 2 after it, pays
  // nothing because the loop doesn't start.
  for (int reached = before + 1; reached <= grade; ++reached) {
    Give(call.game, me, StageReward(call.game, stage, reached), "stage_reward");
  }
}

void FinishToday(Call& call, int row, const Score& score) {
  PlayerRow record = call.Me().One("tbl_today_battle_record");
  // Too few phases end the battle without a reward. The try stays counted and the day stays open
  // for another.
  if (score.Phases() < call.game.content.Get("today_battle").Find(row).Int("phases", 1)) return;
  // From here on StartTodayBattle refuses until the day changes.
  record.Set("clear", 1);
  Give(call.game, call.Me(), TodayReward(call.game, row), "today_battle_clear_reward");
  const int difficulty = call.game.content.Get("today_battle").Find(row).Int("difficulty", 1);
  Give(call.game, call.Me(), {AssetType::kRune, kDungeonRune, difficulty, kRunesOfToday});
}

// Settles the battle that StartPlay noted. Its type and subject come from the notes, not from this
// request; score, gold and quest progress come from the client.
void EndPlay(Call& call) {
  Game& game = call.game;
  Player& me = call.Me();
  int open = me.Note(kOpenPlay);
  if (open == 0) return call.Refuse(Refusal::kNoOpenPlay);
  auto type = static_cast<BattlePlayType>(open);
  int data = me.Note(kPlayData);
  // Closed before anything is paid, so a second end_play finds no open battle. If a later step
  // throws, Run restores the note with the rest of the player.
  me.SetNote(kOpenPlay, 0);

  const Score score = ReadScore(call, "total");
  // A stage is flown with the player's own deck; the game names the other one all the same.
  const bool hasRandomDeck = call.Has("random_card") && type != kPlayStageBattle;
  const BattleBonus bonus = FindBattleBonus(game, me, hasRandomDeck);
  // The score with its bonus counts for experience, best scores, bosses and random rewards, while
  // checkpoints and today's phases use the bare numbers.
  const int total = bonus.Total(score.Points());
  KeepCheckpoints(call);

  // The client's gold is limited before the bonus is applied, so the result may still be above
  // 1,000,000.
  const int gold = bonus.Gold(std::clamp(call.Int("gold"), 0, 1'000'000));
  Give(game, me, {AssetType::kGold, 0, 0, gold}, "basic_battle_reward");
  // The bonus works twice here: on the score that the experience is worked out from, and on the
  // experience itself.
  const int exp = bonus.Exp(ExpFor(total));
  AddPlayerExp(game, me, exp);
  KeepBestScore(call, type, total);  // the new rank may open the league
  // Each card of the deck gets the full experience, not a share of it. A slot without a card is
  // passed over.
  for (const char* slot : {"slot1_card_no", "slot2_card_no", "slot3_card_no"}) {
    PlayerRow card = me.Find("tbl_card", me.One("tbl_card_slot").Int(slot));
    if (card) AddCardExp(game, card, exp, MostCardLevel(game, card));
  }

  switch (type) {
    case kPlayStageBattle: FinishStage(call, data); break;
    case kPlayTodayBattle: FinishToday(call, data, score); break;
    // What HitBoss returns replaces the boss number, and both the random reward and
    // play_battle_data below use the new value.
    case kPlayBossBattle: data = HitBoss(call, data, me.Note(kBossKind), total); break;
    default: TryMeetBoss(call); break;
  }
  // Stages pay by grade in FinishStage instead.
  if (type != kPlayStageBattle) {
    call.Reply("random_battle_reward_random_selection_no", GiveRandomReward(call, type, data, total, bonus));
  }
  CountFlight(me);
  call.Reply("completed_quest_idx_array",
             ProgressQuests(game, me, ReadProgress(call.Text("quest_progress_update"))));
  call.Reply("play_battle_type", open);
  call.Reply("play_battle_data", data);
  ReplyBonus(call, bonus);
  ReplyWeekReport(call);  // when the week turned during the battle
}

void UpdateQuestProgress(Call& call) {
  // Counts progress as EndPlay does, but needs no open battle.
  std::vector<QuestProgress> progress = ReadProgress(call.Text("quest_progress_update"));
  call.Reply("completed_quest_idx_array", ProgressQuests(call.game, call.Me(), progress));
}

constexpr Route kRoutes[] = {
    {"/api/start_play.php", StartPlay},
    {"/api/continue_battle.php", ContinueBattle},
    {"/api/end_play.php", EndPlay},
    {"/api/update_quest_progress.php", UpdateQuestProgress},
};

}  // namespace

std::span<const Route> BattleRoutes() {
  return kRoutes;
}

}  // namespace loopback
