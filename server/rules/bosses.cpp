/*
 * Keeps bosses as rows of "tbl_boss" with the player who found them, and what was done to them as
 * rows of "tbl_boss_play" with whoever fought. FindBoss leads from a boss number to its finder and
 * lets the neighbours' due blows land first, so battles and lists of fighters start from the
 * present health. A neighbour's boss and the blows of helpers follow from seeds and the clock, so
 * the same result comes out again after a restart. The records must outlive the boss's row for
 * that, until ForgetFights finds that nobody has the boss any more.
 */
#include "server/rules/bosses.h"

#include <algorithm>
#include <cstdlib>
#include <set>

#include "server/rules/goods.h"
#include "server/rules/neighbours.h"
#include "server/rules/visits.h"

namespace loopback {
namespace {

constexpr int kChanceToMeet = 18;
constexpr int kLeastRank = 3;

constexpr int kBossRune = 1, kRunesOfABattle = 1, kRunesOfTheLastBlow = 2;
constexpr int kHelpers = 4;
constexpr int kWatch = 8 * 3600;  // in which a neighbour meets one boss at most
constexpr int kChanceOfNeighbour = 40;
constexpr size_t kMostBosses = 10;  // that a player keeps; the game shows no more

// A finder's note: how many neighbours have fought the boss of this number
constexpr char kHelpersCame[] = "boss_helpers:";

int MostHealth(const ContentRow& kind) {
  return kind.Int("max_hp", 100'000);
}

// The giants come by rank; the first one comes to everybody.
const ContentRow& AnyBoss(Game& game, Player& player, Random& dice) {
  // The first row is taken whatever its level, so the list is empty only when the table is. With
  // levels 1, 5 and 20, a player of rank 7 meets one of the first two.
  const auto& rows = game.content.Get("boss").Rows();
  const int rank = player.One("tbl_play_info").Int("rank");
  std::vector<const ContentRow*> kinds;
  for (const ContentRow& row : rows) {
    if (kinds.empty() || row.Int("level") <= rank) kinds.push_back(&row);
  }
  return kinds.empty() ? game.content.Get("boss").Find(1) : *dice.OneOf(kinds);
}

// Both members stay empty when nobody in reach has the boss; callers test one of them before they
// use the other.
struct FoundBoss {
  Player* finder = nullptr;
  PlayerRow boss;
};

// Searches the friends in their order and the player last, and stops at the first who has the
// number. The neighbours strike before the row is returned, so a caller never sees health that is
// behind the clock.
FoundBoss FindBoss(Game& game, Player& player, int bossNo) {
  for (const std::string& id : BossFinders(player)) {
    Player& finder = game.Meet(id);
    if (PlayerRow boss = finder.Find("tbl_boss", bossNo)) {
      LetNeighboursFight(game, finder, boss);
      return {&finder, boss};
    }
  }
  return {};
}

// The neighbours who help, in their order: the same each time somebody asks
std::vector<std::string> Helpers(Game& game, Player& finder, int bossNo) {
  // A neighbour's boss is fought by strangers of about the finder's making, chosen by rank and
  // without the finder; a player's boss is fought by those friends who are neighbours.
  std::vector<std::string> helpers;
  if (game.IsNeighbour(finder.Id())) {
    helpers = Strangers(game.content, finder.One("tbl_play_info").Int("rank"));
    std::erase(helpers, finder.Id());
  } else {
    for (const PlayerRow& row : finder.Rows("tbl_game_friend_info")) {
      const std::string id = row.Text("friend_user_id");
      if (game.IsNeighbour(id)) helpers.push_back(id);
    }
  }
  // The boss number is the seed, so the same list of candidates gives the same helpers in the same
  // order. LetNeighboursFight relies on this, because it remembers only how many have come, not
  // who.
  Random dice(static_cast<unsigned>(bossNo));
  const int count = std::min(kHelpers, static_cast<int>(helpers.size()));
  // Shuffles only the places that are kept: of ten candidates the first place is drawn from all
  // ten, the fourth from the last seven, and the rest is cut off.
  for (int i = 0; i < count; ++i)
    std::swap(helpers[i], helpers[dice.Between(i, static_cast<int>(helpers.size()) - 1)]);
  helpers.resize(count);
  return helpers;
}

// The whole damage counts, also the part that goes beyond the health the boss had left.
void Record(Player& player, int bossNo, int damage) {
  PlayerRow record = player.FindWhere("tbl_boss_play", "boss_no", bossNo);
  if (!record) record = player.AddRow("tbl_boss_play", {{"boss_no", bossNo}});
  record.Set("best_score", std::max(record.Int("best_score"), damage));
  record.Add("total_score", damage);
  record.Add("play_count", 1);
}

// A boss whose age equals the duration is already gone. FindActiveBoss and HitBoss also pass the
// empty row of a search without result.
bool IsActive(const Game& game, const PlayerRow& boss) {
  int age = game.clock.Now() - boss.Int("occur_time");
  return boss.Int("hp") > 0 && age < game.content.Constant("boss_active_duration");
}

}  // namespace

std::vector<std::string> BossFinders(Player& player) {
  std::vector<std::string> ids;
  for (const PlayerRow& row : player.Rows("tbl_game_friend_info")) ids.push_back(row.Text("friend_user_id"));
  ids.push_back(player.Id());
  return ids;
}

PlayerRow FindActiveBoss(Game& game, Player& player, int bossNo) {
  PlayerRow boss = FindBoss(game, player, bossNo).boss;
  return IsActive(game, boss) ? boss : PlayerRow();
}

void TellOfActiveBosses(Call& call) {
  for (const std::string& id : BossFinders(call.Me())) {
    const auto bosses = call.game.Meet(id).Rows("tbl_boss");
    const auto isActive = [&](const PlayerRow& boss) { return IsActive(call.game, boss); };
    if (std::any_of(bosses.begin(), bosses.end(), isActive)) call.ReplyAbout(id);
  }
}

PlayerRow SummonBoss(Game& game, Player& player) {
  std::vector<PlayerRow> known = player.Rows("tbl_boss");  // the oldest first
  // Makes room so that the new boss is the tenth: of 12 known ones i = 0, 1 and 2 go and 9 stay.
  // The sum stands on the left because the unsigned size() - kMostBosses would wrap around with
  // fewer than ten.
  for (size_t i = 0; i + kMostBosses <= known.size(); ++i) known[i].Remove();
  const ContentRow& kind = AnyBoss(game, player, game.random);
  return player.SetRow("tbl_boss", 1000 + game.people.NextNo(),
                       {{"idx", kind.No()}, {"occur_time", game.clock.Now()}, {"hp", MostHealth(kind)}});
}

// Works out from the neighbour's id and the clock which boss belongs to the present watch, and
// makes its row if it is due. The draws from the dice must keep their order, or the same watch
// would give another boss after a restart.
void FindBossForNeighbour(Game& game, Player& neighbour) {
  const int now = game.clock.Now();
  const int active = game.content.Constant("boss_active_duration");
  // Moves each neighbour's watches by up to eight hours, so that not all of them change at the
  // same moment.
  const int shift = static_cast<int>(SeedOf(neighbour.Id()) % kWatch);
  const int watch = (now + shift) / kWatch;
  const unsigned seed = SeedOf(neighbour.Id() + ":" + std::to_string(watch));
  Random dice(seed);
  const bool hasMetOne = dice.Percent(kChanceOfNeighbour);
  // The watch begins at watch * kWatch - shift. With an active time of 3600 the boss appears at
  // most 21'599 seconds later and is over after 25'199 of the 28'800, well within its watch. The
  // lower bound of 1 keeps the range valid when the active time is four hours or longer.
  const int time = watch * kWatch - shift + dice.Below(std::max(1, kWatch - 2 * active));
  // At most 1'000'999'999, which still fits into an int.
  const int no = 1'000'000 + static_cast<int>(seed % 1'000'000'000);
  for (PlayerRow boss : neighbour.Rows("tbl_boss")) {
    if (boss.Key() != no) boss.Remove();
  }
  // A row that is already there is left alone, because its health holds the blows struck since it
  // was made.
  if (!hasMetOne || time > now || neighbour.Find("tbl_boss", no)) return;
  const ContentRow& kind = AnyBoss(game, neighbour, dice);
  int health = MostHealth(kind);
  // Takes the damage in everybody's records off the full health. With 50'000 health and records of
  // 30'000 and 25'000 the sum falls below zero, is set to 0, and the boss counts as beaten.
  for (const auto& [id, ignored] : game.people.All()) {  // what the players did to it before a restart
    health -= game.people.Find(id)->FindWhere("tbl_boss_play", "boss_no", no).Int("total_score");
  }
  neighbour.SetRow("tbl_boss", no, {{"idx", kind.No()}, {"occur_time", time}, {"hp", std::max(0, health)}});
}

void TryMeetBoss(Call& call) {
  Player& me = call.Me();
  for (const PlayerRow& boss : me.Rows("tbl_boss")) {
    if (IsActive(call.game, boss)) return;
  }
  // The dice are thrown only for a player who has the rank and, by the loop above, no active boss
  // of their own. Friends' bosses don't count here.
  if (me.One("tbl_play_info").Int("rank") < kLeastRank || !call.game.random.Percent(kChanceToMeet)) return;
  PlayerRow boss = SummonBoss(call.game, me);
  call.Reply("boss_occur", true);
  call.Reply("boss_idx", boss.Int("idx"));
}

int HitBoss(Call& call, int bossNo, int kind, int damage) {
  Game& game = call.game;
  Player& me = call.Me();
  auto [finder, boss] = FindBoss(game, me, bossNo);
  if (boss) kind = boss.Int("idx");
  // Must be asked before the damage is taken off: the last blow brings the health to 0, after
  // which IsActive says no and the prize would be lost.
  const bool inTime = IsActive(game, boss);
  // When nobody has the boss any more, the kind that the caller names stands in for the row. The
  // health then stays as it is, so the reply tells of no damage and that the time is over.
  const int health = boss ? boss.Int("hp") : MostHealth(game.content.Get("boss").Find(kind));
  if (inTime) boss.Add("hp", -damage);
  const int healthLeft = inTime ? boss.Int("hp") : health;
  if (finder) {
    call.ReplyAbout(finder->Id());  // a friend's boss stands in the friend's rows
    if (inTime) RememberHelp(call, finder->Id());
    Record(me, bossNo, damage);
  }
  // Given for late battles too. The kind sets the rank of the rune, so kinds above 3 also give the
  // third.
  Give(game, me, {AssetType::kRune, kBossRune, std::clamp(kind, 1, 3), kRunesOfABattle});

  // A boss that was beaten earlier isn't in time any more, so its 0 health can't pay the prize
  // twice.
  if (inTime && healthLeft == 0) {
    SendGift(game, me, {AssetType::kMedal, 0, 0, 2},
             call.Say("The boss is beaten!", "보스 격파!", "ボス撃破！", "击败首领！"),
             call.Say("For the last blow", "마지막 일격의 보상", "とどめのごほうび", "最后一击的奖励"));
    Give(game, me, {AssetType::kRune, kBossRune, game.random.Between(1, 3), kRunesOfTheLastBlow});
  }
  call.Reply("is_boss_battle", true);
  call.Reply("damage_to_boss", health - healthLeft);  // the last blow is mostly stronger than he is
  call.Reply("time_over", !inTime);
  call.Reply("boss_idx", kind);
  call.Reply("boss_hp", healthLeft);
  return kind;
}

// Catches up on all blows that are due by now, however long nobody asked, and may be called any
// number of times.
void LetNeighboursFight(Game& game, Player& finder, PlayerRow boss) {
  const int bossNo = boss.Key();
  const int most = MostHealth(game.content.Get("boss").Find(boss.Int("idx")));
  const int least = most / 100;  // the last blow is the player's, and it must be seen that one is missing
  const int active = game.content.Constant("boss_active_duration");
  const int age = std::min(game.clock.Now() - boss.Int("occur_time"), active);
  const std::vector<std::string> helpers = Helpers(game, finder, bossNo);
  const std::string note = kHelpersCame + std::to_string(bossNo);
  for (int i = 0; i < static_cast<int>(helpers.size()); ++i) {
    // With an active time of 3600 the four helpers come after 720, 1440, 2160 and 2880 seconds.
    // Later ones come later still, so the first who isn't due ends the loop.
    if (age < active * (i + 1) / (kHelpers + 1)) break;
    Random dice(static_cast<unsigned>(bossNo + i));
    // From 6 to 16 percent of the full health: 6'000 to 16'000 of 100'000. The helper's own seed
    // gives the same damage at each call.
    const int damage = most / 1000 * dice.Between(60, 160);
    Player& helper = game.Meet(helpers[i]);
    // Neighbours are made anew with each start of the server, what they did to a player's boss is not.
    if (!helper.FindWhere("tbl_boss_play", "boss_no", bossNo)) Record(helper, bossNo, damage);
    // The note counts the helpers whose blow has been taken off the health, so none strikes twice.
    // The record above is checked apart from it, since it can be missing though the blow was
    // struck.
    if (i < finder.Note(note)) continue;
    finder.SetNote(note, i + 1);
    // The test is needed besides the max: with least at 1'000 and 700 health left after a player's
    // blow, the max alone would heal the boss to 1'000.
    if (boss.Int("hp") > least) boss.Set("hp", std::max(least, boss.Int("hp") - damage));
  }
}

std::vector<std::string> BossFighters(Game& game, Player& player, int bossNo) {
  std::vector<std::string> ids = BossFinders(player);
  // FindBoss has already let the due helpers strike and be recorded, so the filter below keeps
  // them and drops those who are still to come.
  if (Player* finder = FindBoss(game, player, bossNo).finder) {
    for (const std::string& id : Helpers(game, *finder, bossNo)) {
      if (std::find(ids.begin(), ids.end(), id) == ids.end()) ids.push_back(id);
    }
  }
  std::erase_if(ids, [&](const std::string& id) {
    return !game.Meet(id).FindWhere("tbl_boss_play", "boss_no", bossNo);
  });
  return ids;
}

void ForgetFights(Game& game, const Player& player) {
  const std::vector<Player*> everybody = game.Everybody();
  // The numbers of all bosses are gathered before anything is removed, since a record may belong
  // to a boss that stands with somebody else.
  std::set<int> bosses;
  for (Player* each : everybody) {
    for (const PlayerRow& boss : each->Rows("tbl_boss")) bosses.insert(boss.Key());
  }
  for (Player* each : everybody) {
    if (each != &player && !game.IsNeighbour(each->Id())) continue;
    for (PlayerRow record : each->Rows("tbl_boss_play")) {
      if (!bosses.contains(record.Int("boss_no"))) record.Remove();
    }
    for (const auto& [note, ignored] : each->NotesThatBegin(kHelpersCame)) {
      // sizeof counts the closing zero, so 13 characters are skipped and "boss_helpers:1042" gives
      // 1042.
      if (!bosses.contains(std::atoi(note.c_str() + sizeof(kHelpersCame) - 1))) each->SetNote(note, 0);
    }
  }
}

}  // namespace loopback
