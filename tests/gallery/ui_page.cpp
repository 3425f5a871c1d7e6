/*
 * Runs a row of game screens inside a gallery scene. Entering starts the language data, the UI
 * manager and the contexts, then calls prepare_, adds the strip and shows the first entry; each
 * press of the strip calls the next. Leaving shuts the manager and the contexts down again.
 */
#include "tests/gallery/ui_page.h"

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"
#include "engine/storage/resource_config.h"
#include "game/app/context_manager.h"
#include "game/app/util_language.h"
#include "game/data/lobby_context.h"
#include "game/ui/ui_manager.h"

namespace gallery {

using namespace engine;

UiPage::UiPage(std::function<void()> prepare, Shows shows)
    : prepare_(std::move(prepare)), shows_(std::move(shows)) {}

void UiPage::OnEnter() {
  Layer::OnEnter();
  Director::Get().GetResourceConfigData().LoadLanguageInfo();
  SetLayoutPathConverter(Util::ConvertResourcePathByLanguageOpt);
  UiManager::Init();
  ContextManager::InitContexts();
  LobbyContext::SetMyUserId("me");
  LobbyContext::SetServerTime(1600100000);
  UiManager::Get()->SetActivateSubject(true);
  // Called only now, because it may create screens, and those need the manager and the contexts
  // started above.
  prepare_();

  next_ = ControlButton::create();
  next_->SetContentSize({engine::GetWindowSize().width, 60 * engine::GetUiScale()});
  next_->SetAnchor({0, 0});
  next_->AddHandler([this](Object*, unsigned) { ShowNext(); });
  GetParent()->AppendChild(next_.get(), 9000);
  ShowNext();
}

void UiPage::OnExit() {
  Layer::OnExit();
  UiManager::Uninit();
  ContextManager::UninitContexts();
}

void UiPage::ShowNext() {
  // Goes round: three shows give the places 0, 1, 2, 0. The list must not be empty, as the
  // remainder by zero is undefined.
  const auto& [name, show] = shows_[shown_++ % shows_.size()];
  next_->SetTitle(ControlState::kNormal, name);
  show();
}

}  // namespace gallery
