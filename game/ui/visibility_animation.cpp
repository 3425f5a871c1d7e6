/*
 * Plays a screen's sequences for appearing and leaving, and reports when it has gone. The kind's
 * constructor reads the sequence names from the XML; DoShowAnimation and DoHideAnimation then run
 * them on the layout's timeline. The flag `hiding_` links the two: showing clears it, and the end
 * of a hide sequence counts only while it is set.
 */
#include "game/ui/visibility_animation.h"

#include "game/app/util_file.h"
#include "game/app/util_scene.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

// The names of one kind's sequences; "" where there is none.
class TimelineNames {
 public:
  explicit TimelineNames(const char* kind) {
    Util::LoadXmlDoc("GameRes/ui.xml", document_);
    const pugi::xml_node kinds = document_.child("root").child("visibility_ani_mgr");
    names_ = kinds.find_child_by_attribute("ani_mgr", "type", kind);
  }
  // A missing kind or name gives an empty node, whose text is "".
  std::string Get(const char* name) const { return names_.child(name).text().get(); }

 private:
  // Must live as long as `names_`, which points into it.
  pugi::xml_document document_;
  pugi::xml_node names_;
};

}  // namespace

std::unique_ptr<VisibilityAnimationManager> VisibilityAnimationManager::CreateVisibilityAniMgr(
    const std::string& type, engine::TimelineManager* timeline) {
  if (type == "default") return std::make_unique<DefaultVisibilityAnimationManager>(timeline);
  if (type == "boss_occur") return std::make_unique<BossOccurVisibilityAnimationManager>(timeline);
  // Has no timeline, so hiding finishes at once and the callback still runs.
  return std::make_unique<DummyVisibilityAnimationManager>();
}

void VisibilityAnimationManager::DoShowAnimation() {
  SetHiding(false);  // or the end of a running hide sequence would take the screen away again
  PlayShowTimeline();
}

void VisibilityAnimationManager::DoHideAnimation() {
  // A second call must not start the sequence again.
  if (hiding_) return;
  const engine::Node* screen = timeline_ ? timeline_->GetRootNode() : nullptr;
  const bool isSeen = screen && screen->IsOnStage() && screen->IsVisible();
  // An unseen screen, or one without a hide sequence, has nothing to wait for and is gone at once.
  if (!isSeen || !timeline_->HasSequence(hideTimelineName_)) {
    FinishHiding();
    return;
  }
  SetHiding(true);
  timeline_->RunSequence(hideTimelineName_, 0, [this] {
    // When the screen was shown again meanwhile, the flag is off and the callback stays out.
    if (hiding_) FinishHiding();
  });
}

// Fingers pass through a screen that leaves.
void VisibilityAnimationManager::SetHiding(bool hiding) {
  hiding_ = hiding;
  if (engine::Node* screen = timeline_ ? timeline_->GetRootNode() : nullptr) screen->SetUntouchable(hiding);
}

void VisibilityAnimationManager::Play(const std::string& name) {
  if (timeline_ && !name.empty()) timeline_->RunSequence(name);
}

void VisibilityAnimationManager::FinishHiding() {
  // Touch and flag are restored before the callback, which may show the screen again.
  SetHiding(false);
  if (onHidden_) onHidden_();
}

DefaultVisibilityAnimationManager::DefaultVisibilityAnimationManager(engine::TimelineManager* timeline)
    : VisibilityAnimationManager(timeline) {
  const TimelineNames names("default");
  showTimelineName_ = names.Get("show_timeline_name");
  hideTimelineName_ = names.Get("hide_timeline_name");
}

BossOccurVisibilityAnimationManager::BossOccurVisibilityAnimationManager(engine::TimelineManager* timeline)
    : VisibilityAnimationManager(timeline) {
  const TimelineNames names("boss_occur");
  showTimelineName_ = names.Get("normal_show_timeline_name");
  bossOccurShowTimelineName_ = names.Get("boss_occur_show_timeline_name");
  hideTimelineName_ = names.Get("hide_timeline_name");
  Hear(UiCommandType::kBossAppeared, this, &BossOccurVisibilityAnimationManager::OnBossAppeared);
}

void BossOccurVisibilityAnimationManager::PlayShowTimeline() {
  if (!bossOccurred_) {
    Play(showTimelineName_);
    return;
  }
  // Cleared here, so the next showing is a normal one until another boss appears.
  bossOccurred_ = false;
  Play(bossOccurShowTimelineName_);
  PlayLobbySound(LobbySoundType::kBossIntro);
  // The home page switches them on again when the boss has made its entrance.
  Util::SetTouchEnableMenus(false);
}
