/*
 * Answers requests with JSON that is built on the spot. Handle picks a builder by the exact path,
 * and the builders write their members inside MakeObject, which opens and closes the outer object.
 * The notices sit in lists that Handle reads without changing, so they have to be set before the
 * request that should show them. The zone answer points to "/redirect", and the answer given there
 * points to the resource list.
 */
#include "server/notices.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "engine/storage/languages.h"

namespace loopback {
namespace {

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

// The callback runs inside an open object, so it has to write pairs of key and value and close
// whatever it opens itself. The text is copied into the returned string, because the buffer ends
// with this function.
template <typename Write>
std::string MakeObject(const Write& write) {
  rapidjson::StringBuffer buffer;
  Writer writer(buffer);
  writer.StartObject();
  write(writer);
  writer.EndObject();
  return buffer.GetString();
}

// The text is handed over as a C string, so it would end at a zero byte inside the value.
void Add(Writer& writer, const char* name, const std::string& value) {
  writer.Key(name);
  writer.String(value.c_str());
}

// Turns a stored picture address into one that the client can fetch. With the language folder
// "kor", "/news/{language}/1.png" becomes the server's address followed by "/news/kor/1.png". A
// text without a leading "/" comes back unchanged, and so does an empty one.
std::string Complete(std::string picture, const std::string& address, const std::string& language) {
  if (!picture.starts_with("/")) return picture;
  constexpr std::string_view kLanguage = "{language}";
  // One placeholder is replaced, the first; a second one would stay in the address.
  if (const size_t place = picture.find(kLanguage); place != std::string::npos)
    picture.replace(place, kLanguage.size(), engine::FindLanguage(language).folder);
  return address + picture;
}

void WriteNotice(Writer& writer, const Notice& notice) {
  writer.StartObject();
  writer.Key("idx");
  writer.Int(notice.idx);
  Add(writer, "title", notice.title);
  Add(writer, "url", notice.url);
  Add(writer, "content", notice.content);
  Add(writer, "image_path", notice.picture);
  Add(writer, "image_path2", notice.icon);
  writer.Key("frequency");
  writer.Bool(false);
  writer.Key("frequency_time");
  writer.Int(0);
  writer.Key("platform");
  writer.Int(notice.platform);
  writer.EndObject();
}

// The name is the key of the array, which differs between the two lists. The count is taken from
// the same vector as the array, so the two agree.
std::string MakeList(const char* name, const std::vector<Notice>& notices) {
  return MakeObject([&](Writer& writer) {
    writer.Key("status");
    writer.Int(1);
    writer.Key("result");
    writer.StartObject();
    writer.Key("count");
    writer.Int(static_cast<int>(notices.size()));
    writer.Key(name);
    writer.StartArray();
    for (const Notice& notice : notices) WriteNotice(writer, notice);
    writer.EndArray();
    writer.EndObject();
  });
}

std::string MakeUrgent(const std::vector<Notice>& urgent) {
  return MakeObject([&](Writer& writer) {
    writer.Key("status");
    writer.Int(1);
    writer.Key("result");
    writer.StartObject();
    writer.Key("info");
    // The key "info" is already written and needs a value, so having no urgent notice is told as
    // null.
    if (urgent.empty()) {
      writer.Null();
    } else {
      WriteNotice(writer, urgent.front());
    }
    writer.EndObject();
  });
}

void WriteZone(Writer& writer, const std::string& address) {
  // One server plays all these parts, so the names share one address.
  for (const char* server : {"account", "content", "sys", "bill", "push", "game_cdn"})
    Add(writer, server, address);
  Add(writer, "game_server", address + "/redirect");
}

// The platform's side reads the addresses at the top, the game's own way of asking finds them in "result".
std::string MakeZone(const std::string& address) {
  return MakeObject([&](Writer& writer) {
    WriteZone(writer, address);
    writer.Key("status");
    writer.Int(1);
    writer.Key("result");
    writer.StartObject();
    WriteZone(writer, address);
    writer.EndObject();
  });
}

// "resource_config_url" and "game_server_ip" are both made from the address of the request; the
// binary version is the one that the caller passes in.
std::string MakeRedirect(const std::string& address, const std::string& binaryVersion) {
  return MakeObject([&](Writer& writer) {
    Add(writer, "resource_config_url", address + "/resource_config.xml");
    Add(writer, "game_server_ip", address);
    Add(writer, "binary_version", binaryVersion);
    Add(writer, "binary_update_url", "");
    Add(writer, "market_review_url", "https://vantor.example/review");
    for (const char* option :
         {"discriminate_guest", "disable_image_notice_to_guest", "disable_kakao_invite", "disable_coupon"}) {
      writer.Key(option);
      writer.Bool(false);
    }
  });
}

}  // namespace

// Empties the three lists and keeps the binary version, which isn't a notice.
void Notices::Clear() {
  urgent_.clear();
  texts_.clear();
  images_.clear();
}

bool Notices::Handle(const std::string& path, const std::string& address, const std::string& language,
                     Answer& answer) const {
  if (path == "/branch/getzone") {
    answer.body = MakeZone(address);
  } else if (path == "/redirect") {
    answer.body = MakeRedirect(address, binaryVersion_);
  } else if (path == "/urgent-notice/info") {
    answer.body = MakeUrgent(urgent_);
  } else if (path == "/notice/list") {
    answer.body = MakeList("notice", texts_);
  } else if (path == "/image-notice/list") {
    // Works on a copy: the address and the language belong to this request, while the stored
    // notices must keep their "{language}" for the next one.
    std::vector<Notice> images = images_;
    for (Notice& notice : images) {
      notice.picture = Complete(notice.picture, address, language);
      notice.icon = Complete(notice.icon, address, language);
    }
    answer.body = MakeList("imageNotice", images);
  } else if (path == "/token/setting" || path == "/token/logout" || path == "/msg/insert") {
    // These requests are acknowledged and nothing of them is kept.
    answer.body = "{\"status\":1}";
  } else {
    // The answer is still untouched here, so the caller can offer the path to another handler.
    return false;
  }
  return true;
}

}  // namespace loopback
