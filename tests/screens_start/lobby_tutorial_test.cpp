/*
 * Plays the lobby tutorial against a small lobby built from layouts and tables that the fixture
 * writes itself. A test calls Begin with a few steps, posts the commands or presses the buttons
 * that should move them on, and reads Look, which lets a frame pass and puts what the overlay
 * shows into a short string. Confirm and Tap send the two answers a player can give to the
 * overlay. The fixture starts on the home page with the menu visible and the other screens hidden,
 * so a test shows just what it needs.
 */
#include "engine/input/control_button.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/screens/start/lobby_tutorial_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum UiCommandType;

namespace {

// Constant expressions, because AddFake takes the id as a template argument.
constexpr UiId kHome = UiId::kHomePageMainUi, kSummon = UiId::kSummonSpiritUi, kMenu = UiId::kMainMenuUi,
               kInfo = UiId::kCardInfoPageUi, kPopup = UiId::kSpiritCombinationSelectionMessageBoxUi,
               kBox = UiId::kMessageBoxUi;
// Posting kHomeMessagesFinished is what fulfils this trigger.
const char* const kWaitForHome = "<type>enter_home</type>";

// The caption is an id from caption.xml, where the text of each id is the id itself, so Speak("a")
// makes Look return "a".
std::string Speak(const std::string& caption) {
  return "<action><type>speech</type><capt_id>" + caption + "</capt_id></action>";
}
// The button is a name from the tutorial's own vocabulary, not a layout member:
// "main_summon_menu", for instance, ends up at menu4_btn_conn.
std::string Press(const std::string& button) {
  return "<action><type>interaction</type><reaction_type>" + button + "</reaction_type></action>";
}
// Several actions are simply joined into one string, and an empty string makes a step that has
// nothing to do.
std::string MakeStep(int no, int grade, const std::string& trigger, const std::string& actions) {
  return "<tutorial no='" + std::to_string(no) + "'><main_grade>" + std::to_string(grade) +
         "</main_grade><trigger_list><trigger_condition>" + trigger +
         "</trigger_condition></trigger_list><action_list>" + actions + "</action_list></tutorial>";
}

// A home page with its menu, a page and a popup, and the tutorial's own overlay.
class LobbyTutorialTest : public LobbyStage {
 protected:
  // Files come first, then the tables, the screens and the context, and only then is the lobby
  // entered. GetScreen and GetButton can be used from there on.
  LobbyTutorialTest() {
    AddFake<kHome>("Home");
    AddFake<kSummon>("Summon");
    AddFake<kInfo>("Info");
    AddFake<kMenu>("Menu");
    AddFake<kPopup>("Popup");
    AddFake<kBox>("Box");
    // The buttons that the tests look for all have different heights, since a height is all that
    // Look tells of a mark: 300 here, 700 and 500 for the two summons, 50 in the menu, 400 in the
    // popup and 600 in the box.
    Write("Home.ccbi", "<Home>" + Button("game_start_btn", 300) + "</Home>");
    // The list comes last and is large, so that once visible it lies over both summon buttons.
    Write("Summon.ccbi", "<Summon>" + Button("point_summon_btn", 700) +
                             Button("spirit_stone_summon_btn", 500) + Button("list_bg", 600, "900 900") +
                             "</Summon>");
    Write("Menu.ccbi", "<Menu>" + Button("menu4_btn_conn", 50) + "</Menu>");
    // The veil covers whatever is below the popup. It is declared before the popup's own button,
    // which therefore stays reachable above it.
    Write("Popup.ccbi", "<Popup>" + Button("veil", 0, "4000 4000") +
                            Button("popup_equip_spirit_combination_btn", 400) + "</Popup>");
    Write("Box.ccbi", "<Box>" + Button("box_btn_1_conn", 600) + "</Box>");
    // Look depends on this structure: the speech label must be a direct child of the root, and the
    // mark's button must sit directly in the wrapper that is moved and hidden with it.
    Write("overlay.ccbi", R"(<LobbyTutorialUi>
        <sequence name="speak" length="1"/><sequence name="point" length="1"/>
        <Sprite member="home_character_image"/><Sprite member="spirit_character_image"/><Sprite member="quest_character_image"/>
        <NineSlice member="bg_cover_image"/><Sprite member="speech_bg_image"/><TextLabel member="speech_label"/>
        <Node member="speech_wrapper_node"/><Node member="speech_pos" tag="1" position="10 20"/><Node member="speech_pos" tag="2" position="30 40"/>
        <ControlButton member="confirm_speech_btn" selector="ConfirmSpeechSelector"/>
        <Node member="attention_point_wrapper"><Node member="attention_hand"/><ControlButton member="attention_mark_btn" selector="AttentionMarkSelector"/></Node>
      </LobbyTutorialUi>)");
    std::string rows;
    // The heights decide who covers whom: the popup and the box lie above the menu, the menu above
    // the pages, and the overlay, at 7000, above them all.
    for (const auto& [name, z] : {std::pair("Home", 1000),
                                  {"Summon", 1000},
                                  {"Info", 2600},
                                  {"Menu", 3000},
                                  {"Popup", 5000},
                                  {"Box", 6000}}) {
      rows += std::string("<ui ui_name='") + name + "' static_load='true' z_order='" + std::to_string(z) +
              "' file='" + name + ".ccbi'/>";
    }
    Write("GameRes/ui.xml",
          "<root><ui_list scene_type='lobby'>" + rows +
              "<ui ui_name='LobbyTutorialUi' static_load='true' z_order='7000' file='overlay.ccbi'/>"
              "</ui_list></root>");
    Write("GameRes/Db/db_list.xml", "<root><table_name>caption</table_name></root>");
    std::string captions;
    for (const char* id : {"a", "b", "c", "d"}) {
      captions += std::string("<caption id='") + id + "'><content_eng>" + id + "</content_eng></caption>";
    }
    Write("GameRes/Db/caption.xml", "<root>" + captions + "</root>");
    ClientDb::Init();
    UiManager::Init();
    LobbyContext::Init();
    Enter();
    // Home and Menu are left as the only fakes in view. A popup or box left open here would cover
    // the buttons that the marks point at.
    for (UiId id : {kSummon, kInfo, kPopup, kBox}) GetScreen(id)->Hide();
    GetButton(kSummon, "list_bg")->SetVisible(false);
    UiManager::Get()->SetActiveUi(kHome);
  }
  ~LobbyTutorialTest() override {
    LobbyContext::Uninit();
    ClientDb::Uninit();
  }

  // The x is the same for all of them, so only y tells two buttons apart.
  static std::string Button(const std::string& name, int y, const std::string& size = "100 60") {
    return "<ControlButton member='" + name + "' position='320 " + std::to_string(y) + "' size='" + size +
           "'/>";
  }
  static BaseUi* GetScreen(UiId id) { return UiManager::Get()->GetUi(id); }
  static engine::ControlButton* GetButton(UiId screen, const char* name) {
    return FindButton(*GetScreen(screen), name);
  }
  // Replaces the whole tutorial, including a speech that is still showing. Steps whose main_grade
  // is not above the given grade are passed over: with 1 the grade 1 steps are skipped and the
  // first one of grade 2 begins, with 0 none is skipped.
  void Begin(const std::string& steps, int grade = 0) {
    Write("GameRes/tutorial.xml", "<root>" + steps + "</root>");
    UiManager::Get()->MakeTutorial(grade);
  }
  // What the overlay shows: a text, "-> height" of its mark, or nothing.
  std::string Look() {
    // A frame has to pass before reading, so that the overlay can react to what the test has just
    // done.
    Step();
    BaseUi* overlay = GetScreen(UiId::kLobbyTutorialUi);
    // An empty result means a hidden overlay, not an empty text.
    if (!overlay->IsVisible()) return "";
    engine::ControlButton* mark = GetButton(UiId::kLobbyTutorialUi, "attention_mark_btn");
    const engine::Node* wrapper = mark->GetParent();
    // The wrapper is what gets moved to the button, so its y is the button's y. A visible mark is
    // reported before any text is looked for.
    if (wrapper->IsVisible()) return "-> " + std::to_string(static_cast<int>(wrapper->GetPositionY()));
    for (const auto& node : overlay->GetChildren()) {
      const auto* text = dynamic_cast<const engine::TextLabel*>(node.get());
      if (text && text->IsVisible()) return text->GetCaption();
    }
    // Visible but with neither mark nor text. No test expects this, so it fails a comparison
    // instead of passing for a hidden overlay.
    return "?";
  }
  // Confirm and Tap post their command whether or not the matching button is showing, which lets a
  // test send the wrong answer and see that it is ignored.
  static void Confirm() { PostUiCommand(kTutorialSpeechConfirmed); }
  static void Tap() { PostUiCommand(kTutorialAttentionMarkTapped); }
};

// Steps run by number, not by their place in the file. Number 11 has no actions and is passed at
// once, the second 12 loses to the first, so "twice" never appears, and the run ends after 13
// because 15 can't be reached across the gap.
TEST_F(LobbyTutorialTest, StepsFollowEachOther) {
  const std::string steps =
      MakeStep(13, 2, kWaitForHome, Speak("d")) + MakeStep(10, 1, kWaitForHome, Speak("a")) +
      MakeStep(11, 1, kWaitForHome, "") + MakeStep(12, 2, kWaitForHome, Speak("b") + Speak("c")) +
      MakeStep(12, 1, kWaitForHome, Speak("twice")) + MakeStep(15, 3, kWaitForHome, Speak("late"));
  Begin(steps);
  EXPECT_EQ(Look(), "") << "nothing has happened yet";
  // This one command is enough for all four texts, although each step names the same trigger: the
  // home page counts as entered for the steps that follow as well.
  PostUiCommand(kHomeMessagesFinished);
  for (const char* text : {"a", "b", "c", "d"}) {
    EXPECT_EQ(Look(), text);
    // A tap answers a mark, not a speech, so the same text must still be there afterwards.
    Tap();  // there is no mark
    EXPECT_EQ(Look(), text);
    Confirm();
  }
  EXPECT_EQ(Look(), "");
  PostUiCommand(kHomeMessagesFinished);
  EXPECT_EQ(Look(), "") << "number 14 is missing";

  // Grade 1 leaves out steps 10 and 11, so the first text is the one of step 12.
  Begin(steps, 1);
  PostUiCommand(kHomeMessagesFinished);
  EXPECT_EQ(Look(), "b");
  // "b" is still on the overlay at this point. Grade 3 leaves no step at all, and the old speech
  // has to go with its step.
  Begin(steps, 3);
  EXPECT_EQ(Look(), "") << "the speech of a step that is gone";
}

// Each case pairs a trigger with a near miss and with the command that fulfils it. In
// kActiveScreenChanged the screen entered comes first and the one left second, so coming back to
// Summon counts for the second case only if Info was left, not Home. A direction name has to match
// as a whole, which is why "level_upp" does nothing.
TEST_F(LobbyTutorialTest, EachStepWaitsForItsMoment) {
  const std::string back = "<type>hide_ui</type><ui_name>Summon</ui_name>";
  const std::string closed = "<type>hide_popup_ui</type><ui_name>Home</ui_name>";
  const struct {
    std::string trigger;
    std::function<void()> notYet, now;
  } cases[] = {
      {"<type>enter_ui</type><ui_name>Summon</ui_name>",
       [] { PostUiCommand(kActiveScreenChanged, kHome, kSummon); },
       [] { PostUiCommand(kActiveScreenChanged, kSummon, kHome); }},
      {back + "<hide_ui_name>Info</hide_ui_name>",
       [] { PostUiCommand(kActiveScreenChanged, kSummon, kHome); },
       [] { PostUiCommand(kActiveScreenChanged, kSummon, kInfo); }},
      {closed + "<hide_ui_name>Popup</hide_ui_name>", [] { PostUiCommand(kPopupHidden, kInfo); },
       [] { PostUiCommand(kPopupHidden, kPopup); }},
      {"<type>direction_complete</type><direction_name>level_up</direction_name>",
       [] { PostUiCommand(kTutorialEventOccurred, "level_upp"); },
       [] { PostUiCommand(kTutorialEventOccurred, "level_up"); }},
      {"<type>end_battle</type>", [] { PostUiCommand(kHomeMessagesFinished); },
       [] { PostUiCommand(kBattleResultReceived); }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.trigger);
    Begin(MakeStep(1, 1, each.trigger, Speak("a")));
    each.notYet();
    EXPECT_EQ(Look(), "");
    // Sent twice on purpose: the repeated moment must neither skip the speech nor start it anew.
    each.now();
    each.now();
    EXPECT_EQ(Look(), "a");
  }
  // The trigger lacks its hide_ui_name. Leaving kNone must not count as a match for the missing
  // name, or the step would begin by accident.
  Begin(MakeStep(1, 1, back, Speak("a")));
  PostUiCommand(kActiveScreenChanged, kSummon, UiId::kNone);
  EXPECT_EQ(Look(), "") << "it waits for nothing";
}

// Tapping the mark has to send a real press to the button below it. That press also opens Summon,
// so the moment that the second step waits for arrives while the first is still being finished,
// and it must not be lost.
TEST_F(LobbyTutorialTest, TheMarkPressesWhatItShows) {
  int presses = 0;
  GetButton(kMenu, "menu4_btn_conn")->AddHandler([&](engine::Object*, unsigned) {
    ++presses;
    UiManager::Get()->SetActiveUi(kSummon);
  });
  const std::string steps = MakeStep(1, 1, kWaitForHome, Press("main_summon_menu")) +
                            MakeStep(2, 1, "<type>enter_ui</type><ui_name>Summon</ui_name>",
                                     Press("summon_page_point_summon") + Speak("b"));
  Begin(steps);
  PostUiCommand(kHomeMessagesFinished);
  EXPECT_EQ(Look(), "-> 50");
  // Confirm answers a speech, so the mark has to stay where it is.
  Confirm();
  EXPECT_EQ(Look(), "-> 50");

  // What lies above it takes it away, and with it the overlay, so that the back key reaches the page.
  GetScreen(kPopup)->Show();
  EXPECT_EQ(Look(), "");
  GetScreen(kPopup)->Hide();
  EXPECT_EQ(Look(), "-> 50");
  Tap();
  EXPECT_EQ(presses, 1);
  EXPECT_EQ(Look(), "-> 700");

  // Who has left finds it again, and may press the button himself.
  UiManager::Get()->SetActiveUi(kHome);
  EXPECT_EQ(Look(), "");
  UiManager::Get()->SetActiveUi(kSummon);
  EXPECT_EQ(Look(), "-> 700");
  // Pressing the button directly, without the mark, completes the action just as a tap on the mark
  // does.
  GetButton(kSummon, "point_summon_btn")->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(Look(), "b");
}

// The second button lives in a popup that the first one opens. If the popup is closed before its
// button was pressed, the overlay goes back to the first button, and the handler has to run a
// second time before the mark can return to 400.
TEST_F(LobbyTutorialTest, AClosedPopupIsOpenedAgain) {
  int opened = 0;
  GetButton(kSummon, "point_summon_btn")->AddHandler([&](engine::Object*, unsigned) {
    ++opened;
    GetScreen(kPopup)->Show();
  });
  Begin(MakeStep(1, 1, "<type>enter_ui</type><ui_name>Summon</ui_name>",
                 Press("summon_page_point_summon") + Press("equip_combination_button") + Speak("a")));
  UiManager::Get()->SetActiveUi(kSummon);
  EXPECT_EQ(Look(), "-> 700");
  Tap();
  EXPECT_EQ(Look(), "-> 400");
  GetScreen(kPopup)->Hide();
  EXPECT_EQ(Look(), "-> 700");
  Tap();
  EXPECT_EQ(opened, 2);
  EXPECT_EQ(Look(), "-> 400");
  Tap();
  EXPECT_EQ(Look(), "a");
}

// While the list covers both buttons there is nothing to point at. Once the first button is out of
// reach and the second is not, the overlay goes on to the second instead of waiting for the first.
TEST_F(LobbyTutorialTest, AnotherWayOnThePageIsAsGood) {
  Begin(MakeStep(1, 1, "<type>enter_ui</type><ui_name>Summon</ui_name>",
                 Press("summon_page_point_summon") + Press("summon_page_spirit_stone_summon")));
  engine::Node* list = GetButton(kSummon, "list_bg");
  list->SetVisible(true);
  UiManager::Get()->SetActiveUi(kSummon);
  EXPECT_EQ(Look(), "") << "the page's own list lies above both";
  list->SetVisible(false);
  EXPECT_EQ(Look(), "-> 700");
  // Only x leaves the window and y stays 700, so a mark that still followed this button would show
  // up as "-> 700".
  GetButton(kSummon, "point_summon_btn")->SetPosition(-900, 700);  // the page has gone on by itself
  // One frame to notice that the button is gone, and the one in Look to point at the next.
  Step();
  EXPECT_EQ(Look(), "-> 500");
}

// The message box is shared between pages, so the same button means the summon choice only while
// Summon is the active page.
TEST_F(LobbyTutorialTest, ABoxOfAnotherPageIsNotMeant) {
  Begin(MakeStep(1, 1, "<type>enter_ui</type><ui_name>Summon</ui_name>",
                 Press("select_one_time_summon_button") + Speak("a")));
  UiManager::Get()->SetActiveUi(kSummon);
  UiManager::Get()->SetActiveUi(kHome);
  GetScreen(kBox)->Show();
  EXPECT_EQ(Look(), "");
  // Pressed while Home is active, this must not complete the action, otherwise "a" would come up
  // instead of the mark at 600 further down.
  GetButton(kBox, "box_btn_1_conn")->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(Look(), "");
  UiManager::Get()->SetActiveUi(kSummon);
  EXPECT_EQ(Look(), "-> 600");
}

// Whichever button began it, and whether or not the game lived until its end.
TEST_F(LobbyTutorialTest, ABattleIsDoneWithItsResult) {
  // The speech is never confirmed in either round, so the first step is still unfinished when the
  // battle takes over. The result has to close it and fulfil the trigger of the second step at
  // once.
  const std::string steps = MakeStep(1, 1, kWaitForHome, Speak("a") + Press("normal_battle_button")) +
                            MakeStep(2, 2, "<type>end_battle</type>", Speak("b"));
  for (const bool wasKilled : {false, true}) {
    Begin(steps);
    PostUiCommand(kHomeMessagesFinished);
    EXPECT_EQ(Look(), "a");
    if (!wasKilled) {
      // An accepted battle takes the speech away, and coming home must not bring it back before
      // the result is there.
      PostUiCommand(kBattleStartAccepted);
      PostUiCommand(kHomeMessagesFinished);
      EXPECT_EQ(Look(), "");
    }
    PostUiCommand(kBattleResultReceived);
    EXPECT_EQ(Look(), "b");
  }
}

TEST_F(LobbyTutorialTest, GoesOnWithoutAButton) {
  // None of the layouts above has a button for this name. The overlay must not wait for it
  // forever, but move on to the speech.
  Begin(MakeStep(1, 1, kWaitForHome, Press("home_quest_menu_button") + Speak("a")));
  PostUiCommand(kHomeMessagesFinished);
  // Together with the frame in Look this gives the overlay two frames, one to give the button up
  // and one to speak.
  Step();
  EXPECT_EQ(Look(), "a");
}

// The handler removes the tutorial and makes a new one while the tap that led to it is still being
// carried out. Whoever changes the tap must not touch the old tutorial's data after the press has
// been sent.
TEST_F(LobbyTutorialTest, APressMayEndTheSession) {
  Begin(MakeStep(1, 1, kWaitForHome, Press("game_start_button") + Speak("a")));
  GetButton(kHome, "game_start_btn")->AddHandler([&](engine::Object*, unsigned) {
    UiManager::Get()->RemoveTutorial();
    UiManager::Get()->MakeTutorial(0);
  });
  PostUiCommand(kHomeMessagesFinished);
  // The first round taps the mark and so restarts the tutorial. In the second the new one is still
  // waiting for the home page, shows nothing, and a stray tap must not move it.
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(Look(), i == 0 ? "-> 300" : "");
    Tap();
  }
  PostUiCommand(kHomeMessagesFinished);
  EXPECT_EQ(Look(), "-> 300") << "from its beginning";
}

TEST_F(LobbyTutorialTest, StaysUntouchableBelowABox) {
  engine::ControlButton* confirm = GetButton(UiId::kLobbyTutorialUi, "confirm_speech_btn");
  Begin(MakeStep(1, 1, kWaitForHome, Speak("a") + Speak("b")));
  PostUiCommand(kHomeMessagesFinished);
  PostUiCommand(kDisableTutorialTouch);
  // Asks for the next speech while touch is off. Whatever comes of it, the button must stay off
  // until kEnableTutorialTouch arrives.
  Confirm();
  EXPECT_FALSE(confirm->IsTouchEnabled());
  PostUiCommand(kEnableTutorialTouch);
  EXPECT_TRUE(confirm->IsTouchEnabled());
}

// An empty file, one cut off in the middle of a tag, and a well-formed one with an unknown trigger
// type. Each must be reported exactly once and leave a tutorial that stays silent. Begin isn't
// used because it would wrap the text in a root element.
TEST_F(LobbyTutorialTest, BrokenDataDoesNoHarm) {
  for (const char* text :
       {"", "<root><tutorial no='1'><main_grade>1</main_gr",
        "<root><tutorial no='1'><main_grade>1</main_grade><trigger_list><trigger_condition>"
        "<type>enter_dream</type></trigger_condition></trigger_list></tutorial></root>"}) {
    Write("GameRes/tutorial.xml", text);
    // Cleared for each text, so that the count below belongs to this one alone.
    problems_.clear();
    UiManager::Get()->MakeTutorial(0);
    EXPECT_THAT(problems_, testing::SizeIs(1)) << text;
    PostUiCommand(kHomeMessagesFinished);
    EXPECT_EQ(Look(), "");
  }
}

}  // namespace
