// Who posts a command is heard, what somebody waits for is posted, and captions that the code names exist.

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/layout/layout_reader.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/play/world.h"

namespace {

namespace fs = std::filesystem;
using Names = std::set<std::string>;

// Agreed names that nobody needs yet, on one side or the other.
const Names kUnheard = {"kBoastFailed",
                        "kCardPromotionFailed",
                        "kCloseBranchZoneError",  // its box has only to close
                        "kInviteRewardStepChanged",
                        "kMagicStoneWishAddFailed",
                        "kMagicStoneWishRemoveFailed",
                        "kNewRecommendedCardSetFound",
                        "kReturnToImageNoticeList",  // the message box does it itself
                        "kShowPlatformFriendRanking",
                        "kSummonDiscountBannerPlayed",
                        "kSummonDiscountStarted"};
// Both lists are compared for equality, so a name must leave its list once its other end exists,
// and a new one-sided name fails the test until it is entered.
const Names kUnposted = {"kCardSynthesisAlarmOptionChanged",
                         "kDeselectPackage",
                         "kFillPlatformFriendRanking",
                         "kHideItemUsePageOnly",
                         "kHideTextBalloonScreen",
                         "kHideVisibleMessageBox",
                         "kOpenPlatformFriendRankingFromMailbox",
                         "kRandomCardsChanged",
                         "kRequestFriendCandidateList",
                         "kRequestNextInfoAfterLogin",
                         "kSetFreeBlackMarketMarkVisible",
                         "kShowTextBalloonScreen"};

std::string ReadText(const fs::path& path) {
  std::ifstream in(path);
  return {std::istreambuf_iterator<char>(in), {}};
}

// The matches point into the text and do not copy it, so the text must live as long as they are
// used. That is why callers keep it in a variable.
std::vector<std::smatch> FindAll(const std::string& text, const std::regex& wanted) {
  return {std::sregex_iterator(text.begin(), text.end(), wanted), {}};
}

class CommandsTest : public testing::Test, protected play::World {
 protected:
  CommandsTest() {
    const std::string list = ReadText(kList);
    // Reads the names from the source, for instance kSomething = 12. The number must be written
    // out and begin with 1 to 9, so a value of 0 is left out.
    for (const auto& row : FindAll(list, std::regex(R"((k\w+) =\s+([1-9]\d*))"))) {
      commands_.emplace(row[1], static_cast<UiCommandType>(std::stoi(row[2])));
    }
  }

  void Listen() {
    // Adds to what was heard before, so that the listeners of the login and those of the lobby can
    // be gathered by two calls.
    for (const auto& [name, type] : commands_) {
      if (UiManager::Get()->IsHeard(type)) heard_.insert(name);
    }
  }
  // Requests, boxes and tables name what is posted for them: whatever is neither heard nor answered there.
  void ReadSources() {
    // The first group tells the use: names after Hear( and checkOn( are passed over, those after
    // case count as heard, and those with none of these in front count as posted. So
    // Hear(UiCommandType::kOpen) adds nothing, while Send(kOpen) puts kOpen into posted_.
    const std::regex mention(R"((Hear\(|checkOn\(|case )?(?:UiCommandType::)?\b(k[A-Z]\w+))");
    for (const auto& file : fs::recursive_directory_iterator("game")) {
      const std::string name = file.path().filename();
      if (!file.is_regular_file() || file.path() == kList || name.starts_with("register_")) continue;
      const std::string text = ReadText(file.path());
      if (text.find("UiCommandType") == std::string::npos) continue;
      for (const auto& found : FindAll(text, mention)) {
        if (!commands_.contains(found[2])) continue;
        if (!found[1].matched) posted_.insert(found[2]);
        if (found[1] == "case ") heard_.insert(found[2]);  // the reply of a box
      }
    }
  }

  static constexpr const char* kList = "game/ui/ui_command_type.h";
  std::map<std::string, UiCommandType> commands_;
  Names heard_, posted_;
};

Names Without(Names names, const Names& others) {
  for (const std::string& name : others) names.erase(name);
  return names;
}

TEST_F(CommandsTest, HaveTwoEnds) {
  ASSERT_EQ(player->StartGame(), "");
  const auto isLoggingIn = [] {
    // The manager may not exist yet while the game starts, so it is tested first.
    return UiManager::Get() && UiManager::Get()->IsHeard(UiCommandType::kReloginAfterLeavingGame);
  };
  ASSERT_EQ(player->WaitFor(isLoggingIn, "the login"), "");
  Listen();
  ASSERT_EQ(player->GoHome(), "");
  player->GetPhone().OpenPage("FriendKakaoPageUi");  // with pictures of friends
  ASSERT_EQ(player->Run(1), "");
  // Keeps the layouts alive until the second Listen, so that what they listen for can still be
  // found.
  std::vector<Ref<engine::Node>> all;
  const fs::path content = host::GetProgramFolder() + "../content";
  for (const auto& file : fs::recursive_directory_iterator(content / "Graphics")) {
    if (file.path().extension() == ".ccbi") all.push_back(engine::ReadLayout(fs::relative(file, content)));
  }
  Listen();
  ReadSources();
  ASSERT_GT(posted_.size(), 300u) << "it begins in the project's folder";
  EXPECT_THAT(Without(posted_, heard_), testing::ContainerEq(kUnheard));
  EXPECT_THAT(Without(heard_, posted_), testing::ContainerEq(kUnposted));
}

TEST(CaptionsTest, AreThere) {
  Names known;
  for (const char* list : {"GameRes/Db/caption.xml", "text_in_init_scene.xml"}) {
    const std::string text = ReadText(host::GetProgramFolder() + "../content/" + list);
    // The space before id keeps src_id and the like out. The delimiter re is needed because the
    // pattern itself contains a bracket followed by a quote, which would end a plain raw string.
    for (const auto& row : FindAll(text, std::regex(R"re( id="([^"]+)")re"))) known.insert(row[1]);
  }
  Names asked;
  // Takes the text up to the first closing bracket, semicolon or opening brace, and steps over
  // empty brackets: in GetCaption(isOn() ? "on" : "off") both names are seen. A nested call with
  // arguments ends the match early.
  const std::regex call(R"(\b(?:GetCaption|Show\w*MessageBox)\((?:[^();{]|\(\))*)");
  // Passes over a quoted text with a plus after it, such as "tip_" + number, and one that does not
  // begin with a small letter.
  const std::regex whole(R"re("([a-z]\w*)"(?!\s*\+))re");  // no piece of a name
  for (const auto& file : fs::recursive_directory_iterator("game")) {
    if (!file.is_regular_file()) continue;
    const std::string text = ReadText(file.path());
    for (const auto& found : FindAll(text, call)) {
      const std::string arguments = found.str();
      for (const auto& name : FindAll(arguments, whole)) asked.insert(name[1]);
    }
  }
  ASSERT_GT(asked.size(), 300u) << "it begins in the project's folder";
  EXPECT_THAT(Without(asked, known), testing::IsEmpty());
}

}  // namespace
