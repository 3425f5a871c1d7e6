/*
 * Lets a spirit strike at standing targets and records what it does. Strike has Begin build a new
 * scene with the ship and the targets, spawns the spirit with the ship as its master, and
 * broadcasts a Looted event from the ship. Run then moves the playground on in fixed frames, and
 * its events come back to HandleBattleEntityEvent, which fills outcome_. time_ links the two: Run
 * counts it up, and the handler stamps strikes and damage with it.
 */
#include "tests/play/training_ground.h"

#include <algorithm>
#include <sstream>

#include "engine/base/director.h"
#include "game/app/common_vars.h"
#include "tests/play/sample_battle.h"

TrainingGround::TrainingGround() {
  ReadSampleBattles(folder_.GetPath());
  CommonVars::SetFloat(CommonVars::kFireCardDamageRate, 1);
  CommonVars::SetFloat(CommonVars::kWaterCardDamageRate, 1);
  CommonVars::SetFloat(CommonVars::kLightCardDamageRate, 1);
}

TrainingGround::Outcome TrainingGround::Strike(const std::string& skill, int grade,
                                               const std::vector<Target>& targets, float seconds,
                                               float elemental,
                                               const std::vector<BattleMagicStoneData::Ability>& stone) {
  BattleCardSkillData card;
  // Any name that ends in neither "_fire" nor "_water" counts as a light card.
  card.skill_type = skill.ends_with("_fire")    ? BattleSkillType::kFireCard
                    : skill.ends_with("_water") ? BattleSkillType::kWaterCard
                                                : BattleSkillType::kLightCard;
  card.abilities = stone;
  Begin(targets);
  BattlePlayground::Get()->SetAbilityList(card);
  spirit_ = SpawnEntity({.templateId = skill + "_" + std::to_string(grade),
                         .master = ship_,
                         .listenToMaster = true,
                         .skillType = card.skill_type});
  spirit_->RegisterEventHandler(this);
  // The spirit gets a few frames before the elemental comes. Setting time_ back to 0 afterwards
  // makes all later times count from the elemental.
  Run(0.1f);
  time_ = 0;
  ship_->BroadCastEvent(Looted{static_cast<BattleLooteeEffect::Define>(card.skill_type), elemental, 0.5f});
  Run(seconds);
  return outcome_;
}

void TrainingGround::Begin(const std::vector<Target>& targets) {
  BattlePlayground::Get()->DetachFromParent();  // which ends what was there
  scene_ = engine::Scene::create();
  scene_->AppendChild(BattlePlayground::Get());
  engine::Director::Get().RunScene(scene_.get());
  engine::Director::Get().Frame(0);
  // The same seed before each strike makes the drand48 family repeat its numbers, so equal strikes
  // can be compared.
  srand48(7);
  BattlePlayground::Get()->GetVariables() = {};
  targets_.clear();
  outcome_ = {};
  time_ = 0;
  ship_ = SpawnEntity({.templateId = "ellie_ship", .position = engine::Vec2{320, 180}});
  for (const Target& target : targets) {
    BattleEntity* entity =
        SpawnEntity({.templateId = "gallery_target", .position = engine::Vec2{target.x, target.y}});
    entity->SetCollisionScale(target.size);
    entity->RegisterEventHandler(this);
    // The right side is evaluated before the new entry is made, so the first target gets index 0,
    // not 1.
    targets_[entity->GetTag()] = {static_cast<int>(targets_.size()), target.hp};
  }
}

void TrainingGround::Run(float seconds) {
  constexpr float kFrame = 1 / 30.f;
  // A part of a frame is run as a whole one: 0.1 seconds take three frames, 0.04 take two.
  for (; seconds > 0; seconds -= kFrame) {
    time_ += kFrame;
    BattlePlayground::Get()->Update(kFrame);
  }
}

void TrainingGround::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  const auto* child = event.As<ChildAdded>();
  // emplace keeps an entry that is already there, so only the first child of each spawner sets its
  // time.
  if (child && sender == spirit_) outcome_.strikes.emplace(child->spawnerIndex, time_);
  const auto* damaged = event.As<Damaged>();
  const auto target = targets_.find(sender->GetTag());
  if (!damaged || target == targets_.end()) return;
  auto& [index, hp] = target->second;
  // Damage beyond what is left does not count: a hit of 150 on a target with 100 adds 100 and
  // removes it.
  const int damage = std::min(hp, damaged->damage);
  hp -= damage;
  outcome_.damage += damage;
  outcome_.hurt.insert(index);
  std::ostringstream line;
  line << time_ << ' ' << index << ' ' << damage << '\n';
  outcome_.diary += line.str();
  if (hp <= 0) sender->BroadCastEvent(Remove{});
}
