#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestBuySpiritStoneStep1(int) {}
void ServerCommunicator::RequestBuyPackageStep1(int, int) {}
void ServerCommunicator::RequestBuySpiritStoneStep2_android(int, const std::string&) {}
void ServerCommunicator::RequestBuyPackageStep2_android(int, const std::string&) {}
void ServerCommunicator::RequestBuySpiritStoneStep2_iOS(int, const std::string&) {}
void ServerCommunicator::RequestBuyPackageStep2_iOS(int, const std::string&) {}
