// What the game knows of its build, its device, its player's wishes and his language.
#include <gmock/gmock.h>

#include "engine/base/director.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/user_defaults.h"
#include "game/app/app_delegate.h"
#include "game/app/common_context.h"
#include "game/app/config.h"
#include "game/app/game_option.h"
#include "game/app/text_data_in_init_scene.h"
#include "game/app/util_language.h"
#include "tests/support/run_test.h"

namespace {

// Config lasts beyond a test, so it is dropped before and after each one, and the language is set
// back to English, lest one test's choices reach the next.
class SettingsTest : public RunTest {
 protected:
  SettingsTest() { Config::Release(); }
  ~SettingsTest() override {
    Config::Release();
    SetLanguage(1, "eng");
  }
  static void SetLanguage(int option, const std::string& id) {
    engine::Director::Get().GetResourceConfigData().SetLanguageOptionAndId(option, id);
  }
  // The parsed reply ends with this method while the tests read Config afterwards, so Config has
  // to hold copies of what it takes.
  static void Answer(const char* json) {
    rapidjson::Document reply;
    reply.Parse(json);
    Config::Get().LoadFromRedirectServer(reply);
  }
};

TEST_F(SettingsTest, ConfigFallsBackToItsDefaults) {
  EXPECT_TRUE(Config::Get().use_resource_pack);
  EXPECT_TRUE(Config::Get().check_urgent_notice);
  EXPECT_FALSE(Config::Get().display_stats);
  // The file is read by the first Get after a Release. Without this line the values from above
  // would stay and the new file would go unnoticed.
  Config::Release();

  WriteResource("config.xml",
                "<root><use_resource_pack>no</use_resource_pack><display_stats>Yes</display_stats>"
                "<branch_server_url>http://x</branch_server_url></root>");
  EXPECT_FALSE(Config::Get().use_resource_pack);
  EXPECT_TRUE(Config::Get().display_stats);
  EXPECT_EQ(Config::Get().branch_server_url, "http://x");
}

TEST_F(SettingsTest, TheRedirectServerSwitchesFeatures) {
  // Values of the wrong type are not converted: the number 3 gives no version text, and 1 does not
  // switch the coupon off.
  Answer(R"({"game_server_ip": "http://g", "binary_version": 3, "disable_coupon": 1})");
  const Config& config = Config::Get();
  EXPECT_EQ(config.MakeGameServerUrl("/api/x"), "http://g/api/x");
  EXPECT_EQ(config.binary_version, "");
  // The reply names neither guest switch, and both are on without it, while the invite switch is
  // off.
  EXPECT_TRUE(config.discriminate_guest && config.disable_image_notice_to_guest);
  EXPECT_FALSE(config.disable_kakao_invite || config.disable_coupon);
  // A text in place of a boolean turns the switch off, even the text "true", whereas null leaves
  // it on as if it were absent.
  Answer(R"({"discriminate_guest": "true", "disable_image_notice_to_guest": null, "disable_coupon": true})");
  EXPECT_FALSE(config.discriminate_guest);
  EXPECT_TRUE(config.disable_image_notice_to_guest && config.disable_coupon);
  // A reply that is no object has to be survived; there is no value to compare.
  Answer("[]");
}

TEST_F(SettingsTest, TheDesignAreaStaysBetweenTwoShapes) {
  // Tall windows lose height: a width of 1080 allows about 1.67 times as much, 1799. Squat ones
  // lose width: a height of 1600 leaves about two thirds, 1066. A shape of 1.6, like 720 by 1152,
  // lies between the limits and stays as it is.
  const std::pair<engine::Size, engine::Size> cases[] = {
      {{1080, 1920}, {1080, 1799}}, {{720, 1280}, {720, 1200}}, {{1200, 1600}, {1066, 1600}},
      {{720, 1152}, {720, 1152}},   {{480, 800}, {480, 800}},
  };
  for (const auto& [window, design] : cases) EXPECT_EQ(GetDesignSize(window), design) << window.width;
}

TEST_F(SettingsTest, TheDeviceKeepsItsId) {
  StartRun();
  const std::string id = CommonConst::Get().installId;
  // The form of a random UUID: the fixed 4 is its version, and the digit from 8 to b its variant.
  EXPECT_THAT(id,
              testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_EQ(CommonConst::Get().lengthScale, 1.125f);
  engine::UserDefaults::Get().Reload();  // it is in the file already
  // Uninit clears the constants in memory, so Init has to find the stored id again rather than
  // make a new one.
  CommonContext::Uninit();
  EXPECT_EQ(CommonConst::Get().installId, "");
  CommonContext::Init();
  EXPECT_EQ(CommonConst::Get().installId, id);
}

TEST_F(SettingsTest, OptionsAreKeptPerUserAndTheLanguagePerDevice) {
  StartRun();
  GameOption option;
  EXPECT_FALSE(option.GetOptionBool("bgm"));
  EXPECT_EQ(option.GetOptionInt("control_sensitivity"), 1);
  // Until this call an option reads as off and the sensitivity as 1. With nothing stored yet,
  // loading brings the defaults: music on, sensitivity 2.
  option.LoadGameOption();
  EXPECT_TRUE(option.GetOptionBool("bgm") && option.GetOptionBool("slow_motion"));
  EXPECT_EQ(option.GetOptionInt("control_sensitivity"), 2);

  // The setters store at once; the second GameOption below sees the changes without any call to
  // save.
  option.SetOptionBool("bgm", false);
  option.SetOptionInt("control_sensitivity", 3);
  option.SetOptionInt("language_opt", 3);
  EXPECT_FALSE(option.GetOptionBool("unknown"));
  GameOption again;
  again.LoadGameOption();
  EXPECT_FALSE(again.GetOptionBool("bgm"));
  EXPECT_EQ(again.GetOptionInt("control_sensitivity"), 3);
  EXPECT_EQ(again.GetOptionInt("language_opt"), 3);
  // The key an option of the user "me" would have. The language must not be stored under it, as it
  // belongs to the device.
  EXPECT_FALSE(engine::UserDefaults::Get().Has("_me_language_opt"));
}

TEST_F(SettingsTest, PicturesWithTextLieInTheLanguagesFolder) {
  SetLanguage(3, "jpn");
  // The folder "eng" is swapped for the current language's. Paths without such a folder, or
  // without any, come back unchanged.
  EXPECT_EQ(Util::ConvertResourcePathByLanguageOpt("UI/Button/eng/ok.png"), "UI/Button/jpn/ok.png");
  for (const char* path : {"Title/logo.png", "logo.png", "/logo.png", ""}) {
    EXPECT_EQ(Util::ConvertResourcePathByLanguageOpt(path), path);
  }
  SetLanguage(3, "");
  EXPECT_EQ(Util::ConvertResourcePathByLanguageOpt("a/eng/ok.png"), "a/eng/ok.png");

  EXPECT_EQ(Util::ConvertLanguageOptionToLanguageCode(LanguageOption::kChinese), "ZH");
  // An option outside the enumeration reads as English, and so does a country without a language
  // of its own, like FR below.
  EXPECT_EQ(Util::ConvertLanguageOptionToLanguageCode(LanguageOption(9)), "EN");
  EXPECT_EQ(Util::ConvertCountryISOToLanguageOption("JA"), LanguageOption::kJapanese);
  EXPECT_EQ(Util::ConvertCountryISOToLanguageID("ko"), "kor");
  EXPECT_EQ(Util::ConvertCountryISOToLanguageID("FR"), "eng");
}

TEST_F(SettingsTest, StartUpTextsComeInTheLanguageOrInEnglish) {
  // Before Init a caption is a single space; once the texts are loaded, an unknown id gives an
  // empty one.
  EXPECT_EQ(TextDataInInitScene::GetCaption("hi"), " ");
  WriteResource("text_in_init_scene.xml",
                "<root><text_data id='hi'><content_eng>a//b</content_eng><content_kor>c</content_kor>"
                "</text_data></root>");
  TextDataInInitScene::Init();
  // The entry has no text for schn, so the English one steps in.
  SetLanguage(4, "schn");
  EXPECT_EQ(TextDataInInitScene::GetCaption("hi"), "a\nb");
  // The mark // stands for a line break, or for a space if the caller wants a single line.
  EXPECT_EQ(TextDataInInitScene::GetCaption("hi", false), "a b");
  SetLanguage(2, "kor");
  EXPECT_EQ(TextDataInInitScene::GetCaption("hi"), "c");
  EXPECT_EQ(TextDataInInitScene::GetCaption("absent"), "");
  TextDataInInitScene::Uninit();
}

}  // namespace
