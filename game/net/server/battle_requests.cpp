#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestStartPlay(int, int, int, const std::string&, int, int, int, int) {}
void ServerCommunicator::RequestContinueBattle() {}
void ServerCommunicator::RequestEndPlay() {}
