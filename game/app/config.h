#pragma once

#include <rapidjson/document.h>

#include <string>

// The settings that come with the build ("config.xml") and those that the redirect server returns at every
// start.
class Config {
 public:
  static Config& Get();  // reads "config.xml" on first use
  static void Release();

  void LoadFromRedirectServer(const rapidjson::Value& reply);
  std::string MakeGameServerUrl(const std::string& path) const { return game_server_ip + path; }

  // -- "config.xml"
  bool display_stats = false;
  bool use_resource_pack = true;
  bool use_test_account_ui = false;
  bool check_urgent_notice = true;
  bool use_test_kakao_friends = false;
  bool battle_test = false;        // from the logo straight to the launcher for test battles
  std::string battle_test_values;  // what its first battle shall have; it takes them once
  std::string client_desc, redirect_server_url, branch_server_url, branch_server_domain;

  // -- The redirect server's reply
  std::string resource_config_url, game_server_ip, binary_version, binary_update_url, market_review_url;
  bool discriminate_guest = false;
  bool disable_image_notice_to_guest = false;
  bool disable_kakao_invite = false;
  bool disable_coupon = false;

 private:
  Config();
};
