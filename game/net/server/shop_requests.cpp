#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestBuyItem(int, int) {}
void ServerCommunicator::RequestBuyDiscountSaleItem(int) {}
void ServerCommunicator::RequestBuyGold(int) {}
void ServerCommunicator::RequestRefillPlayCoin() {}
void ServerCommunicator::RequestPackageList() {}
void ServerCommunicator::RequestUseCrystal(int, const std::string&, int) {}
void ServerCommunicator::RequestUseRandomBox() {}
void ServerCommunicator::RequestUseRune(int) {}
void ServerCommunicator::RequestUseItemForCard(int, int) {}
void ServerCommunicator::RequestSummonPointGacha() {}
void ServerCommunicator::RequestSpiritStoneGacha(int) {}
void ServerCommunicator::RequestSpiritStoneAttributeGacha(CardType) {}
void ServerCommunicator::RequestMedalGacha() {}
void ServerCommunicator::RequestGacha2(int, int, int) {}
void ServerCommunicator::RequestSpiritStoneGachaBMSelective() {}
void ServerCommunicator::RequestSpiritStoneGachaBMMagicStone() {}
void ServerCommunicator::RequestResetBMSelective() {}
void ServerCommunicator::RequestResetBMMagicStone() {}
void ServerCommunicator::RequestBlackMarketOpen(int) {}
void ServerCommunicator::RequestRoundGacha() {}
void ServerCommunicator::RequestRoundGachaRefresh() {}
void ServerCommunicator::RequestUseCoupon(const std::string&) {}
