/*
 * Runs puffers through a repeated attack of waiting, swelling, firing and resting. The parents
 * load two patterns and choose one after each attack, and the mother puts a hiding sequence before
 * her special one. Hiding and attack share timer_ through IsOver, so only one of them may consume
 * it at a time. The bubble stands apart and fires once when its time is up.
 */
#include "game/battle/content/monsters/puffers.h"

#include "engine/base/window_size.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/battle/entity/battle_entity.h"

// -- Puffer::PatternData

void Puffer::PatternData::Load(const TemplateReader& data) {
  const std::string text = data.Text("type");
  if (text != "normal" && text != "stop" && text != "special") return;
  type = text == "normal" ? kNormal : text == "stop" ? kStop : kSpecial;
  const TemplateReader times = data.Child("base");
  base = {times.Number("idle_duration"), times.Number("charging_duration"),
          times.Number("fire_post_duration")};
  // Each kind reads further than the one before: normal only the base times, stop also the
  // probability, special also the hiding times.
  if (type == kNormal) return;
  enableProbability = data.Number("enable_probability");
  // From percent to a fraction, so 30 becomes 0.3.
  if (enableProbability > 0) enableProbability /= 100;
  if (type == kStop) return;
  const TemplateReader way = data.Child("hide");
  hide = {way.Number("hide_prepare_duration"), way.Number("hide_duration"), way.Number("show_duration")};
}

// -- BattlePuffer

void BattlePuffer::Prepare() {
  SideMonster::Prepare();
  LoadPatterns(ReadData());
}

void BattlePuffer::LoadPatterns(const TemplateReader& data) {
  pattern_.Load(data.Child("pattern"));
}

void BattlePuffer::Act(float dt) {
  if (!isStandingStill_) Sweep(dt);
  AttackStateUpdate();
}

bool BattlePuffer::IsOver(float duration) {
  if (timer_ < duration) return false;
  // A true answer uses up the duration, so ask only for the step in progress. With duration 1 and
  // the timer at 1.25, 0.25 counts towards the next step.
  timer_ -= duration;
  return true;
}

void BattlePuffer::AttackStateUpdate() {
  switch (attack_) {
    case Attack::kIdle:
      if (!IsOver(pattern_.base.idleDuration)) return;
      attack_ = Attack::kCharging;
      PlaySequence("prepare");
      CommonContext::GetAudioManager()->PlaySound("puffer_ready");
      // Lets the surplus of the idle time count as charging in the same update.
      [[fallthrough]];
    case Attack::kCharging:
      if (!IsOver(pattern_.base.chargingDuration)) return;
      attack_ = Attack::kFire;
      return PlaySequence("fire_last");
    // Has no duration of its own: the shot leaves one update after the sequence begins.
    case Attack::kFire: attack_ = Attack::kAfterFire; return FireSpawners();
    case Attack::kAfterFire:
      if (!IsOver(pattern_.base.firePostDuration)) return;
      attack_ = Attack::kIdle;
      // Chosen when the cycle is back at idle, so one pattern's times hold for a whole attack.
      return ChooseNextPattern();
  }
}

// -- The parents

void BattlePufferParent::LoadPatterns(const TemplateReader& data) {
  for (const TemplateReader& element : data.Children("pattern")) {
    Puffer::PatternData pattern;
    pattern.Load(element);
    // Of several patterns of the same type, the last one stays.
    if (pattern.type == Puffer::PatternData::kNormal) normal_ = pattern;
    if (pattern.type == otherType_) other_ = pattern;
  }
  if (normal_) pattern_ = *normal_;
}

void BattlePufferParent::ChooseNextPattern() {
  if (other_ && other_->enableProbability >= Uniform()) {
    // Has to come before pattern_ changes, because the mother's version asks whether the old
    // pattern was normal.
    OnOtherPattern();
    pattern_ = *other_;
  } else if (normal_) {
    pattern_ = *normal_;
    // Ends the father's halt and the mother's stand after her return.
    isStandingStill_ = false;
  }
}

void BattleMotherPuffer::FireSpawners() {
  if (IsNormal()) return Fire(0);
  Fire(1);
  Fire(2);
}

// Twice in a row needs no hiding: she is there already.
void BattleMotherPuffer::OnOtherPattern() {
  if (IsNormal()) hiding_ = Hiding::kPreparing;
}

void BattleMotherPuffer::AttackStateUpdate() {
  UpdateHiding();
  // Checked after the hiding step, so when hiding ends the attack goes on in the same update with
  // the surplus.
  if (hiding_ == Hiding::kNone) BattlePuffer::AttackStateUpdate();
}

void BattleMotherPuffer::UpdateHiding() {
  const Puffer::Pattern::Hide& times = pattern_.hide;
  switch (hiding_) {
    case Hiding::kNone: return;
    case Hiding::kPreparing:
      if (!IsOver(times.prepareDuration)) return;
      hiding_ = Hiding::kHidden;
      // Stays set after she shows herself again, until a normal pattern is chosen.
      isStandingStill_ = true;
      return PlaySequence("hide");
    case Hiding::kHidden:
      if (!IsOver(times.hideDuration)) return;
      hiding_ = Hiding::kShowing;
      ComeBack();
      [[fallthrough]];
    case Hiding::kShowing:
      if (IsOver(times.showDuration)) hiding_ = Hiding::kNone;
  }
}

void BattleMotherPuffer::ComeBack() {
  PlaySequence("show");
  const float middle = engine::GetWindowSize().width / 2;
  GetEntity()->SetPositionX(middle);
  // The sweep is moved along with the entity, so that it goes on from the middle rather than from
  // where she hid.
  sweep_.ResetPosition(middle, GetEntity()->GetPositionY());
}

// -- BattlePufferBubble

void BattlePufferBubble::Prepare() {
  const TemplateReader data = ReadData();
  spawnDuration_ = data.Number("spawn_duration");
  spawnIndex_ = data.Integer("spawn_index", SwitchSpawner::kAll);
}

void BattlePufferBubble::UpdateControl(float) {
  if (!GetEntity()->IsInBattle() || GetEntity()->GetElapsedtime() <= spawnDuration_) return;
  // Fires before Destroyed goes out, while the bubble is still in battle.
  Fire(spawnIndex_);
  GetEntity()->BroadCastEvent(Destroyed{});
}
