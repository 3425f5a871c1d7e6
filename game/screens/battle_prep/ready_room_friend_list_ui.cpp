/*
 * Gathers the friends who can lend a card of tomorrow's element, orders them and builds a row for
 * each. The work starts when the fill command is heard: OnFill drops the old rows, FillDataList
 * rebuilds the data, and UpdateList gets the new count. AddButton then takes its data from the
 * same vector by index, so the vector has to be complete and sorted before the rows are made.
 */
#include "game/screens/battle_prep/ready_room_friend_list_ui.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "game/data/card_rules.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_data.h"
#include "game/platform/morvane_context.h"
#include "game/ui/ui_command_type.h"

namespace {

// In the game or on the platform, each once.
std::vector<std::string> GetFriendIds() {
  std::vector<std::string> ids = Me().GetFriendUserIdList();
  // Taken before anything is appended, so a platform friend is compared with the game's own
  // friends, who stay first in the result.
  const std::set<std::string> known(ids.begin(), ids.end());
  for (const auto& [id, data] : MorvaneContext::Get()->GetZaftonGameFriendDataList()) {
    if (!known.contains(id)) ids.push_back(id);
  }
  return ids;
}

// The grade is passed in because it comes from the owner's deck and not from the card. A card
// without a magic stone counts with the rank kNone.
int GetAttackPower(const UserData& owner, const CardData& card, CardGrade grade) {
  const MagicStoneData* stone = owner.GetMagicStoneData(card.magicStoneNo);
  return Util::ToReinforceAmount(Util::ToCardLevel(card.exp), card.cardNo, grade,
                                 stone ? stone->grade : MagicStoneRankType::kNone, card.GetCardCount(grade));
}

}  // namespace

ReadyRoomFriendListUi::ReadyRoomFriendListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/ready_room_friend_btn.ccbi", {567, 106});
  SetSpacing({40, 3});
  Hear(UiCommandType::kFillHireFriendList, this, &ReadyRoomFriendListUi::OnFill);
}

void ReadyRoomFriendListUi::OnFill() {
  ClearList();
  FillDataList();
  UpdateList(this, static_cast<int>(friends_.size()));
  ResetPosition();
}

void ReadyRoomFriendListUi::FillDataList() {
  friends_.clear();
  const CardType element = LobbyContext::GetTomorrowCardType();
  for (const std::string& id : GetFriendIds()) {
    const UserData& owner = *LobbyContext::GetUserData(id);
    const CardData* card = owner.GetCardDataFromDeck(element);
    // A friend is left out when his deck has no card of this element or when that card is
    // disabled.
    if (!card || LobbyContext::IsDisableCard(card->cardNo)) continue;
    friends_.push_back({id, Me().GetLastHireTime(id),
                        GetAttackPower(owner, *card, owner.GetCardGradeFromDeck(element)), owner.GetRank()});
  }
  SystemFriendCard& lent = LobbyContext::GetSystemFriendCard();
  // The order of the conditions matters: the reset is tried only for an enabled friend whose card
  // number is still -1, and he is left out if it fails. The fields are read after it, so the row
  // shows what the reset has set.
  if (lent.IsEnableSystemFirendCard() && (lent.cardNo != -1 || lent.ResetSystemFriendCardData())) {
    friends_.push_back({lent.userId, lent.lastHireTime, lent.cardAttackPower, lent.rank});
  }

  // From the bottom: who rests, the latest first; then the others, the weakest first.
  const int restsSince = LobbyContext::GetCurTime() - SharedConfig::Get().hire_friend_cool_time;
  // Tuples compare from the left and false comes before true, so those who rest go first. With the
  // clock at 10000 and a cool time of 3600 the limit is 6400: hires at 9000 and 7000 give -9000
  // and -7000, so the one at 9000 precedes. A free friend with power 120 follows one with 100, and
  // equal power is settled by rank.
  const auto getPlace = [&](const HireableFriend& each) {
    const bool isFree = each.lastHireTime < restsSince;
    return isFree ? std::tuple(true, each.attackPower, each.rank) : std::tuple(false, -each.lastHireTime, 0);
  };
  std::sort(friends_.begin(), friends_.end(),
            [&](const HireableFriend& a, const HireableFriend& b) { return getPlace(a) < getPlace(b); });
}

void ReadyRoomFriendListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<ReadyRoomFriendButtonUi*>(AddRow(y));
  // A row of another class stays without data.
  if (!row) return;
  row->SetFriendData(friends_[index]);
  row->SetScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}
