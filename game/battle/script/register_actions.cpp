// What scripts can do: a row for each "type" of action.
#include <cstdlib>
#include <iostream>

#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/companions.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/script/actions.h"
#include "game/battle/script/find_entity_helper.h"
#include "game/battle/slow_motion_params.h"
#include "game/battle/visual/visualizer.h"
#include "game/data/client_db.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_manager.h"

namespace {

using Entity = BattleEntity;
using Data = TemplateReader;

// A deed, made from the action's element.
void Do(const char* name, const BattleSimpleAction::Reader& read) {
  // The reader takes the entity and the element and returns the closure that is the deed.
  // Attributes are read in the reader, so the closure has to carry along whatever it needs.
  GetActionFactory().Add(
      name, [read](Entity* entity) { return std::make_unique<BattleSimpleAction>(entity, read); });
}

// One event to the entity itself.
template <class Read>
void Send(const char* name, Read read) {
  // The event is built once from the element, and the same values are broadcast at every run.
  Do(name, [read](Entity* entity, const Data& data) {
    return [entity, event = read(data)] { entity->BroadCastEvent(event); };
  });
}

template <class Read>
void SendToPlayer(const char* name, Read read) {
  // The player is looked up at each run rather than when the element is read, so the deed reaches
  // whoever is the player then and does nothing without one.
  Do(name, [read](Entity*, const Data& data) {
    return [event = read(data)] {
      if (Entity* player = BattlePlayground::Get()->GetPlayerEntity()) player->BroadCastEvent(event);
    };
  });
}

// One switch of the battle.
template <class Read>
void Set(const char* name, CommonVars::BoolType type, Read read) {
  // The state is settled with the element; running the action again writes the same value.
  Do(name, [type, read](Entity*, const Data& data) {
    return [type, state = read(data)] { CommonVars::SetBool(type, state); };
  });
}

template <class T>
void Add(const char* name) {
  GetActionFactory().Add<T>(name);
}

// The name is printed even behind a title: title "Life", name "hp" and value 3 give "Life = hp =
// 3". The value is the one at the moment of printing.
void PrintVariable(const Entity* entity, const std::string& title, const std::string& name) {
  const Variable value = VariableStorageHelper::GetVariable(name, entity);
  if (!title.empty()) std::cout << title << " = ";
  switch (value.Type()) {
    case Variable::kFloat: std::cout << name << " = " << value.ToFloat(); break;
    case Variable::kInt: std::cout << name << " = " << value.ToInt(); break;
    case Variable::kText: std::cout << name << " = " << value.ToText(); break;
    case Variable::kNone: std::cout << "invalid type variable " << name; break;
  }
  std::cout << std::endl;
}

// Asked when a deed runs, not when its element is read, because the phase moves on during the
// battle.
bool IsFirstFlight() {
  return CommonVars::GetInt(CommonVars::kPhase) == 0;
}

void AddLife() {
  Send("destroy_self", [](const Data&) { return Destroyed{}; });
  Send("disappear", [](const Data&) { return Remove{}; });
  // The index goes out in the event as it stands in the element; nothing here checks that such a
  // trigger exists.
  Send("reset_trigger", [](const Data& data) { return ResetTrigger{data.Integer("trigger_index")}; });
  Add<BattleVariable>("variable");
  Do("print_variable", [](Entity* entity, const Data& data) {
    // The texts are copied into the closure, because data is only a reference and need not live as
    // long as the action.
    return [entity, title = data.Text("var_title"), name = data.Text("var_name")] {
      PrintVariable(entity, title, name);
    };
  });
  Do("broadcast_custom_event", [](Entity* entity, const Data& data) {
    // Whom "target" means is settled here, but Get is asked at each run, since the hearer may have
    // left by then. A BattleEventCond of type "custom_event" on the hearer fires when the name is
    // the same.
    return [target = FindEntityHelper(entity, data), name = data.Text("name")] {
      if (Entity* hearer = target.Get()) hearer->BroadCastEvent(CustomEvent{name});
    };
  });
}

void AddMaking() {
  Add<BattleSpawnEntityAction>("spawn_entity");
  // Shares its event with the two rows below; kAll takes the place of a spawner's index.
  Send("activate_all_spawner", [](const Data&) { return SwitchSpawner{SwitchSpawner::kAll, true}; });
  Send("activate_spawner", [](const Data& data) {
    return SwitchSpawner{data.Integer("spawner_index"), true};
  });
  Send("deactivate_spawner", [](const Data& data) {
    return SwitchSpawner{data.Integer("spawner_index"), false};
  });
  Set("set_monster_generator_state", CommonVars::kMonsterGeneratorOn,
      [](const Data& data) { return data.Flag("state"); });
  Add<BattleRandomSpawnGoldAction>("random_spawn_gold");
  // The amounts are fixed by the element, while the place is where the entity stands when the deed
  // runs.
  Do("spawn_gold", [](Entity* entity, const Data& data) {
    return [entity, gold = data.Integer("gold"), count = data.Integer("lv1_gold_cnt")] {
      BattleCoordinator::Get()->MakeGold(gold, count, entity->GetPosition());
    };
  });
}

void AddHits() {
  Send("set_attacker_active_state",
       [](const Data& data) { return SetAttackerActive{data.Flag("attacker_active_state")}; });
  Send("set_attackee_active_state",
       [](const Data& data) { return SetAttackeeActive{data.Flag("attackee_active_state")}; });
  // Reads the same attribute as the row above, but the event goes to the player instead of the
  // script's own entity.
  SendToPlayer("set_player_attackee_active_state",
               [](const Data& data) { return SetAttackeeActive{data.Flag("attackee_active_state")}; });
  SendToPlayer("make_player_invincible",
               [](const Data& data) { return BecomeInvincible{data.Number("invincible_time")}; });
  // A rate that the element leaves out is sent as -1. The values are given by position, so their
  // order has to match that of the fields in SetDamageRates.
  Send("set_rate_of_damage_taken_by_skill", [](const Data& data) {
    return SetDamageRates{{data.Number("fire", -1), data.Number("water", -1), data.Number("light", -1),
                           data.Number("invalid", -1)}};
  });
  Do("hp_recovery", [](Entity* entity, const Data& data) {
    return [target = FindEntityHelper(entity, data),
            recovery =
                RecoverHp{data.Integer("hp_recovery_amount_value"), data.Number("hp_recovery_amount_rate")}] {
      Entity* patient = target.Get();
      // Having a target is not enough: one that exists but is not in the battle is not healed.
      if (patient && patient->IsInBattle()) patient->BroadCastEvent(recovery);
    };
  });
  // The target forgets the master of this entity, not the entity itself. A BattleAttackCond on the
  // target drops the master's tag from its known targets, so the next hit on it counts as a first
  // attack again.
  Do("erase_attacked_entity_id", [](Entity* entity, const Data& data) {
    return [entity, target = FindEntityHelper(entity, data)] {
      Entity* attacker = target.Get();
      const Entity* master = entity->GetMaster();
      // Nothing is sent unless the target is in the battle and the entity has a master, whose tag
      // the event needs.
      if (!attacker || !attacker->IsInBattle() || !master) return;
      attacker->BroadCastEvent(ForgetAttackedEntity{master->GetTag()});
    };
  });
}

// Unlike other numbers, one that can't be read is the default, too.
float ReadTweenDuration(const Data& data) {
  const std::string text = data.Text("tween_duration");
  char* end = nullptr;
  const float duration = std::strtof(text.c_str(), &end);
  // When strtof reads no number, end stays at the start of the text: "abc" gives 0.1, while "0.3s"
  // gives 0.3.
  return end == text.c_str() ? 0.1f : duration;
}

void AddLooks() {
  Do("play_sequence", [](Entity* entity, const Data& data) {
    // The presence of the attribute chooses the event, not its value: "tween_duration" with an
    // unreadable text still runs with a tween, of 0.1. Without the attribute the tween is read but
    // not used.
    return [target = FindEntityHelper(entity, data), name = data.Text("sequence_name"),
            hasTween = data.Has("tween_duration"), tween = ReadTweenDuration(data)] {
      Entity* actor = target.Get();
      if (!actor) return;
      if (hasTween) {
        actor->BroadCastEvent(RunSequenceWithTween{name, tween});
      } else {
        actor->BroadCastEvent(RunSequence{name});
      }
    };
  });
  Do("reserved_sequence", [](Entity* entity, const Data& data) {
    return [target = FindEntityHelper(entity, data), name = data.Text("sequence_name")] {
      if (Entity* actor = target.Get()) actor->BroadCastEvent(ReserveSequence{name});
    };
  });
  // The companion and its slave are looked up at each run, as either may be absent. Unlike
  // "play_sequence", this one runs with a tween even if the element gives no duration.
  Do("play_visual_slave_sequence", [](Entity* entity, const Data& data) {
    return [entity, name = data.Text("sequence_name"), tween = data.Number("tween_duration", 0.1f)] {
      const BattleVisualSlaveComp* companion = entity->GetVisualSlaveComp();
      Entity* actor = companion ? companion->GetVisualSlave() : nullptr;
      if (actor) actor->BroadCastEvent(RunSequenceWithTween{name, tween});
    };
  });
  Do("set_caption", [](Entity* entity, const Data& data) {
    return [entity, tag = data.Integer("tag_no"), id = data.Text("caption_id")] {
      // The caption is fetched at each run; only its id is kept from the element.
      entity->BroadCastEvent(SetCaption{tag, ClientDb::GetCaption(id)});
    };
  });
  Do("set_scale", [](Entity* entity, const Data& data) {
    // x and y may be numbers or names of variables. They are kept as ScriptValue, so a variable is
    // looked up anew at each run.
    return [target = FindEntityHelper(entity, data), x = ScriptValue(data.Text("x")),
            y = ScriptValue(data.Text("y"))] {
      // Variables are looked up for the target and not for the entity that runs the script, which
      // matters when "target" names somebody else.
      if (Entity* scaled = target.Get()) scaled->SetScale(x.Get(scaled).ToFloat(), y.Get(scaled).ToFloat());
    };
  });
  Do("set_rotation", [](Entity* entity, const Data& data) {
    return [entity, rotation = data.Number("rot")] { entity->SetRotation(rotation); };
  });
  Do("attach_to_player", [](Entity* entity, const Data&) {
    // The master is whoever is the player when the deed runs; it is handed over as an id, not as a
    // pointer.
    return [entity] { entity->SetMaster(EntityRef(BattlePlayground::Get()->GetPlayerEntity()).GetId()); };
  });
  Do("set_sync_rot_with_master", [](Entity* entity, const Data& data) {
    return [entity, state = data.Flag("sync_state")] { entity->SetSyncRotWithMaster(state); };
  });
  Do("set_sync_scale_with_master", [](Entity* entity, const Data& data) {
    return [entity, state = data.Flag("sync_state")] { entity->SetSyncScaleWithMaster(state); };
  });
  Do("set_player_visible_state", [](Entity*, const Data& data) {
    return [state = data.Flag("visible_state")] {
      const Entity* player = BattlePlayground::Get()->GetPlayerEntity();
      // The player may be there without a visualizer, so both are tested before the switch.
      if (player && player->GetVisualizer()) player->GetVisualizer()->SetVisible(state);
    };
  });
}

void AddSounds() {
  Add<BattlePlaySoundAction>("play_sound");
  Add<BattleStopSoundAction>("stop_sound");
  Do("play_bgm", [](Entity*, const Data& data) {
    return [id = data.Text("bgm_id")] {
      AudioManager* audio = CommonContext::GetAudioManager();
      // Music that is already playing is faded over to the new piece; only from silence is it
      // started directly.
      if (audio->IsPlayingBGM()) {
        audio->ChangeBGMWithFade(id);
      } else {
        audio->PlayBGM(id);
      }
    };
  });
}

void AddCourseOfBattle() {
  // This row and the next write the same switch, so the one that ran last decides.
  Set("ceasefire", CommonVars::kCeasefire, [](const Data&) { return true; });
  Set("cancel_ceasefire", CommonVars::kCeasefire, [](const Data&) { return false; });
  Set("start_insane_mode", CommonVars::kInsaneMode, [](const Data&) { return true; });
  // Sets the switch that the "stage_clear" condition asks for, so one script can end the stage and
  // others can react to it.
  Set("stage_clear", CommonVars::kStageCleared, [](const Data&) { return true; });
  Set("set_basic_weapon_fire_state", CommonVars::kBasicWeaponOn,
      [](const Data& data) { return data.Flag("fire_state"); });
  Set("set_play_gauge_freeze_state", CommonVars::kPlayGaugeFrozen,
      [](const Data& data) { return data.Flag("play_gauge_freeze_state"); });
  Do("set_play_gauge_visible_state", [](Entity*, const Data& data) {
    return [state = data.Flag("play_gauge_visible_state")] {
      BattleCoordinator::Get()->SetPlayGaugeVisible(state);
    };
  });
  Do("refill_play_gauge", [](Entity*, const Data&) {
    return [] {
      // Outside phase 0 the action still runs but leaves the gauge alone.
      if (IsFirstFlight()) CommonVars::SetFloat(CommonVars::kPlayGauge, 1);
    };
  });
  Do("time_bonus", [](Entity* entity, const Data& data) {
    // The bonus is applied at the entity's position at the time of the run, so the entity should
    // still be where the bonus is meant to appear.
    return [entity, seconds = data.Number("time_bonus")] {
      BattleCoordinator::Get()->ApplyTimeBonus(seconds, entity->GetPosition());
    };
  });
  Do("slow_motion", [](Entity*, const Data& data) {
    // The six numbers are given by position and must keep the order of the fields in
    // BattleSlowMotionParams. They are read once and copied into the closure.
    const BattleSlowMotionParams params{data.Number("d_time_multiplier"), data.Number("waiting_time"),
                                        data.Number("increase_time"),     data.Number("maintain_time"),
                                        data.Number("decrease_time"),     data.Number("finalize_time")};
    return [params] { BattleCoordinator::Get()->StartSlotMotion(params); };
  });
  Do("show_tuto_popup_ui", [](Entity*, const Data&) {
    return [] {
      UiManager* manager = UiManager::Get();
      // Neither the manager nor the popup has to exist; without one of them nothing is shown.
      if (BaseUi* popup = manager ? manager->GetUi(UiId::kTutoPopupUiLayer) : nullptr) popup->Show();
    };
  });
  Do("end_tutorial", [](Entity*, const Data&) {
    return [] {
      // Only phase 0 is ended this way: once the phase has moved on, another run does not advance
      // it further.
      if (IsFirstFlight()) BattleCoordinator::Get()->AdvancePhase();
    };
  });
  Do("close_battle",
     [](Entity*, const Data&) { return [] { BattleCoordinator::Get()->StartCloseBattle(); }; });
}

}  // namespace

// The factory is made at the first call, so adding rows does not depend on the order in which
// static objects of different source files are initialised.
BattleActionFactory& GetActionFactory() {
  static BattleActionFactory factory;
  return factory;
}

// A type can be made by its name only once its row is added, so this has to run before scripts are
// read.
void RegisterActions() {
  AddLife();
  AddMaking();
  AddHits();
  AddLooks();
  AddSounds();
  AddCourseOfBattle();
}
