/*
 * Checks work that outlasts the call that began it: repeated requests for the push token,
 * downloads for notices, and the timer behind retries. The tests step the game's time by hand and
 * then count requests, live objects or tries, to see what still happens and what no longer does.
 */
#include <optional>

#include "game/net/patch/file_downloader.h"
#include "game/net/server/retry_timer.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_notice_info.h"
#include "tests/net/net_test.h"
#include "tests/support/stage.h"

namespace {

using loopback::Fault;

// He logged out without a connection. The next player's pushes must not be switched off when it is back.
TEST_F(NetTest, TheNextLoginEndsTheRemovalOfThePushToken) {
  MorvaneContext::Get()->GetZaftonBrachData().push = server_->GetAddress();
  MorvaneCommunicator& publisher = *MorvaneCommunicator::Get();
  auto isAnswered = [] { return engine::HttpClient::GetPendingCount() == 0; };
  server_->GetFaults().Fail("/token/logout", Fault::kCloseConnection, {.times = 3});
  publisher.RequestPushTokenLogout("1001");
  // Two requests have come from one call, the attempt and its first retry, and both have failed.
  // The third fault is left for the call below.
  ASSERT_TRUE(WaitUntil([&] { return server_->CountRequests("/token/logout") == 2 && isAnswered(); }));
  publisher.RequestPushTokenLogout("1001");  // fails when the setting is already on its way
  publisher.RequestPushTokenSetting("1001");
  ASSERT_TRUE(WaitUntil(isAnswered));
  // Ten seconds pass, time for a leftover retry to fire. The logout count must stay at 3.
  tests::Stage::Get().Step(10, 1);
  ASSERT_TRUE(WaitUntil(isAnswered));
  EXPECT_EQ(server_->CountRequests("/token/logout"), 3);
  EXPECT_EQ(server_->CountRequests("/token/setting"), 1);
}

TEST_F(NetTest, NoticesThatEndLateStartNothing) {
  // Held in an optional so that the test decides when the destructor runs, which is after the
  // services have been released.
  std::optional<MorvaneNoticeInfo> notices(std::in_place);
  notices->GetImageNoticeDataList()[1] = {.idx = 1, .image_path = server_->GetAddress() + "/packs/sky.pak"};
  notices->TryDownLoadImageNoticeFileList(nullptr);
  FileDownloader::Release();
  ServerCommunicator::Release();
  ServerConnector::Release();
  tests::Stage::Get().Step();
  const int objects = engine::Object::GetLiveCount();
  notices.reset();
  EXPECT_EQ(engine::Object::GetLiveCount(), objects);  // no new connector
}

// From the fifth failure on, nothing may happen after 7.9 seconds, but the try must have come
// after 8.1. For the first four only the upper limit is checked, as their waits may be shorter.
TEST_F(NetTest, RetriesEveryEightSecondsInTheEnd) {
  const Ref<RetryTimer> timer = MakeRef<RetryTimer>();
  int tries = 0;
  for (int failure = 1; failure <= 40; ++failure) {
    timer->Retry([&] { ++tries; });
    tests::Stage::Get().Step(1, 7.9f);
    if (failure > 4) {
      EXPECT_EQ(tries, failure - 1);
    }
    tests::Stage::Get().Step(1, 0.2f);
    EXPECT_EQ(tries, failure);
  }
}

}  // namespace
