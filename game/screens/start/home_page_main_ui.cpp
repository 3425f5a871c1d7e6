/*
 * Runs the home page: its buttons, marks, deck cards and character, with queue_ for the popups and
 * advice_ for the speech bubble. Show refreshes the page from the user data and then starts the
 * queue, unless a boss has appeared, in which case the queue waits for the end of that intro.
 * Several buttons only send a request; the answer arrives as a command connected in HearNews, and
 * by then the page may be hidden, so many of those methods test IsVisible first. The character is
 * shared with advice_, and both references have to change together.
 */
#include "game/screens/start/home_page_main_ui.h"

#include <algorithm>
#include <utility>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/scene.h"
#include "game/app/config.h"
#include "game/app/util_convert.h"
#include "game/app/util_game.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/morvane_notice_info.h"
#include "game/platform/platform_game_service.h"
#include "game/screens/shop/package_choice.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

// Must not exceed kCombinationIcons, since UpdateCardCombinations fills this many places of the
// icon arrays.
constexpr int kShownCombinations = 3;

void MoveBy(const Ref<engine::Node>& node, float x) {
  node->SetPositionX(node->GetPositionX() + x);
}

bool HasLeagueRank() {
  return Me().GetRank() >= ClientDb::GetDBAttribute("league", 1, "start_level").ToInt();
}

}  // namespace

HomePageMainUi::HomePageMainUi() : BaseUi(UiId::kHomePageMainUi) {
  NotificationNode::Get().RegisterResumeHandler(this);
}

HomePageMainUi::~HomePageMainUi() {
  // Undoes the registration of the constructor, so that no resume reaches a page that is gone.
  // RemoveCharacter then stops the voice and takes the character off the wrapper.
  NotificationNode::Get().UnregisterResumeHandler(this);
  RemoveCharacter();
}

bool HomePageMainUi::init() {
  SetKeyEnabled(true);
  return BaseUi::init();
}

void HomePageMainUi::Bind(LayoutBinder& layout) {
  // These two have no layout of their own. They take their nodes and commands from this page's
  // layout and can't be used before this has run.
  queue_.Bind(layout);
  advice_.Bind(layout);
  layout.Bind("letter_new_label_conn", letterCount_);
  layout.Bind("letter_new_count_conn", letterBadge_);
  layout.Bind("quest_new_mark_node", questNewMark_);
  layout.Bind("quest_event_mark_node", questEventMark_);
  layout.Bind("advent_boss_battle_node", bossMark_);
  layout.Bind("character_wrapper_node", characterWrapper_);
  layout.Bind("node_char_selection_btn_new_mark", characterNewMark_);
  layout.Bind("node_menu_btn_offset", menuButtons_);
  layout.Bind("btn_googleplay", googlePlayButton_);
  layout.Bind("btn_gamecenter", gameCenterButton_);
  layout.Bind("game_start_btn", startButton_);
  layout.Bind("limited_sale_btn", saleButton_);
  layout.Bind("btn_league_ranking", leagueButton_);
  layout.Bind("btn_character_select", characterButton_);
  layout.Bind("view_event_btn", eventButton_);
  layout.Bind("btn_home_spirit_select", spiritButton_);
  layout.Bind("btn_home_emblem_select", emblemButton_);
  layout.Bind("normal_bg_image", background_);
  layout.Bind("boss_bg_image", bossBackground_);
  for (int i = 0; i < kCombinationIcons; ++i) {
    // The layout counts from 1 and the array from 0, so place 0 is "card_combination_icon1".
    layout.Bind("card_combination_icon" + Util::Int2Str(i + 1), combinationIcons_[i]);
    layout.Bind("combi_icon_bg_image_" + Util::Int2Str(i + 1), combinationFrames_[i]);
  }
  // The order must be that of kDeckElements, because UpdateDeckCards uses one index for both.
  layout.Bind("fire_card_btn_conn", deckCards_[0]);
  layout.Bind("water_card_btn_conn", deckCards_[1]);
  layout.Bind("light_card_btn_conn", deckCards_[2]);
  layout.Bind("dropdown_pgs", gameServices_);
  layout.Bind("quick_button", quickButtons_);
  BindButtons(layout);
  HearNews(layout);
  // AnimationCompleteCb compares against these two names, so they have to change in both places.
  layout.Sequence("home_intro");
  layout.Sequence("boss_intro");
}

void HomePageMainUi::BindButtons(LayoutBinder& layout) {
  layout.Handle("BossBattleBtnSelector", this, &HomePageMainUi::BossBattleBtnSelector);
  layout.Handle("NormalBattleBtnSelector", this, &HomePageMainUi::NormalBattleBtnSelector);
  layout.Handle("TodayBattleBtnSelector", this, &HomePageMainUi::TodayBattleBtnSelector);
  layout.Handle("LetterBoxBtnSelector", this, &HomePageMainUi::LetterBoxBtnSelector);
  layout.Handle("QuestBtnSelector", this, &HomePageMainUi::QuestBtnSelector);
  layout.Handle("ShowTodayCardBtnSelector", this, &HomePageMainUi::ShowThisWeekCardBtnSelector);
  layout.Handle("CharacterSelectBtnSelector", this, &HomePageMainUi::CharacterSelectBtnSelector);
  layout.Handle("TouchCharacterSelector", this, &HomePageMainUi::TouchCharacterSelector);
  layout.Handle("ViewEventBtnSelector", this, &HomePageMainUi::ViewEventBtnSelector);
  layout.Handle("LeagueRankingBtnSelector", this, &HomePageMainUi::LeagueRankingBtnSelector);
  layout.Handle("LimitedSaleBtnSelector", this, &HomePageMainUi::LimitedSaleBtnSelector);
  layout.Handle("AdviceByTouchBtnSelector", this, &HomePageMainUi::AdviceByTouchBtnSelector);
  layout.Handle("HomeSpiritBtnSelector", this, &HomePageMainUi::HomeSpiritBtnSelector);
  layout.Handle("HomeEmblemBtnSelector", this, &HomePageMainUi::HomeEmblemBtnSelector);
  // Both platform buttons share one method, as they open the same menu.
  layout.Handle("GameCenterSelector", this, &HomePageMainUi::PGSBtnSelector);
  layout.Handle("GooglePlaySelector", this, &HomePageMainUi::PGSBtnSelector);
}

void HomePageMainUi::OnNodesLoaded() {
  for (const auto& mark : {bossMark_, questNewMark_, questEventMark_, characterNewMark_})
    mark->SetVisible(false);
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                               AnimationCompleteCb(name);
                             }).get());
  // Kept because SetResizeHomeEmblemSelect works out each width from it. Starting from the current
  // width would shrink the button with every call.
  emblemButtonSize_ = emblemButton_->GetContentSize();
  googlePlayButton_->SetVisible(true);
  gameCenterButton_->SetVisible(false);
  Schedule(&HomePageMainUi::Update);
  Hide();
}

// -- A visit

void HomePageMainUi::Show() {
  // The buttons are moved by a distance and not to a place, so a second run would push them
  // further. It therefore happens at the first visit only.
  if (!std::exchange(shownBefore_, true)) SetPositionTopQuickButton();
  BaseUi::Show();
  UpdateLetterCount();
  UpdateQuestMarks();
  UpdateBossMark();
  UpdateDeckCards();
  UpdateCardCombinations();
  SetCharacterSetting();
  // Has to follow UpdateCardCombinations, since it counts the icons that were made visible there.
  SetResizeHomeEmblemSelect();
  advice_.SetBlackMarketViewingCheck();
  LobbyContext::RemakeQuestAgents();
  LobbyContext::UpdateQuestAgents();
  ServerCommunicator::Get()->RequestQuestProgressUpdate();

  // Both would need the one message box.
  queue_.BeginVisit(!CheckCost());
  // BeginVisit must come first, as it decides whether this visit is silent. After a boss has
  // appeared, AnimationCompleteCb starts the queue instead.
  if (!bossAppeared_) queue_.ShowQueueMessages(false);

  const bool hasNotices = !LobbyContext::GetMorvaneNoticeInfo().GetImageNoticeDataList().empty();
  SetUsable(eventButton_, hasNotices);
  advice_.SetAdviceButtonState();
  PostUiCommand(UiCommandType::kFoldQuickButtons);
  characterButton_->SetVisible(true);
  SetCharacterSelectionBtnNewMark();
  CheckDate();
}

void HomePageMainUi::Hide() {
  BaseUi::Hide();
  // A friend list that arrives after the page has gone must not open the ready room.
  wantsReadyRoom_ = false;
  PostUiCommand(UiCommandType::kHideTextBalloon);
  // The page may go before boss_intro has ended, so the menus get their touches back here too.
  // Clearing the flag also keeps a late end of the intro from starting the queue.
  if (std::exchange(bossAppeared_, false)) Util::SetTouchEnableMenus(true);
  PostUiCommand(UiCommandType::kHideReadyRoom);
  advice_.Close();
  queue_.EndVisit();
  if (Me().GetBlackMarketRewardType() != AdviceRewardType::kNone) Me().SetConfirmAdviceReward(false);
  PostUiCommand(UiCommandType::kSetGameServiceMenuVisible, false);
}

void HomePageMainUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // Hide leaves the character alone, so it stays in view until the hide animation is over.
  SetCharacterVisible(false);
}

void HomePageMainUi::AnimationCompleteCb(const std::string& name) {
  if (name == "home_intro") queue_.OnHomeIntroEnded();
  if (name != "boss_intro") return;
  Util::SetTouchEnableMenus(true);
  // Hide clears bossAppeared_, so an intro that ends after the page has gone shows no messages.
  if (bossAppeared_) queue_.ShowQueueMessages(false);
}

void HomePageMainUi::OnResume() {
  // The handler stays registered for the page's whole life, so a resume can come while another
  // scene is running.
  if (GetParent() != engine::Director::Get().GetRunningScene()) return;
  // Before the first queue is done there is nothing to ask here, because its Finish will send that
  // request.
  if (HomeMessageQueue::IsServerTimeRequested()) ServerCommunicator::Get()->RequestServerTime();
  CheckDate();
}

void HomePageMainUi::OnBackKey() {
  UiManager::Get()->HandleBackButtonClickEvent();
}

void HomePageMainUi::CheckDate() {
  // Local days are compared and not elapsed time: a sync at 23:59 and a return at 00:01 already
  // count as a change.
  const int today = engine::GetLocalDay(LobbyContext::GetCurTime()).day;
  if (today != engine::GetLocalDay(LobbyContext::GetSyncTimeTodayData()).day) {
    ServerCommunicator::Get()->RequestDateChange();
  }
}

// False when the deck costs more than the player can pay.
bool HomePageMainUi::CheckCost() {
  // Equal is enough: a deck of 20 passes with 20 to spend, while 21 brings the box. Show uses the
  // false to make the queue's visit silent.
  if (Me().GetTotalCost() >= Me().GetEquippedCost()) return true;
  ShowOneButtonMessageBox("not_enough_cost_title", "not_enough_cost", UiCommandType::kOpenDeckPage);
  return false;
}

// -- News

void HomePageMainUi::HearNews(LayoutBinder& layout) {
  using Self = HomePageMainUi;
  layout.Hear(UiCommandType::kDateChanged, this, &Self::OnDateChanged);
  layout.Hear(UiCommandType::kOpenReviewPage, this, &Self::OpenReviewPage);
  layout.Hear(UiCommandType::kOpenDeckPage, this, &Self::OpenDeckPage);
  layout.Hear(UiCommandType::kMailAndGiftListReceived, this, &Self::OnMailReceived);
  layout.Hear(UiCommandType::kFriendListReceived, this, &Self::OnFriendsReceived);
  layout.Hear(UiCommandType::kLeagueRankingReceived, this, &Self::OnLeagueRankingReceived);
  layout.Hear(UiCommandType::kConfirmNewQuestReplied, this, &Self::OnQuestsConfirmed);
  layout.Hear(UiCommandType::kBossAppeared, this, &Self::OnBossAppeared);
  layout.Hear(UiCommandType::kSetLobbyCharacterVisible, this, &Self::ShowCharacter);
  layout.Hear(UiCommandType::kCharacterSelected, this, &Self::SetCharacterSetting);
  layout.Hear(UiCommandType::kRefreshHomeEmblemButton, this, &Self::SetResizeHomeEmblemSelect);
  layout.Hear(UiCommandType::kQuickButtonsFolded, this, &Self::OnQuickButtonsFolded);
  layout.Hear(UiCommandType::kQuickButtonsUnfolded, this, &Self::OnQuickButtonsUnfolded);
  layout.Hear(UiCommandType::kAdviceReceived, this, &Self::OnAdviceReceived);
  layout.Hear(UiCommandType::kAdviceGiftCollected, this, &Self::OnAdviceGiftCollected);
}

void HomePageMainUi::OnDateChanged() {
  if (!IsVisible()) return;
  UpdateLetterCount();
  queue_.OnDateChanged();
  // If a popup is open, closing it continues the walk anyway, and a walk started now would put a
  // second one over it.
  if (!queue_.IsPopupOpen()) queue_.ShowQueueMessages(false);
}

void HomePageMainUi::OpenReviewPage() {
  // The box's yes button sends this command in place of the one for the next message, so the queue
  // has to be moved on from here.
  queue_.ShowQueueMessages(true);
  Util::ExternalBrowserOpenURL(Config::Get().market_review_url, false, false);
  ServerCommunicator::Get()->RequestReviewReward();
}

void HomePageMainUi::OpenDeckPage() {
  // The order matters: the card selection comes last, as the page to end on.
  for (UiId id : {UiId::kSpiritMainUi, UiId::kSpiritPageUi, UiId::kCardPageSelectUi}) {
    UiManager::Get()->SetActiveUi(id);
  }
}

void HomePageMainUi::OnMailReceived() {
  PostUiCommand(UiCommandType::kOpenMailbox, true);
}

// The friends' own page asks for them, too, and the player may have left it before they came.
void HomePageMainUi::OnFriendsReceived() {
  // The wish is used up even if the page is hidden, because the exchange runs before IsVisible is
  // asked. A second list then opens nothing.
  if (!std::exchange(wantsReadyRoom_, false) || !IsVisible()) return;
  PostUiCommand(UiCommandType::kShowReadyRoom, UiManager::Get()->GetBattleMode(), 0);
}

void HomePageMainUi::OnLeagueRankingReceived() {
  // Answers the request of LeagueRankingBtnSelector. A player who has gone elsewhere meanwhile
  // isn't pulled to the ranking.
  if (IsVisible()) MoveLeagueRankingUi();
}

void HomePageMainUi::OnQuestsConfirmed(bool succeeded) {
  if (IsVisible() && succeeded) UpdateQuestMarks();
}

void HomePageMainUi::ShowCharacter(bool visible) {
  // The command may come before the first visit has made a character. If none can be made,
  // SetCharacterVisible does nothing.
  if (!character_) SetCharacterSetting();
  SetCharacterVisible(visible);
}

// The unfolded buttons cover that of the character.
void HomePageMainUi::OnQuickButtonsFolded() {
  if (IsVisible()) characterButton_->SetVisible(true);
}
void HomePageMainUi::OnQuickButtonsUnfolded() {
  if (IsVisible()) characterButton_->SetVisible(false);
}

void HomePageMainUi::OnAdviceReceived() {
  // The visibility is handed on and not tested here, so advice_ hears of the answer either way.
  advice_.OnAdviceReceived(IsVisible());
}
void HomePageMainUi::OnAdviceGiftCollected() {
  if (IsVisible()) advice_.ShowCollectedGift();
}

// -- Marks and cards

void HomePageMainUi::UpdateLetterCount() {
  const auto& mails = Me().GetMailDataList();
  // Gifts all count, mails only while unread: 2 gifts and 5 mails, 3 of them unread, make 5.
  const int count =
      Me().GetGiftDataList().size() +
      std::count_if(mails.begin(), mails.end(), [](const auto& mail) { return mail.second.unread; });
  letterBadge_->SetVisible(count > 0);
  letterCount_->SetCaption(Util::Int2Str(count));
  letterCount_->SetScale(count < 100 ? 1 : 0.7f);  // the badge has room for two large digits
}

void HomePageMainUi::UpdateQuestMarks() {
  bool isNew = false, hasEvent = false;
  for (const QuestData& quest : Me().GetQuestDataList()) {
    // Only main and league quests can light the new mark, while an event quest lights the other
    // one whether it is new or not.
    isNew |= quest.isNew && (quest.type == QuestType::kMain || quest.type == QuestType::kLeague);
    hasEvent |= quest.type == QuestType::kEvent;
  }
  questNewMark_->SetVisible(isNew);
  questEventMark_->SetVisible(hasEvent);
}

void HomePageMainUi::UpdateBossMark() {
  std::vector<BossBattleData> bosses;
  Me().GetBossBattleListIncludeFriend(bosses);
  // A boss counts while it has hit points and appeared after this moment. At time 10000 with a
  // duration of 3600 the limit is 6400, so one from 6401 counts and one from 6400 doesn't.
  const int since = LobbyContext::GetCurTime() - LobbyContext::GetSharedConfig().boss_active_duration;
  bossMark_->SetVisible(std::any_of(bosses.begin(), bosses.end(), [since](const BossBattleData& boss) {
    return boss.hp > 0 && boss.occurTime > since;
  }));
}

void HomePageMainUi::UpdateDeckCards() {
  for (size_t slot = 0; slot < deckCards_.size(); ++slot) {
    const CardType element = kDeckElements[slot];
    const CardData* card = Me().GetCardDataFromDeck(element);
    deckCards_[slot]->SetVisible(card != nullptr);
    if (card) {
      deckCards_[slot]->SetCardData(card->cardNo, Me().GetCardGradeFromDeck(element), card->exp,
                                    CardInfoViewType::kOwnCard);
    }
  }
}

void HomePageMainUi::UpdateCardCombinations() {
  int shown = 0;
  for (const auto& [no, slot] : Me().GetSpiritCombinationSlotDataList()) {
    // Slots that are locked or empty take no icon, so the icons stay without gaps: combinations 4,
    // 0 and 7 fill the first two places.
    if (!slot.unlocked || slot.combinationNo == 0 || shown == kShownCombinations) continue;
    combinationIcons_[shown]->SetPicture(
        ClientDb::GetDBAttribute("card_combination", slot.combinationNo, "icon_image_res").ToString());
    combinationIcons_[shown]->SetVisible(true);
    combinationFrames_[shown]->SetVisible(true);
    ++shown;
  }
  // Hides what an earlier, longer set may have left. The visible icons are then always the first
  // ones, which SetResizeHomeEmblemSelect relies on.
  for (; shown < kCombinationIcons; ++shown) {
    combinationIcons_[shown]->SetVisible(false);
    combinationFrames_[shown]->SetVisible(false);
  }
}

// The button covers the icons that are there.
void HomePageMainUi::SetResizeHomeEmblemSelect() {
  int icons = 0;
  while (icons < kShownCombinations && combinationIcons_[icons]->IsVisible()) ++icons;
  // Each icon is worth a quarter of the width at loading: from 200, three icons make 150, two make
  // 100 and none makes 0.
  emblemButton_->SetContentSize({emblemButtonSize_.width * 0.25f * icons, emblemButtonSize_.height});
}

void HomePageMainUi::SetCharacterSelectionBtnNewMark() {
  characterNewMark_->SetVisible(
      std::ranges::any_of(ClientDb::GetRows("character_base"),
                          [](const DBRow& row) { return row["on_sale"].ToBool() && row["new"].ToBool(); }));
}

// Until the player's rank opens the league, its neighbours close the gap.
void HomePageMainUi::SetPositionTopQuickButton() {
  if (HasLeagueRank()) return;
  leagueButton_->SetVisible(false);
  // The distance is the button's width on the screen. One of 80 at a scale of 1.5 moves
  // menuButtons_ by 120 and the other three by -120.
  const float width = leagueButton_->GetContentSize().width * engine::GetUiScale();
  MoveBy(menuButtons_, width);
  MoveBy(googlePlayButton_, -width);
  MoveBy(gameCenterButton_, -width);
  MoveBy(gameServices_, -width);
}

// -- The character

void HomePageMainUi::SetCharacterSetting() {
  const int idx = Me().GetSelectedCharacterIndex();
  // An unchanged choice keeps the loaded character and only shows it again, which also restarts
  // its count of touches. If the last attempt made no character, each call tries again.
  if (character_ && character_->GetCharacterIdx() == idx) {
    character_->Show();
    return;
  }
  // The old one must go first: MakeCharacter overwrites character_, and the old node would stay in
  // the wrapper with nothing here to remove it.
  RemoveCharacter();
  MakeCharacter(idx);
  const auto picture = [idx](const char* field) {
    return ClientDb::GetDBAttribute("character", idx, field).ToString();
  };
  background_->SetPicture(picture("home_normal_bg_image_res"));
  bossBackground_->SetPicture(picture("home_boss_bg_image_res"));
  PostUiCommand(UiCommandType::kHomeCharacterChanged, idx);
}

void HomePageMainUi::MakeCharacter(int idx) {
  const std::string layout = ClientDb::GetDBAttribute("character", idx, "ccbi_res").ToString();
  if (layout.empty()) return;
  const LobbyConst& constants = LobbyConst::Get();
  engine::LayoutOptions options;
  // The layout is read before its node has a parent, so the size to lay it out in comes from the
  // constants.
  options.parentSize =
      engine::Size{constants.home_character_node_width, constants.home_character_node_height};
  const Ref<engine::Node> root = engine::ReadLayout(layout, options);
  // A layout whose root is of another type gives null here, and the page then goes without a
  // character. Until this line only root holds the node.
  character_ = dynamic_cast<HomeCharacter*>(root.get());
  if (!character_) return;
  character_->SetScale(engine::GetUiScale());
  character_->SetCharacterIdx(idx);
  characterWrapper_->AppendChild(character_.get());
  advice_.SetCharacter(character_.get());
}

void HomePageMainUi::RemoveCharacter() {
  if (!character_) return;
  // React needs the timeline that this takes away, so the character can't be used afterwards. It
  // also stops the voice, which would otherwise go on without its speaker.
  character_->ReleaseAniMgr();
  character_->DetachFromParent();
  character_ = nullptr;
  advice_.SetCharacter(nullptr);
}

void HomePageMainUi::SetCharacterVisible(bool visible) {
  if (!character_) return;
  if (visible) {
    character_->Show();
  } else {
    character_->Hide();
  }
}

// -- Buttons: battles

void HomePageMainUi::NormalBattleBtnSelector() {
  // OnFriendsReceived opens the ready room only if this is set, because friend lists are also
  // asked for elsewhere.
  wantsReadyRoom_ = true;
  UiManager::Get()->SetBattleMode(BattleMode::kNormal);
  ServerCommunicator::Get()->RequestUpdateFriendList();
}

void HomePageMainUi::BossBattleBtnSelector() {
  wantsReadyRoom_ = false;  // the bosses' page leads there
  UiManager::Get()->SetBattleMode(BattleMode::kBoss);
  ServerCommunicator::Get()->RequestBossBattleList();
}

void HomePageMainUi::TodayBattleBtnSelector() {
  // The request here is for the battle type, yet the ready room still opens only when a friend
  // list arrives.
  wantsReadyRoom_ = true;
  UiManager::Get()->SetBattleMode(BattleMode::kDungeon);
  ServerCommunicator::Get()->RequestTodayBattleType();
}

// -- Buttons: pages

void HomePageMainUi::LetterBoxBtnSelector() {
  ServerCommunicator::Get()->RequestMailGiftList();
}

void HomePageMainUi::QuestBtnSelector() {
  PostUiCommand(UiCommandType::kSetQuestPageToMainTab);
  UiManager::Get()->SetActiveUi(UiId::kQuestPageUi);
}

void HomePageMainUi::ShowThisWeekCardBtnSelector() {
  PostUiCommand(UiCommandType::kShowTodayCardsMessageBox);
}

void HomePageMainUi::CharacterSelectBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCharacterSelectPageUi);
}

void HomePageMainUi::HomeSpiritBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCardPageSelectUi);
}

void HomePageMainUi::HomeEmblemBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kSpiritCombinationSelectionUi);
}

void HomePageMainUi::ViewEventBtnSelector() {
  if (LobbyContext::IsDiscriminatedGuest()) {
    ShowGuestWarningBox();
  } else {
    PostUiCommand(UiCommandType::kShowImageNoticeList);
  }
}

void HomePageMainUi::LimitedSaleBtnSelector() {
  if (LobbyContext::IsDiscriminatedGuest()) {
    ShowGuestWarningBox();
    return;
  }
  // The latest open shop is chosen without regard to earlier offers. The flag passed below is
  // false here, and true where the queue opens the shop by itself.
  const int shop = GetLastOpenPackageShopNo(Me().GetPackageShopItemList());
  if (shop == kNoPackageShop) {
    ShowOneButtonMessageBox("not_enter_package_shop_title", "not_enter_package_shop_desc");
  } else {
    PostUiCommand(UiCommandType::kShowEventShop, EventShopMenu::kPackages, false, shop);
  }
}

void HomePageMainUi::LeagueRankingBtnSelector() {
  // SetPositionTopQuickButton hides the button below this rank, and this holds the same rule for
  // the touch itself.
  if (!HasLeagueRank()) return;
  if (LobbyContext::IsDiscriminatedGuest()) {
    ShowGuestWarningBox();
  } else if (LobbyContext::GetRequestedWeeklyLeagueRankingList() || Me().GetWeeklyLeagueType() == 0) {
    MoveLeagueRankingUi();
  } else {
    // The page opens when the list has come, in OnLeagueRankingReceived. While the mark below
    // stands, further touches go straight to the page, as they do for a league type of 0, which
    // needs no list.
    ServerCommunicator::Get()->RequestUpdateWeeklyLeagueRankingList();
    LobbyContext::SetRequestedWeeklyLeagueRankingList(true);
  }
}

void HomePageMainUi::MoveLeagueRankingUi() {
  UiCommand command(UiCommandType::kSetLeagueRankingCategory, true, UiCommandOptionType::kKeep);
  command.Payload().Write(LeagueSubcategory::kGeneral);
  PostUiCommand(command);
  UiManager::Get()->SetActiveUi(UiId::kLeagueRankingUi);
}

// -- Buttons: the rest

void HomePageMainUi::PGSBtnSelector() {
  const bool isOpen = gameServices_->IsOpen();
  // An open menu can be closed even when the player is no longer signed in. Opening it needs a
  // sign-in, so a touch without one connects first.
  if (isOpen || PlatformGameService::IsSignedIn()) {
    PostUiCommand(UiCommandType::kSetGameServiceMenuVisible, !isOpen);
  } else {
    PlatformGameService::Connect();
  }
}

void HomePageMainUi::AdviceByTouchBtnSelector() {
  const AdviceRewardType type = Me().GetAdviceRewardData().type;
  const HomeAdvice::AdviceType shown = advice_.GetState();
  // The bubble and the stored reward must agree, and a gift already received isn't asked for
  // again.
  if (shown == HomeAdvice::kGift && type == AdviceRewardType::kGift && !Me().IsReceivedAdviceGift()) {
    ServerCommunicator::Get()->RequestAdviceGift();
  } else if (shown == HomeAdvice::kOffer) {
    // Hide also closes the advice, so its state and the reward's type were read at the top, before
    // they could change.
    Hide();
    PostUiCommand(UiCommandType::kOpenBlackMarket, BlackMarketTimer::kAdvice,
                  Util::AdviceRewardToBlackMarketKindType(type));
  }
  // Every touch empties the bubble, including one on plain advice, which does nothing else.
  advice_.SetAdviceUI(HomeAdvice::kNothing);
}
