/*
 * Talks to the server as a player's game does and keeps a copy of the tables it sends. A handshake
 * brings the session and key and a login the token; after that Ask builds the JSON, AskJson
 * encrypts it and stores the finished body, and Send posts it and decrypts the reply. Keep then
 * plays the reply's sync operations into the copy, from which the table getters answer, so they
 * tell what replies have brought and not what the server holds. The reply and the noted changes
 * last only until the next request.
 */
#include "tests/server/client.h"

#include <httplib.h>
#include <openssl/bio.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "game/data/user_data_schema.h"

namespace {

std::string Escape(const std::string& text) {
  std::string escaped;
  // The letters are taken as unsigned because isalnum must not get a negative value and the code
  // has room for just two hex digits. Base64 needs this escaping: a bare "+" in a form means a
  // space, so it goes out as %2B.
  for (unsigned char letter : text) {
    if (std::isalnum(letter) || std::string_view("-._~").find(letter) != std::string_view::npos) {
      escaped += static_cast<char>(letter);
    } else {
      char code[4];
      std::snprintf(code, sizeof(code), "%%%02X", letter);
      escaped += code;
    }
  }
  return escaped;
}

std::string FromHex(const std::string& text) {
  std::string bytes;
  // Two digits make one byte, so "0aff" gives 0x0A and 0xFF; an odd last digit is dropped.
  for (size_t i = 0; i + 1 < text.size(); i += 2) {
    bytes += static_cast<char>(std::stoi(text.substr(i, 2), nullptr, 16));
  }
  return bytes;
}

std::string ToText(const rapidjson::Value& value) {
  // Strings come without quotation marks, everything else as JSON writes it. So 5 becomes "5" and
  // a truth value "true", which Get relies on.
  if (value.IsString()) return value.GetString();
  rapidjson::StringBuffer buffer;
  rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
  value.Accept(writer);
  return buffer.GetString();
}

// One key pair serves every client of the run; making one takes time.
EVP_PKEY* PrivateKey() {
  static EVP_PKEY* key = EVP_RSA_gen(2048);
  return key;
}

std::string PublicKeyPem() {
  BIO* memory = BIO_new(BIO_s_mem());
  PEM_write_bio_PUBKEY(memory, PrivateKey());
  char* data = nullptr;
  long size = BIO_get_mem_data(memory, &data);
  // The data still belongs to the BIO, so it is copied before the BIO is freed.
  std::string pem(data, static_cast<size_t>(size));
  BIO_free(memory);
  return pem;
}

std::string DecryptRsa(const std::string& bytes) {
  EVP_PKEY_CTX* context = EVP_PKEY_CTX_new(PrivateKey(), nullptr);
  std::string text(1024, '\0');
  // Goes in as the room available and comes back as the length of the text; a 2048-bit key never
  // yields more than 256 bytes.
  size_t size = text.size();
  EVP_PKEY_decrypt_init(context);
  EVP_PKEY_CTX_set_rsa_padding(context, RSA_PKCS1_PADDING);
  int result = EVP_PKEY_decrypt(context, reinterpret_cast<unsigned char*>(text.data()), &size,
                                reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  EVP_PKEY_CTX_free(context);
  // A failed decryption gives an empty text, which Handshake then turns down as broken JSON.
  text.resize(result > 0 ? size : 0);
  return text;
}

}  // namespace

// Returns the HTTP status, or -1 if no answer came, in which case the answer is left as it was. An
// empty body makes the request a GET.
int Client::Post(const std::string& path, const std::string& body, std::string& answer,
                 const std::string& range) const {
  httplib::Client http("127.0.0.1", port_);
  http.set_read_timeout(60);
  httplib::Headers headers;
  if (!range.empty()) headers.emplace("Range", range);
  httplib::Result result = body.empty() ? http.Get(path, headers)
                                        : http.Post(path, headers, body, "application/x-www-form-urlencoded");
  if (!result) return -1;
  answer = result->body;
  return result->status;
}

bool Client::Handshake() {
  std::string answer;
  // The server gets the public key and encrypts its answer with it, so only this process can read
  // the session and key.
  if (Post("/api/handshake.php", "b=" + Escape(PublicKeyPem()), answer) != 200) return false;
  rapidjson::Document json;
  json.Parse(DecryptRsa(loopback::crypto::FromBase64(answer).value_or("")).c_str());
  if (json.HasParseError() || !json.IsObject()) return false;
  session_ = json["i"].GetString();
  key_ = {FromHex(json["key"].GetString()), FromHex(json["iv"].GetString())};
  return key_.key.size() == 32 && key_.iv.size() == 16;
}

std::string Client::Login(const std::string& userId) {
  if (!Handshake()) return "";
  Ask("/api/get_config.php", {{"dev_version", "1"}});
  userId_ = userId;
  // Rows from an earlier login would otherwise still be found by the getters.
  users_.clear();
  std::string status = Ask("/api/login.php", {{"user_id", userId}, {"access_token", "token"}});
  // After a refused login the former token stays in use.
  if (status == "0") token_ = reply_["session_id"].GetString();
  return status;
}

std::string Client::Ask(const std::string& path, Parameters parameters) {
  if (path == "/api/login.php") {
    // Login starts the count anew and carries no index itself: the next request goes out with 1,
    // the one after with 2. A question for the server's time neither carries an index nor uses one
    // up.
    index_ = 1;
  } else if (path != "/api/server_time.php") {
    parameters.insert({{"session_id", token_}, {"user_id", userId_}, {"install_id", "test"}});
    parameters.emplace("request_idx", std::to_string(index_++));
  }
  rapidjson::StringBuffer buffer;
  rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
  writer.StartObject();
  for (const auto& [name, value] : parameters) {
    writer.Key(name.c_str());
    writer.String(value.c_str());
  }
  writer.EndObject();
  return AskJson(path, buffer.GetString());
}

std::string Client::AskJson(const std::string& path, const std::string& json) {
  std::string secret = loopback::crypto::ToBase64(loopback::crypto::Encrypt(key_, json));
  // Path and body are kept in their finished form for AskAgain.
  lastPath_ = path;
  lastBody_ = "i=" + Escape(session_) + "&p=" + Escape(secret) + "&l=EN";
  return Send();
}

std::string Client::AskAgain() {
  // Sends the very same bytes with the same request index, and the count does not move on.
  return Send();
}

int Client::Number(const char* name) const {
  // A missing name, a value that is no integer and a failed request all give -1.
  return reply_.IsObject() && reply_.HasMember(name) && reply_[name].IsInt() ? reply_[name].GetInt() : -1;
}

std::string Client::Send() {
  // Cleared before posting, so that a failed request leaves no old reply to be taken for its own.
  // The table rows stay.
  reply_.SetNull();
  changes_.clear();
  std::string answer;
  // An empty status stands for every failure on the way: another HTTP status, an answer that
  // cannot be decrypted, or one that is no JSON object.
  if (Post(lastPath_, lastBody_, answer) != 200) return "";
  std::string bytes = loopback::crypto::FromBase64(answer).value_or("");
  reply_.Parse(loopback::crypto::Decrypt(key_, bytes).value_or("").c_str());
  if (reply_.HasParseError() || !reply_.IsObject()) return "";
  if (reply_.HasMember("user_sync_array")) Keep(reply_["user_sync_array"]);
  return reply_["status"].GetString();
}

void Client::Keep(const rapidjson::Value& sync) {
  for (const rapidjson::Value& user : sync.GetArray()) {
    // One reply may carry rows of several users, so each has tables of his own.
    auto& tables = users_[user["user_id"].GetString()];
    for (const rapidjson::Value& operation : user["sync_array"].GetArray()) {
      // An operation is an object whose first member's name says what to do and whose value holds
      // the table, keys and values.
      std::string name = operation.MemberBegin()->name.GetString();
      const rapidjson::Value& arguments = operation.MemberBegin()->value;
      auto& table = tables[arguments["tn"].GetString()];
      auto toRow = [](const rapidjson::Value& values) {
        Row row;
        for (const rapidjson::Value& value : values.GetArray()) row.push_back(ToText(value));
        return row;
      };
      if (name == "ct") table.clear();
      if (name == "dr") table.erase(arguments["k"].GetInt());
      if (name == "sr") table[arguments["k"].GetInt()] = toRow(arguments["va"]);
      // The row must be there already: for a new key the row is empty and at() throws.
      if (name == "sv") table[arguments["k"].GetInt()].at(arguments["f"].GetInt()) = ToText(arguments["v"]);
      if (name == "st") {
        // Rows not named here stay, as only "ct" empties a table.
        for (const auto& [key, values] : arguments["ra"].GetObject())
          table[std::atoi(key.GetString())] = toRow(values);
      }
      if (arguments.HasMember("m"))
        changes_.emplace_back(arguments["tn"].GetString(), arguments["m"].GetString());
    }
  }
}

std::string Client::GetText(const std::string& table, const std::string& field, int key,
                            const std::string& user) const {
  // Without a user the logged-in one is meant. An unknown user, table or key gives an empty text,
  // while the field must exist in the schema.
  auto tables = users_.find(user.empty() ? userId_ : user);
  if (tables == users_.end() || !tables->second.contains(table)) return "";
  const auto& rows = tables->second.at(table);
  auto row = rows.find(key);
  return row == rows.end() ? "" : row->second.at(user_data_schema::FindTable(table)->FieldIndex(field));
}

int Client::Get(const std::string& table, const std::string& field, int key, const std::string& user) const {
  std::string text = GetText(table, field, key, user);
  // "false" and an absent row both read as 0.
  return text == "true" ? 1 : std::atoi(text.c_str());
}

std::vector<int> Client::Keys(const std::string& table, const std::string& user) const {
  std::vector<int> keys;
  auto tables = users_.find(user.empty() ? userId_ : user);
  if (tables == users_.end() || !tables->second.contains(table)) return keys;
  for (const auto& [key, row] : tables->second.at(table)) keys.push_back(key);
  return keys;
}

int Client::FindKey(const std::string& table, const std::string& field, int value) const {
  for (int key : Keys(table)) {
    if (Get(table, field, key) == value) return key;
  }
  // No row has the value; tests that use the result as a key then read empty fields.
  return 0;
}

bool Client::HasChanged(const std::string& table, const std::string& operation) const {
  // Looks only at the changes of the latest reply, under the text the server gave in "m".
  return std::find(changes_.begin(), changes_.end(), std::pair(table, operation)) != changes_.end();
}
