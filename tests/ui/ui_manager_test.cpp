/*
 * Tests the manager that creates, switches, hides and destroys the screens of a scene. The fixture
 * registers fake screens, writes a list of them for several scenes, starts the manager and enters
 * the lobby. The fakes log what happens to them as "<id> shown", "<id> hidden" or "<id> ends", and
 * listeners log commands into the same list, so one comparison checks the order of both. Through
 * scripts a test makes a fake act in the middle of a switch, a command or its own end.
 */
#include "game/ui/ui_manager.h"

#include "game/ui/hold_press.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_proxy.h"
#include "tests/ui/lobby_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// These numbers are the ones with which the expected events begin: "23 shown" is Home.
constexpr UiId kHome = UiId::kHomePageMainUi;           // 23, static
constexpr UiId kSpirit = UiId::kSpiritMainUi;           // 9, static
constexpr UiId kShop = UiId::kShopBuyPageUi;            // 37, on demand
constexpr UiId kQuest = UiId::kQuestPageUi;             // 26, on demand, its layout is broken
constexpr UiId kPopup = UiId::kPopupAttendanceCheckUi;  // 86, on demand behind a proxy

constexpr auto kOpenPopup = UiCommandType::kShowGuidePopup;
constexpr auto kClosePopup = UiCommandType::kHideGuidePopup;

class Screens : public LobbyStage {
 protected:
  Screens() {
    AddFake<kHome>("Home");
    AddFake<kSpirit>("Spirit");
    AddFake<kShop>("Shop");
    AddFake<kPopup>("Popup");
    AddFake<kQuest>("Quest");
    Write("Quest.ccbi", "<Node/>");
    Write("Spirit.ccbi", "<Spirit><sequence name='hide' length='1'/></Spirit>");
    // Home is in both lists with different depths and files, so the tests can tell which row won.
    // Popup is only in the common list. "Unknown" has no class registered under its name, and the
    // root of Quest.ccbi is not Quest, so that page cannot be made.
    Write("GameRes/ui.xml", R"(<root>
      <ui_list scene_type="common">
        <ui ui_name="Home" z_order="99" file="other.ccbi" desc_capt_id="home_caption"/>
        <ui ui_name="Popup" z_order="5000" file="Popup.ccbi"/>
      </ui_list>
      <ui_list scene_type="lobby">
        <ui ui_name="Home" static_load="true" file="Home.ccbi" file_1_5="wide.ccbi" desc_capt_id="home_caption"/>
        <ui ui_name="Spirit" static_load="true" file="Spirit.ccbi" desc_capt_id="except" visibility_ani_mgr_type="default"/>
        <ui ui_name="Shop" z_order="3" file="Shop.ccbi"/>
        <ui ui_name="Quest" file="Quest.ccbi"/>
        <ui ui_name="Unknown" file="Home.ccbi"/>
      </ui_list>
      <ui_list scene_type="intro"/>
      <visibility_ani_mgr><ani_mgr type="default"><hide_timeline_name>hide</hide_timeline_name></ani_mgr></visibility_ani_mgr>
    </root>)");
    UiManager::Init();
    manager_ = UiManager::Get();
    // After the game's own classes, which have a proxy for this screen too.
    UiRegistry::Get().AddProxy(kPopup, [] {
      // The three lists are the commands that open the screen, those that close it, and those it
      // wants to hear besides. Commands of the last kind can be kept until the screen exists.
      return std::make_unique<CommandListProxy>(kPopup, std::initializer_list{kOpenPopup},
                                                std::initializer_list{kClosePopup},
                                                std::initializer_list{UiCommandType::kShowMail});
    });
    Enter();
  }

  // With other rows of the lobby.
  void Restart(const std::string& rows) {
    Write("GameRes/ui.xml", "<root><ui_list scene_type='lobby'>" + rows + "</ui_list></root>");
    // The scene is left while its manager still exists. The file cache is emptied before the new
    // manager starts, since it could otherwise hand out the previous ui.xml.
    Leave();
    UiManager::Uninit();
    engine::FileCache::Get().Purge();
    UiManager::Init();
    manager_ = UiManager::Get();
    Enter();
  }

  // Good only until Uninit; Restart fetches the new one.
  UiManager* manager_;
};

}  // namespace

TEST_F(Screens, ASceneListsItsOwnRowsOverTheCommonOnes) {
  // The lobby's row gives no z_order, so the depth is 0 and not the 99 of the common row.
  EXPECT_EQ(manager_->GetUiOriginDepth(kHome), 0);
  EXPECT_EQ(manager_->ToUiId("Shop"), kShop);
  EXPECT_EQ(manager_->ToUiName(kPopup), "Popup");
  EXPECT_EQ(manager_->GetDescCaptId(kHome), "home_caption");
  EXPECT_EQ(manager_->ToUiId("Unknown"), UiId::kNone);
  EXPECT_EQ(manager_->PrepareLoadingUi(SceneType::kIntro), 2);   // the common screens alone
  EXPECT_EQ(manager_->PrepareLoadingUi(SceneType::kBattle), 2);  // it has no list, so nothing was added
}

TEST_F(Screens, SwitchesRememberTheWayBack) {
  Listener listener(UiCommandType::kActiveScreenChanged);
  Listener captions(UiCommandType::kShowScreenDescription);
  manager_->SetActiveUi(kHome);
  // The payload names the new page first and the one before it second; 0 stands for none.
  EXPECT_THAT(TakeEvents(), ElementsAre(HasSubstr(Heard(UiCommandType::kShowScreenDescription)), "23 shown",
                                        Heard(UiCommandType::kActiveScreenChanged, {23, 0})));
  manager_->SetActiveUi(kHome);
  EXPECT_THAT(TakeEvents(), IsEmpty());

  manager_->SetActiveUi(kShop);
  // No caption command comes here, as the shop's row has no desc_capt_id. Spirit's "except" keeps
  // it silent in the same way.
  EXPECT_THAT(TakeEvents(),
              ElementsAre("23 hidden", "37 shown", Heard(UiCommandType::kActiveScreenChanged, {37, 23})));
  EXPECT_EQ(manager_->GetUi(kShop)->GetZOrder(), 3);
  manager_->SetActiveUi(kSpirit);
  // A page on demand is given up when it is left, but it ends only after the switch has been
  // announced; the step lets that happen.
  Step();
  EXPECT_THAT(TakeEvents(), ElementsAre("37 hidden", "9 shown",
                                        Heard(UiCommandType::kActiveScreenChanged, {9, 37}), "37 ends"));
  EXPECT_EQ(manager_->GetUi(kShop), nullptr);

  manager_->BackToBeforeUi();  // the shop is made anew
  manager_->BackToBeforeUi();
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
  EXPECT_EQ(manager_->GetPrevActivationUiId(), kShop);
  TakeEvents();

  // There is nothing more to go back to: the page hides, and can be opened again.
  manager_->BackToBeforeUi();
  EXPECT_FALSE(manager_->IsUiVisible(kHome));
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
  // Home is still the active page though it is hidden. Asking for the active page does nothing
  // while it is visible, as seen above, but must show it again here.
  manager_->SetActiveUi(kHome);
  EXPECT_TRUE(manager_->IsUiVisible(kHome));
  manager_->BackToBeforeUi();
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
}

TEST_F(Screens, APageMayFinishSomethingBeforeItLeaves) {
  manager_->SetActiveUi(kShop);
  // The page now holds back the switch: SetActiveUi only asks, and NotifyUiHideWorkEnd decides.
  // With false the switch is called off and the shop stays active; with true it is carried out.
  scripts[kShop].leavesAtOnce = false;
  manager_->SetActiveUi(kHome);
  EXPECT_EQ(manager_->GetActiveUiId(), kShop);
  manager_->NotifyUiHideWorkEnd(false);
  EXPECT_EQ(manager_->GetActiveUiId(), kShop);
  EXPECT_TRUE(manager_->IsUiVisible(kShop));

  manager_->SetActiveUi(kHome);
  // The page has hidden itself before it reports, which must not keep the waiting switch from
  // being completed.
  manager_->GetUi(kShop)->Hide();
  manager_->NotifyUiHideWorkEnd(true);
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
}

TEST_F(Screens, APageThatCantBeShownChangesNothing) {
  manager_->SetActiveUi(kShop);
  problems_.clear();
  manager_->SetActiveUi(UiId::kCardInfoPageUi);  // not listed here
  manager_->SetActiveUi(kQuest);                 // its layout has another root
  // One problem for each of the two failed attempts.
  EXPECT_EQ(problems_.size(), 2u);
  EXPECT_EQ(manager_->GetActiveUiId(), kShop);
  EXPECT_TRUE(manager_->IsUiVisible(kShop));
}

// What it shows would come up over the next page.
TEST_F(Screens, WhoHoldsATileWhileItsPageLeavesHoldsNothing) {
  struct Tile : engine::Node {
    void OnTapped(Tile*) {}
    void OnHeld(Tile*) { ++held; }
    int held = 0;
  };
  const struct {
    const char* description;
    bool leaves, leavesAtOnce;
    // The expected number of holds. The first case proves that two steps are long enough for a
    // hold to fire, without which the zeros of the others would mean nothing.
    int held;
  } cases[] = {{"it stays", false, true, 1}, {"it fades", true, true, 0}, {"it saves first", true, false, 0}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.description);
    manager_->SetActiveUi(kSpirit);
    const auto tile = MakeRef<Tile>();
    manager_->GetUi(kSpirit)->AppendChild(tile.get());
    HoldPress<Tile> press(tile.get(), &Tile::OnTapped, &Tile::OnHeld);
    press.OnTouch(tile.get(), engine::kTouchDown);
    scripts[kSpirit].leavesAtOnce = each.leavesAtOnce;
    if (each.leaves) manager_->SetActiveUi(kHome);
    // The page is still on screen in all three cases: staying, playing its "hide" sequence or
    // waiting to save. Visibility alone can't tell whether a hold may still count.
    EXPECT_TRUE(manager_->IsUiVisible(kSpirit));
    Step(2);
    EXPECT_EQ(tile->held, each.held);
  }
}

TEST_F(Screens, SwitchesFromWithinSwitchesFollowOneAnother) {
  Listener listener(UiCommandType::kActiveScreenChanged);
  manager_->SetActiveUi(kHome);
  scripts[kShop].onShow = [&](BaseUi*) {
    manager_->SetActiveUi(kShop);  // on its way already
    // This wish waits until the switch to the shop is complete and announced, so the log shows two
    // whole switches, 23 to 37 and 37 to 9, and not a mixture.
    manager_->SetActiveUi(kSpirit);
  };
  TakeEvents();
  manager_->SetActiveUi(kShop);
  EXPECT_THAT(TakeEvents(),
              ElementsAre("23 hidden", "37 shown", Heard(UiCommandType::kActiveScreenChanged, {37, 23}),
                          "37 hidden", "9 shown", Heard(UiCommandType::kActiveScreenChanged, {9, 37})));

  // While a page is hiding, the last wish counts.
  scripts[kSpirit].onHide = [&](BaseUi*) { manager_->SetActiveUi(kHome); };
  // The way back from Spirit leads to the shop, but the wish for Home made while Spirit hides
  // replaces it.
  manager_->BackToBeforeUi();
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);

  // A page that sends the player straight back to an on-demand page keeps that alive.
  scripts.clear();
  manager_->SetActiveUi(kShop);
  scripts[kHome].onShow = [&](BaseUi*) { manager_->BackToBeforeUi(); };
  manager_->SetActiveUi(kHome);
  // Gives a delayed destruction its turn. The shop was left and made active again within one call,
  // and a removal still pending from the leaving would take it away now.
  Step();
  EXPECT_EQ(manager_->GetActiveUiId(), kShop);
  EXPECT_TRUE(manager_->IsUiVisible(kShop));
}

TEST_F(Screens, AProxyStandsInForItsScreen) {
  const auto post = [](UiCommandType type, int value, UiCommandOptionType option) {
    // Built by hand because the option can't be given with the short form of PostUiCommand; the
    // true gives the command a payload to write into.
    UiCommand command(type, true, option);
    command.Payload().Write(value);
    PostUiCommand(command);
  };
  post(UiCommandType::kShowMail, 1, UiCommandOptionType::kKeep);
  post(UiCommandType::kShowMail, 2, UiCommandOptionType::kNormal);
  PostUiCommand(UiCommand(UiCommandType::kShowMail, false, UiCommandOptionType::kKeep));
  post(UiCommandType::kShowMail, 3, UiCommandOptionType::kKeep);
  TakeEvents();
  PostUiCommand(kOpenPopup, 4);
  // The popup did not exist when 1, 2 and 3 were posted. The kept 1 and 3 are handed to it on
  // opening, before the opening command itself; the 2 was a normal command and is lost.
  EXPECT_THAT(TakeEvents(), ElementsAre("86 hears 1", "86 hears 3", "86 hears 4"));
  // The popup exists already, so a second opening neither makes another nor reaches it.
  PostUiCommand(kOpenPopup, 5);
  EXPECT_THAT(TakeEvents(), IsEmpty());

  // It closes itself from within a command, and hears nothing more, though it is destroyed later.
  scripts[kPopup].onCommand = [](BaseUi*, const UiCommand& command) {
    if (command.Type() == UiCommandType::kShowMail) PostUiCommand(kClosePopup, 7);
  };
  PostUiCommand(UiCommandType::kShowMail, 6);
  EXPECT_THAT(TakeEvents(), Contains("86 hears 7"));
  // It is out of the manager's reach at once, before its end is logged. The 8 therefore goes to
  // Spirit and Home alone, and "86 ends" follows after the step.
  EXPECT_EQ(manager_->GetUi(kPopup), nullptr);
  PostUiCommand(UiCommandType::kShowMail, 8);
  Step();
  EXPECT_THAT(TakeEvents(), ElementsAre("9 hears 8", "23 hears 8", "86 ends"));
}

TEST_F(Screens, AScenesScreensGoWithIt) {
  manager_->SetActiveUi(kShop);
  PostUiCommand(kOpenPopup);
  TakeEvents();
  Leave();
  Step();
  // Screens made at loading and on demand are treated alike. The order among them is left open.
  EXPECT_THAT(TakeEvents(), UnorderedElementsAre("9 finalized", "23 finalized", "37 finalized",
                                                 "86 finalized", "9 ends", "23 ends", "37 ends", "86 ends"));
  // Forced commands get through even while delivery is switched off, so the silence shows that no
  // screen is listening and that the proxy opens nothing.
  ForceUiCommand(UiCommandType::kShowMail);
  ForceUiCommand(kOpenPopup);
  EXPECT_THAT(TakeEvents(), IsEmpty());

  // A lobby that was loaded but never entered.
  manager_->PrepareLoadingUi(SceneType::kLobby);
  for (int i = 0; i < 4; ++i) manager_->DoLoading();
  manager_->DropUnattachedUi();
  Step();
  EXPECT_EQ(manager_->GetWaitingUiSize(), 0);
  // Loading makes only the two static screens. They end without being "finalized", since they were
  // never part of a scene.
  EXPECT_THAT(TakeEvents(), UnorderedElementsAre("9 ends", "23 ends"));
}

TEST_F(Screens, ScreensMayPostAndSwitchWhileTheyEnd) {
  Listener listener(kOpenPopup);
  manager_->SetActiveUi(kShop);
  // Runs while the shop is being destroyed. Both requests must still work: the popup gets made,
  // and Spirit becomes active in place of Home.
  scripts[kShop].onEnd = [&] {
    PostUiCommand(kOpenPopup);
    manager_->SetActiveUi(kSpirit);
  };
  manager_->SetActiveUi(kHome);
  Step();
  EXPECT_EQ(manager_->GetActiveUiId(), kSpirit);
  EXPECT_NE(manager_->GetUi(kPopup), nullptr);

  // At the game's end the manager goes before the screens.
  scripts[kPopup].onEnd = [] { PostUiCommand(kOpenPopup); };
  TakeEvents();
  UiManager::Uninit();
  Step();
  EXPECT_THAT(TakeEvents(), UnorderedElementsAre("23 ends", "9 ends", "86 ends"));
}

TEST_F(Screens, ThePlayerComesBackToTheReadyRoomHeLeft) {
  AddFake<UiId::kCardInfoPageUi>("Info");
  AddFake<UiId::kGameReadyRoomUi>("Room");
  // The fakes for both screens are registered before this call, as its rows refer to them by name.
  Restart(R"(<ui ui_name="Home" static_load="true" file="Home.ccbi"/><ui ui_name="Info" file="Info.ccbi"/>
    <ui ui_name="Room" static_load="true" file="Room.ccbi"/>)");

  Listener readyRoom(UiCommandType::kShowReadyRoom), card(UiCommandType::kShowOtherPlayerCardInfo);
  manager_->SetBattleMode(BattleMode::kDungeon);
  manager_->SetActiveUi(kHome);
  manager_->GetUi(UiId::kGameReadyRoomUi)->Show();
  PostUiCommand(UiCommandType::kOpenOtherPlayerCardInfo, 5, 6);
  EXPECT_THAT(events, Contains(Heard(UiCommandType::kShowOtherPlayerCardInfo, {5, 6})));
  // The first time, the card was opened by command from a visible ready room, so the way back
  // announces that room once. Then the room is hidden and the card page is opened directly, and
  // the second way back must not announce it.
  for (int times : {1, 0}) {
    TakeEvents();
    manager_->BackToBeforeUi();
    EXPECT_THAT(events, testing::Contains(Heard(UiCommandType::kShowReadyRoom, {2, 0})).Times(times));
    manager_->GetUi(UiId::kGameReadyRoomUi)->Hide();
    manager_->SetActiveUi(UiId::kCardInfoPageUi);
  }
}

TEST_F(Screens, TheBackKeyLeadsHomeAndThenAsks) {
  Listener box(UiCommandType::kShowTwoButtonMessageBox);
  manager_->SetActiveUi(kHome);
  manager_->SetActiveUi(kShop);
  manager_->SetActiveUi(kSpirit);
  // Unlike BackToBeforeUi, which would lead to the shop, the key goes straight to Home. Pressed on
  // Home, it brings up a message box with two buttons instead.
  manager_->HandleBackButtonClickEvent();
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
  manager_->HandleBackButtonClickEvent();
  EXPECT_THAT(events, Contains(HasSubstr(Heard(UiCommandType::kShowTwoButtonMessageBox))));

  manager_->SetActiveUi(kShop);
  PostUiCommand(kOpenPopup);
  manager_->GetUi(kPopup)->Show();
  // While the popup is visible the key must not leave the page beneath it; once the popup is
  // closed, the same key leads home.
  manager_->HandleBackButtonClickEvent();
  EXPECT_EQ(manager_->GetActiveUiId(), kShop);
  PostUiCommand(kClosePopup);
  manager_->HandleBackButtonClickEvent();
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
}

TEST_F(Screens, TheBackKeyEndsNoPresentation) {
  const std::string presentations[] = {
      "GetNewCardDecoUi",       "GetNewCardBeforeDecoUi",        "GetNewItemDecoUi", "GetNewItemBeforeDecoUi",
      "GetNewMagicStoneDecoUi", "GetNewConsecutiveSummonDecoUi", "GachaDecoUi"};
  std::string rows = "<ui ui_name='Home' file='Home.ccbi'/><ui ui_name='Shop' file='Shop.ccbi'/>";
  for (const std::string& name : presentations) rows += "<ui ui_name='" + name + "' file='Popup.ccbi'/>";
  Restart(rows);
  manager_->SetActiveUi(kHome);
  for (const std::string& name : presentations) {
    const UiId id = manager_->ToUiId(name);
    // Changes nothing if the shop is still active, and brings it back if an earlier round failed,
    // so each name is tested from the same start.
    manager_->SetActiveUi(kShop);
    manager_->CreateUiInCurScene(id)->Show();
    manager_->HandleBackButtonClickEvent();
    EXPECT_EQ(manager_->GetActiveUiId(), kShop) << name;
    // Otherwise this presentation would still hold back the key in the next round and hide a
    // failure there.
    manager_->DeleteUiInCurScene(id);
  }
  // With all presentations gone the key works again, so it was they that held it back.
  manager_->HandleBackButtonClickEvent();
  EXPECT_EQ(manager_->GetActiveUiId(), kHome);
}
