/*
 * Holds the settings in one object that is created on first use, when it reads the build's XML
 * file. The redirect server's reply is added later by LoadFromRedirectServer, so those fields keep
 * their defaults until then. After Release the next Get reads the file again, and the server's
 * values are lost until another reply is loaded.
 */
#include "game/app/config.h"

#include <memory>

#include "game/app/util_file.h"
#include "game/app/util_json.h"
#include "game/platform/platform_helper.h"

namespace {

std::unique_ptr<Config> instance;

// These two hold unless the server says otherwise.
bool IsNotSwitchedOff(const rapidjson::Value& reply, const char* name) {
  const rapidjson::Value* value = Util::GetJsonMember(reply, name);
  // A missing member, null and true all count as on; anything else, such as false, 0 or the text
  // "true", counts as off.
  return !value || value->IsNull() || value->IsTrue();
}

}  // namespace

Config& Config::Get() {
  if (!instance) instance.reset(new Config);
  return *instance;
}

void Config::Release() {
  instance.reset();
}

Config::Config() {
  pugi::xml_document document;
  Util::LoadXmlDoc("config.xml", document);
  const pugi::xml_node root = document.child("root");
  auto readBool = [&](const char* key, bool& value) {
    // Only an element that exists replaces the default from the header. One that is present but
    // empty reads as false, even where the default is true.
    if (pugi::xml_node node = root.child(key)) value = node.text().as_bool();
  };
  readBool("display_stats", display_stats);
  readBool("use_resource_pack", use_resource_pack);
  readBool("use_test_account_ui", use_test_account_ui);
  readBool("check_urgent_notice", check_urgent_notice);
  readBool("use_test_kakao_friends", use_test_kakao_friends);
  // The element's presence alone turns this on, even without text; its text is kept separately as
  // the values.
  battle_test = !root.child("battle_test").empty();
  battle_test_values = root.child("battle_test").text().get();
  client_desc = root.child("client_desc").text().get();
  redirect_server_url = root.child("redirect_server_url").text().get();
  branch_server_url = root.child("branch_server_url").text().get();
  branch_server_domain = root.child("branch_server_domain").text().get();

  if (PlatformHelper::GetServicePlatform() == PlatformHelper::kWin32) use_test_account_ui = true;
}

void Config::LoadFromRedirectServer(const rapidjson::Value& reply) {
  resource_config_url = Util::GetJsonString(reply, "resource_config_url");
  game_server_ip = Util::GetJsonString(reply, "game_server_ip");
  binary_version = Util::GetJsonString(reply, "binary_version");
  binary_update_url = Util::GetJsonString(reply, "binary_update_url");
  market_review_url = Util::GetJsonString(reply, "market_review_url");
  // Both flags start as false in the header, yet become true once a reply arrives that does not
  // mention them.
  discriminate_guest = IsNotSwitchedOff(reply, "discriminate_guest");
  disable_image_notice_to_guest = IsNotSwitchedOff(reply, "disable_image_notice_to_guest");
  disable_kakao_invite = Util::GetJsonBool(reply, "disable_kakao_invite");
  disable_coupon = Util::GetJsonBool(reply, "disable_coupon");
}
