/*
 * Runs real battles without a window and records what each phase brought. Fly prepares the battle
 * from a plan, enters it in a hidden scene, and then lets Bot and Director take turns frame by
 * frame until the pilot falls, the battle ends or enough phases are done. Progress is read from
 * CommonVars, while a Witness listens to entity events to learn who hit the ship. Whenever a phase
 * ends, the difference between two Gains and the Witness's counts become one PhaseRecord.
 */
#include "bench/balance/flight.h"

#include <filesystem>
#include <unordered_map>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/util_game.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/session/battle_scene.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_local_data.h"

namespace {

using Vars = CommonVars;

constexpr float kFrame = 1 / 60.f;
// Seconds of game time, so 72000 frames at most.
constexpr float kLongestFlight = 1200;

// Fire, water and light: the first spirits that somebody has.
constexpr int kDeck[] = {1, 9, 14};

BattleInitData MakeInitData(const FlightPlan& plan, int seed) {
  BattleInitData data;
  data.phase_set_no = ClientDb::GetDBAttribute("phase", plan.phase, "phase_set").ToInt();
  data.start_phase = plan.phase;
  data.character_no = data.weapon_character_no = plan.pilot;
  data.seed = seed;
  // Without a row that starts at this phase stage_no keeps its default; of several, the last one
  // counts.
  for (const DBRow& row : ClientDb::GetRows("stage")) {
    if (row["start_phase"].ToInt() == plan.phase) data.stage_no = row.GetNo();
  }
  for (int slot = 0; slot < 4; ++slot) {
    BattleCardSkillData& card = data.card_skills[slot];
    // Slots 0 to 2 are the pilot's own and index kDeck and grades, which have three entries. Slot
    // 3 must take the friend's values instead.
    const bool isHired = slot == 3;
    const int attack = isHired ? plan.crew.friendAttack : plan.crew.attack;
    // An attack of 0 leaves the slot as it was created, so a crew can fly without a friend or
    // without a deck.
    if (attack == 0) continue;
    card.card_no = isHired ? plan.friendCard : kDeck[slot];
    card.grade = isHired ? plan.crew.friendGrade : plan.crew.grades[slot];
    card.level = card.count = 1;
    card.skill_type = static_cast<BattleSkillType::Define>(slot);
    // The bonus fills the gap between what the card brings by itself and the planned attack: for
    // 150 and a card that brings 110 it is 40.
    card.bonus = attack - Util::ToReinforceAmount(card.level, card.card_no, card.grade,
                                                  MagicStoneRankType::kNone, plan.pilot, card.count);
  }
  return data;
}

// "blob_2" is a blob of grade 2, and does what every blob does.
std::string WithoutGrade(const std::string& id) {
  const size_t end = id.find_last_not_of("0123456789");
  // The underscore and at least one digit must both be there: "blob2", "blob_" and a name of
  // digits alone stay as they are.
  return end != std::string::npos && end + 1 < id.size() && id[end] == '_' ? id.substr(0, end) : id;
}

// Tells who has hit the ship. Whoever made a shot may be gone when it arrives, so he is noted at its birth.
class Witness : public BattleEntityEventHandler {
 public:
  // Births are noted for all entities, hits only when the damaged one is the player.
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    if (event.Is<AddedToPlayground>()) NoteOrigin(sender);
    if (event.Is<AddedToPlayground>() && sender->GetData().template_id == "drop_item_power_up") ++powerUps;
    const auto* hit = event.As<Damaged>();
    if (hit && sender->GetData().category == BattleEntityData::kPlayer) ++hits[Describe(hit->attackerId)];
  }

  std::map<std::string, int> hits;
  int powerUps = 0;

 private:
  // A monster is its own origin, and anything else inherits that of its maker. So a splinter of a
  // monster's shot still leads back to the monster, as long as each was noted at its birth. What
  // has no monster behind it is not noted.
  void NoteOrigin(const BattleEntity* entity) {
    const BattleEntityData& data = entity->GetData();
    const BattleEntity* maker = entity->GetMaker();
    std::string origin = data.category == BattleEntityData::kMonster ? WithoutGrade(data.template_id) : "";
    if (origin.empty() && maker) origin = origins_[maker->GetTag()];
    if (!origin.empty()) origins_[entity->GetTag()] = origin;
  }
  // Gives "blob (class)" when a monster hits by itself, and "blob: shot (class)" when something it
  // made does. An attacker that can't be found any more becomes "?".
  std::string Describe(int attackerId) {
    const BattleEntity* attacker = EntityRef(attackerId).Get();
    if (!attacker) return "?";
    const std::string own = WithoutGrade(attacker->GetData().template_id);
    const std::string text = own + " (" + attacker->GetTemplate().Text("control_class") + ")";
    const std::string& origin = origins_[attackerId];
    return origin.empty() || origin == own ? text : origin + ": " + text;
  }

  std::unordered_map<int, std::string> origins_;  // the monster behind each entity
};

// What was won so far.
struct Gains {
  // A snapshot of running totals. Only the difference between two of them says what a phase
  // brought.
  Gains() {
    BattleScoreData score;
    score.ReadFromCommonVars();
    points = score.GetTotalScore();
  }

  int points, gold = Vars::GetInt(Vars::kGold), groups = Vars::GetInt(Vars::kGroupKills);
};

}  // namespace

Arena::Arena() {
  // Found from the program's own place, so the working directory doesn't matter.
  engine::SetResourceFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "../content");
  engine::Director& director = engine::Director::Get();
  director.SetFrameSize(640, 960);
  director.SetDesignSize(640, 960);
  ClientDb::Init();
  CommonContext::Init();
  BattleContext::Init();
}

// In the reverse order of the constructor.
Arena::~Arena() {
  BattleContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
}

FlightRecord Arena::Fly(const FlightPlan& plan, int seed) {
  Vars::SetInt(Vars::kPlayType, Util::GetBattlePlayType(plan.phase));
  Vars::SetInt(Vars::kReturnAfterBattle, kReturnToLobby);
  // More falls in every tenth battle or so; none of these shall be it.
  CommonContext::GetUserLocalData()->SetIntegerForKey("secret_buff_cycle", 9, true);
  BattleContext::SetBattleInitData(MakeInitData(plan, seed));
  engine::Director& director = engine::Director::Get();
  const Ref<engine::Scene> scene = engine::Scene::create();
  scene->SetVisible(false);  // nobody looks
  director.ReplaceScene(scene.get());
  // A frame of 0 seconds lets the director run with the new scene before the battle is entered,
  // without game time passing.
  director.Frame(0);
  EnterBattle(scene.get());
  Witness witness;
  BattleCoordinator::Get()->RegisterEntityEventHandler(&witness);

  Bot bot(*plan.crew.bot, seed);
  FlightRecord record;
  Gains before;
  double seconds = 0;
  // Closes the current phase. Its number follows from the records so far: a plan from phase 6 with
  // two records is now in phase 8. The exchanges set time and counts back to nothing, and before
  // moves on, so the next phase starts from zero.
  const auto finishPhase = [&](bool isDone) {
    const Gains now;
    record.push_back({.phase = plan.phase + static_cast<int>(record.size()),
                      .seconds = std::exchange(seconds, 0),
                      .points = now.points - before.points,
                      .gold = now.gold - before.gold,
                      .groups = now.groups - before.groups,
                      .powerUps = std::exchange(witness.powerUps, 0),
                      .timeLeft = Vars::GetFloat(Vars::kPlayGauge) * Vars::GetFloat(Vars::kPhaseSetPlayTime),
                      .isDone = isDone,
                      .hits = std::exchange(witness.hits, {})});
    before = now;
  };
  for (float time = 0; time < kLongestFlight; time += kFrame) {
    if (plan.isTireless) Vars::SetFloat(Vars::kPlayGauge, 1);
    // Before the frame, so that the frame already works with the bot's touches.
    bot.Steer(kFrame);
    // Kept from before the frame, to tell below whether a hit fell in the very frame in which the
    // battle began to close. That means the pilot fell, and his phase is recorded as not done.
    const int hits = Vars::GetInt(Vars::kHitsTaken);
    director.Frame(kFrame);
    seconds += kFrame;
    if (Vars::GetFloat(Vars::kCloseBattleProgress) > 0) {
      // Otherwise the referee has ended the battle, behind its last phase.
      if (Vars::GetInt(Vars::kHitsTaken) > hits) finishPhase(false);
      break;
    }
    // The game is already in a later phase than the one being recorded, so that one is done.
    if (Vars::GetInt(Vars::kPhase) > plan.phase + static_cast<int>(record.size())) finishPhase(true);
    if (plan.phases > 0 && static_cast<int>(record.size()) == plan.phases) break;
  }
  // Thus a record always has at least one phase.
  if (record.empty()) finishPhase(false);  // nobody fell in all that time
  // Takes the battle's scene off the director before the next flight, while the witness still
  // exists.
  director.ReplaceScene(engine::Scene::create().get());
  director.Frame(0);
  return record;
}
