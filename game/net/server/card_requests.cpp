#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestUpdateCardSlot() {}
void ServerCommunicator::RequestPromoteCard(const CardData*, CardGrade) {}
void ServerCommunicator::RequestPromoteCardRandom(const std::vector<PromoteCardRandomData>&) {}
void ServerCommunicator::RequestConfirmCardPromotionEnable(int) {}
void ServerCommunicator::RequestConfirmCardAcquireNew(int) {}
void ServerCommunicator::RequestAchieveCardCombination(int) {}
void ServerCommunicator::RequestConfirmCardCombinationNew(int) {}
void ServerCommunicator::RequestUnlockCardCombination(int) {}
void ServerCommunicator::RequestUnlockCardCombinationSlot(int) {}
void ServerCommunicator::RequestUpdateCardCombinationSlot(int, int, int, int) {}
void ServerCommunicator::RequestBeginCardComposition(int, int, int, int) {}
void ServerCommunicator::RequestBoostCardComposition(int) {}
void ServerCommunicator::RequestFinishCardComposition(int) {}
void ServerCommunicator::RequestRandomCardChange(const CardNumbers&, const CardNumbers&) {}
void ServerCommunicator::RequestRandomCardAdd(const CardNumbers&) {}
void ServerCommunicator::RequestRandomCardRemove(const CardNumbers&) {}
void ServerCommunicator::RequestBuyCharacter(int) {}
void ServerCommunicator::RequestSelectCharacter(int) {}
