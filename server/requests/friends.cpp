// Game friends and platform friends.

#include <algorithm>
#include <string>
#include <vector>

#include "server/catalogue.h"
#include "server/rules/goods.h"
#include "server/rules/neighbours.h"
#include "server/rules/new_player.h"
#include "server/rules/visits.h"

namespace loopback {
namespace {

// Handles two kinds of friends. For game friends it proposes strangers, passes requests on, and
// makes or breaks the bond, which is kept as a row with each of the two players. Platform friends
// come from PlatformFriends; they can be sent a gift or a comeback message, and a row per friend
// holds the time of the last one, so that a waiting time can be kept. Many handlers call
// ReplyAbout for the players they name, so that the answer describes them too.
constexpr int kPointsForGift = 10;
constexpr char kIntroduced[] = "introduced ";  // and the id: when the player met that stranger after a battle

void FriendList(Call& call) {
  // This runs before the rows are read, so a friend it may add is already in the list below.
  AnswerFriendships(call);
  for (const PlayerRow& row : call.Me().Rows("tbl_game_friend_info"))
    call.ReplyAbout(row.Text("friend_user_id"));
}

// Who has just come meets the pilots first.
bool MayMeetSomebody(Call& call) {
  if (!KnowsQuests(call.Me())) return false;
  const auto meetings = call.Me().NotesThatBegin(kIntroduced);
  // The note's value is the time of the meeting. A single one less than a day old is enough to
  // rule out another, whoever the stranger was.
  return std::none_of(meetings.begin(), meetings.end(), [&call](const auto& each) {
    return call.game.clock.Now() - each.second < Clock::kDay;
  });
}

void CandidateList(Call& call) {
  std::vector<std::string> candidates;
  Player& me = call.Me();
  // The lower bound matters because the result becomes a size_t, where a negative count would turn
  // into a huge one.
  const size_t count = std::clamp(call.Int("friend_candidate_count", 5), 0, 20);
  // A request for exactly one candidate is taken as the one after a battle.
  const bool isAfterBattle = count == 1;
  // The answer is an empty list, not a refusal.
  if (isAfterBattle && !MayMeetSomebody(call)) return call.Reply("candidate_user_id_array", candidates);
  for (const std::string& id : Strangers(call.game.content, me.One("tbl_play_info").Int("rank"))) {
    const bool isAsking = static_cast<bool>(me.FindWhere("tbl_friendship_request", "requester_user_id", id));
    // Strangers met before are left out only after a battle; the ordinary list may show them
    // again.
    const bool isKnown = isAfterBattle && me.Note(kIntroduced + id) != 0;
    if (!isAsking && !isKnown && !IsFriend(me, id) && !WasAsked(me, id)) candidates.push_back(id);
  }
  // Some of those who are near in rank, others each time
  candidates.resize(std::min(candidates.size(), 3 * count));
  // With a count of 5 and 40 candidates, the first 15 are kept and ten of them dropped at random.
  // Erasing keeps the others in order. The list can't be empty inside the loop, so Below gets at
  // least 1.
  while (candidates.size() > count)
    candidates.erase(candidates.begin() + call.game.random.Below(static_cast<int>(candidates.size())));
  std::reverse(candidates.begin(), candidates.end());  // the game shows the last one at the top
  for (const std::string& id : candidates) {
    call.ReplyAbout(id);
    // The note does two things: it keeps this stranger from being introduced again, and it holds
    // back further meetings for a day.
    if (isAfterBattle) me.SetNote(kIntroduced + id, call.game.clock.Now());
  }
  call.Reply("candidate_user_id_array", candidates);
}

// Players find the request in their list.
void SendRequest(Call& call) {
  std::string id = call.Text("target_user_id");
  Player& me = call.Me();
  if (id.empty() || id == me.Id() || IsFriend(me, id)) return call.Refuse(Refusal::kNotAvailable);
  // A neighbour is asked through AskNeighbour. For others the request becomes a row in the
  // target's own table, unless one from this player is there already, so asking twice leaves one
  // request.
  if (call.game.IsNeighbour(id)) {
    AskNeighbour(call, id);
  } else if (Player& target = call.game.Meet(id);
             !target.FindWhere("tbl_friendship_request", "requester_user_id", me.Id())) {
    target.AddRow("tbl_friendship_request",
                  {{"requester_user_id", me.Id()}, {"request_time", call.game.clock.Now()}});
  }
  call.ReplyAbout(id);
}

void AcceptRequest(Call& call) {
  PlayerRow request = call.Me().Find("tbl_friendship_request", call.Int("friendship_request_no"));
  if (!request) return call.Refuse(Refusal::kFriendRequestGone);
  // A copy, because the id is still needed for the answer after the request has been removed.
  std::string id = request.Text("requester_user_id");
  Player& other = call.game.Meet(id);
  // Both lists need room. The check stands before the removal, so a request that fails here stays
  // and can be accepted later.
  if (!HasRoomForAFriend(call.game, call.Me()) || !HasRoomForAFriend(call.game, other)) {
    return call.Refuse(Refusal::kFriendListFull);
  }
  request.Remove();
  MakeFriends(call.game, call.Me(), other);
  call.ReplyAbout(id);
}

void RefuseRequest(Call& call) {
  call.Me().Find("tbl_friendship_request", call.Int("friendship_request_no")).Remove();
}

void BreakFriendship(Call& call) {
  PlayerRow bond = call.Me().Find("tbl_game_friend_info", call.Int("game_friend_info_no"));
  if (!bond) return call.Refuse(Refusal::kNotOwned);
  Player& other = call.game.Meet(bond.Text("friend_user_id"));
  // The other player's row has to go as well, or that list would still show the friendship. It is
  // found by this player's id, while the bond names the other one.
  other.FindWhere("tbl_game_friend_info", "friend_user_id", call.Me().Id()).Remove();
  bond.Remove();
}

void RequestList(Call& call) {
  for (const PlayerRow& row : call.Me().Rows("tbl_friendship_request")) {
    call.ReplyAbout(row.Text("requester_user_id"));
  }
}

bool IsPlatformFriend(const Call& call, const std::string& id) {
  const std::vector<std::string> friends = PlatformFriends(call.game.content);
  return std::find(friends.begin(), friends.end(), id) != friends.end();
}

void SendKakaoGift(Call& call) {
  Game& game = call.game;
  std::string id = call.Text("kakao_friend_user_id");
  if (!IsPlatformFriend(call, id)) return call.Refuse(Refusal::kNotAvailable);
  PlayerRow bond = call.Me().FindWhere("tbl_kakao_friend_info", "kakao_friend_user_id", id);
  if (!bond) bond = call.Me().AddRow("tbl_kakao_friend_info", {{"kakao_friend_user_id", id}});
  // This cycle is compared directly with the clock, while the comeback cycle further down is
  // counted in days.
  if (game.clock.Now() - bond.Int("last_send_gift_time") < game.content.Constant("kakao_gift_send_cycle")) {
    return call.Refuse(Refusal::kNotYet);
  }
  bond.Set("last_send_gift_time", game.clock.Now());
  Player& target = game.Meet(id);
  bool isWelcome = target.One("tbl_game_option").Int("option_recv_gift") != 0;
  // Whoever has turned gifts off gets no wing, but the sender still receives the points, the
  // waiting time starts all the same, and ignore_recv_opt is true in the answer.
  if (isWelcome) {
    SendGift(game, target, {AssetType::kWing},
             call.Say("A wing from a friend", "친구가 보낸 날개", "フレンドからの翼", "好友送来的翅膀"), "");
  }
  Give(game, call.Me(), {AssetType::kSummonPoint, 0, 0, kPointsForGift});
  call.Reply("message", call.Say("Your friend gets a wing.", "친구에게 날개를 보냈어요.",
                                 "フレンドに翼を送りました。", "已给好友送出翅膀。"));
  call.Reply("ignore_recv_opt", !isWelcome);
}

// The request is accepted and changes nothing.
void Boast(Call&) {}

void FriendStages(Call& call) {
  for (const std::string& id : PlatformFriends(call.game.content)) call.ReplyAbout(id);
  call.ReplyOnlyStages();
}

void SendComebackMessage(Call& call) {
  const int now = call.game.clock.Now();
  std::string id = call.Text("friend_user_id");
  if (!IsPlatformFriend(call, id)) return call.Refuse(Refusal::kNotAvailable);
  PlayerRow invitation = call.Me().FindWhere("tbl_comeback_invite", "friend_user_id", id);
  if (!invitation) invitation = call.Me().AddRow("tbl_comeback_invite", {{"friend_user_id", id}});
  const int days = call.game.content.Constant("kakao_send_return_user_invite_cycle");
  // With a cycle of 30, a friend invited 29 days ago is refused and one invited 30 days ago can be
  // called again.
  if (now - invitation.Int("invite_time") < days * Clock::kDay) return call.Refuse(Refusal::kNotYet);
  invitation.Set("invite_time", now);
  PlayerRow reward = call.Me().One("tbl_comeback_reward");
  // Raised before the steps are looked up, so the third message finds the step for 3.
  reward.Add("invite_count", 1);
  Give(call.game, call.Me(), {AssetType::kMedal});
  const std::string count = std::to_string(reward.Int("invite_count"));
  // The count must match a step exactly, so a step pays out when it is reached and not again with
  // later messages. The medal above comes with every message, step or not.
  if (const ContentRow& step = call.game.content.Get("return_invite_reward").FindWhere("reward_count", count);
      step.No() != 0) {
    Give(call.game, call.Me(), ReadAsset(step));
  }
  call.Reply("message", call.Say("We miss you. Come and fly with me again!", "보고 싶어요. 다시 함께 날아요!",
                                 "さびしいです。またいっしょに飛びましょう！", "我们想你了，再一起飞吧！"));
}

void InvitationReward(Call& call) {
  call.HoldChanges();
  call.Reply("reward_msg", call.Say("Thank you for inviting your friends.", "친구를 초대해 줘서 고마워요.",
                                    "フレンドを招待してくれてありがとう。", "谢谢你邀请好友。"));
}

constexpr Route kRoutes[] = {
    {"/api/friend_list.php", FriendList},
    {"/api/friend_candidate_list.php", CandidateList},
    {"/api/send_friendship_request.php", SendRequest},
    {"/api/accept_friendship_request.php", AcceptRequest},
    {"/api/refuse_friendship_request.php", RefuseRequest},
    {"/api/break_friendship.php", BreakFriendship},
    {"/api/friendship_request_list.php", RequestList},
    {"/api/send_kakao_gift.php", SendKakaoGift},
    {"/api/kakao_boast.php", Boast},
    {"/api/kakao_friend_stage.php", FriendStages},
    {"/api/send_comeback_message.php", SendComebackMessage},
    {"/event_api/set_kakao_inviter.php", InvitationReward},
    {"/event_api/get_kakao_invite_promotion_reward.php", InvitationReward},
};

}  // namespace

std::span<const Route> FriendRoutes() {
  return kRoutes;
}

}  // namespace loopback
