/*
 * Shows, hides and announces the screens. Show moves the layer to the origin and makes it visible;
 * hiding ends in AfterHideAnimationCallback, called at once without an animation manager and
 * otherwise by that manager. Whether a screen's caption is announced depends on the caption id
 * that UiManager gives for it.
 */
#include "game/ui/base_ui.h"

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_proxy.h"
#include "game/ui/visibility_animation.h"

namespace {

constexpr engine::Vec2 kParkedPosition{10000, 10000};

}  // namespace

BaseUi::BaseUi(UiId id) : id_(id) {}

BaseUi::~BaseUi() {
  engine::Director::Get().SetPurgeTextures();
}

bool BaseUi::init() {
  return Layer::init();
}

void BaseUi::RegisterHandleCommandType(UiCommandType type) {
  const UiManager* manager = UiManager::Get();
  const UiProxy* proxy = manager ? manager->GetProxy(id_) : nullptr;
  // Without a manager or a proxy the screen registers for itself.
  if (!proxy || !proxy->GetHandledTypes().contains(type)) UiCommandHandler::RegisterHandleCommandType(type);
}

void BaseUi::OnUiLoaded() {
  if (UiManager* manager = UiManager::Get()) {
    engine::Log("BaseUi::OnUiLoaded() : %s", manager->ToUiName(id_).c_str());
  }
}

void BaseUi::SetVisibilityAnimationManager(std::unique_ptr<VisibilityAnimationManager> manager) {
  visibilityAnimation_ = std::move(manager);
  // The manager must not be null, since it is used at once. The lambda holds this, and the screen
  // owns the manager that keeps it.
  visibilityAnimation_->SetHideAnimationCallback([this] { AfterHideAnimationCallback(); });
}

void BaseUi::Show() {
  SetPosition(0, 0);
  SetVisible(true);
  if (visibilityAnimation_) visibilityAnimation_->DoShowAnimation();
  // The check is true only when a manager exists, so Get() is not tested again.
  if (CheckNotifyUiShowed(id_)) NotifyUiShowed(UiManager::Get()->GetDescCaptId(id_), id_);
}

void BaseUi::Hide() {
  if (visibilityAnimation_) {
    visibilityAnimation_->DoHideAnimation();
  } else {
    AfterHideAnimationCallback();
  }
}

bool BaseUi::TryHide() {
  Hide();
  // Reported without waiting for the callback of a hide animation.
  if (UiManager* manager = UiManager::Get()) manager->NotifyUiHideWorkEnd(true);
  return true;
}

void BaseUi::AfterHideAnimationCallback() {
  SetVisible(false);
  SetPosition(kParkedPosition);
}

bool BaseUi::CheckNotifyUiShowed(UiId id) {
  const UiManager* manager = UiManager::Get();
  const std::string captionId = manager ? manager->GetDescCaptId(id) : "";
  // These two words stand in place of a caption id and keep Show from announcing anything.
  return !captionId.empty() && captionId != "except" && captionId != "set_in_code";
}

void BaseUi::NotifyUiShowed(const std::string& captionId, UiId id) {
  PostUiCommand(UiCommandType::kShowScreenDescription, captionId, id);
}
