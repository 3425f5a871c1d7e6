/*
 * Decides which popup the home page shows next. ShowQueueMessages walks kSteps in order and stops
 * at the first step that shows something; the box gets a command for its button, mostly
 * kShowNextHomeMessage, and when that arrives the walk starts again from the top. A step therefore
 * has to use up its cause, by clearing a flag, shortening a list or setting a mark, or its box
 * would come back each time. BeginVisit opens a visit, Finish reports once that nothing is left,
 * and EndVisit clears what belongs to that visit alone.
 */
#include "game/screens/start/home_message_queue.h"

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "game/app/common_context.h"
#include "game/app/config.h"
#include "game/app/util_convert.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/platform/morvane_notice_info.h"
#include "game/screens/shop/package_choice.h"
#include "game/screens/start/held_gold.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// Per user
constexpr const char* kAttendanceDay = "attendance_check_time";

constexpr UiCommandType kNext = UiCommandType::kShowNextHomeMessage;

MorvaneNoticeInfo& Notices() {
  return LobbyContext::GetMorvaneNoticeInfo();
}

// A box whose text is no caption but made for this moment.
void ShowTextBox(const char* titleCaptionId, const std::string& text) {
  PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption(titleCaptionId), text, kNext,
                MessageBoxBtnType::kConfirm);
}

// Ranks 10, 15, 20 and so on pass; rank 5 fails the first test.
bool AsksForReviewAtRank(int rank) {
  return rank > 9 && rank % 5 == 0;
}

// What the player finds open from this rank on, a line for each.
std::string DescribeOpenings(int rank) {
  const LobbyConst& ranks = LobbyConst::Get();
  const std::pair<int, const char*> kOpenings[] = {
      {ranks.emblem_use_user_min_rank, "rank_opens_emblems"},
      {ranks.card_synthesis_user_min_rank, "rank_opens_synthesis"},
      {ranks.open_infinite_flight_battle_min_rank, "rank_opens_stages"},
      {ranks.open_normal_battle_episode_2_min_rank, "rank_opens_episode_2"}};
  std::string text;
  for (const auto& [minRank, caption] : kOpenings) {
    // Only an exact match counts, so a rank that opens nothing gives an empty text. Each line
    // brings its own break because TryShowRankUp appends the text to the bonus message.
    if (minRank == rank) text += "\n" + ClientDb::GetCaption(caption);
  }
  return text;
}

// The bar at the top shows a quest's gold only when its box has told of it.
void HoldRewardGold(int quest) {
  std::vector<std::string> rewards;
  Util::Split(ClientDb::GetDBAttribute("quest", quest, "reward_id_list").ToString(), ",", rewards);
  for (const std::string& id : rewards) {
    const auto type =
        Util::ToAssetType(ClientDb::GetDBAttribute("quest_reward", id, "asset_type").ToString());
    if (type != AssetType::kGold) continue;
    // The key is the quest number followed directly by the reward's id: quest 12 with reward "7"
    // gives "127".
    PostUiCommand(UiCommandType::kSyncShownQuestGold, SyncGoldType::kHold, Util::Int2Str(quest) + id,
                  ClientDb::GetDBAttribute("quest_reward", id, "asset_quantity").ToInt());
  }
}

// The list must not be empty, which the callers test first. The element is copied before erase,
// since erase would invalidate a reference to it.
template <class T>
T TakeFirst(std::vector<T>& list) {
  T first = list.front();
  list.erase(list.begin());
  return first;
}

}  // namespace

bool HomeMessageQueue::serverTimeRequested_ = false;

void HomeMessageQueue::Bind(LayoutBinder& layout) {
  layout.Bind("quest_btn", questButton_);
  layout.Bind("promotion_league_ani_node", leagueAnimation_);
  layout.Hear(UiCommandType::kBattleResultReceived, this, &HomeMessageQueue::OnBattleEnded);
  layout.Hear(UiCommandType::kQueueTodayBattleReward, this, &HomeMessageQueue::AddAsset);
  layout.Hear(UiCommandType::kShowNextHomeMessage, this, &HomeMessageQueue::ShowNext);
  // Closing a notice leads to the same method as closing any other box. The two link commands
  // below open the page first and then call ShowNext themselves.
  layout.Hear(UiCommandType::kContinueAfterHomeTextNotice, this, &HomeMessageQueue::ShowNext);
  layout.Hear(UiCommandType::kContinueAfterHomeImageNotice, this, &HomeMessageQueue::ShowNext);
  layout.Hear(UiCommandType::kOpenHomeTextNoticeLink, this, &HomeMessageQueue::OpenTextNoticeLink);
  layout.Hear(UiCommandType::kOpenHomeImageNoticeLink, this, &HomeMessageQueue::OpenImageNoticeLink);
}

// -- Before and during a visit

void HomeMessageQueue::OnBattleEnded() {
  // Stays set until EndVisit, and TryShowPackageOffer offers nothing without it.
  battleEnded_ = true;
  rankedUp_ = Me().IsExistRankupEvent();
  completedQuests_.clear();
  Me().GetCompletedQuestList(completedQuests_);
  for (int quest : completedQuests_) HoldRewardGold(quest);
}

void HomeMessageQueue::AddAsset(const Asset& asset) {
  assets_.push_back(asset);
  // IsFirstAcquireCard is asked for cards alone. A card won for the first time lands in both
  // lists, so it gets the reward box and then its own presentation.
  if (asset.type == AssetType::kCard &&
      Me().IsFirstAcquireCard(asset.idx, asset.grade, "today_battle_clear_reward")) {
    newCards_.push_back(asset);
  }
}

void HomeMessageQueue::BeginVisit(bool silent) {
  silent_ = silent;
  // Armed anew for each visit, so that Finish posts kHomeMessagesFinished once however many walks
  // reach the end.
  finishPending_ = true;
  LobbyContext::GetSummonPointFromFriend(friendUseCount_, friendUsePoints_);
}

void HomeMessageQueue::OnDateChanged() {
  // Lets TryShowAttendanceBoard look again without a restart. Whether the board comes is still
  // decided by the stored day.
  attendanceChecked_ = false;
  LobbyContext::GetSummonPointFromFriend(friendUseCount_, friendUsePoints_);
}

void HomeMessageQueue::EndVisit() {
  // Only the state of the visit goes. Rewards not yet told, the rank-up and the places reached in
  // the notices stay for the next visit.
  homeIntroEnded_ = runeHintWaits_ = offerShown_ = battleEnded_ = false;
}

void HomeMessageQueue::OnHomeIntroEnded() {
  homeIntroEnded_ = true;
  // The condition is tested again because it may have changed while the hint was waiting.
  if (std::exchange(runeHintWaits_, false) && CheckShowRuneCollectionMissionInformation()) {
    ShowRuneCollectionMissionInformation();
  }
}

// The order is the priority, and some steps depend on it. TryShowRankUp sets asksForReview_ for
// TryAskForReview, which in turn sets offerShown_ and so holds back TryShowPackageOffer.
// TryShowLastWeekLeague sets leaguePopupShown_ for TryShowLeagueAnimation, and TryShowAsset comes
// before TryPresentNewCard so that the box precedes the card.
const HomeMessageQueue::Step HomeMessageQueue::kSteps[] = {
    &HomeMessageQueue::TryShowPaymentError,    &HomeMessageQueue::TryShowFriendCardUse,
    &HomeMessageQueue::TryShowTodayCard,       &HomeMessageQueue::TryShowRankUp,
    &HomeMessageQueue::TryShowAsset,           &HomeMessageQueue::TryPresentNewCard,
    &HomeMessageQueue::TryShowCompletedQuest,  &HomeMessageQueue::TryShowLastWeekScore,
    &HomeMessageQueue::TryShowLastWeekLeague,  &HomeMessageQueue::TryShowLobbyQuest,
    &HomeMessageQueue::TryShowTextNotice,      &HomeMessageQueue::TryShowImageNotice,
    &HomeMessageQueue::TryShowGuestWarning,    &HomeMessageQueue::TryAskForReview,
    &HomeMessageQueue::TryShowPackageOffer,    &HomeMessageQueue::TryShowLeagueAnimation,
    &HomeMessageQueue::TryShowAttendanceBoard, &HomeMessageQueue::TryShowInviteReward,
};

void HomeMessageQueue::ShowQueueMessages(bool goesOn) {
  // Returning before Finish means that a silent visit posts no kHomeMessagesFinished either.
  if (silent_) return;
  // The package shop asks for the next message while it is still to be seen.
  const bool shopIsOpen = !goesOn && UiManager::Get()->IsUiVisible(UiId::kEventShopUi);
  for (Step step : kSteps) {
    // While the shop is open, a walk that doesn't follow a closed box ends here. It skips Finish,
    // so finishPending_ stays set for the walk that comes when the shop asks for the next message.
    // Discriminated guests get no package offer and pass on.
    if (step == &HomeMessageQueue::TryShowPackageOffer && shopIsOpen && !LobbyContext::IsDiscriminatedGuest())
      return;
    if ((this->*step)()) return;
  }
  Finish();
}

// The home page starts a walk on a change of date only when this is false, so a popup that isn't
// listed here doesn't hold that walk back.
bool HomeMessageQueue::IsPopupOpen() const {
  constexpr UiId kPopups[] = {UiId::kMessageBoxUi,           UiId::kWeeklyScoreUi,
                              UiId::kWeeklyLeagueRankingUi,  UiId::kEventShopUi,
                              UiId::kPopupAttendanceCheckUi, UiId::kPopupReturnUserInviteUi};
  return leagueAnimation_->IsVisible() || std::any_of(std::begin(kPopups), std::end(kPopups), [](UiId id) {
           return UiManager::Get()->IsUiVisible(id);
         });
}

void HomeMessageQueue::Finish() {
  // The hint stands before the finishPending_ test, so a later walk of the same visit can still
  // bring it. Until the home intro has ended it is only noted, and OnHomeIntroEnded shows it.
  if (CheckShowRuneCollectionMissionInformation()) {
    if (homeIntroEnded_) {
      ShowRuneCollectionMissionInformation();
    } else {
      runeHintWaits_ = true;
    }
  }
  if (!std::exchange(finishPending_, false)) return;
  PostUiCommand(UiCommandType::kHomeMessagesFinished);
  if (!std::exchange(serverTimeRequested_, true)) ServerCommunicator::Get()->RequestServerTime();
}

// -- Money, battles and rewards

bool HomeMessageQueue::TryShowPaymentError() {
  const std::string error = LobbyContext::GetPaymentErrorMSG();
  if (error.empty()) return false;
  ShowTextBox("error_from_server_title", error);
  return true;
}

bool HomeMessageQueue::TryShowFriendCardUse() {
  if (friendUseCount_ <= 0) return false;
  ShowGainMessageBox(ClientDb::GetCaption("use_friend_card_title"),
                     Util::FormatText(ClientDb::GetCaption("sp_from_friend_use_my_card"),
                                      {friendUseCount_, friendUsePoints_}),
                     {{AssetType::kSummonPoint, 0, 0, friendUsePoints_}}, kNext);
  // Both copies have to be zeroed: the members stop the next walk from telling it again, and the
  // context stops BeginVisit and OnDateChanged from loading the same points.
  friendUseCount_ = friendUsePoints_ = 0;
  LobbyContext::SetSummonPointFromFriend(0, 0);
  return true;
}

bool HomeMessageQueue::TryShowTodayCard() {
  // Cards that aren't loaded yet leave the mark unset, so a later walk can still show them.
  if (!LobbyContext::IsLoadedTodayCard() || LobbyContext::IsShowTodayCardInfo()) return false;
  PostUiCommand(UiCommandType::kShowTodayCardsMessageBox);
  LobbyContext::SetShowTodayCardInfo(true);
  return true;
}

bool HomeMessageQueue::TryShowRankUp() {
  if (!std::exchange(rankedUp_, false)) return false;
  const int rank = Me().GetRank();
  constexpr int kNoCard = -1;
  PostUiCommand(UiCommandType::kShowItemResultMessageBox,
                Util::FormatText(ClientDb::GetCaption("rank_up_msg_title"), {rank}),
                Util::MakeRankUpBonusMessage() + DescribeOpenings(rank), ItemCategory::kPlayerRankCapIncrease,
                kNoCard, kNext, MessageBoxBtnType::kConfirm);
  // This only notes the request. Its box comes in a later walk, when the player has closed the
  // rank-up box.
  if (!Config::Get().market_review_url.empty() && !Me().ExistReviewRewardRecord() &&
      AsksForReviewAtRank(rank)) {
    asksForReview_ = true;
  }
  if (rank == 5) AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kRank5));
  if (rank == 10) AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kRank10));
  return true;
}

bool HomeMessageQueue::TryShowAsset() {
  if (assets_.empty()) return false;
  // One box stands for the whole list: the first asset is shown and the others are dropped with
  // it, while new cards among them still come through newCards_. The asset is copied because clear
  // would destroy it.
  const Asset asset = assets_.front();
  assets_.clear();
  PostUiCommand(UiCommandType::kShowTodayBattleRewardMessageBox, asset.type, asset.idx, asset.grade,
                asset.quantity, kNext, MessageBoxBtnType::kConfirm);
  return true;
}

bool HomeMessageQueue::TryPresentNewCard() {
  if (newCards_.empty()) return false;
  const Asset card = TakeFirst(newCards_);
  PostUiCommand(UiCommandType::kShowNewCard, true, UiCommandType::kPlayCardCurtain, false, card.idx,
                card.grade, kNext);
  return true;
}

bool HomeMessageQueue::TryShowCompletedQuest() {
  if (completedQuests_.empty()) return false;
  // The quest leaves the list as its box is posted, so three completed quests take three walks.
  PostUiCommand(UiCommandType::kShowQuestRewardMessageBox, TakeFirst(completedQuests_), kNext);
  return true;
}

bool HomeMessageQueue::TryShowLobbyQuest() {
  std::vector<int> quests;
  Me().GetCompletedLobbyQuestList(quests);
  if (quests.empty()) return false;
  const int quest = TakeFirst(quests);
  // These quests are kept in the user data and not in the queue. The shortened list must be
  // written back, or the same quest would be told again.
  Me().SetCompletedLobbyQuestList(quests);
  PostUiCommand(UiCommandType::kShowLobbyQuestRewardMessageBox, quest, kNext);
  return true;
}

// -- The week that ended

bool HomeMessageQueue::TryShowLastWeekScore() {
  if (LobbyContext::IsDiscriminatedGuest() || !LobbyContext::HasLastWeeklyInfo()) return false;
  PostUiCommand(UiCommandType::kShowLastWeekScore);
  return true;
}

bool HomeMessageQueue::TryShowLastWeekLeague() {
  if (LobbyContext::IsDiscriminatedGuest() || !LobbyContext::HasLastWeekLeagueRankingInfo()) return false;
  // A last league of 0 gets no ranking popup, and leaguePopupShown_ stays unset.
  if (Me().GetLastWeeklyLeagueType() == 0) return false;
  PostUiCommand(UiCommandType::kShowLastWeekLeagueRanking, LeagueSubcategory::kGeneral);
  leaguePopupShown_ = true;
  return true;
}

bool HomeMessageQueue::TryShowLeagueAnimation() {
  if (LobbyContext::IsDiscriminatedGuest()) return false;
  const WeeklyLeagueType last = Me().GetLastWeeklyLeagueType(), now = Me().GetWeeklyLeagueType();
  // Either the player has seen last week's ranking and the league differs, as from 2 to 3, or the
  // promotion flag was set. Both marks are cleared before the animation, so it plays once.
  if ((leaguePopupShown_ && last != now) || LobbyContext::GetLeaguePromotionFlag()) {
    leaguePopupShown_ = false;
    LobbyContext::SetLeaguePromotionFlag(false);
    leagueAnimation_->PlayAnimation(last, now);
    return true;
  }
  // The exchange works on the user data itself and so uses up the notice. When a promotion has
  // just played, the notice waits for a later walk.
  if (!std::exchange(Me().GetWeeklyInsaneInfo().openNotice, false)) return false;
  leagueAnimation_->PlayAnimation(kInsaneLeague);
  return true;
}

// -- News

bool HomeMessageQueue::TryShowTextNotice() {
  if (LobbyContext::IsDiscriminatedGuest() || Notices().GetShowTextNoticeComplete()) return false;
  // -1 means that none has been shown yet, so the walk begins with the recent notice and then asks
  // for the one after the last shown. When none is left, the complete mark ends the series.
  const MorvaneNoticeInfo::TextNoticeData* notice = textNotice_ == -1
                                                        ? Notices().GetRecentTextNoticeData()
                                                        : Notices().GetNextViewTextNoticeData(textNotice_);
  if (!notice) {
    Notices().SetShowTextNoticeComplete(true);
    return false;
  }
  textNotice_ = notice->idx;
  constexpr UiCommandType kClose = UiCommandType::kContinueAfterHomeTextNotice;
  if (notice->url.empty()) {
    PostUiCommand(UiCommandType::kShowBigOneButtonMessageBox, notice->content, kClose,
                  MessageBoxBtnType::kConfirm);
  } else {
    PostUiCommand(UiCommandType::kShowBigTwoButtonMessageBox, notice->title, notice->content,
                  UiCommandType::kOpenHomeTextNoticeLink, MessageBoxBtnType::kDetail, kClose,
                  MessageBoxBtnType::kConfirm);
  }
  return true;
}

bool HomeMessageQueue::TryShowImageNotice() {
  if (LobbyContext::IsGuest() && Config::Get().disable_image_notice_to_guest) return false;
  if (Notices().GetShowImageNoticeComplete()) return false;
  const MorvaneNoticeInfo::ImageNoticeData* notice = imageNotice_ == -1
                                                         ? Notices().GetRecentImageNoticeData()
                                                         : Notices().GetNextViewImageNoticeData(imageNotice_);
  // Passes over notices that aren't to be shown now. imageNotice_ moves only to one that is shown,
  // and if the loop runs out, the series counts as complete.
  while (notice && !Notices().CheckShowImageNoticeData(notice->idx)) {
    notice = Notices().GetNextViewImageNoticeData(notice->idx);
  }
  if (!notice) {
    Notices().SetShowImageNoticeComplete(true);
    return false;
  }
  imageNotice_ = notice->idx;
  constexpr UiCommandType kClose = UiCommandType::kContinueAfterHomeImageNotice;
  if (notice->url.empty()) {
    PostUiCommand(UiCommandType::kShowImageNotice, notice->idx, notice->image_path, kClose);
  } else {
    // The url field may hold a type in place of an address. If it equals the constant for
    // invitations, the link button brings the invitation and no browser.
    const bool invites = notice->url == LobbyConst::Get().return_user_invite_image_notice_type;
    PostUiCommand(UiCommandType::kShowImageNoticeWithLink, notice->idx, notice->image_path, notice->url,
                  kClose,
                  invites ? UiCommandType::kShowReturnUserInvite : UiCommandType::kOpenHomeImageNoticeLink);
  }
  return true;
}

void HomeMessageQueue::OpenTextNoticeLink() {
  // The notice is looked up again by its index. If it is gone no page opens, but ShowNext still
  // runs, as the queue would otherwise stop here.
  if (const auto* notice = Notices().GetTextNoticeData(textNotice_)) {
    Util::ExternalBrowserOpenURL(notice->url, false, false);
  }
  ShowNext();
}

void HomeMessageQueue::OpenImageNoticeLink() {
  if (const auto* notice = Notices().GetImageNoticeData(imageNotice_)) {
    Util::ExternalBrowserOpenURL(notice->url, false, false);
  }
  ShowNext();
}

// -- Requests and offers

bool HomeMessageQueue::TryShowGuestWarning() {
  if (LobbyContext::IsShowedMsgAfterLogin(AfterLoginCheckIssue::kGuestWarning)) return false;
  if (!LobbyContext::IsDiscriminatedGuest()) return false;
  ShowOneButtonMessageBox("guest_login_title", "guest_login_content", kNext);
  return true;
}

bool HomeMessageQueue::TryAskForReview() {
  if (!std::exchange(asksForReview_, false)) return false;
  ShowTwoButtonMessageBox("give_me_review_title", "give_me_review_content", kNext, MessageBoxBtnType::kNo,
                          UiCommandType::kOpenReviewPage, MessageBoxBtnType::kYes);
  // Counts as the offer of this visit, so no package shop follows until EndVisit.
  offerShown_ = true;
  return true;
}

bool HomeMessageQueue::TryShowPackageOffer() {
  if (LobbyContext::IsDiscriminatedGuest() || offerShown_ || !battleEnded_) return false;
  if (UiManager::Get()->IsUiVisible(UiId::kLobbyTutorialUi)) return false;
  if (Me().GetRank() < LobbyConst::Get().auto_generated_event_shop_min_rank) return false;
  const int lastOffer = CommonContext::GetUserLocalData()->GetIntegerForKey(kPackageShopSeenTime, 0, true);
  const int shop = GetShowPackageShopNo(Me().GetPackageShopItemList(), Me().GetSeePackageShopNoInfo(),
                                        lastOffer, LobbyContext::GetCurTime());
  if (shop == kNoPackageShop) return false;
  // Set only when a shop was found. If there was none, another walk of the same visit may look
  // again.
  offerShown_ = true;
  PostUiCommand(UiCommandType::kShowEventShop, EventShopMenu::kPackages, true, shop);
  return true;
}

bool HomeMessageQueue::TryShowAttendanceBoard() {
  if (LobbyContext::IsDiscriminatedGuest()) return false;
  // One look is enough until the date changes, whether or not the board comes. Discriminated
  // guests return earlier and don't use it up.
  if (std::exchange(attendanceChecked_, true)) return false;
  UserLocalData& stored = *CommonContext::GetUserLocalData();
  const int today = Util::GetDailyTime();
  // With 105 stored, 106 brings the board, while 105 and 104 don't, so a clock that went back
  // doesn't repeat it.
  if (today <= stored.GetIntegerForKey(kAttendanceDay, 0, true)) return false;
  PostUiCommand(UiCommandType::kShowAttendanceBoard, true);
  stored.SetIntegerForKey(kAttendanceDay, today, true);
  stored.Flush();
  return true;
}

void HomeMessageQueue::SkipDailyGreetings() {
  // Sets the same two marks that TryShowTodayCard and TryShowAttendanceBoard test. Both lie
  // outside the queue, which is why no instance is needed.
  LobbyContext::SetShowTodayCardInfo(true);
  CommonContext::GetUserLocalData()->SetIntegerForKey(kAttendanceDay, Util::GetDailyTime(), true);
}

bool HomeMessageQueue::TryShowInviteReward() {
  const std::string message = LobbyContext::GetEventInviteRewardMsg();
  if (message.empty()) return false;
  engine::Log("event_invite_reward_msg : %s", message.c_str());
  ShowTextBox("gifticon_event_title", message);
  return true;
}

// -- The hint at the quests

bool HomeMessageQueue::CheckShowRuneCollectionMissionInformation() const {
  // Below the rank the mission's flag isn't touched, so the hint comes once the rank is reached.
  return Me().IsReceieveNewRuneCollectionMission() &&
         Me().GetRank() >= LobbyConst::Get().rune_collection_quest_start_rank;
}

void HomeMessageQueue::ShowRuneCollectionMissionInformation() {
  // Cleared first, or the end of the next walk would bring the hint again.
  Me().SetNewRuneCollecitonMission(false);
  engine::Vec2 point;
  // Adds up the positions from the button's parent to the root, without the button's own. A parent
  // at (10, 5) in a holder at (100, 200) gives (110, 205).
  for (const engine::Node* holder = questButton_->GetParent(); holder; holder = holder->GetParent())
    point = point + holder->GetPosition();
  PostUiCommand(UiCommandType::kShowTextBalloon, point.x, point.y,
                ClientDb::GetCaption("update_rune_collection_mission"));
}
