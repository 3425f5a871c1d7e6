#include "game/battle/battle_rooms.h"

void RegisterMonsters() {}
