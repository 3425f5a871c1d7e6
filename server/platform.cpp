/*
 * Answers two questions about the player and the friends from a fixed profile and the content
 * table "neighbour". AnswerPlatform checks the path, opens the object and lets one of two writers
 * fill it; both point to face pictures on this same server.
 */
#include "server/platform.h"

namespace loopback {
namespace {

// Serves both as the player's key and as the number of the face picture.
constexpr int kPlayer = 1001;

// Pilot 7 gives the address followed by "/pictures/Faces/7.png", a path of the form that
// Pictures::Find accepts.
std::string FaceOf(const std::string& address, int pilot) {
  return address + "/pictures/Faces/" + std::to_string(pilot) + ".png";
}

void Add(JsonWriter& writer, const char* name, const std::string& value) {
  writer.Key(name);
  writer.String(value.c_str());
}

void Add(JsonWriter& writer, const char* name, int value) {
  writer.Key(name);
  writer.Int(value);
}

void WriteProfile(JsonWriter& writer, const std::string& address) {
  writer.Key("user_info");
  writer.StartObject();
  Add(writer, "userkey", kPlayer);
  Add(writer, "nickname", "Pilot");
  Add(writer, "profile_img", FaceOf(address, kPlayer));
  Add(writer, "profile_thumb_img", FaceOf(address, kPlayer));
  writer.EndObject();
}

void WriteFriends(const Game& game, JsonWriter& writer, const std::string& address) {
  writer.Key("friends_game");
  writer.StartArray();
  int index = 0;
  for (const ContentRow& pilot : game.content.Get("neighbour").Rows()) {
    if (!pilot.Int("platform")) continue;
    writer.StartObject();
    // Counted after the skip above, so the indexes have no gaps: if the second of three rows is
    // skipped, the third gets 2.
    Add(writer, "idx", ++index);
    Add(writer, "f_userkey", pilot.No());
    Add(writer, "f_type", 1);
    Add(writer, "nickname", pilot.Text("name"));
    Add(writer, "profile_img", FaceOf(address, pilot.No()));
    Add(writer, "regdate", 0);
    writer.EndObject();
  }
  writer.EndArray();
}

}  // namespace

bool AnswerPlatform(const Game& game, const std::string& path, const std::string& address,
                    std::string& answer) {
  // Checked before anything is written, so a foreign path leaves the answer untouched.
  if (path != "/platform/profile" && path != "/platform/friends") return false;
  rapidjson::StringBuffer buffer;
  JsonWriter writer(buffer);
  writer.StartObject();
  if (path == "/platform/profile") {
    WriteProfile(writer, address);
  } else {
    WriteFriends(game, writer, address);
  }
  writer.EndObject();
  answer = buffer.GetString();
  return true;
}

}  // namespace loopback
