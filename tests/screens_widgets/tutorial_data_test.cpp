/*
 * Walks through the tutorial script step by step and checks its words against the data they refer
 * to: screens, captions, speakers and the places for speech in the lobby layout. Some lookups
 * report trouble only through the problem listener, so it is set before the tutorial is made, and
 * the lines it gathers must be none at the end.
 */
#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "game/app/util_file.h"
#include "game/data/client_db.h"
#include "game/screens/start/lobby_tutorial_ui.h"
#include "game/ui/ui_manager.h"
#include "tests/screens_widgets/widget_stage.h"

namespace {

// A missing child gives an empty text, since pugixml answers with null nodes instead of failing.
std::string GetWord(const pugi::xml_node& node, const char* name) {
  return node.child(name).text().get();
}

// Every word of the script is known to the game.
TEST_F(WidgetStage, TheTutorialCanBeFollowed) {
  std::vector<std::string> problems;
  engine::SetProblemListener([&](const std::string& line) { problems.push_back(line); });
  UiManager::Get()->MakeTutorial(0);  // buttons, triggers and actions

  const auto layout = engine::ReadFile(engine::GetFullPath("Graphics/Lobby/UI/CCB/1_67/lobby_tutorial.ccbi"));
  pugi::xml_document places;
  places.load_string(layout->c_str());

  pugi::xml_document script;
  Util::LoadXmlDoc("GameRes/tutorial.xml", script);
  int last = 0, grade = 0;
  for (const pugi::xml_node& step : script.child("root").children()) {
    SCOPED_TRACE(step.attribute("no").value());
    EXPECT_EQ(step.attribute("no").as_int(), last + 1);
    last = step.attribute("no").as_int();
    EXPECT_GE(step.child("main_grade").text().as_int(), grade);
    // A step is the first of its grade when the grade rises: with grades 1, 1, 2 these are the
    // first and the third step.
    const bool isFirst = step.child("main_grade").text().as_int() > grade;
    grade = step.child("main_grade").text().as_int();
    bool beginsAtHome = false;
    for (const pugi::xml_node& trigger : step.child("trigger_list").children()) {
      beginsAtHome |= GetWord(trigger, "type") == "enter_home";
      for (const char* name : {"ui_name", "hide_ui_name"}) {
        const std::string screen = GetWord(trigger, name);
        EXPECT_TRUE(screen.empty() || UiManager::Get()->ToUiId(screen) != UiId::kNone) << screen;
      }
    }
    EXPECT_TRUE(!isFirst || beginsAtHome) << "After a new start it would be found nowhere";
    for (const pugi::xml_node& action : step.child("action_list").children()) {
      if (GetWord(action, "type") != "speech") continue;
      // The answer is dropped: the call is made for what the problem listener may hear.
      ClientDb::GetCaption(GetWord(action, "capt_id"));
      EXPECT_NE(ToTutorialSpeaker(GetWord(action, "speaker_image")), TutorialSpeakerType::kNone);
      const std::string place =
          "//Node[@member='speech_pos'][@tag='" + GetWord(action, "speech_pos_id") + "']";
      EXPECT_TRUE(places.select_node(place.c_str())) << place;
    }
  }
  // A script without steps would pass every check in the loop.
  EXPECT_GT(last, 0);
  EXPECT_THAT(problems, testing::IsEmpty());
  // The listener refers to the local list above, so it must go before that list does.
  engine::SetProblemListener(nullptr);
}

}  // namespace
