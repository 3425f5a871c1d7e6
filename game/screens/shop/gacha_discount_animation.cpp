/*
 * Shows a banner with the discounted price, plays a sound after a delay and hides the banner when
 * its sequence ends. PlayAnimation does all of this from the current discount level. StopAnimation
 * takes the timeline away, and from then on PlayAnimation returns at once.
 */
#include "game/screens/shop/gacha_discount_animation.h"

#include "engine/base/window_size.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"

void GachaDiscountAnimation::Bind(LayoutBinder& layout) {
  layout.Bind("gacha_discount_info_label", info_);
  layout.Sequence("play_level_1_event");
  layout.Sequence("play_level_2_event");
}

void GachaDiscountAnimation::PlayAnimation(int price) {
  if (!GetTimeline()) return;
  const SummonDiscount& discount = LobbyContext::GetSummonDiscount();
  const LobbyConst& tuning = LobbyConst::Get();
  // Any level other than 1 gets the sequence, sound and delay of level 2.
  const bool isFirst = discount.GetLevel() == 1;
  GetTimeline()->RunSequence(isFirst ? "play_level_1_event" : "play_level_2_event", 0, [this] { Hide(); });
  info_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("gacha_discount_info"), {discount.GetPrice(price)}));
  // Kept in a member because the scheduled callback runs later and receives nothing but a float.
  sound_ = isFirst ? "ellie's choice" : "tienna's love";
  ScheduleOnce(&GachaDiscountAnimation::PleySoundEffectCallback,
               isFirst ? tuning.gacha_discount_level1_efffect_play_delay_time
                       : tuning.gacha_discount_level2_efffect_play_delay_time);
  Show();
}

void GachaDiscountAnimation::PleySoundEffectCallback(float) {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlaySound(sound_);
}

void GachaDiscountAnimation::Show() {
  SetVisible(true);
  SetPosition(0, 0);
}

void GachaDiscountAnimation::Hide() {
  const float away = 10000 * engine::GetUiScale();  // where nobody can touch it
  SetVisible(false);
  // Show sets the position back to 0, 0, so the two must stay a pair.
  SetPosition(away, away);
}

void GachaDiscountAnimation::StopAnimation() {
  SetTimeline(nullptr);
}
