/*
 * Lets the neighbours act towards a player who comes back: gifts, letters, flights together and
 * friendships. TellOfVisits runs the steps in order and gives them the span since the last
 * telling, against which the neighbours' flights and returns are compared. Player notes hold what
 * has to outlast a call: who was asked, who was helped, and until when the player has been told.
 * The remaining functions write and read such notes or manage the rows of friends.
 */
#include "server/rules/visits.h"

#include <algorithm>
#include <string>
#include <vector>

#include "server/rules/goods.h"
#include "server/rules/neighbour_words.h"
#include "server/rules/neighbours.h"

namespace loopback {
namespace {

constexpr int kShortAbsence = 1800, kLongAbsence = 5 * Clock::kDay;
constexpr int kMostWings = 5, kMostFlights = 20, kMostRequests = 3;
// A player's notes for each neighbour who was asked for friendship, and who was helped against a boss
constexpr char kAsked[] = "asked:", kHelped[] = "helped:";
// The number and the day of the last letter from somebody who passed the player
constexpr char kPassedMail[] = "passed_mail", kPassedDay[] = "passed_day";
constexpr char kTold[] = "visits_told";  // until when the player knows what his friends did

struct Friend {
  std::string id;
  std::string name;
  int lastWing;  // that the player sent
};

// Platform friends come first, then friends made in the game whom the server plays; the latter are
// added if they aren't in the list yet.
std::vector<Friend> FindFriends(Call& call) {
  std::vector<std::string> ids = PlatformFriends(call.game.content);
  for (const PlayerRow& row : call.Me().Rows("tbl_game_friend_info")) {
    const std::string id = row.Text("friend_user_id");
    if (call.game.IsNeighbour(id) && std::find(ids.begin(), ids.end(), id) == ids.end()) ids.push_back(id);
  }
  std::vector<Friend> friends;
  for (const std::string& id : ids) {
    const Neighbour neighbour = WhoIs(call.game, id);
    // Still away: until that time the pilot sends no wing and passes nobody.
    if (neighbour.since > call.game.clock.Now()) continue;
    PlayerRow bond = call.Me().FindWhere("tbl_kakao_friend_info", "kakao_friend_user_id", id);
    friends.push_back({id, neighbour.name, bond.Int("last_send_gift_time")});
  }
  return friends;
}

std::string WithCommas(int number) {
  std::string text = std::to_string(number);
  // Works from the back, so that a comma doesn't shift the places still to come: 1234567 becomes
  // 1234,567 and then 1,234,567.
  for (int place = static_cast<int>(text.size()) - 3; place > 0; place -= 3) text.insert(place, ",");
  return text;
}

// Whoever got a wing thinks of the player first.
void SendWings(Call& call, std::vector<Friend> friends, int since) {
  if (!call.Me().One("tbl_game_option").Int("option_recv_gift")) return;
  std::stable_sort(friends.begin(), friends.end(),
                   [](const Friend& a, const Friend& b) { return a.lastWing > b.lastWing; });
  // A day that has begun counts as a whole: after 10 hours the chance is 5 percent, after three
  // and a half days 20, and from five days on 30.
  const int days = (call.game.clock.Now() - since) / Clock::kDay + 1;
  int sent = 0;
  for (const Friend& pilot : friends) {
    // Who got a wing since the last telling answers with 80 percent, however short the span.
    const int chance = pilot.lastWing >= since ? 80 : std::min(30, 5 * days);
    if (sent == kMostWings || !call.game.random.Percent(chance)) continue;
    ++sent;
    SendGift(call.game, call.Me(), {AssetType::kWing},
             call.Say("A wing from " + pilot.name, pilot.name + "님이 보낸 날개", pilot.name + "さんからの翼",
                      pilot.name + "送来的翅膀"),
             SayWithAWing(call, sent));
  }
}

void WelcomeBack(Call& call, const std::vector<Friend>& friends, int since) {
  const int now = call.game.clock.Now();
  // An empty list has to be ruled out first, as the choice below divides by its size.
  if (friends.empty() || now - since < kLongAbsence) return;
  const std::string& name = friends[now / Clock::kDay % friends.size()].name;
  SendMail(call.game, call.Me(),
           call.Say(name + " missed you!", name + "님이 기다렸어요!", name + "さんが待っていました！",
                    name + "很想你！"),
           SayAfterALongTime(call) + " - " + name);
}

// One letter a day, and none while the last one lies there unread
void TellWhoPassed(Call& call, const std::vector<Friend>& friends, int since) {
  Player& me = call.Me();
  const int today = call.game.clock.DailyId(), week = call.game.clock.WeeklyId();
  // A letter that is gone isn't found and holds nothing up.
  const PlayerRow last = me.Find("tbl_mail", me.Note(kPassedMail));
  if (me.Note(kPassedDay) == today || (last && !last.Int("confirmed"))) return;
  const PlayerRow score = me.One("tbl_weekly_score");
  const int mine = score.Int("score") + score.Int("score2");
  for (const Friend& pilot : friends) {
    const Neighbour neighbour = WhoIs(call.game, pilot.id);
    const WeekSoFar before = FlownBy(neighbour, week, since);
    const WeekSoFar now = FlownBy(neighbour, week, call.game.clock.Now());
    const int theirs = now.score + now.score2;
    // A letter needs an overtaking within the span: if the player has 5000 points, a friend who
    // went from 4000 to 6000 writes, and one who had 5500 before doesn't. A player without points
    // can't be passed.
    if (mine == 0 || before.score + before.score2 > mine || theirs <= mine) continue;
    const std::string points = WithCommas(theirs);
    const PlayerRow mail =
        SendMail(call.game, me,
                 call.Say(pilot.name + " passed you!", pilot.name + "님이 앞질렀어요!",
                          pilot.name + "さんに追いぬかれました！", pilot.name + "超过你了！"),
                 call.Say(points + " points this week. ", "이번 주 " + points + "점! ",
                          "今週" + points + "点！", "本周" + points + "分！") +
                     SayAfterPassing(call) + " - " + pilot.name);
    me.SetNote(kPassedMail, mail.Key());
    me.SetNote(kPassedDay, today);
    return;
  }
}

void CountFlightsTogether(Call& call, const std::vector<Friend>& friends, int since) {
  const int now = call.game.clock.Now();
  const int week = call.game.clock.WeeklyId();
  int flights = 0;
  for (const Friend& pilot : friends) {
    for (const Flight& flight : FlightsOf(WhoIs(call.game, pilot.id), week)) {
      // The start is left out and the end counts. The next span starts where this one ends, so no
      // flight gets a second draw.
      if (flight.time > since && flight.time <= now && call.game.random.Percent(15)) ++flights;
    }
  }
  flights = std::min(flights, kMostFlights);
  const int points = flights * call.game.content.Constant("hire_friend_summon_point_reward");
  call.Reply("summon_point_from_friend_count", flights);
  call.Reply("summon_point_from_friend_sum", points);
  if (points > 0) Give(call.game, call.Me(), {AssetType::kSummonPoint, 0, 0, points});
}

// Now and then somebody of about the player's rank would like to be a friend.
void AskForFriendship(Call& call) {
  Player& me = call.Me();
  if (!HasRoomForAFriend(call.game, me)) return;
  if (static_cast<int>(me.Rows("tbl_friendship_request").size()) >= kMostRequests) return;
  if (!call.game.random.Percent(40)) return;
  for (const std::string& id : Strangers(call.game.content, me.One("tbl_play_info").Int("rank"))) {
    const bool isKnown = IsFriend(me, id) || me.Note(kAsked + id) ||
                         me.FindWhere("tbl_friendship_request", "requester_user_id", id);
    // Strangers of about the player's rank come first. If the first two are unknown, the first
    // asks with 30 percent and the second with 21 (70 percent of 30). If the lot passes over all
    // of them, nobody asks this time.
    if (isKnown || call.game.random.Percent(70)) continue;
    me.AddRow("tbl_friendship_request", {{"requester_user_id", id}, {"request_time", call.game.clock.Now()}});
    return;
  }
}

void ThankForHelp(Call& call) {
  Player& me = call.Me();
  for (const auto& [name, time] : me.NotesThatBegin(kHelped)) {
    // The thanks wait until the time that a boss stays has passed since the help.
    if (call.game.clock.Now() - time < call.game.content.Constant("boss_active_duration")) continue;
    me.SetNote(name, 0);
    // sizeof counts the closing zero of the text, too: 8 - 1 cuts off the seven characters of
    // "helped:".
    const std::string pilot = WhoIs(call.game, name.substr(sizeof(kHelped) - 1)).name;
    SendGift(call.game, me, {AssetType::kWing},
             call.Say(pilot + " thanks you!", pilot + "님의 감사 선물", pilot + "さんからのお礼",
                      pilot + "的谢礼"),
             call.Say("The boss is gone. What a fight!", "보스가 떠났어. 멋진 전투였어!",
                      "ボスは去ったよ。すごい戦いだったね！", "首领走了，打得真精彩！"));
  }
}

void TellWhoReturned(Call& call, int since) {
  for (const PlayerRow& invitation : call.Me().Rows("tbl_comeback_invite")) {
    const Neighbour pilot = WhoIs(call.game, invitation.Text("friend_user_id"));
    // The return must lie within the span, so that the next telling doesn't repeat it.
    if (pilot.since <= since || pilot.since > call.game.clock.Now()) continue;
    SendMail(call.game, call.Me(),
             call.Say(pilot.name + " is back!", pilot.name + "님이 돌아왔어요!",
                      pilot.name + "さんが帰ってきました！", pilot.name + "回来了！"),
             call.Say("Thank you for calling me. Shall we fly? - " + pilot.name,
                      "불러 줘서 고마워. 같이 날까? - " + pilot.name,
                      "呼んでくれてありがとう。いっしょに飛ばない？ - " + pilot.name,
                      "谢谢你叫我回来。一起飞吧？ - " + pilot.name));
  }
}

}  // namespace

// The caller has to read lastSeen before BeginDay sets that note to now, or a long absence would
// look like none. Friendships are answered on every call, and first, so that new friends take part
// in what follows. The rest waits for 1800 seconds since the last telling; measured from the last
// request, it would not come while requests follow each other closely.
void TellOfVisits(Call& call, int lastSeen) {
  AnswerFriendships(call);
  const int now = call.game.clock.Now();
  const int since = call.Me().Note(kTold, lastSeen);
  if (since != 0 && now - since < kShortAbsence) return;
  call.Me().SetNote(kTold, now);
  // The first time there is no span yet; the note just set begins it.
  if (since == 0) return;
  const std::vector<Friend> friends = FindFriends(call);
  WelcomeBack(call, friends, lastSeen);
  SendWings(call, friends, since);
  TellWhoPassed(call, friends, since);
  CountFlightsTogether(call, friends, since);
  TellWhoReturned(call, since);
  ThankForHelp(call);
  AskForFriendship(call);
}

void AskNeighbour(Call& call, const std::string& id) {
  // Asking again doesn't start the waiting time anew.
  if (!call.Me().Note(kAsked + id)) call.Me().SetNote(kAsked + id, call.game.clock.Now());
}

void RememberHelp(Call& call, const std::string& id) {
  // Helping again does set the time anew, so the thanks count from the latest help.
  if (id != call.Me().Id() && call.game.IsNeighbour(id)) {
    call.Me().SetNote(kHelped + id, call.game.clock.Now());
  }
}

bool WasAsked(const Player& player, const std::string& id) {
  // True until AnswerFriendships makes the friendship and sets the note to 0.
  return player.Note(kAsked + id) != 0;
}

void AnswerFriendships(Call& call) {
  Player& me = call.Me();
  int friends = 0;
  for (const auto& [name, time] : me.NotesThatBegin(kAsked)) {
    const std::string id = name.substr(sizeof(kAsked) - 1);
    // Between 300 and 3899 seconds, and the same whenever this id is asked: a seed of 7300 leaves
    // 100 and gives 400.
    const int thinksFor = 300 + static_cast<int>(SeedOf(id) % 3600);
    // Without room the note stays, and the answer can come on a later call. The room is checked
    // for each pilot again, as a friend made in this loop takes a place.
    if (call.game.clock.Now() - time < thinksFor || !HasRoomForAFriend(call.game, me)) continue;
    me.SetNote(name, 0);
    MakeFriends(call.game, me, call.game.Meet(id));
    const std::string pilot = WhoIs(call.game, id).name;
    SendMail(call.game, me,
             call.Say("You and " + pilot + " are friends!", pilot + "님과 친구가 됐어요!",
                      pilot + "さんと友だちになりました！", "你和" + pilot + "成为好友了！"),
             SayAsANewFriend(call, friends++) + " - " + pilot);
  }
}

// Looks at this player's side of the friendship alone.
bool IsFriend(Player& player, const std::string& id) {
  return static_cast<bool>(player.FindWhere("tbl_game_friend_info", "friend_user_id", id));
}

bool HasRoomForAFriend(const Game& game, Player& player) {
  const int rank = player.One("tbl_play_info").Int("rank");
  const int places = game.content.Get("player_rank").Find(rank).Int("friend_count") +
                     player.One("tbl_cap_increase").Int("friend_count");
  return static_cast<int>(player.Rows("tbl_game_friend_info").size()) < places;
}

void MakeFriends(Game& game, Player& one, Player& other) {
  // Each direction is checked by itself, so a one-sided friendship gets its missing row and a
  // repeated call adds none. Room isn't looked at here: that is up to the caller.
  for (auto [player, pilot] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    if (IsFriend(*player, pilot->Id())) continue;
    player->AddRow("tbl_game_friend_info",
                   {{"friend_user_id", pilot->Id()}, {"make_time", game.clock.Now()}});
  }
}

}  // namespace loopback
