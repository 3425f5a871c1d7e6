/*
 * Enters the social part of the game in the one UiRegistry, so that its screens and widgets can be
 * made by name. Screens are entered with a name and a UiId, widgets with a name alone, and lists
 * with a loader object of their own. Many screens also get a proxy under the same id, tied to the
 * commands that concern the screen. RegisterSocialScreens is the only way in: it runs the five
 * group functions and then adds the widgets and the popup that belong to no group.
 */
#include "game/screens/social/advice_button_ui.h"
#include "game/screens/social/attendance_icon_ui.h"
#include "game/screens/social/candidate_friend_list_page_ui.h"
#include "game/screens/social/confirm_friendship_request_page_ui.h"
#include "game/screens/social/event_list_image_notice_box_ui.h"
#include "game/screens/social/friend_kakao_page_ui.h"
#include "game/screens/social/friend_list_page_ui.h"
#include "game/screens/social/friend_page_main_ui.h"
#include "game/screens/social/image_notice_icon_button_ui.h"
#include "game/screens/social/image_notice_image_list_ui.h"
#include "game/screens/social/kakao_change_ranking_button_ui.h"
#include "game/screens/social/kakao_ranking_button_ui.h"
#include "game/screens/social/league_ranking_ui.h"
#include "game/screens/social/letter_page_read_mail_ui.h"
#include "game/screens/social/letter_page_ui.h"
#include "game/screens/social/platform_game_service_button_ui.h"
#include "game/screens/social/popup_attendance_check_ui.h"
#include "game/screens/social/popup_league_friend_score_ui.h"
#include "game/screens/social/popup_league_reward_ui.h"
#include "game/screens/social/popup_return_user_invite_btn_ui.h"
#include "game/screens/social/popup_return_user_invite_list_ui.h"
#include "game/screens/social/popup_return_user_invite_ui.h"
#include "game/screens/social/promotion_league_animation.h"
#include "game/screens/social/reward_selection_ui.h"
#include "game/screens/social/user_record_card_button_ui.h"
#include "game/screens/social/weekly_league_ranking_button_ui.h"
#include "game/screens/social/weekly_league_ranking_ui.h"
#include "game/screens/social/weekly_score_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_registry.h"

namespace {

// The mail pages, and the two screens on which a gift is chosen. The pages themselves get no proxy
// here, while the two choosing screens do.
void RegisterMailbox(UiRegistry& registry) {
  registry.AddScreen<LetterPageUi>("LetterPageUi", UiId::kLetterPageUi);
  registry.AddScreen<LetterPageReadMailUi>("LetterPageReadMailUi", UiId::kLetterPageReadMailUi);
  // A list needs a loader made for its class, and the registry takes ownership of it. Its rows are
  // a widget of their own, entered separately below.
  registry.AddWidget("LetterPageListUi", std::make_unique<ListLoaderOf<LetterPageListUi>>());
  registry.AddWidget<LetterButtonUi>("LetterButtonUi");

  registry.AddScreen<RewardSelectionCardUi>("RewardSelectionCardUi", UiId::kRewardSelectionCardUi);
  registry.AddScreen<RewardSelectionMagicStoneUi>("RewardSelectionMagicStoneUi",
                                                  UiId::kRewardSelectionMagicStoneUi);
  // The two reward lists use TileGridLoader, where the other lists here use ListLoaderOf; a new
  // list has to take the one that suits its class.
  registry.AddWidget("RewardSelectionCardListUi",
                     std::make_unique<TileGridLoader<RewardSelectionCardListUi>>());
  registry.AddWidget("RewardSelectionMagicStoneListUi",
                     std::make_unique<TileGridLoader<RewardSelectionMagicStoneListUi>>());
  // The two empty lists stand where other screens name their show and hide commands. Only the
  // command that sets the gift is given, in the third place.
  registry.AddProxy(UiId::kRewardSelectionCardUi, {}, {}, {UiCommandType::kSetRewardSelectionCardGift});
  registry.AddProxy(UiId::kRewardSelectionMagicStoneUi, {}, {},
                    {UiCommandType::kSetRewardSelectionMagicStoneGift});
}

void RegisterFriends(UiRegistry& registry) {
  registry.AddScreen<FriendPageMainUi>("FriendPageMainUi", UiId::kFriendPageMainUi);
  // This screen brings a proxy class of its own, so a function that makes it is passed instead of
  // lists of commands.
  registry.AddProxy(UiId::kFriendPageMainUi, [] { return std::make_unique<FriendPageMainUiProxy>(); });
  registry.AddScreen<FriendKakaoPageUi>("FriendKakaoPageUi", UiId::kFriendKakaoPageUi);
  registry.AddScreen<FriendListPageUi>("FriendListPageUi", UiId::kFriendListPageUi);
  // Here and in the next line the name and id differ from the class. The entry goes by the string
  // and the id, so renaming the class is no reason to change them.
  registry.AddScreen<ConfirmFriendshipRequestPageUi>("FriendRecvInvitePageUi", UiId::kFriendRecvInvitePageUi);
  registry.AddScreen<CandidateFriendListPageUi>("FriendFindFriendPageUi", UiId::kFriendFindFriendPageUi);
  registry.AddWidget("FriendKakaoPageRankingNodeListUi",
                     std::make_unique<ListLoaderOf<FriendKakaoPageRankingNodeListUi>>());
  registry.AddWidget("PlayerListUi", std::make_unique<ListLoaderOf<PlayerListUi>>());
  registry.AddWidget<FriendListButtonUi>("FriendListButtonUi");
}

// The event notices and the popup for calling friends back, each with its list and the widget for
// the rows.
void RegisterNews(UiRegistry& registry) {
  registry.AddScreen<EventListImageNoticeBoxUi>("EventListImageNoticeBoxUi",
                                                UiId::kEventListImageNoticeBoxUi);
  registry.AddWidget("ImageNoticeImageListUi", std::make_unique<ListLoaderOf<ImageNoticeImageListUi>>());
  registry.AddWidget<ImageNoticeIconButtonUi>("ImageNoticeIconButtonUi");

  // The id must be the one that the class hands to BaseUi in its constructor; the same holds for
  // PopupLeagueRewardUi further down.
  registry.AddScreen<PopupReturnUserInviteUi>("PopupReturnUserInviteUi", UiId::kPopupReturnUserInviteUi);
  // First the commands that show the screen, then those that hide it. The popup hears both itself
  // in Bind, so a change of command has to be made in both places.
  registry.AddProxy(UiId::kPopupReturnUserInviteUi, {UiCommandType::kShowReturnUserInvite},
                    {UiCommandType::kHideReturnUserInvite});
  // Popup, list and row are three entries that work together: the popup asks for the list by
  // command, and the list fills the rows.
  registry.AddWidget("PopupReturnUserInviteListUi",
                     std::make_unique<ListLoaderOf<PopupReturnUserInviteListUi>>());
  registry.AddWidget<PopupReturnUserInviteBtnUi>("PopupReturnUserInviteBtnUi");
}

// The league ranking with its list and rows, and two popups opened from commands. Only the ranking
// has a proxy class of its own.
void RegisterLeagues(UiRegistry& registry) {
  registry.AddScreen<LeagueRankingUi>("LeagueRankingUi", UiId::kLeagueRankingUi);
  registry.AddProxy(UiId::kLeagueRankingUi, [] { return std::make_unique<LeagueRankingUiProxy>(); });
  registry.AddWidget("LeagueRankingListUi", std::make_unique<ListLoaderOf<LeagueRankingListUi>>());
  registry.AddWidget<WeeklyLeagueRankingButtonUi>("WeeklyLeagueRankingButtonUi");

  registry.AddScreen<PopupLeagueFriendScoreUi>("PopupLeagueFriendScoreUi", UiId::kPopupLeagueFriendScoreUi);
  registry.AddProxy(UiId::kPopupLeagueFriendScoreUi, {UiCommandType::kShowLeagueFriendScore},
                    {UiCommandType::kHideLeagueFriendScore});
  registry.AddScreen<PopupLeagueRewardUi>("PopupLeagueRewardUi", UiId::kPopupLeagueRewardUi);
  registry.AddProxy(UiId::kPopupLeagueRewardUi, {UiCommandType::kShowLeagueReward},
                    {UiCommandType::kHideLeagueReward});
}

// Last week's results: both screens have a show and a hide command, and the score screen has a row
// widget besides.
void RegisterLastWeek(UiRegistry& registry) {
  registry.AddScreen<WeeklyScoreUi>("WeeklyScoreUi", UiId::kWeeklyScoreUi);
  registry.AddProxy(UiId::kWeeklyScoreUi, {UiCommandType::kShowLastWeekScore},
                    {UiCommandType::kHideLastWeekScore});
  registry.AddWidget<WeeklyScoreRankingButtonUi>("WeeklyScoreRankingButtonUi");
  registry.AddScreen<WeeklyLeagueRankingUi>("WeeklyLeagueRankingUi", UiId::kWeeklyLeagueRankingUi);
  registry.AddProxy(UiId::kWeeklyLeagueRankingUi, {UiCommandType::kShowLastWeekLeagueRanking},
                    {UiCommandType::kHideLastWeekLeagueRanking});
}

}  // namespace

// The registry is fetched once and passed on by reference, so all groups write to the same one. A
// new social screen or widget has to be entered somewhere below this call to be found by its name.
void RegisterSocialScreens() {
  UiRegistry& registry = UiRegistry::Get();
  RegisterFriends(registry);
  RegisterLeagues(registry);
  RegisterLastWeek(registry);
  RegisterMailbox(registry);
  RegisterNews(registry);

  registry.AddWidget<AdviceButtonUi>("AdviceButtonUi");
  registry.AddWidget<AttendanceIconUi>("AttendanceIconUi");
  registry.AddWidget<KakaoChangeRankingButtonUi>("KakaoChangeRankingButtonUi");
  registry.AddWidget<KakaoRankingButtonUi>("KakaoRankingButtonUi");
  // The name lacks the "Button" of the class; it is the name that counts for the entry.
  registry.AddWidget<PlatformGameServiceButtonUi>("PlatformGameServiceUi");
  // A widget and not a screen: the class is a plain node without a UiId, and is started by calling
  // PlayAnimation, so it needs no proxy.
  registry.AddWidget<PromotionLeagueAnimation>("PromotionLeagueAnimation");
  registry.AddWidget<UserRecordCardButtonUi>("UserRecordCardButtonUi");

  registry.AddScreen<PopupAttendanceCheckUi>("PopupAttendanceCheckUi", UiId::kPopupAttendanceCheckUi);
  registry.AddProxy(UiId::kPopupAttendanceCheckUi, {UiCommandType::kShowAttendanceBoard},
                    {UiCommandType::kHideAttendanceBoard});
}
