/*
 * Changes the big picture of a character with the help of two sprites. The new sprite gets the
 * picture at once, and the origin sprite takes it over when the sequence has ended. Both are drawn
 * from currentCharacter_, so it matters when that number changes.
 */
#include "game/screens/battle_prep/character_select_model_view_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kChange = "change_start";

}  // namespace

void CharacterSelectModelViewUi::Bind(LayoutBinder& layout) {
  layout.Bind("new_character_image", new_);
  layout.Bind("origin_character_image", origin_);
  layout.Sequence(kChange);
}

void CharacterSelectModelViewUi::OnNodesLoaded() {
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& sequence) {
                               AnimationCompleteCb(sequence);
                             }).get());
}

void CharacterSelectModelViewUi::ChangeCharacter(int character, bool animate) {
  origin_->SetVisible(animate);
  // A change may come while the last one still runs. If 1 is turning into 4 and 7 is chosen, the
  // origin sprite first gets 4, and only then does currentCharacter_ become 7.
  if (GetTimeline()->GetRunningSequence() == kChange) ShowCurrentCharacter(origin_);
  currentCharacter_ = character;
  ShowCurrentCharacter(new_);
  if (animate) GetTimeline()->RunSequence(kChange);
}

void CharacterSelectModelViewUi::AnimationCompleteCb(const std::string& sequence) {
  if (sequence == kChange) ShowCurrentCharacter(origin_);
}

void CharacterSelectModelViewUi::ShowCurrentCharacter(const Ref<engine::Sprite>& sprite) {
  ShowPicture(sprite, GetCharacterText(currentCharacter_, "character_image_res"));
}
