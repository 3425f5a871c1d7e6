/*
 * Lowers golems that damage can hold up, chains neighbours in a row, and ends the whole group when
 * a chain breaks or no golem is left in the window. The group spawns the golems in mixed order,
 * then one link for each neighbouring pair, and listens to the links. A golem that is gone is
 * noticed by its link, which broadcasts Destroyed; the group hears that and passes it to its
 * golems and itself.
 */
#include "game/battle/content/monsters/golems.h"

#include <algorithm>

#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

BattleMiniGolem::BattleMiniGolem(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleMiniGolem::Prepare() {
  const TemplateReader data = ReadData();
  delay_ = data.Number("drop_delay");
  speed_ = data.Length("drop_speed");
  stoppingDamage_ = data.Number("max_drop_stop_damage");
  recovery_ = data.Number("damage_decrease_speed");
}

void BattleMiniGolem::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle() || GetEntity()->GetElapsedtime() <= delay_) return;
  // The square makes light damage count for little: with a stopping damage of 100, 50 gives a hold
  // of 0.5 and leaves 75% of the speed, while 100 stops the golem.
  const float hold = std::min(Ratio(damage_, stoppingDamage_, 0), 1.f);
  GetEntity()->SetPositionY(GetEntity()->GetPositionY() - (1 - hold * hold) * speed_ * dt);
  // Fades after the move and never below zero. With a recovery of 20, a full 100 is gone after 5
  // seconds.
  damage_ = std::max(0.f, damage_ - dt * recovery_);
}

void BattleMiniGolem::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* hit = event.As<Damaged>();
  if (!hit || GetEntity()->GetElapsedtime() <= delay_) return;
  // The cap keeps hits beyond the stopping damage from prolonging the halt.
  damage_ = std::min(damage_ + static_cast<float>(hit->damage), stoppingDamage_);
}

BattleMiniGolemLink::BattleMiniGolemLink(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleMiniGolemLink::Prepare() {
  const TemplateReader data = ReadData();
  mostDistance_ = data.Length("distance_limit");
  tenseDistance_ = data.Length("distance_level_2");
  slackLook_ = data.Text("level_1_visualize_template_id");
  tenseLook_ = data.Text("level_2_visualize_template_id");
}

void BattleMiniGolemLink::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* pair = event.As<GolemPair>();
  if (!pair) return;
  // Until the pair is known both references are empty, and an update in battle would break the
  // link.
  first_ = EntityRef(pair->firstId);
  second_ = EntityRef(pair->secondId);
}

void BattleMiniGolemLink::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  const BattleEntity *first = first_.Get(), *second = second_.Get();
  const bool isWhole = first && second && first->IsInBattle() && second->IsInBattle();
  const float distance = isWhole ? Distance(first->GetPosition(), second->GetPosition()) : 0;
  // The limit itself still holds. With a tense distance of 150 and a limit of 300, 149 is slack,
  // 150 and 300 are tense, and 301 breaks.
  if (!isWhole || distance > mostDistance_) {
    GetEntity()->BroadCastEvent(Destroyed{});
    return;
  }
  Show(distance < tenseDistance_ ? kSlack : kTense);
  Stretch(first->GetPosition(), second->GetPosition());
}

void BattleMiniGolemLink::Show(Tension tension) {
  if (tension == tension_) return;
  // The old beam has to go before beam_ is overwritten, or nothing would refer to it any more.
  // tension_ starts as kNone, so the first call spawns a beam.
  Finalize();
  tension_ = tension;
  beam_ = SpawnEntity({.templateId = tension == kSlack ? slackLook_ : tenseLook_});
}

void BattleMiniGolemLink::Stretch(engine::Vec2 from, engine::Vec2 to) {
  BattleEntity* beam = beam_.Get();
  if (!beam) return;
  constexpr int kStretchedNode = 0;
  beam->SetPosition((from + to) * 0.5f);
  StretchBeam(beam, from, to);
  // Comes last because it hands on the beam's scale as it stands after StretchBeam.
  beam->BroadCastEvent(SetNodeScaleY{kStretchedNode, beam->GetScaleY()});
}

void BattleMiniGolemLink::Finalize() {
  if (BattleEntity* beam = beam_.Get()) beam->BroadCastEvent(Destroyed{});
}

void BattleMiniGolemGroup::Prepare() {
  const TemplateReader data = ReadData();
  const std::vector<std::string> templates = Mix(data);
  const float width = data.Length("width");
  // Places the first and last golem at the edges of the width: three golems on 200 stand at -100,
  // 0 and 100 from the group's position.
  const float step = Ratio(width, static_cast<float>(templates.size()) - 1, 0);
  engine::Vec2 place = GetEntity()->GetPosition() - engine::Vec2{width / 2, 0};
  for (const std::string& templateId : templates) {
    const BattleEntity* golem = SpawnEntity({.templateId = templateId, .position = place});
    // A failed spawn ends the row early; the golems made so far are still linked and kept.
    if (!golem) break;
    golems_.emplace_back(golem);
    place.x += step;
  }
  for (size_t i = 1; i < golems_.size(); ++i) Link(data.Text("link_template_id"), golems_[i - 1], golems_[i]);
}

// As many of each kind as the data says, in any order.
std::vector<std::string> BattleMiniGolemGroup::Mix(const TemplateReader& data) {
  std::vector<std::string> templates;
  for (const std::string kind : {"element_1", "element_2"}) {
    // The clamp keeps a negative count from turning into a huge size in insert.
    const int count = std::clamp(data.Integer((kind + "_count").c_str()), 0, BattlePlayground::kMaxEntities);
    templates.insert(templates.end(), count, data.Text((kind + "_template_id").c_str()));
  }
  // A shuffle in place: each entry swaps with one at or before it. Starting at 1 means PickIndex
  // chooses among at least two.
  for (size_t i = 1; i < templates.size(); ++i) {
    std::swap(templates[i], templates[*PickIndex(static_cast<int>(i) + 1)]);
  }
  return templates;
}

void BattleMiniGolemGroup::Link(const std::string& templateId, EntityRef first, EntityRef second) {
  BattleEntity* link = SpawnEntity({.templateId = templateId});
  if (!link) return;
  // Registered before the pair is sent, so that the group can hear the link break from its first
  // update on.
  link->RegisterEventHandler(this);
  link->BroadCastEvent(GolemPair{first.GetId(), second.GetId()});
}

void BattleMiniGolemGroup::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  // Also false for an empty row, so a group without golems ends at its first update in battle.
  const bool isAnyInWindow = std::ranges::any_of(golems_, [](const EntityRef& golem) {
    return golem && !Util::OutOfWindow(golem.Get()->GetPosition());
  });
  if (!isAnyInWindow) DestoryAll();
}

// A link that breaks.
void BattleMiniGolemGroup::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (event.Is<Destroyed>() && sender != GetEntity() && GetEntity()->IsInBattle()) DestoryAll();
}

void BattleMiniGolemGroup::DestoryAll() {
  // Emptied before the broadcasts, so that a nested call caused by them finds no golem to destroy
  // twice.
  const std::vector<EntityRef> golems = std::exchange(golems_, {});
  for (const EntityRef& golem : golems) {
    if (BattleEntity* entity = golem.Get()) entity->BroadCastEvent(Destroyed{});
  }
  GetEntity()->BroadCastEvent(Destroyed{});
}
