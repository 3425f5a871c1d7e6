#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "game/ui/base_ui.h"

// Who speaks in the tutorial.
enum class TutorialSpeakerType : int { kNone = 0, kHome = 1, kSpirit = 2, kQuest = 3 };
TutorialSpeakerType ToTutorialSpeaker(const std::string& name);  // "home"; kNone for an unknown one

// Lies over the lobby while the tutorial leads through it: somebody speaks, or a mark shows what to press. It
// is only there while it has something to show, and tells the tutorial what the player answers.
class LobbyTutorialUi : public BaseUi {
 public:
  LobbyTutorialUi() : BaseUi(UiId::kLobbyTutorialUi) {}
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void Clear();
  void ShowSpeechBubble(TutorialSpeakerType speaker, int position, const std::string& captionId);
  void ShowAttentionMark();
  void MoveAttentionMark(float x, float y);
  void SetButtonsTouchable(bool touchable);
  void ConfirmSpeechSelector();
  void AttentionMarkSelector();

  enum Mode { kSpeech, kInteraction } mode_ = kSpeech;
  std::array<Ref<engine::Sprite>, 3> portraits_;
  Ref<engine::NineSliceSprite> cover_;
  Ref<engine::Sprite> bubble_;
  Ref<engine::TextLabel> text_;
  Ref<engine::Node> speech_, mark_, hand_;
  std::vector<Ref<engine::Node>> positions_;
  Ref<engine::ControlButton> confirm_, press_;
};
