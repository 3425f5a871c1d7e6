#include "game/platform/morvane_communicator.h"

MorvaneCommunicator* MorvaneCommunicator::Get() {
  static MorvaneCommunicator communicator;
  return &communicator;
}
void MorvaneCommunicator::Release() {}
void MorvaneCommunicator::RequestUrgentNotice() {}
void MorvaneCommunicator::RequestTextNotice() {}
void MorvaneCommunicator::RequestImageNotice() {}
void MorvaneCommunicator::RequestPushTokenSetting(const std::string&) {}
void MorvaneCommunicator::RequestPushTokenLogout(const std::string&) {}
void MorvaneCommunicator::RequestPush(const std::string&, const std::string&, const std::string&,
                                      const std::string&) {}
void MorvaneCommunicator::RequestBranchGetZone() {}
void MorvaneCommunicator::HandleResponse(const engine::HttpReply&) {}
void MorvaneCommunicator::CallBackCompleteDownLoadImageList() {}
