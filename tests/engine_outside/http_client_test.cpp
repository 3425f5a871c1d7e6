/*
 * Sends requests through the HTTP client, mostly to a scripted server on this computer, and checks
 * what comes back. Replies and progress reach the test from inside DeliverOnMainThread(), so
 * WaitForReplies() calls it until enough replies lie in replies_. The client is one for the whole
 * process and keeps a request alive until its reply is delivered; the fixture destroys it after
 * each test.
 */
#include "engine/net/http_client.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "tests/engine_outside/scripted_server.h"

using namespace engine;
using testing::HasSubstr;

namespace {

using Clock = std::chrono::steady_clock;

class HttpClientTest : public testing::Test {
 protected:
  ~HttpClientTest() override { HttpClient::Destroy(); }

  Ref<HttpRequest> MakeRequest(const std::string& url) {
    auto request = MakeRef<HttpRequest>();
    request->url = url;
    request->onReply = [this](const HttpReply& reply) { replies_.push_back(reply); };
    return request;
  }
  // Callbacks run on this thread, so replies_ needs no lock. The limit turns a lost reply into a
  // failure instead of an endless wait.
  void WaitForReplies(size_t count) {
    auto limit = Clock::now() + std::chrono::seconds(60);
    while (replies_.size() < count && Clock::now() < limit) {
      HttpClient::DeliverOnMainThread();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_EQ(replies_.size(), count);
  }

  std::vector<HttpReply> replies_;
};

TEST_F(HttpClientTest, TellsWholeAnswersFromFaults) {
  ScriptedServer server(ScriptedServer::Answers{
      {"/ok", "HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nabc"},
      {"/part", "HTTP/1.1 206 Partial Content\r\nContent-Length: 3\r\n\r\ndef"},
      {"/cut", "HTTP/1.1 206 Partial Content\r\nContent-Length: 9\r\n\r\nghi"},
      {"/broken", "HTTP/1.1 500 Internal Server Error\r\nContent-Length: 4\r\n\r\noops"},
      {"/moved", "HTTP/1.1 302 Found\r\nLocation: /ok\r\nContent-Length: 0\r\n\r\n"},
  });
  // The status is -1 when no HTTP answer came. The code alone doesn't decide: /part and /broken
  // both give 22, yet the 206 with all its 3 bytes succeeds. /cut promises 9 bytes and brings 3.
  // /moved keeps its 302, as the redirect isn't followed.
  const struct {
    std::string url;
    bool succeeded;
    int status, code;
    std::string body;
  } cases[] = {
      {server.GetUrl() + "/ok", true, 200, 0, "abc"},
      {server.GetUrl() + "/part", true, 206, 22, "def"},
      {server.GetUrl() + "/cut", false, 206, 18, "ghi"},
      {server.GetUrl() + "/broken", false, 500, 22, "oops"},
      {server.GetUrl() + "/moved", false, 302, 22, ""},
      {server.GetUrl() + "/silent", false, -1, 28, ""},
      {"http://127.0.0.1:1/", false, -1, 7, ""},
      {"file:///etc/passwd", false, -1, 1, ""},
  };
  for (const auto& c : cases) {
    HttpClient::Get().SetReadTimeout(c.url.ends_with("/silent") ? 1 : 30);
    HttpClient::Get().Send(MakeRequest(c.url).get());
  }
  // Nothing has been delivered yet, so all eight count, even those that have already finished.
  EXPECT_EQ(HttpClient::GetPendingCount(), std::size(cases));
  WaitForReplies(std::size(cases));
  // Replies must come in the order of sending: the two after /silent wait behind it.
  for (size_t i = 0; i < replies_.size(); ++i) {
    const HttpReply& reply = replies_[i];
    EXPECT_EQ(reply.request->url, cases[i].url);
    EXPECT_EQ(reply.succeeded, cases[i].succeeded) << cases[i].url;
    EXPECT_EQ(reply.status, cases[i].status) << cases[i].url;
    EXPECT_EQ(reply.resultCode, cases[i].code) << cases[i].url << " " << reply.error;
    EXPECT_EQ(reply.body, cases[i].body) << cases[i].url;
    EXPECT_EQ(reply.error.empty(), cases[i].code == 0) << cases[i].url;
  }
}

TEST_F(HttpClientTest, SendsWhatItIsGiven) {
  ScriptedServer server(ScriptedServer::Answers{{"/x", "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"}});
  auto post = MakeRequest(server.GetUrl() + "/x");
  post->method = HttpMethod::kPost;
  post->body = std::string("a\0b", 3);
  post->headers = {"X-Game: yes"};
  auto emptyPost = MakeRequest(server.GetUrl() + "/x");
  // With no body this goes out as a GET in spite of its method.
  emptyPost->method = HttpMethod::kPost;
  emptyPost->resumeOffset = 5;
  // A reply may ask for more.
  post->onReply = [&](const HttpReply& reply) {
    replies_.push_back(reply);
    HttpClient::Get().Send(emptyPost.get());
  };
  HttpClient::Get().Send(post.get());
  WaitForReplies(2);

  auto requests = server.GetRequests();
  EXPECT_THAT(requests[0], testing::StartsWith("POST /x "));
  EXPECT_THAT(requests[0], HasSubstr("X-Game: yes\r\n"));
  // The server writes nothing until it has the whole body, so a client that asked for leave to
  // send it would wait in vain.
  EXPECT_THAT(requests[0], testing::Not(HasSubstr("Expect:")));
  EXPECT_THAT(requests[0], testing::EndsWith(post->body));
  EXPECT_THAT(requests[1], testing::StartsWith("GET /x "));
  EXPECT_THAT(requests[1], HasSubstr("Range: bytes=5-\r\n"));
}

TEST_F(HttpClientTest, ReportsProgressBeforeTheReplyAndKeepsTheTargetsUntilThen) {
  ScriptedServer server(ScriptedServer::Answers{
      {"/big", "HTTP/1.1 200 OK\r\nContent-Length: 500000\r\n\r\n" + std::string(500000, 'x')}});
  auto target = MakeRef<Object>();
  std::vector<float> percents;
  auto request = MakeRequest(server.GetUrl() + "/big");
  request->replyTarget = target;
  request->onProgress = [&](HttpRequest*, float percent) {
    EXPECT_TRUE(replies_.empty());
    percents.push_back(percent);
  };
  HttpClient::Get().Send(request.get());
  // From here on the client keeps the request alive, and through it the target: the 2 below is the
  // test's own hold and the request's.
  request.Reset();
  EXPECT_EQ(target->GetHoldCount(), 2);
  WaitForReplies(1);
  EXPECT_EQ(percents.back(), 100);
  EXPECT_TRUE(std::is_sorted(percents.begin(), percents.end()));
  // The stored reply is the last thing that keeps the request; once that is freed, its hold on the
  // target goes too.
  replies_.clear();
  FreeDeadObjects();
  EXPECT_EQ(target->GetHoldCount(), 1);
}

TEST_F(HttpClientTest, EndsSoonWhateverIsUnderWay) {
  ScriptedServer server(ScriptedServer::Answers{});
  auto request = MakeRequest(server.GetUrl() + "/silent");
  HttpClient::Get().Send(request.get());
  HttpClient::Get().Send(request.get());
  while (server.GetRequests().empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  // The clock starts when the server has read a request, so one is surely under way.
  auto begin = Clock::now();
  HttpClient::Destroy();
  EXPECT_LT(Clock::now() - begin, std::chrono::seconds(10));  // the server's silence would last for 30
  // Sent twice, the request must have lost every hold of the client.
  EXPECT_EQ(request->GetHoldCount(), 1);
  HttpClient::DeliverOnMainThread();
  EXPECT_TRUE(replies_.empty());
}

}  // namespace
