/*
 * Turns enciphered requests into calls of game rules and enciphers their replies. Handshake stores
 * a session key under a new id; Handle later finds that session by the form's "i", decodes "p"
 * with its key and passes the parameters to Run. Run answers repeats from the session's stored
 * replies, checks the login, calls the route's handler and undoes the player's changes if the call
 * is refused. Transport errors are bare HTTP codes, while a refusal travels as status 200 with its
 * own number inside the enciphered JSON.
 */
#include "server/protocol.h"

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <optional>

#include "server/form.h"
#include "server/json.h"
#include "server/rules/new_day.h"

namespace loopback {
namespace {

constexpr size_t kKeptReplies = 100;  // of a login

std::string Encode(const crypto::SessionKey& key, const std::string& json) {
  return crypto::ToBase64(crypto::Encrypt(key, json));
}

crypto::SessionKey NewKey() {
  return {crypto::RandomBytes(32), crypto::RandomBytes(16)};
}

// Gives nothing when any step fails: base64, decryption, JSON parsing, or a top value that is no
// object. Members that aren't strings are dropped, so {"a":"1","b":2} yields only "a".
std::optional<std::map<std::string, std::string>> Decode(const crypto::SessionKey& key,
                                                         const std::string& text) {
  std::optional<std::string> bytes = crypto::FromBase64(text);
  if (bytes) bytes = crypto::Decrypt(key, *bytes);
  rapidjson::Document json;
  if (!bytes || !ParseJson(*bytes, json) || !json.IsObject()) return std::nullopt;
  std::map<std::string, std::string> parameters;
  for (const auto& [name, value] : json.GetObject()) {
    if (value.IsString()) parameters[name.GetString()] = value.GetString();
  }
  return parameters;
}

// The number goes out as a decimal string, so kSessionInvalid (0x2000004) becomes "33554436".
// Base64 keeps the message plain ASCII in every language.
std::string MakeRefusal(int status, const std::string& message) {
  rapidjson::StringBuffer buffer;
  JsonWriter writer(buffer);
  writer.StartObject();
  writer.Key("status");
  writer.String(std::to_string(status).c_str());
  writer.Key("message");
  writer.String(crypto::ToBase64(message).c_str());
  writer.EndObject();
  return buffer.GetString();
}

std::string MakeRefusal(Refusal refusal, const std::string& language) {
  return MakeRefusal(static_cast<int>(refusal), GetText(refusal, language));
}

}  // namespace

Answer Protocol::Handshake(const std::string& body, const Faults::Plan* fault) {
  std::string id = crypto::ToHex(crypto::RandomBytes(8));
  crypto::SessionKey key = NewKey();
  std::string session = "{\"i\":\"" + id + "\",\"key\":\"" + crypto::ToHex(key.key) + "\",\"iv\":\"" +
                        crypto::ToHex(key.iv) + "\"}";
  std::optional<std::string> secret = crypto::EncryptFor(ParseForm(body)["b"], session);
  // Nothing is stored yet, so a failed handshake leaves no session behind.
  if (!secret) return {400, ""};
  bool isForSomebodyElse = fault && fault->fault == Fault::kWrongKeys;
  // With this fault the server keeps a different key from the one it sent, so the client's later
  // requests don't match it.
  sessions_[id].key = isForSomebodyElse ? NewKey() : key;
  return {200, crypto::ToBase64(*secret)};
}

Answer Protocol::Handle(const std::string& path, const std::string& body, const Faults::Plan* fault) {
  const Route* route = FindRoute(path);
  if (!route) return {404, ""};
  std::map<std::string, std::string> form = ParseForm(body);
  auto session = sessions_.find(form["i"]);
  // Without its key there is no way to tell the game what is wrong.
  if (session == sessions_.end()) return {403, ""};
  std::optional<std::map<std::string, std::string>> parameters = Decode(session->second.key, form["p"]);
  if (!parameters) return {400, ""};

  std::string reply;
  if (fault && fault->fault == Fault::kStatus) {
    reply = MakeRefusal(fault->details.value, fault->details.message);
  } else {
    reply = Run(*route, session->second, std::move(*parameters), form["l"]);
  }
  bool isForSomebodyElse = fault && fault->fault == Fault::kWrongKeys;
  // The rule has already run at this point; the fault only makes its reply unreadable to the
  // client.
  return {200, Encode(isForSomebodyElse ? NewKey() : session->second.key, reply)};
}

std::string Protocol::Run(const Route& route, Session& session, std::map<std::string, std::string> parameters,
                          const std::string& language) {
  // A request that is sent again, because its reply was lost, must not act twice.
  std::string index = parameters["request_idx"];
  // The path is part of the key, so the same index on two routes counts as two requests.
  std::string key = std::string(route.path) + " " + index;
  for (const auto& [request, reply] : session.replies) {
    if (!index.empty() && request == key) return reply;
  }

  Player* player = game_.people.Find(session.userId);
  if (route.access == Access::kPlayer && (!player || parameters["session_id"] != session.token)) {
    return MakeRefusal(Refusal::kSessionInvalid, language);
  }

  Call call(game_, session, std::move(parameters), language);
  if (route.access == Access::kPlayer) {
    call.SetPlayer(player);
    BeginDay(call);  // also in the middle of a battle that began yesterday
  }
  // Copied after BeginDay, so a refusal takes back what the handler did but not the start of the
  // new day.
  Player before = player ? *player : Player();
  try {
    route.handler(call);
  } catch (const std::exception& mistake) {
    std::fprintf(stderr, "server: %s: %s\n", std::string(route.path).c_str(), mistake.what());
    call.Refuse(Refusal::kMistake);
  }
  // A refused request changes nothing, however far its rule had come.
  if (call.IsRefused() && call.HasPlayer() && player) call.Me() = before;

  std::string reply = call.Finish();
  if (route.path == "/api/login.php" && !call.IsRefused()) EndOtherSessions(session);
  if (!call.IsRefused()) game_.people.Save();
  // Refusals are kept too, and a repeat gets the same one. The session refusal above returns
  // earlier and isn't kept, so its index can still be used.
  if (!index.empty()) session.replies.emplace_back(key, reply);
  if (session.replies.size() > kKeptReplies) session.replies.pop_front();
  return reply;
}

// Whoever logs in last plays; the other device is asked to log in again.
void Protocol::EndOtherSessions(const Session& current) {
  for (auto& [id, session] : sessions_) {
    if (&session == &current || session.userId != current.userId) continue;
    // The replies must go as well, because Run looks them up before it checks the login.
    session.userId.clear();
    session.replies.clear();
  }
}

}  // namespace loopback
