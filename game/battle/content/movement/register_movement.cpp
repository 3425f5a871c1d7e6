/*
 * Ties the names used in battle data to the classes that carry them out. Components, move
 * controls, actions and entity controls each have a factory of their own, so a name counts only
 * within its kind. RegisterMovement has to run before entities are made from data that uses these
 * names.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/content/movement/follow_target_control.h"
#include "game/battle/content/movement/hiding_control.h"
#include "game/battle/content/movement/horizontal_tracker.h"
#include "game/battle/content/movement/knock_back_control.h"
#include "game/battle/content/movement/move_controls.h"
#include "game/battle/content/movement/placers.h"
#include "game/battle/content/movement/set_move_comp_action.h"
#include "game/battle/content/movement/side_monster.h"
#include "game/battle/content/movement/simple_controls.h"
#include "game/battle/content/movement/target_spot_move_control.h"
#include "game/battle/content/movement/teleport_move_control.h"
#include "game/battle/content/movement/touch_move_control.h"

void RegisterMovement() {
  GetComponentFactory().Add<BattleMoveComp>("move");
  // These are names of elements inside a "move" element. BattleMoveComp passes each element's name
  // to this factory together with the entity, so a new law of motion must be constructible from a
  // BattleEntity pointer. Elements for which the factory gives nothing are skipped without a
  // message.
  auto& moves = GetMoveControlFactory();
  moves.Add<BattlePatrolComp>("patrol");
  moves.Add<BattleRushComp>("rush");
  moves.Add<BattleBlackHoleComp>("black_hole");
  moves.Add<BattleAffectedByBlackHole>("affected_by_black_hole");

  GetActionFactory().Add<BattleSetMoveCompAction>("set_move_comp");

  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<BattleTouchMoveControl>("touch_move_control");
  controls.Add<BattleTeleportMoveControl>("teleport_move_control");
  controls.Add<BattleKnockBackControl>("knock_back_control");
  controls.Add<BattleFollowTargetControl>("follow_target_control");
  controls.Add<BattleTargetSpotMoveControl>("target_spot_move_control");
  controls.Add<BattleHorizontalTracker>("horizontal_tracker", "horizontal_tracker_data");
  controls.Add<BattleHidingControl>("hiding_control");
  // The name needn't resemble the class. It is the key the data uses, so a class can be renamed
  // freely, but a changed string no longer matches existing data.
  controls.Add<SideMonster>("caret_move_control");
  controls.Add<BattleEntranceControl>("entrance_control");
  controls.Add<BattlePlaceControl>("place_control");
  controls.Add<BattleParabolicPlaceControl>("parabolic_place_control");
  controls.Add<BattleHorizontalPlacer>("horizontal_placer");
  controls.Add<BattleVerticalPlacer>("vertical_placer");
  controls.Add<BattleTimeLimitedControl>("time_limited_control");
  controls.Add<BattleInstantSpawnControl>("instant_spawn_control");
  controls.Add<BattleEmptyControl>("empty_control");
}
