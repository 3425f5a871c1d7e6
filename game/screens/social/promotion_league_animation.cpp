/*
 * Plays one of two timeline sequences to show the player his league: an arrival with one picture,
 * or a change from an old league to a new one. PlayAnimation sets the pictures and picks the
 * sequence, and Play starts it together with a delayed sound. When the timeline reports the end,
 * the node hides and asks for the next home message. The timeline also serves as the switch: once
 * the scene is being left it is gone, and nothing starts any more.
 */
#include "game/screens/social/promotion_league_animation.h"

#include "engine/base/window_size.h"
#include "engine/layout/timeline_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_language.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char *kArrival = "play_1", *kChange = "play_2";
constexpr float kOutOfSight = 10000;

// No league shows nothing: an arrival is told with one picture, whichever it is.
void ShowLeague(const Ref<engine::Sprite>& sprite, WeeklyLeagueType league) {
  const std::string path = ClientDb::GetDBAttribute("league", league, "animation_league_image").ToString();
  ShowPicture(sprite, Util::ConvertResourcePathByLanguageOpt(path));
}

}  // namespace

void PromotionLeagueAnimation::Bind(LayoutBinder& layout) {
  layout.Bind("old_league_image", oldLeague_);
  layout.Bind("new_league_image", newLeague_);
  layout.Hear(UiCommandType::kScreenUnloadStarted, this, &PromotionLeagueAnimation::OnSceneLeft);
  layout.Sequence(kArrival);
  layout.Sequence(kChange);
}

void PromotionLeagueAnimation::OnNodesLoaded() {
  // The delegate holds a bare pointer to this node, so the timeline must not report to it after
  // the node is gone.
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& sequence) {
                               AnimationCompleteCb(sequence);
                             }).get());
}

void PromotionLeagueAnimation::OnSceneLeft() {
  // Drops the timeline along with its delegate, and makes Play return at once from here on.
  SetTimeline(nullptr);
}

void PromotionLeagueAnimation::PlayAnimation(WeeklyLeagueType oldLeague, WeeklyLeagueType newLeague) {
  ShowLeague(oldLeague_, oldLeague);
  ShowLeague(newLeague_, newLeague);
  // From league 3 to 4 the change is played; from 0 to 4 it is an arrival, with the picture in the
  // new league's sprite.
  Play(oldLeague != 0 ? kChange : kArrival);
}

void PromotionLeagueAnimation::PlayAnimation(WeeklyLeagueType league) {
  // Nothing plays for no league, so no end is reported and the next home message isn't asked for
  // from here.
  if (league == 0) return;
  ShowLeague(oldLeague_, league);
  ShowLeague(newLeague_, 0);
  Play(kArrival);
}

// Nothing plays once the scene is being left.
void PromotionLeagueAnimation::Play(const std::string& sequence) {
  if (!GetTimeline()) return;
  GetTimeline()->RunSequence(sequence);
  const LobbyConst& tuning = LobbyConst::Get();
  // An empty id means no sound; the sequence runs all the same.
  if (!tuning.promotion_league_effect_id.empty()) {
    ScheduleOnce(&PromotionLeagueAnimation::PleySoundEffectCallback,
                 tuning.promotion_league_effect_delay_time);
  }
  Show();
}

void PromotionLeagueAnimation::PleySoundEffectCallback(float) {
  AudioManager* audio = CommonContext::GetAudioManager();
  if (audio) audio->PlaySound(LobbyConst::Get().promotion_league_effect_id);
}

void PromotionLeagueAnimation::AnimationCompleteCb(const std::string& sequence) {
  // Other sequences of the timeline may end too, and they must not hide the node or move the home
  // page on.
  if (sequence != kArrival && sequence != kChange) return;
  Hide();
  PostUiCommand(UiCommandType::kShowNextHomeMessage);
}

void PromotionLeagueAnimation::Show() {
  SetVisible(true);
  SetPosition(0, 0);
}

void PromotionLeagueAnimation::Hide() {
  // Besides being invisible, the node is moved away, by 5000 at a scale of 0.5. Show therefore has
  // to set the position back as well.
  const float away = kOutOfSight * engine::GetUiScale();
  SetVisible(false);
  SetPosition(away, away);
}
