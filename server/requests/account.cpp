// Name, language, options, tutorial, and the end of an account.

#include <algorithm>
#include <string>

#include "server/catalogue.h"
#include "server/rules/goods.h"

namespace loopback {
namespace {

// In letters, not bytes.
constexpr int kLongestName = 12;

// Counts the bytes that don't continue a UTF-8 character (10xxxxxx). "정령" has six bytes, four of
// them continuing, and counts as 2.
int CountLetters(const std::string& utf8) {
  return static_cast<int>(
      std::count_if(utf8.begin(), utf8.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

void UpdateNickname(Call& call) {
  std::string nickname = call.Text("nickname");
  // The byte is taken as unsigned because bytes of Korean or Japanese letters could be negative as
  // char and would then count as control characters.
  bool isPrintable = std::none_of(nickname.begin(), nickname.end(),
                                  [](unsigned char letter) { return letter < ' ' || letter == 127; });
  if (nickname.empty() || CountLetters(nickname) > kLongestName || !isPrintable) {
    return call.Refuse(Refusal::kNicknameRefused);
  }
  for (const auto& [id, player] : call.game.people.All()) {
    // The player's own id is skipped, so sending the present name again is accepted. Names are
    // compared byte by byte, so a different case makes a different name.
    if (id != call.Me().Id() && call.game.Meet(id).One("tbl_user_deco").Text("nickname") == nickname) {
      return call.Refuse(Refusal::kNicknameRefused);
    }
  }
  call.Me().One("tbl_user_deco").Set("nickname", nickname);
}

void UpdateLanguage(Call& call) {
  call.HoldChanges();  // every request names its language, so there is nothing to keep
}

void SetGameOption(Call& call) {
  PlayerRow options = call.Me().One("tbl_game_option");
  for (const char* name :
       {"option_boss_push", "option_kakao_message", "option_recv_gift", "use_random_card"}) {
    // Options that the request leaves out keep their value.
    if (call.Has(name)) options.Set(name, call.Int(name) ? 1 : 0);
  }
}

void UpdateTutorialState(Call& call) {
  PlayerRow info = call.Me().One("tbl_play_info");
  // The state never goes back: with 5 stored, a late 3 leaves 5.
  info.Set("tutorial_state", std::max(info.Int("tutorial_state"), call.Int("tutorial_state")));
}

void DeleteAccount(Call& call) {
  // Remove needs the id, so it is cleared only afterwards. Without a player in the call, Run has
  // nobody to restore.
  call.game.people.Remove(call.session.userId);
  call.session.userId.clear();
  call.SetPlayer(nullptr);
}

// Number 0 means all quests.
void ConfirmQuestNew(Call& call) {
  const int no = call.Int("quest_no");
  if (no != 0 && !call.Me().Find("tbl_quest", no)) return call.Refuse(Refusal::kNotOwned);
  for (PlayerRow quest : call.Me().Rows("tbl_quest")) {
    if (no == 0 || quest.Key() == no) quest.Set("new", 0);
  }
}

void ReviewReward(Call& call) {
  // The row itself marks the reward as taken, so it is given once.
  if (!call.Me().Rows("tbl_review_reward").empty()) return call.Refuse(Refusal::kNotAvailable);
  call.Me().SetRow("tbl_review_reward", 1, {{"recv_time", call.game.clock.Now()}});
  Give(call.game, call.Me(), {AssetType::kSpiritStone, 0, 0, 10}, "review_reward");
}

constexpr Route kRoutes[] = {
    {"/api/update_nickname.php", UpdateNickname}, {"/api/update_language.php", UpdateLanguage},
    {"/api/set_game_option.php", SetGameOption},  {"/api/update_tutorial_state.php", UpdateTutorialState},
    {"/api/delete_account.php", DeleteAccount},   {"/api/confirm_quest_new.php", ConfirmQuestNew},
    {"/api/review_reward.php", ReviewReward},
};

}  // namespace

std::span<const Route> AccountRoutes() {
  return kRoutes;
}

}  // namespace loopback
