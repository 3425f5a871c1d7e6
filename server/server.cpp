/*
 * Runs an HTTP server on its own thread and answers from the game's state, from files or with a
 * planned fault. Handle takes each request: it counts it, takes the fault for its path, and then
 * spoils the reply, streams a file or calls Ask. mutex_ guards the game, the notices, the protocol
 * and the request counts. stopMutex_ guards only the stop flag, so a delayed request holds up no
 * other and Stop can wake it.
 */
#include "server/server.h"

#include <arpa/inet.h>
#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <chrono>
#include <fstream>

#include "server/platform.h"

namespace loopback {
namespace {

// Packs come eight at a time while the game goes on asking.
constexpr int kThreads = 12;

// The library has no way to hang up on a request, so the socket is found by its other end.
void HangUp(const httplib::Request& request) {
  // Goes through the process's own open descriptors. getpeername fails for those that are no
  // connected sockets, which are passed over.
  for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
    int file = std::atoi(entry.path().filename().c_str());
    sockaddr_in peer{};
    socklen_t size = sizeof(peer);
    if (getpeername(file, reinterpret_cast<sockaddr*>(&peer), &size) == 0 && peer.sin_family == AF_INET &&
        ntohs(peer.sin_port) == request.remote_port) {
      // Only shut down, not closed: the descriptor still belongs to the library, and closing it
      // here could hit a reused number later.
      shutdown(file, SHUT_RDWR);
    }
  }
}

void SendHalf(const std::string& body, httplib::Response& response) {
  auto half = std::make_shared<std::string>(body.substr(0, body.size() / 2));
  // Announces the full size but gives up after the first half: of 1000 bytes 500 are sent, then
  // false ends the transfer. The half is shared because the library calls the provider after this
  // function has returned.
  response.set_content_provider(body.size(), "text/plain",
                                [half](size_t offset, size_t, httplib::DataSink& sink) {
                                  if (offset < half->size()) {
                                    return sink.write(half->data() + offset, half->size() - offset);
                                  }
                                  return false;
                                });
}

std::string RefuseNotice(const FaultDetails& details) {
  const std::string status = std::to_string(details.value);
  // The message goes in unescaped, so it must be text that can stand in a JSON string as it is.
  return "{\"status\":" + status + ",\"error\":{\"errorCode\":" + status + ",\"errorType\":\"" +
         details.message + "\"}}";
}

}  // namespace

// The protocol and the notices are built from game_, so game_ has to be declared before them in
// the class.
Server::Server(const Options& options)
    : port_(options.port),
      game_(options),
      protocol_(game_),
      notices_(game_.options),
      packs_(options.packs),
      pictures_(options.content) {
  if (!options.news) return;
  for (const ContentRow& page : game_.content.Get("news").Rows()) {
    const std::string picture = "/pictures/News/" + page.Id();
    notices_.AddImage({.idx = page.No(),
                       .title = page.Text("title"),
                       .picture = picture + "_{language}.png",
                       .icon = picture + "_strip_{language}.png",
                       .url = page.Text("url")});
  }
}

// A thread that is still joinable when destroyed would end the program, and its handlers use the
// members.
Server::~Server() {
  Stop();
}

bool Server::Start() {
  // A new library server for each start, while the port, the game and the counts stay in this
  // object.
  http_ = std::make_unique<httplib::Server>();
  http_->new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
  http_->set_keep_alive_max_count(1);  // an idle connection would hold up the end
  http_->set_tcp_nodelay(true);
  auto read = [this](const httplib::Request& request, httplib::Response& response,
                     const httplib::ContentReader& reader) {
    std::string body;
    reader([&](const char* data, size_t size) {
      body.append(data, size);
      return true;
    });
    Handle(request, body, response);
  };
  http_->Post(".*", read);
  // A request without a body arrives as GET.
  http_->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
    Handle(request, "", response);
  });

  bool isBound = true;
  // With port 0 the system picks a free one. It is kept in port_, so the next Start binds the same
  // one.
  if (port_ == 0) {
    port_ = http_->bind_to_any_port("127.0.0.1");
    isBound = port_ > 0;
  } else {
    isBound = http_->bind_to_port("127.0.0.1", port_);
  }
  if (!isBound) return false;
  // Cleared before any request can come, otherwise delays after a restart would end at once.
  isStopping_ = false;
  // The port is bound already. Start returns only when the server is running, so the caller can
  // connect right away.
  thread_ = std::thread([this] { http_->listen_after_bind(); });
  while (!http_->is_running()) std::this_thread::yield();
  return true;
}

void Server::Stop() {
  // Not started or already stopped: nothing to do, so the destructor may follow a Stop.
  if (!thread_.joinable()) return;
  {
    // Set under the lock, so that a Wait between its check and its sleep can't miss the wake-up.
    std::lock_guard lock(stopMutex_);
    isStopping_ = true;
  }
  // Wakes delayed requests before the join, which would otherwise last until their delays are
  // over.
  stop_.notify_all();
  http_->stop();
  thread_.join();
}

// The visitor must not call Visit or CountRequests itself: the mutex is held and can't be locked
// twice. Changes to players are saved afterwards.
void Server::Visit(const std::function<void(Game&)>& visitor) {
  std::lock_guard lock(mutex_);
  visitor(game_);
  game_.people.Save();
}

void Server::Visit(const std::function<void(Notices&)>& visitor) {
  std::lock_guard lock(mutex_);
  visitor(notices_);
}

void Server::Visit(const std::function<void(const Protocol&)>& visitor) {
  std::lock_guard lock(mutex_);
  visitor(protocol_);
}

int Server::CountRequests(const std::string& path) {
  std::lock_guard lock(mutex_);
  return requests_[path];
}

void Server::Handle(const httplib::Request& request, const std::string& body, httplib::Response& response) {
  {
    std::lock_guard lock(mutex_);
    ++requests_[request.path];
  }
  // The plan is held here by value, and the pointer to it is valid until Handle returns.
  std::optional<Faults::Plan> plan = faults_.Take(request.path);
  const Faults::Plan* fault = plan ? &*plan : nullptr;
  auto is = [&](Fault wanted) { return fault && fault->fault == wanted; };

  if (is(Fault::kCloseConnection)) return HangUp(request);
  // A delay only postpones: the request is answered as usual below.
  if (is(Fault::kDelay)) Wait(fault->details.value);
  if (is(Fault::kHttpStatus)) {
    response.status = fault->details.value;
    return response.set_content("<html>This is no answer.</html>", "text/html");
  }
  if (is(Fault::kGarbage)) return response.set_content(crypto::RandomBytes(700), "text/plain");
  // With a fault planned, a file goes through Ask instead and is read whole, so that its body can
  // be cut in half.
  if (!fault && SendFile(request, response)) return;

  // A lost reply differs from a closed connection: the request has been carried out by now, and
  // only its answer is missing.
  Answer answer = Ask(request, body, fault);
  if (is(Fault::kLoseReply)) return HangUp(request);
  if (answer.status != 200) response.status = answer.status;  // otherwise the library tells 200 from 206
  if (is(Fault::kCutOff)) return SendHalf(answer.body, response);
  response.set_content(answer.body, "text/plain");
}

Answer Server::Ask(const httplib::Request& request, const std::string& body, const Faults::Plan* fault) {
  std::lock_guard lock(mutex_);
  const std::string& path = request.path;
  Answer answer;
  // The first one that knows the path answers, and the protocol gets what is left.
  if (AnswerPlatform(game_, path, GetAddress(), answer.body)) return answer;
  if (notices_.Handle(path, GetAddress(), request.get_param_value("lan"), answer)) {
    // This fault is put in here for notices, while the handshake and the protocol are handed the
    // fault themselves.
    if (fault && fault->fault == Fault::kStatus) answer.body = RefuseNotice(fault->details);
    return answer;
  }
  if (path == "/resource_config.xml") return {200, packs_.GetList(GetAddress())};
  if (path == "/api/handshake.php") return protocol_.Handshake(body, fault);
  if (std::filesystem::path file = FindFile(path); !file.empty()) {
    std::ifstream stream(file, std::ios::binary);
    return {200, std::string(std::istreambuf_iterator<char>(stream), {})};
  }
  return protocol_.Handle(path, body, fault);
}

std::filesystem::path Server::FindFile(const std::string& path) const {
  // A pack comes before a picture with the same path.
  std::filesystem::path pack = packs_.Find(path);
  return pack.empty() ? pictures_.Find(path) : pack;
}

// Straight from the file, so that a large pack takes no memory. The library answers ranges, but doesn't mind
// one that begins behind the end.
bool Server::SendFile(const httplib::Request& request, httplib::Response& response) {
  std::filesystem::path file = FindFile(request.path);
  if (file.empty()) return false;
  auto size = static_cast<ssize_t>(std::filesystem::file_size(file));
  // In a file of 1000 bytes, a range from 999 gets the last byte and one from 1000 gets status
  // 416.
  if (!request.ranges.empty() && request.ranges[0].first >= size) {
    response.status = 416;
    return true;
  }
  auto stream = std::make_shared<std::ifstream>(file, std::ios::binary);
  response.set_content_provider(
      static_cast<size_t>(size), "application/octet-stream",
      [stream](size_t offset, size_t length, httplib::DataSink& sink) {
        // Sends at most 64 KiB a call, and the library asks again with the next offset. A read
        // that yields nothing ends the transfer.
        char chunk[64 * 1024];
        stream->seekg(static_cast<std::streamoff>(offset));
        stream->read(chunk, static_cast<std::streamsize>(std::min(length, sizeof(chunk))));
        return stream->gcount() > 0 && sink.write(chunk, static_cast<size_t>(stream->gcount()));
      });
  return true;
}

void Server::Wait(int milliseconds) {
  std::unique_lock lock(stopMutex_);
  // Returns early when Stop sets the flag, or at once if it is already set.
  stop_.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return isStopping_; });
}

}  // namespace loopback
