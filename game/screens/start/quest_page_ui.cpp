/*
 * Runs the quest page with its two quest tabs and its rune tab, of which one is open at a time.
 * Opening a quest tab posts a fill command, and the quest to display comes back as kQuestSelected,
 * which goes to the tab that menu_ names. New main quests are reported to the server when the
 * player leaves the page or moves to a tab other than the main one. Leaving can therefore take two
 * steps: TryHide sends the report, and OnConfirmed then closes the page.
 */
#include "game/screens/start/quest_page_ui.h"

#include <string>
#include <vector>

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/start/open_quests.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

std::vector<QuestData> GetNewMainQuests() {
  std::vector<QuestData> quests = GetOpenQuests(kMainTabQuests);
  std::erase_if(quests, [](const QuestData& quest) { return !quest.isNew; });
  return quests;
}

void SetTabPicture(const Ref<ZoomControlButtonUi>& tab, const std::string& name, bool isInFront) {
  const std::string path =
      "Graphics/Lobby/UI/Image/Quest/kor/" + name + (isInFront ? ".png" : "_disable.png");
  Util::ChangeControlButtonSprite(tab.get(), Util::ConvertResourcePathByLanguageOpt(path));
}

}  // namespace

void QuestPageUi::Bind(LayoutBinder& layout) {
  main_.Bind(layout, "main_quest_menu_wrapper", "");
  today_.Bind(layout, "today_quest_menu_wrapper", "_in_today_quest");
  layout.Bind("main_quest_menu_btn", mainButton_);
  layout.Bind("today_quest_menu_btn", todayButton_);
  layout.Bind("rune_collection_menu_btn", runeButton_);
  layout.Bind("quest_main_menu_new_mark", mainNewMark_);
  layout.Bind("rune_collection_menu_wrapper", runeWrapper_);
  layout.Bind("rune_list_view", runeListView_);
  layout.Bind("rune_collection_way_view_btn", runeWayButton_);
  layout.Bind("rune_collection_way_desc_label", runeWayText_);
  layout.Bind("quest_character_image_in_rune", runeCharacter_);

  layout.Handle("ExitBtnSelector", this, &QuestPageUi::ExitBtnSelector);
  layout.Handle("MainQuestMenuBtnSelector", this, &QuestPageUi::MainQuestMenuBtnSelector);
  layout.Handle("TodayQuestMenuBtnSelector", this, &QuestPageUi::TodayQuestMenuBtnSelector);
  layout.Handle("RuneCollectionMenuBtnSelector", this, &QuestPageUi::RuneCollectionMenuBtnSelector);
  layout.Handle("RuneCollectionWayViewBtnSelector", this, &QuestPageUi::RuneCollectionWayViewBtnSelector);

  layout.Hear(UiCommandType::kQuestSelected, this, &QuestPageUi::OnQuestSelected);
  layout.Hear(UiCommandType::kConfirmNewQuestReplied, this, &QuestPageUi::OnConfirmed);
  layout.Hear(UiCommandType::kSetLobbyCharacterVisible, this, &QuestPageUi::ShowRuneCharacter);
  layout.Hear(UiCommandType::kSetQuestPageToMainTab, [this](const UiCommand&) { opensOnMainTab_ = true; });
}

void QuestPageUi::OnNodesLoaded() {
  main_.Init(this);
  today_.Init(this);
  const Ref<ScrollBarUi> bar = ScrollBarUi::AddToPage(this, runeListView_.get());
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(runeListView_->GetContainer())) {
    list->SetScrollBar(bar.get(), runeListView_.get());
  }
  runeWayText_->SetCaption(ClientDb::GetCaption("quest_rune_collection_way_desc"));
  Hide();
}

// -- Coming and going

void QuestPageUi::Show() {
  BaseUi::Show();
  // menu_ still holds the tab of the last visit, so the three are closed here before one is
  // opened.
  for (QuestTabMenu menu : {kRuneCollection, kMainQuests, kTodayQuests}) HideQuestInfo(menu);
  SetUsable(runeButton_, false);
  SetMainMenuNewMark();
  // ShowQuestInfo is called directly, because TryShowQuestInfo would return at once when the
  // wanted tab equals menu_ and leave the page blank.
  ShowQuestInfo(opensOnMainTab_ ? kMainQuests : menu_);
}

void QuestPageUi::Hide() {
  // The wish for the main tab counts for one showing. menu_ is kept, so a Show without such a wish
  // returns to the tab last open.
  opensOnMainTab_ = false;
  isLeaving_ = false;
  BaseUi::Hide();
}

bool QuestPageUi::TryHide() {
  // Set before the report goes out, so that OnConfirmed knows to finish the closing. When there is
  // nothing to report, the page hides at once.
  isLeaving_ = true;
  return TryConfirmAllQuestNew() || BaseUi::TryHide();
}

void QuestPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

// -- Tabs

void QuestPageUi::TryShowQuestInfo(QuestTabMenu menu) {
  if (menu == menu_) return;
  // The result is ignored, since changing tabs needn't wait for the server.
  if (menu != kMainQuests) TryConfirmAllQuestNew();
  // Must come before ShowQuestInfo, which overwrites menu_.
  HideQuestInfo(menu_);
  ShowQuestInfo(menu);
}

void QuestPageUi::ShowQuestInfo(QuestTabMenu menu) {
  // Set before the fill command is posted, because OnQuestSelected chooses by menu_ the tab that
  // receives the quest.
  menu_ = menu;
  SetTabPicture(mainButton_, "tab_main", menu == kMainQuests);
  SetTabPicture(todayButton_, "tab_today", menu == kTodayQuests);
  SetTabPicture(runeButton_, "tab_rune_collection", menu == kRuneCollection);
  switch (menu) {
    case kMainQuests:
      main_.SetVisible(true);
      PostUiCommand(UiCommandType::kFillQuestList, kMainTabQuests);
      return TrySetHelpDESC("main_quest_menu_help_desc");
    case kTodayQuests:
      today_.SetVisible(true);
      PostUiCommand(UiCommandType::kFillQuestList, kTodayTabQuests);
      return TrySetHelpDESC("today_quest_menu_help_desc");
    case kRuneCollection:
      runeWrapper_->SetVisible(true);
      runeWayButton_->SetTouchEnabled(true);
      PostUiCommand(UiCommandType::kFillRuneCollectionList);
      return TrySetHelpDESC("rune_collection_menu_help_desc");
  }
}

void QuestPageUi::HideQuestInfo(QuestTabMenu menu) {
  if (menu == kRuneCollection) {
    runeWrapper_->SetVisible(false);
    runeWayButton_->SetTouchEnabled(false);
    return;
  }
  (menu == kMainQuests ? main_ : today_).SetVisible(false);
  // Posted after the tab is hidden, since a list tells from its parent's visibility whether it is
  // shown.
  PostUiCommand(UiCommandType::kClearHiddenQuestLists);
}

void QuestPageUi::TrySetHelpDESC(const char* captionId) {
  if (!CheckNotifyUiShowed(GetUiId())) NotifyUiShowed(captionId, GetUiId());
}

void QuestPageUi::OnQuestSelected(const DataStream& payload) {
  if (menu_ == kRuneCollection) return;
  QuestTab& tab = menu_ == kMainQuests ? main_ : today_;
  // The flag is read first; a quest is taken from the payload only when it is true.
  const bool hasQuest = payload.Take<bool>();
  tab.SetVisibleQuestInfo(hasQuest);
  if (hasQuest) tab.UpdateQuestData(TakeValue<QuestData>(payload));
}

// -- Runes

void QuestPageUi::ShowRuneCharacter(bool visible) {
  if (menu_ == kRuneCollection) runeCharacter_->SetVisible(visible);
}

void QuestPageUi::RuneCollectionWayViewBtnSelector() {
  PostUiCommand(UiCommandType::kShowRuneCollectionWayMessageBox);
}

// -- New quests

void QuestPageUi::SetMainMenuNewMark() {
  mainNewMark_->SetVisible(!GetNewMainQuests().empty());
}

bool QuestPageUi::TryConfirmAllQuestNew() {
  const std::vector<QuestData> quests = GetNewMainQuests();
  if (quests.empty()) return false;
  constexpr int kAll = 0;
  // One new quest is confirmed by its number, several by 0: quest 7 alone sends 7, quests 7 and 9
  // together send 0.
  ServerCommunicator::Get()->RequestConfirmQuestNew(quests.size() == 1 ? quests[0].no : kAll);
  return true;
}

void QuestPageUi::OnConfirmed(bool succeeded) {
  if (!IsVisible()) return;
  // While leaving, the page closes on a failed reply too, so a server error doesn't hold the
  // player here.
  if (isLeaving_) {
    BaseUi::TryHide();
  } else if (succeeded) {
    SetMainMenuNewMark();
  }
}
