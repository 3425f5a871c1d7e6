#pragma once

#include <map>
#include <string>

#include "server/answer.h"
#include "server/call.h"
#include "server/catalogue.h"
#include "server/faults.h"

namespace loopback {

// The enciphered half of the conversation: handshakes, sessions, and the way from a request's bytes to a rule
// and back.
class Protocol {
 public:
  explicit Protocol(Game& game) : game_(game) {}

  // The body is "b=" and the client's public key; the answer is a session that only the client can read.
  Answer Handshake(const std::string& body, const Faults::Plan* fault);
  Answer Handle(const std::string& path, const std::string& body, const Faults::Plan* fault);

  const std::map<std::string, Session>& GetSessions() const { return sessions_; }

 private:
  std::string Run(const Route& route, Session& session, std::map<std::string, std::string> parameters,
                  const std::string& language);
  void EndOtherSessions(const Session& current);

  Game& game_;
  std::map<std::string, Session> sessions_;
};

}  // namespace loopback
