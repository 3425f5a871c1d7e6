// From the handshake to the lobby: accounts, configuration, login, platform friends.

#include <map>

#include "server/catalogue.h"
#include "server/rules/bosses.h"
#include "server/rules/collector.h"
#include "server/rules/goods.h"
#include "server/rules/neighbours.h"
#include "server/rules/new_day.h"
#include "server/rules/new_player.h"
#include "server/rules/quests.h"
#include "server/rules/visits.h"
#include "server/rules/week_report.h"

namespace loopback {
namespace {

// The id of an account that this server made itself. The session may log in with it from now on.
void ReplyAccount(Call& call, const std::string& account, const std::string& prefix) {
  People& people = call.game.people;
  if (people.AccountUser(account).empty()) {
    people.AddAccount(account, prefix + std::to_string(100000 + people.NextNo()));
  }
  call.session.provenUserId = people.AccountUser(account);
  call.Reply("user_id", call.session.provenUserId);
}

// A test account is made by its first use; from then on it wants the same password.
void GetUserIdForTest(Call& call) {
  People& people = call.game.people;
  std::string account = "test:" + call.Text("test_id");
  std::string password = call.Text("password");
  if (people.AccountUser(account).empty()) people.SetPasswordHash(account, crypto::HashPassword(password));
  if (!crypto::IsPassword(password, people.PasswordHash(account)))
    return call.Refuse(Refusal::kWrongPassword);
  ReplyAccount(call, account, "");
}

void GetUserIdForGuest(Call& call) {
  ReplyAccount(call, "guest:" + call.Text("guest_id"), "g");
}

void GetConfig(Call& call) {
  for (const char* disabled : {"card", "magicstone", "formula", "emblem"})
    call.Reply(disabled, std::vector<int>());
  ReplyTodayCards(call);
}

// Which item stands at which place of the item page. The game finds those that cost runes itself.
std::map<int, std::string> ItemPlaces(const ContentTable& items) {
  std::map<int, std::string> places;
  for (const ContentRow& row : items.Rows()) {
    int place = row.Int("shop_place");
    if (place > 0 && row.Text("shop_type") != "rune") places.emplace(place, std::to_string(row.No()));
  }
  return places;
}

// The other shops show their offers in the table's order.
std::map<int, std::string> ShopPlaces(const ContentTable& offers) {
  std::map<int, std::string> places;
  for (const ContentRow& row : offers.Rows()) {
    places.emplace(static_cast<int>(places.size()) + 1, std::to_string(row.No()));
  }
  return places;
}

void Login(Call& call) {
  Game& game = call.game;
  std::string userId = call.Text("user_id");
  bool isProven = userId == call.session.provenUserId;
  if (userId.empty() || (game.people.IsAccountUser(userId) && !isProven)) {
    return call.Refuse(Refusal::kWrongPassword);
  }

  bool isNew = !game.people.Find(userId);
  Player& me = game.people.Add(userId);
  call.SetPlayer(&me);
  if (isNew) SetUpNewPlayer(game, me);
  if (isNew && game.options.collector) {
    MakeCollector(game, me);
    SendChoices(call);
  }
  const int lastSeen = me.Note(kLastSeen);
  BeginDay(call);
  if (!me.Note(kOpenPlay)) UpdateQuests(game, me);  // the game may have others since the last visit
  TellOfVisits(call, lastSeen);
  PrepareFirstSummon(game, me);

  call.session.userId = userId;
  call.session.token = crypto::ToHex(crypto::RandomBytes(16));
  call.session.replies.clear();
  call.Reply("session_id", call.session.token);
  call.Reply("server_time", game.clock.Now());
  call.Reply("ranking_cycle", Clock::kWeek);
  call.Reply("item_shop_place_idx_pairs", ItemPlaces(game.content.Get("item")));
  call.Reply("gold_shop_place_idx_pairs", ShopPlaces(game.content.Get("gold_shop_item")));
  call.Reply("spirit_stone_shop_place_idx_pairs", ShopPlaces(game.content.Get("spirit_stone_shop_item")));
  call.ReplyEverything();
}

// When the platform's friends were last here: those who have been away for long can be called back.
void NoteLogin(Call& call, const std::string& id) {
  PlayerRow row = call.Me().FindWhere("tbl_kakao_friend_login", "friend_user_id", id);
  if (!row) row = call.Me().AddRow("tbl_kakao_friend_login", {{"friend_user_id", id}});
  row.Set("login_time", call.game.Meet(id).One("tbl_play_info").Int("last_play_time"));
}

void KakaoFriendInfo(Call& call) {
  std::vector<std::string> friends = call.Texts("kakao_friend_user_id_array");
  if (call.Int("use_test_kakao_friends")) {
    friends = PlatformFriends(call.game.content);
    call.Reply("kakao_friend_user_id_array", friends);
  }
  for (const std::string& id : friends) {
    NoteLogin(call, id);
    call.ReplyAbout(id);
  }
  ReplyWeekReport(call);
}

// A flight that waited has been reported by now, or never will be.
void PostLogin(Call& call) {
  UpdateQuests(call.game, call.Me());
  TellOfActiveBosses(call);
}

void Accept(Call&) {}

void ServerTime(Call& call) {
  call.Reply("server_time", call.game.clock.Now());
}

void DateChange(Call& call) {
  TellOfVisits(call, call.game.clock.Now());  // the game has waited in the background
  ReplyTodayCards(call);
  call.Reply("server_time", call.game.clock.Now());
}

constexpr Route kRoutes[] = {
    {"/api/get_user_id_for_test.php", GetUserIdForTest, Access::kAnyone},
    {"/api/get_user_id_for_guest.php", GetUserIdForGuest, Access::kAnyone},
    {"/api/get_config.php", GetConfig, Access::kAnyone},
    {"/api/login.php", Login, Access::kAnyone},
    {"/api/server_time.php", ServerTime, Access::kAnyone},
    {"/api/kakao_friend_info.php", KakaoFriendInfo},
    {"/api/post_login.php", PostLogin},
    {"/api/refresh_league_insane.php", Accept},
    {"/api/date_change.php", DateChange},
};

}  // namespace

std::span<const Route> LoginRoutes() {
  return kRoutes;
}

}  // namespace loopback
