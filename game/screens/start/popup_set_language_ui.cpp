/*
 * Lets the player mark a language, asks for confirmation, has the server store it and then
 * switches the game over. Confirming hides the popup and opens a question whose yes sends
 * kChangeLanguage; kLanguageChanged later applies the choice. As the popup may be unloaded in
 * between, the proxy copies its selection beforehand. The proxy hears the same commands and either
 * passes them on or acts on its copy.
 */
#include "game/screens/start/popup_set_language_ui.h"

#include "game/app/game_option.h"
#include "game/app/util_language.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

int GetLanguage() {
  return LobbyContext::GetGameOption().GetOptionInt("language_opt");
}

}  // namespace

void PopupSetLanguageUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_popup_touch_event_block", cover_);
  layout.Bind("label_title", title_);
  layout.Bind("label_desc", description_);
  // The third place is named after the language that it had at first.
  const std::array names = {"english", "korean", "traditional_chinese", "simple_chinese"};
  static_assert(names.size() == engine::kLanguages.size(), "a language lacks its button");
  for (size_t i = 0; i < buttons_.size(); ++i) {
    // Place i belongs to language i + 1, the number that the button selectors hand to Select, so
    // the order of the names matters.
    layout.Bind(std::string("btn_") + names[i], buttons_[i]);
    layout.Bind(std::string("sprite_check_") + names[i], checks_[i]);
  }
  layout.Bind("btn_cancel", cancel_);
  layout.Bind("btn_confirm", confirm_);
  layout.Handle("EnglishBtnSelector", this, &PopupSetLanguageUi::EnglishBtnSelector);
  layout.Handle("KoreanBtnSelector", this, &PopupSetLanguageUi::KoreanBtnSelector);
  layout.Handle("TraditionalChineseBtnSelector", this, &PopupSetLanguageUi::JapaneseBtnSelector);
  layout.Handle("SimpleChineseBtnSelector", this, &PopupSetLanguageUi::SimpleChineseBtnSelector);
  layout.Handle("CancelBtnSelector", this, &PopupSetLanguageUi::CancelBtnSelector);
  layout.Handle("ConfirmBtnSelector", this, &PopupSetLanguageUi::ConfirmBtnSelector);
  layout.HandleNothing("PopupTouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowLanguagePopup, this, &PopupSetLanguageUi::OnOpened);
  layout.Hear(UiCommandType::kHideLanguagePopup, this, &PopupSetLanguageUi::Hide);
  layout.Hear(UiCommandType::kChangeLanguage, this, &PopupSetLanguageUi::OnChangeConfirmed);
  layout.Hear(UiCommandType::kLanguageChanged, this, &PopupSetLanguageUi::OnLanguageChanged);
}

void PopupSetLanguageUi::OnNodesLoaded() {
  title_->SetCaption(ClientDb::GetCaption("set_language_title"));
  description_->SetCaption(ClientDb::GetCaption("set_language_desc_1"));
  Hide();
}

void PopupSetLanguageUi::OnOpened(int language) {
  // Select returns early for the language already selected. After Hide has removed the checks,
  // opening again with the same language would show none without this reset.
  selected_ = kNone;
  Show();
  Select(language);
}

void PopupSetLanguageUi::OnChangeConfirmed() {
  if (IsVisible()) RequestLanguage(selected_);
}

void PopupSetLanguageUi::OnLanguageChanged() {
  Util::ChangeGameLanguage(static_cast<LanguageOption>(selected_));
}

// Leaves selected_ alone, so the choice can still be read when the popup is unloaded.
void PopupSetLanguageUi::Hide() {
  BaseUi::Hide();
  for (const auto& check : checks_) {
    check->SetVisible(false);
  }
}

void PopupSetLanguageUi::Select(int option) {
  if (option == selected_) return;
  auto show = [this](int language, bool shown) {
    // Languages count from 1 and the checks from 0: Korean is 2 and has checks_[1]. kNone isn't a
    // language and must not become an index.
    if (engine::IsLanguage(language)) checks_[language - 1]->SetVisible(shown);
  };
  show(selected_, false);
  if (!engine::IsLanguage(option)) return;
  show(option, true);
  selected_ = option;
}

void PopupSetLanguageUi::RequestLanguage(int option) {
  // Checked here as well as before the question, because the proxy calls this with its kept value,
  // which can be kNone.
  if (option != GetLanguage() && engine::IsLanguage(option))
    ServerCommunicator::Get()->RequestUpdateLanguage(static_cast<LanguageOption>(option));
}

void PopupSetLanguageUi::CancelBtnSelector() {
  PostUiCommand(UiCommandType::kHideLanguagePopup);
}

void PopupSetLanguageUi::ConfirmBtnSelector() {
  if (selected_ != GetLanguage() && engine::IsLanguage(selected_)) {
    // No only closes the question; yes sends kChangeLanguage, which starts the request to the
    // server.
    ShowTwoButtonMessageBox("set_language_title", "set_language_desc_2", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kNo, UiCommandType::kChangeLanguage, MessageBoxBtnType::kYes);
  }
  // Posted whether or not a question was opened, so an unchanged choice simply closes the popup.
  PostUiCommand(UiCommandType::kHideLanguagePopup);
}

// -- The proxy

void PopupSetLanguageUiProxy::Prepare() {
  Hear(UiCommandType::kShowLanguagePopup, this, &PopupSetLanguageUiProxy::ShowUi);
  Hear(UiCommandType::kHideLanguagePopup, this, &PopupSetLanguageUiProxy::HideUi);
  Hear(UiCommandType::kChangeLanguage, this, &PopupSetLanguageUiProxy::OnChangeConfirmed);
  Hear(UiCommandType::kLanguageChanged, this, &PopupSetLanguageUiProxy::OnLanguageChanged);
}

void PopupSetLanguageUiProxy::LoadUiComplete() {
  // A newly loaded popup starts without a choice from the one before it.
  kept_ = PopupSetLanguageUi::kNone;
  UiProxy::LoadUiComplete();
}

void PopupSetLanguageUiProxy::BeforeUnLoadUi() {
  // The last moment to read the selection, as the popup is still there.
  if (auto* popup = static_cast<PopupSetLanguageUi*>(GetBaseUi())) kept_ = popup->GetSelectedOption();
}

void PopupSetLanguageUiProxy::OnChangeConfirmed(const UiCommand& command) {
  // A loaded popup handles the command with its own selection; without one the kept choice goes to
  // the server.
  GetBaseUi() ? PassOn(command) : PopupSetLanguageUi::RequestLanguage(kept_);
}

void PopupSetLanguageUiProxy::OnLanguageChanged(const UiCommand& command) {
  GetBaseUi() ? PassOn(command) : Util::ChangeGameLanguage(static_cast<LanguageOption>(kept_));
}
