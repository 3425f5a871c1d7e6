// The life of the whole game, with small screens in place of its own: launch, start-up, lobby, battle,
// background, another language, logout, end.
#include <gmock/gmock.h>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/user_defaults.h"
#include "game/app/app_delegate.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/context_manager.h"
#include "game/app/initial_scene.h"
#include "game/app/scene_factory.h"
#include "game/app/start_up_layer.h"
#include "game/app/util_language.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_registry.h"
#include "tests/support/stage.h"
#include "tests/support/temporary_folder.h"

namespace {

int endPlayRequests = 0;
std::string nickname;  // as the server has it

}  // namespace

// The server is not part of this test.
void ServerCommunicator::RequestEndPlay() {
  ++endPlayRequests;
}

namespace {

using engine::Director;

void Replace(const Ref<GameScene>& scene) {
  Director::Get().ReplaceScene(scene.get());
}

// Bare screen that hides itself when it is prepared, so a page found visible later must have been
// shown by the game's own code. There is nothing to bind, because its layout file holds a single
// tag.
class Screen : public BaseUi {
 public:
  using BaseUi::BaseUi;
  void Prepare() override { Hide(); }
  void Bind(LayoutBinder&) override {}
};
// The id is a template argument, so that each page is a type of its own with a constructor that
// needs no arguments. That lets one class body serve for all five registered screens.
template <UiId id>
class Page : public Screen {
 public:
  Page() : Screen(id) {}
};

class Logo : public Screen {
 public:
  Logo() : Screen(UiId::kNone) {}
  void Show() override {
    // Contexts may exist at the logo exactly when the game restarts for a language. At the first
    // launch and after a logout both sides are false; after the change to Korean both are true.
    EXPECT_EQ(CommonContext::Get() != nullptr, ContextManager::Get().GetRestartGameByLanguageChange());
    // Without this the next ordinary restart would still count as a change of language, and the
    // comparison above would fail there.
    ContextManager::Get().SetRestartGameByLanguageChange(false);
    Replace(SceneFactory::CreateInitialScene(LoginWay::kPlatform));
  }
};

// Starts up at once, and logs in the player "me".
class StartUp : public Screen, public StartUpLayer {
 public:
  StartUp() : Screen(UiId::kNone) {}
  // The box comes from message_box_init_scene.ccbi, which WriteGame fills with the LifeHome tag.
  void SetMessageBox(BaseUi* box) override { EXPECT_NE(box, nullptr); }
  void SetArgument(const std::string&, const std::string&) override {}
  void SetLoginWay(LoginWay) override {}
  void InitialHide() override {}
  // Does the whole start-up within one call: managers and contexts first, then the user ids, then
  // the data from the server, then the screens of the lobby. The order matters, since the ids and
  // the user data are reached through contexts that InitContexts has to set up first.
  void StartAnimation(engine::TimelineManager* timeline) override {
    EXPECT_NE(timeline, nullptr);
    EXPECT_EQ(InitialScene::FindStartUpLayer(), this);
    UiManager::Init();
    ContextManager::InitContexts();
    LobbyContext::SetMyUserId("me");
    CommonContext::GetUserLocalData()->SetUserId("me");
    LobbyContext::GetMyUserData()->InitMyUser();
    rapidjson::Document reply;
    // The nickname is pasted in unescaped, so a quote or backslash in it would spoil the JSON.
    // Parse copies the strings it reads, which is why the text may be a temporary. With an empty
    // nickname the row is [""], and the lobby gives way to the intro; with "Nick" the game stays
    // in the lobby.
    reply.Parse(
        ("{\"user_sync_array\":[{\"user_id\":\"me\",\"sync_array\":[{\"st\":{\"tn\":\"tbl_user_deco\","
         "\"ra\":{\"1\":[\"" +
         nickname + "\"]}}}]}]}")
            .c_str());
    LobbyContext::SyncUserDatasFromServer(reply);
    // Loading is driven to its end here instead of over several frames, so the lobby scene is not
    // made before DoLoading has reported true.
    UiManager::Get()->PrepareLoadingUi(SceneType::kLobby);
    while (!UiManager::Get()->DoLoading()) continue;
    Replace(SceneFactory::CreateLobbyScene());
  }
  void ShowMessageBoxCheckServer(const std::string&, const std::string&, const std::string&) override {}
  void ShowMessageBoxRetryRequest(UiCommandType) override {}
  void ShowMessageBoxUrgentNoticeError(int, const std::string&) override {}
  void ShowMessageBoxImageNoticeError() override {}
  void TryCheckClientBinaryVersion() override {}
  void ReadyLogin() override {}
  void RequestRedirect() override {}
  void ShowZaftonErrorMessageBox(int, int, const std::string&, UiCommandType, const std::string&) override {}
};

// Writes the layouts and the screen lists and registers the classes behind them. The tag in a
// layout must equal a registered name, so a new screen needs both a place in a list and a
// registration below.
void WriteGame(const TemporaryFolder& folder) {
  const std::string startUp = "Graphics/InitScene/CCB/1_67/";
  folder.Write(startUp + "logo_scene_layer.ccbi", "<LifeLogo/>");
  folder.Write(startUp + "init_layer.ccbi", "<LifeStartUp/>");
  folder.Write(startUp + "message_box_init_scene.ccbi", "<LifeHome/>");
  std::string lists;
  // One name serves as file name, tag and ui_name: "LifeHome" gives LifeHome.ccbi with <LifeHome/>
  // inside and an entry that points to it. The entries gather in lists, which is written out once
  // all the calls are done.
  auto addList = [&](const std::string& scene, const std::vector<std::string>& screens) {
    lists += "<ui_list scene_type='" + scene + "'>";
    for (const std::string& screen : screens) {
      folder.Write(screen + ".ccbi", "<" + screen + "/>");
      lists += "<ui ui_name='" + screen + "' static_load='true' file='" + screen + ".ccbi'/>";
    }
    lists += "</ui_list>";
  };
  addList("initial", {});
  addList("intro", {"LifeIntro"});
  addList("lobby", {"LifeHome", "LifeResult", "LifeCharacters"});
  addList("lobby_loading", {"LifeLoading"});
  folder.Write("GameRes/ui.xml", "<root>" + lists + "</root>");

  // The logo and the start-up layer are registered as plain nodes without a UiId, unlike the
  // pages, which UiRegistry has to know by their id.
  engine::NodeLoaderLibrary::Get().Register<Logo>("LifeLogo");
  engine::NodeLoaderLibrary::Get().Register<StartUp>("LifeStartUp");
  UiRegistry::Get().AddScreen<Page<UiId::kIntroUi>>("LifeIntro", UiId::kIntroUi);
  UiRegistry::Get().AddScreen<Page<UiId::kHomePageMainUi>>("LifeHome", UiId::kHomePageMainUi);
  UiRegistry::Get().AddScreen<Page<UiId::kBattleResultPageUi>>("LifeResult", UiId::kBattleResultPageUi);
  UiRegistry::Get().AddScreen<Page<UiId::kCharacterSelectPageUi>>("LifeCharacters",
                                                                  UiId::kCharacterSelectPageUi);
  UiRegistry::Get().AddScreen<Page<UiId::kResourceLoadingUi>>("LifeLoading", UiId::kResourceLoadingUi);
}

// A missing scene or one that is not a GameScene gives kNone, since dynamic_cast yields null in
// both cases.
SceneType GetScene() {
  const auto* scene = dynamic_cast<GameScene*>(Director::Get().GetRunningScene());
  return scene ? scene->GetSceneType() : SceneType::kNone;
}

// The scenes that come one after the other, until the last one stays.
std::vector<SceneType> Watch() {
  std::vector<SceneType> scenes;
  // Thirty steps are the limit for a whole chain of scenes; a longer chain would be cut off.
  // Neighbouring repeats are merged, so a scene that lasts ten frames is listed once, and one that
  // comes and goes within a single step is not seen.
  for (int i = 0; i < 30; ++i) {
    tests::Stage::Get().Step();
    if (scenes.empty() || scenes.back() != GetScene()) scenes.push_back(GetScene());
  }
  return scenes;
}

// One long test on purpose: the director, the contexts and the stored data live on from one part
// to the next, so the parts can't be reordered or run alone.
TEST(AppLife, GoesFromTheLogoToTheEnd) {
  using testing::ElementsAre;
  TemporaryFolder resources, writable, hidden;
  // The last argument 0 keeps a driver that is already set in the environment; otherwise SDL plays
  // into its dummy driver and needs no sound device.
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  engine::SetResourceFolder(resources.GetPath());
  engine::SetWritableFolder(writable.GetPath());
  engine::SetPrivateFolder(hidden.GetPath());
  tests::Stage::Get().Clear({720, 1200}, {720, 1280});
  WriteGame(resources);

  // A new player has no name yet.
  ASSERT_TRUE(Director::Get().Launch(MakeApplication()));
  EXPECT_THAT(Watch(),
              ElementsAre(SceneType::kLogo, SceneType::kInitial, SceneType::kLobby, SceneType::kIntro));
  EXPECT_EQ(engine::GetWindowSize(), (engine::Size{720, 1200}));
  EXPECT_TRUE(UiManager::Get()->IsUiVisible(UiId::kIntroUi));

  // Every way back to the logo begins a new run.
  nickname = "Nick";
  // Set before the restart to show that the count has no effect on the new run: the home page must
  // open, not the battle result.
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 3);
  Replace(SceneFactory::CreateLogoScene());
  EXPECT_THAT(Watch(), ElementsAre(SceneType::kLogo, SceneType::kInitial, SceneType::kLobby));
  EXPECT_TRUE(UiManager::Get()->IsUiVisible(UiId::kHomePageMainUi));
  EXPECT_FALSE(UiManager::Get()->IsUiVisible(UiId::kBattleResultPageUi));

  // A change of language keeps the contexts; the logo above checks it.
  const CommonContext* context = CommonContext::Get();
  Util::ChangeGameLanguage(LanguageOption::kEnglish);  // it is English already
  EXPECT_FALSE(Director::Get().IsSwitchPending());
  Util::ChangeGameLanguage(LanguageOption::kKorean);
  EXPECT_THAT(Watch(), ElementsAre(SceneType::kLogo, SceneType::kInitial, SceneType::kLobby));
  // Compares addresses, so contexts that were torn down and built again with equal content would
  // normally fail here.
  EXPECT_EQ(CommonContext::Get(), context);
  EXPECT_EQ(Director::Get().GetResourceConfigData().GetLanguageId(), "kor");

  // The way through a battle and back. This one has neither phases nor a ship, so it ends at once.
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
  Replace(SceneFactory::CreateBattleLoadingScene());
  EXPECT_THAT(Watch(), ElementsAre(SceneType::kBattleLoading, SceneType::kBattle, SceneType::kLobbyLoading,
                                   SceneType::kLobby));
  EXPECT_TRUE(UiManager::Get()->IsUiVisible(UiId::kBattleResultPageUi));
  EXPECT_EQ(endPlayRequests, 1);
  // This time the lobby is loaded without a battle before it, so the page changes with the
  // variable while the number of end requests stays at 1.
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToCharacterSelect);
  Replace(SceneFactory::CreateLobbyLoadingScene());
  // The list of scenes is not needed here; the call just lets the frames pass until the page is
  // up.
  Watch();
  EXPECT_TRUE(UiManager::Get()->IsUiVisible(UiId::kCharacterSelectPageUi));
  EXPECT_EQ(endPlayRequests, 1);

  // The phone takes the game away: only a battle leaves a result behind, which the next start sends.
  UserLocalData& stored = *CommonContext::GetUserLocalData();
  // Emptied first, so that a value found later must have been written by going to the background.
  // The default "" makes a missing value and an empty one look the same.
  stored.SetStringForKey("br", "");
  Director::Get().EnterBackground();
  Director::Get().EnterForeground();
  EXPECT_EQ(stored.GetStringForKey("br", ""), "");
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
  // No battle scene is running at this point; the variable alone makes the game treat the pause as
  // one during a battle.
  CommonVars::SetBool(CommonVars::kBattleRuns, true);
  Director::Get().EnterBackground();
  tests::Stage::Get().LoseContext();
  Director::Get().EnterForeground();
  CommonVars::SetBool(CommonVars::kBattleRuns, false);
  EXPECT_NE(stored.GetStringForKey("br", ""), "");
  Replace(SceneFactory::CreateLogoScene());
  Watch();
  EXPECT_TRUE(UiManager::Get()->IsUiVisible(UiId::kBattleResultPageUi));
  // One more than before: the start after the logo sent the stored result a single time.
  EXPECT_EQ(endPlayRequests, 2);

  // The second call checks that asking twice does no harm. The end is looked at after one more
  // step.
  ContextManager::ExitGame();
  ContextManager::ExitGame();
  tests::Stage::Get().Step();
  EXPECT_TRUE(Director::Get().IsEnded());
  EXPECT_EQ(UiManager::Get(), nullptr);
  EXPECT_EQ(CommonContext::Get(), nullptr);
  // Proves that nothing derived from engine::Object outlives the game. A Ref still held by this
  // test would keep its object alive and break the check.
  EXPECT_EQ(engine::Object::GetLiveCount(), 0);
}

}  // namespace
