#include "game/net/server/server_connector.h"

namespace {
Ref<ServerConnector> instance;
}

ServerConnector* ServerConnector::Get() {
  if (!instance) {
    instance = MakeRef<ServerConnector>();
    instance->Init();
  }
  return instance.get();
}

void ServerConnector::Release() {
  if (!instance) return;
  instance->Uninit();
  instance.Reset();
}

void ServerConnector::Init() {}
void ServerConnector::Uninit() {
  handlers_.clear();
}
void ServerConnector::AddHandler(ServerConnectionHandler* handler) {
  handlers_.push_back(handler);
}
void ServerConnector::RemoveHandler(ServerConnectionHandler*) {}
void ServerConnector::Request(const std::string&, const std::string&, const std::string&, int64_t) {}
void ServerConnector::TestRequest(const std::string&, const std::string&, const std::string&,
                                  const std::string&, int64_t) {}
void ServerConnector::Response(const engine::HttpReply&) {}
void ServerConnector::Progress(engine::HttpRequest*, float) {}
