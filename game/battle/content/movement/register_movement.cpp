#include "game/battle/battle_rooms.h"

void RegisterMovement() {}
