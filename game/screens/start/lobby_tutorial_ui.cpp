/*
 * Shows the tutorial's speech bubble or its pointing mark, as UI commands ask for them. Bind ties
 * nodes, timeline sequences, button handlers and commands to this class. Clear hides the whole
 * view before something else comes up, and mode_ tells which of the two the player may answer. The
 * answer goes out as a UI command.
 */
#include "game/screens/start/lobby_tutorial_ui.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"

using enum UiCommandType;

namespace {

constexpr const char *kSpeak = "speak", *kPoint = "point";
constexpr float kHandLength = 120;
// The order counts twice: it is that of portraits_, and the index plus one is the
// TutorialSpeakerType. "spirit" at index 1 gives 2, which is kSpirit.
constexpr const char* kSpeakers[] = {"home", "spirit", "quest"};

}  // namespace

TutorialSpeakerType ToTutorialSpeaker(const std::string& name) {
  const auto found = std::find(std::begin(kSpeakers), std::end(kSpeakers), name);
  return found == std::end(kSpeakers) ? TutorialSpeakerType::kNone
                                      : static_cast<TutorialSpeakerType>(found - std::begin(kSpeakers) + 1);
}

void LobbyTutorialUi::Bind(LayoutBinder& layout) {
  for (size_t i = 0; i < portraits_.size(); ++i) {
    layout.Bind(std::string(kSpeakers[i]) + "_character_image", portraits_[i]);
  }
  layout.Bind("bg_cover_image", cover_);
  layout.Bind("speech_bg_image", bubble_);
  layout.Bind("speech_label", text_);
  layout.Bind("speech_wrapper_node", speech_);
  layout.BindAll("speech_pos", positions_);
  layout.Bind("attention_point_wrapper", mark_);
  layout.Bind("attention_hand", hand_);
  layout.Bind("confirm_speech_btn", confirm_);
  layout.Bind("attention_mark_btn", press_);
  layout.Sequence(kSpeak);
  layout.Sequence(kPoint);
  layout.Handle("ConfirmSpeechSelector", this, &LobbyTutorialUi::ConfirmSpeechSelector);
  layout.Handle("AttentionMarkSelector", this, &LobbyTutorialUi::AttentionMarkSelector);

  layout.Hear(kShowTutorial, this, &LobbyTutorialUi::Clear);
  layout.Hear(kHideTutorial, this, &LobbyTutorialUi::Hide);
  layout.Hear(kShowTutorialSpeech, this, &LobbyTutorialUi::ShowSpeechBubble);
  layout.Hear(kShowTutorialAttentionMark, this, &LobbyTutorialUi::ShowAttentionMark);
  layout.Hear(kMoveTutorialAttentionMark, this, &LobbyTutorialUi::MoveAttentionMark);
  layout.Hear(kEnableTutorialTouch, [this](const UiCommand&) { SetButtonsTouchable(true); });
  layout.Hear(kDisableTutorialTouch, [this](const UiCommand&) { SetButtonsTouchable(false); });
}

void LobbyTutorialUi::OnNodesLoaded() {
  Clear();
}

void LobbyTutorialUi::Hide() {
  Clear();
  PostUiCommand(kSetLobbyCharacterVisible, true);
}

// Unseen it takes no touches either, and the back key reaches the page.
void LobbyTutorialUi::Clear() {
  for (const auto& portrait : portraits_) portrait->SetVisible(false);
  for (engine::Node* part : std::initializer_list<engine::Node*>{cover_.get(), bubble_.get(), text_.get(),
                                                                 confirm_.get(), mark_.get()}) {
    part->SetVisible(false);
  }
  // Named with its class, since this class's own Hide calls Clear and the two would call each
  // other without end.
  BaseUi::Hide();
}

// -- Somebody speaks

void LobbyTutorialUi::ShowSpeechBubble(TutorialSpeakerType speaker, int position,
                                       const std::string& captionId) {
  mode_ = kSpeech;
  PostUiCommand(kSetLobbyCharacterVisible, false);
  Clear();
  // kNone gives -1 and thus no portrait; kQuest is 3 and gives the last index, 2.
  const int portrait = static_cast<int>(speaker) - 1;
  if (portrait >= 0 && portrait < std::ssize(portraits_)) portraits_[portrait]->SetVisible(true);
  for (const auto& place : positions_) {
    // A position that no tag has leaves the bubble where it was last.
    if (place->GetTag() == position) speech_->SetPosition(place->GetPosition());
  }
  for (engine::Node* part :
       std::initializer_list<engine::Node*>{cover_.get(), bubble_.get(), text_.get(), confirm_.get()}) {
    part->SetVisible(true);
  }
  text_->SetCaption(ClientDb::GetCaption(captionId));
  // Clear has hidden the whole view above, so it has to be shown again before the sequence runs.
  Show();
  GetTimeline()->RunSequence(kSpeak);
}

// Who taps twice doesn't skip what comes next.
void LobbyTutorialUi::ConfirmSpeechSelector() {
  const bool isComing = GetTimeline()->GetRunningSequence() == kSpeak;
  if (mode_ == kSpeech && !isComing) PostUiCommand(kTutorialSpeechConfirmed);
}

// -- The mark. It comes into view with the first place that it is told.

void LobbyTutorialUi::ShowAttentionMark() {
  mode_ = kInteraction;
  PostUiCommand(kSetLobbyCharacterVisible, true);
  Clear();
}

void LobbyTutorialUi::MoveAttentionMark(float x, float y) {
  mode_ = kInteraction;
  const engine::Size window = engine::GetWindowSize();
  const bool isInside = x >= 0 && y >= 0 && x <= window.width && y <= window.height;
  // The view restarts only when the mark enters or leaves the window, whose edges count as inside.
  // A mark that moves within it keeps its animation, and one that returns starts anew.
  if (isInside != mark_->IsVisible()) {
    Clear();
    mark_->SetVisible(isInside);
    if (isInside) {
      Show();
      GetTimeline()->RunSequence(kPoint);
    }
  }
  mark_->SetPosition(x, y);
  // The hand comes from outside, since there is less to read; close to an edge it comes from inside.
  const float room = kHandLength * engine::GetUiScale();
  // With a height of 1000 and a room of 120, a y of 700 turns the hand to -90 and 900 leaves it at
  // 0. In the other half 300 gives 0 and 60 gives -90.
  const bool isFromAbove = y > window.height / 2 ? y < window.height - room : y < room;
  hand_->SetRotation(isFromAbove ? -90 : 0);
}

void LobbyTutorialUi::AttentionMarkSelector() {
  if (mode_ == kInteraction) PostUiCommand(kTutorialAttentionMarkTapped);
}

// Clear doesn't touch this setting, so it holds for later speeches and marks until the opposite
// command comes.
void LobbyTutorialUi::SetButtonsTouchable(bool touchable) {
  confirm_->SetTouchEnabled(touchable);
  press_->SetTouchEnabled(touchable);
}
