#include "server/rules/bosses.h"

#include <algorithm>

#include "server/rules/goods.h"

namespace loopback {
namespace {

constexpr int kChanceToMeet = 25;
constexpr int kLeastRank = 3;

constexpr int kHelpers = 4;

struct FoundBoss {
  Player* finder = nullptr;
  PlayerRow boss;
};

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
  std::vector<std::string> helpers;
  if (game.IsNeighbour(finder.Id())) {
    helpers = Game::NeighbourIds();
    std::erase(helpers, finder.Id());
  } else {
    for (const PlayerRow& row : finder.Rows("tbl_game_friend_info")) {
      const std::string id = row.Text("friend_user_id");
      game.Meet(id);
      if (game.IsNeighbour(id)) helpers.push_back(id);
    }
  }
  Random dice(static_cast<unsigned>(bossNo));
  const int count = std::min(kHelpers, static_cast<int>(helpers.size()));
  for (int i = 0; i < count; ++i)
    std::swap(helpers[i], helpers[dice.Between(i, static_cast<int>(helpers.size()) - 1)]);
  helpers.resize(count);
  return helpers;
}

void Record(Player& player, int bossNo, int damage) {
  PlayerRow record = player.FindWhere("tbl_boss_play", "boss_no", bossNo);
  if (!record) record = player.AddRow("tbl_boss_play", {{"boss_no", bossNo}});
  record.Set("best_score", std::max(record.Int("best_score"), damage));
  record.Add("total_score", damage);
  record.Add("play_count", 1);
}

bool IsActive(const Game& game, const PlayerRow& boss) {
  int age = game.clock.Now() - boss.Int("occur_time");
  return boss.Int("hp") > 0 && age < game.content.Constant("boss_active_duration", 3600);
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

PlayerRow SummonBoss(Game& game, Player& player) {
  const auto& bosses = game.content.Get("boss").Rows();
  int kind = 1;
  int health = 100'000;
  if (!bosses.empty()) {
    const ContentRow& row = game.random.OneOf(bosses);
    kind = row.No();
    health = row.Int("max_hp", health);
  }
  return player.SetRow("tbl_boss", 1000 + game.people.NextNo(),
                       {{"idx", kind}, {"occur_time", game.clock.Now()}, {"hp", health}});
}

void TryMeetBoss(Call& call) {
  Player& me = call.Me();
  for (const PlayerRow& boss : me.Rows("tbl_boss")) {
    if (IsActive(call.game, boss)) return;
  }
  if (me.One("tbl_play_info").Int("rank") < kLeastRank || !call.game.random.Percent(kChanceToMeet)) return;
  PlayerRow boss = SummonBoss(call.game, me);
  call.Reply("boss_occur", true);
  call.Reply("boss_idx", boss.Int("idx"));
}

int HitBoss(Call& call, int bossNo, int damage) {
  Game& game = call.game;
  Player& me = call.Me();
  auto [finder, boss] = FindBoss(game, me, bossNo);
  bool inTime = IsActive(game, boss);
  if (inTime) boss.Add("hp", -damage);
  if (finder) call.ReplyAbout(finder->Id());  // a friend's boss stands in the friend's rows
  Record(me, bossNo, damage);

  if (inTime && boss.Int("hp") == 0) {
    SendGift(game, me, {AssetType::kMedal, 0, 0, 3},
             call.Language() == "KO" ? "보스 격파!" : "The boss is beaten!",
             call.Language() == "KO" ? "마지막 일격의 보상" : "For the last blow");
    Give(game, me, {AssetType::kRune, 1, game.random.Between(1, 3), 5});
  }
  call.Reply("is_boss_battle", true);
  call.Reply("damage_to_boss", inTime ? damage : 0);
  call.Reply("time_over", !inTime);
  call.Reply("boss_idx", boss.Int("idx"));
  call.Reply("boss_hp", boss.Int("hp"));
  return boss.Int("idx");
}

void LetNeighboursFight(Game& game, Player& finder, PlayerRow boss) {
  const int bossNo = boss.Key();
  const int most = game.content.Get("boss").Find(boss.Int("idx")).Int("max_hp", 100'000);
  const int active = game.content.Constant("boss_active_duration", 3600);
  const int age = std::min(game.clock.Now() - boss.Int("occur_time"), active);
  const std::vector<std::string> helpers = Helpers(game, finder, bossNo);
  const std::string note = "boss_helpers:" + std::to_string(bossNo);
  for (int i = 0; i < static_cast<int>(helpers.size()); ++i) {
    if (age < active * (i + 1) / (kHelpers + 1)) break;
    Random dice(static_cast<unsigned>(bossNo + i));
    const int damage = most / 100 * dice.Between(6, 16);
    Player& helper = game.Meet(helpers[i]);
    // Neighbours are made anew with each start of the server, what they did to a player's boss is not.
    if (!helper.FindWhere("tbl_boss_play", "boss_no", bossNo)) Record(helper, bossNo, damage);
    if (i < finder.Note(note)) continue;
    finder.SetNote(note, i + 1);
    if (boss.Int("hp") > 0) boss.Set("hp", std::max(1, boss.Int("hp") - damage));
  }
}

std::vector<std::string> BossFighters(Game& game, Player& player, int bossNo) {
  std::vector<std::string> ids = BossFinders(player);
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

}  // namespace loopback
