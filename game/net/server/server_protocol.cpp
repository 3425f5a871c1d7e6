/*
 * Turns parameters into the body of a request and the body of a reply back into text. Parameters
 * become a JSON object, which is encrypted with AES-256, written in base64 and escaped, beside the
 * session's id and the language code; a reply goes through base64 and decryption the other way.
 * Set has to come first, since both directions use the key and IV that it stores.
 */
#include "game/net/server/server_protocol.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <algorithm>

#include "game/app/util_crypto.h"
#include "game/app/util_language.h"

namespace {

int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

// An odd last digit is ignored.
template <size_t N>
bool HexToBytes(const std::string& hex, std::array<unsigned char, N>& bytes) {
  if (hex.size() / 2 != N) return false;
  for (size_t i = 0; i < N; ++i) {
    int high = HexDigit(hex[2 * i]), low = HexDigit(hex[2 * i + 1]);
    if (high < 0 || low < 0) return false;
    // Two digits make one byte: "2f" gives 2 * 16 + 15 = 47.
    bytes[i] = static_cast<unsigned char>(high * 16 + low);
  }
  return true;
}

}  // namespace

bool ServerSession::Set(const std::string& id, const std::string& hexKey, const std::string& hexIv) {
  // Filled on the side, so that a good key followed by a bad IV leaves the running session whole.
  // The key takes 64 hex digits, the IV 32.
  ServerSession fresh;
  if (!HexToBytes(hexKey, fresh.key_) || !HexToBytes(hexIv, fresh.iv_)) return false;
  fresh.id_ = id;
  *this = fresh;
  return true;
}

std::string ServerSession::EncodeRequest(const Params& params, LanguageOption language) const {
  rapidjson::StringBuffer json;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(json);
  // Even without indent, PrettyWriter puts line breaks between members and a space after each
  // colon. The map gives the members in the order of their names.
  writer.SetIndent(' ', 0);
  writer.StartObject();
  for (const auto& [name, value] : params) {
    writer.Key(name.c_str(), name.size());
    writer.String(value.c_str(), value.size());
  }
  writer.EndObject();
  auto cipher = Util::AESEncrypt({json.GetString(), json.GetSize()}, key_.data(), iv_.data(), Util::kAes256);
  // Base64 text may hold '+', '/' and '=', which have a meaning of their own in a form body; '+'
  // goes out as %2B.
  return "i=" + EscapeForUrl(id_) + "&p=" + EscapeForUrl(base64_encode(cipher.value_or(""))) +
         "&l=" + EscapeForUrl(Util::ConvertLanguageOptionToLanguageCode(language));
}

std::optional<std::string> ServerSession::DecodeReply(const std::string& body) const {
  return Util::AESDecrypt(base64_decode(body), key_.data(), iv_.data(), Util::kAes256);
}

std::string EscapeForUrl(const std::string& text) {
  static constexpr char kHex[] = "0123456789ABCDEF";
  static const std::array<bool, 256> plain = [] {
    std::array<bool, 256> table{};
    for (const char* c = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-._~"; *c; ++c) {
      table[static_cast<unsigned char>(*c)] = true;
    }
    return table;
  }();
  std::string escaped;
  escaped.reserve(text.size() + text.size() / 8);
  // Unsigned, so that bytes above 127 index the table at 128 to 255 and not below zero. Escaping
  // works by byte: "é" in UTF-8 is C3 A9 and becomes "%C3%A9".
  for (unsigned char c : text) {
    if (plain[c]) {
      escaped += static_cast<char>(c);
    } else {
      escaped += '%';
      escaped += kHex[c >> 4];
      escaped += kHex[c & 15];
    }
  }
  return escaped;
}

// The result is one parameter's value, so EncodeRequest writes it as a string inside its own JSON,
// with the quotes escaped once more.
std::string ToJsonTextArray(const std::vector<std::string>& texts) {
  rapidjson::StringBuffer json;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(json);
  writer.StartArray();
  for (const std::string& text : texts) writer.String(text.c_str(), text.size());
  writer.EndArray();
  return json.GetString();
}
