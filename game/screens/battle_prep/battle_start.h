#pragma once

struct BattleChoice;

// The way from a start button to the game server. Each start first asks what its battle costs: a box tells
// what the player lacks, and nothing is sent. The server's yes comes as kBattleStartAccepted.

void TryRequestStartPlay(const BattleChoice& choice);  // an episode, a boss, today's battle
void TryRequestStartPlayInsane(const BattleChoice& choice);
void TryRequestStartPlayStage(const BattleChoice& choice);
void RepeatRequestStartPlay(const BattleChoice& choice);  // once the wings are refilled

// Whether the player has a later phase's ticket, or its price; a box tells what he lacks.
bool CheckTicket(int ticketIdx);
// Whether today's battle is still open to the player; a box says why not.
bool TryCheckEnterTodayBattle();
// Whether a random deck can be drawn; a box asks whether to choose its spirits.
bool CheckRandomCardPools();
// A stage that the player has reached.
bool IsEnterStageNo(int stageNo);

// A refill costs more with each one of the day.
int GetWingRefillPrice();
void TryRefillWing();
