#include "server/rules/bosses.h"

#include <algorithm>

#include "server/rules/goods.h"

namespace loopback {
namespace {

constexpr int kChanceToMeet = 25;
constexpr int kLeastRank = 3;

PlayerRow FindBoss(Game& game, Player& player, int bossNo) {
  for (const std::string& id : BossFinders(player)) {
    if (PlayerRow boss = game.Meet(id).Find("tbl_boss", bossNo)) return boss;
  }
  return {};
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
  PlayerRow boss = FindBoss(game, player, bossNo);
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
  PlayerRow boss = FindBoss(game, me, bossNo);
  bool inTime = IsActive(game, boss);
  if (inTime) boss.Add("hp", -damage);

  PlayerRow record = me.FindWhere("tbl_boss_play", "boss_no", bossNo);
  if (!record) record = me.AddRow("tbl_boss_play", {{"boss_no", bossNo}});
  record.Set("best_score", std::max(record.Int("best_score"), damage));
  record.Add("total_score", damage);
  record.Add("play_count", 1);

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

}  // namespace loopback
