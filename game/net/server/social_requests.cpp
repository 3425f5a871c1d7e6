#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestMailGiftList() {}
void ServerCommunicator::RequestReadMail(int) {}
void ServerCommunicator::RequestDeleteMail(int) {}
void ServerCommunicator::RequestRecvGift(int, int) {}
void ServerCommunicator::RequestRecvAllGift() {}
void ServerCommunicator::RequestSendKakaoGift(const std::string&) {}
void ServerCommunicator::RequestKakaoBoast(const std::string&) {}
void ServerCommunicator::RequestUpdateFriendList() {}
void ServerCommunicator::RequestFriendCandidateList(int, CandidateFriendRequestType) {}
void ServerCommunicator::RequestSendFriendshipRequest(const std::string&) {}
void ServerCommunicator::RequestSendFriendshipRequestInBattleResultPage(const std::string&) {}
void ServerCommunicator::RequestAcceptFriendshipRequest(const std::string&) {}
void ServerCommunicator::RequestRefuseFriendshipRequest(const std::string&) {}
void ServerCommunicator::RequestBreakFriendship(const std::string&) {}
void ServerCommunicator::RequestFriendshipRequestList() {}
void ServerCommunicator::RequestKakaoFriendStage() {}
void ServerCommunicator::RequestSendKakaoForReturnInvite(const std::string&) {}
void ServerCommunicator::RequestReportRecommenderId(const std::string&) {}
void ServerCommunicator::RequestRecommendGifticon() {}
void ServerCommunicator::RequestAdvice() {}
void ServerCommunicator::RequestAdviceGift() {}
