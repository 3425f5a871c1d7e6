#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestHandshake(HandshakeFlow) {}
void ServerCommunicator::RequestGetConfig() {}
void ServerCommunicator::RequestLogin(bool) {}
void ServerCommunicator::RequestNextInfoAfterLogin() {}
void ServerCommunicator::RequestZaftonFriendInfo() {}
void ServerCommunicator::RequestPostLogin() {}
void ServerCommunicator::RequestRefreshLeagueInsane() {}
void ServerCommunicator::RequestServerTime() {}
void ServerCommunicator::RequestDateChange() {}
