#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestMagicStoneSummonPointGacha() {}
void ServerCommunicator::RequestMagicStoneGoldGacha() {}
void ServerCommunicator::RequestMagicStonePieceGacha() {}
void ServerCommunicator::RequestMagicStoneSpiritStoneGacha(int) {}
void ServerCommunicator::RequestMagicStoneEquip(int, int) {}
void ServerCommunicator::RequestMagicStoneDivision(int, int) {}
void ServerCommunicator::RequestMagicStoneSell(const std::vector<int>&) {}
void ServerCommunicator::RequestMagicStoneWishAdd(int) {}
void ServerCommunicator::RequestMagicStoneWishRemove(int) {}
void ServerCommunicator::RequestMagicStoneExpend() {}
void ServerCommunicator::RequestMagicStoneComposition(int, int, int) {}
