#pragma once

#include "game/battle/battle_init_data.h"

struct BattleChoice;

// From the lobby into the battle: what the player chose and owns becomes what the battle begins with.

// A battle that the server accepted. `freeTicketUse`: the player had a ticket for its later phase.
void EnterGame(const BattleChoice& choice, bool freeTicketUse);
// A trial flight with any character; it leads back to where the characters are chosen.
void EnterExperienceGame(int characterIndex);

// The same without leaving the lobby. They also tell the battle and the lobby after it what kind of battle it
// is (CommonVars).
BattleInitData PrepareGame(const BattleChoice& choice, bool freeTicketUse);
BattleInitData PrepareExperienceGame(int characterIndex);
