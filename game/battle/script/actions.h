#pragma once

#include <functional>

#include "game/app/audio_manager.h"
#include "game/battle/script/action.h"
#include "game/battle/script/interpreters.h"
#include "game/battle/spawn/spawn_helper.h"

// Does one thing. Each kind is a row in register_actions.cpp.
class BattleSimpleAction : public BattleBaseAction {
 public:
  using Deed = std::function<void()>;
  using Reader = std::function<Deed(BattleEntity*, const TemplateReader&)>;

  BattleSimpleAction(BattleEntity* entity, const Reader& read) : BattleBaseAction(entity), read_(read) {}
  void Prepare(const TemplateReader& data) override { deed_ = read_(GetEntity(), data); }
  void DoAction() override { deed_(); }

 private:
  Reader read_;
  Deed deed_;
};

class BattleSpawnEntityAction : public BattleBaseAction {
 public:
  explicit BattleSpawnEntityAction(BattleEntity* entity) : BattleBaseAction(entity), helper_(entity) {}
  void Prepare(const TemplateReader& data) override { helper_.Prepare(data); }
  void DoAction() override { helper_.DoSpawn(0, -1); }

 private:
  BattleSpawnHelper helper_;
};

class BattlePlaySoundAction : public BattleBaseAction {
 public:
  using BattleBaseAction::BattleBaseAction;
  void Prepare(const TemplateReader& data) override { soundResId_ = data.Text("sound_res_id"); }
  void DoAction() override;

  const std::string& GetSoundResId() const { return soundResId_; }
  unsigned GetSoundId() const { return soundId_; }  // of the last one that it started

 private:
  std::string soundResId_;
  unsigned soundId_ = AudioManager::kNoSound;
};

// Ends the sounds that the fired triggers of its entity have started.
class BattleStopSoundAction : public BattleBaseAction {
 public:
  using BattleBaseAction::BattleBaseAction;
  void Prepare(const TemplateReader& data) override { soundResId_ = data.Text("sound_res_id"); }
  void DoAction() override;

 private:
  std::string soundResId_;
};

// Assigns to a variable of the script. A name that the whole battle knows stays the battle's.
class BattleVariable : public BattleBaseAction {
 public:
  using BattleBaseAction::BattleBaseAction;
  void Prepare(const TemplateReader& data) override;
  void DoAction() override;

 private:
  void ApplyAbilities(const std::string& name);

  ScriptArithmeticInterpretor assignment_{""};
  bool global_ = false;
};

// One drop of gold, of a level that chance picks.
class BattleRandomSpawnGoldAction : public BattleBaseAction {
 public:
  using BattleBaseAction::BattleBaseAction;
  void Prepare(const TemplateReader& data) override;
  void DoAction() override;

 private:
  std::array<float, 4> probabilities_{};
};
