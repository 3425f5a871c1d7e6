/*
 * Opens the game's message boxes one by one, each with made-up arguments, by posting the same kind
 * of UI commands that the game uses. A table pairs a label with a function that posts the command,
 * and a UiPage gets this table together with a function that prepares the player's data and the
 * message box UI. Boxes take their content from the command's arguments, from a record written
 * into its payload, or from the lobby's shared data, which must then be set before the command is
 * posted.
 */
#include <rapidjson/document.h>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/data_records.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/ui_page.h"

namespace gallery {
namespace {

using namespace engine;
using enum UiCommandType;
using enum MessageBoxBtnType;

// A player with three cards, crystals and stones, as the server would send them.
constexpr const char* kPlayer = R"([
  {"st":{"tn":"tbl_user_deco","ra":{"1":["Molly"]}}},
  {"st":{"tn":"tbl_play_info","ra":{"1":[23,9000,1600000000]}}},
  {"st":{"tn":"tbl_card","ra":{"1":[1,1,1,900,1,1,0,0,0],"2":[2,14,1,2400,1,0,0,0,0],"3":[3,27,1,300,1,1,1,0,0]}}},
  {"st":{"tn":"tbl_card_slot","ra":{"1":[1,2,2,1,3,3]}}},
  {"st":{"tn":"tbl_item","ra":{"1":[1,1,30,0],"2":[2,7,2,0]}}}])";

// The player has used ten crystals.
constexpr const char* kGain = R"([{"sr":{"tn":"tbl_card","k":1,"va":[1,1,1,2900,1,1,0,0,0]}}])";

void Sync(const char* operations) {
  rapidjson::Document document;
  // The text has to be valid JSON in the form of the server's operations, as the result of parsing
  // is not looked at here. What is synced stays in the shared user data for the boxes opened
  // later.
  document.Parse(operations);
  LobbyContext::GetMyUserData()->SyncFromServer(document);
}

std::string Caption(const char* id) {
  return ClientDb::GetCaption(id);
}

void ShowFriend() {
  RequestFriendMessageBoxData request;
  request.userId = LobbyContext::GetMyUserId();
  request.title = Caption("request_friend_title");
  request.content = Caption("request_friend_content");
  // A button is a pair: the command it posts, then its type. Here both buttons only close the box.
  request.firstButton = {kCloseOnly, kNo};
  request.secondButton = {kCloseOnly, kYes};
  request.command = kCloseOnly;
  UiCommand command(kShowFriendMessageBox, true);
  // The record has to be in the payload before the command is posted.
  request.WriteToStream(command.Payload());
  PostUiCommand(command);
}

void ShowTodayBattleReward() {
  UiCommand command(kShowTodayBattleRewardMessageBox, true);
  // The payload is a stream without names, so the order counts: the asset, then the button's
  // command, then its type.
  Asset{AssetType::kGold, 0, 0, 3000}.WriteToStream(command.Payload());
  command.Payload().Write(kCloseOnly);
  command.Payload().Write(kConfirm);
  PostUiCommand(command);
}

void ShowCrystals(const char* item) {
  // The item crystal_low gives the caption id item_crystal_low_name. The name found there is set
  // into both title and content, while the command itself gets the plain item id.
  const std::string name = Caption((std::string("item_") + item + "_name").c_str());
  PostUiCommand(kShowCrystalUseMessageBox, Util::FormatText(Caption("use_crystal_title"), {name}),
                Util::FormatText(Caption("use_crystal_content"), {name}), 1, 2, 900, item, kCloseOnly, kNo,
                kHideItemUsePage, kYes);
}

// Captions are looked up inside the functions, thus when a box is opened. The table itself is
// built at program start, before any client data could have been loaded.
const UiPage::Shows kBoxes = {
    {"one button",
     [] {
       PostUiCommand(kShowOneButtonMessageBox, Caption("network_error_title"), Caption("response_failed"),
                     kCloseOnly, kConfirm);
     }},
    {"two buttons",
     [] {
       PostUiCommand(kShowTwoButtonMessageBox, Caption("not_enough_spirit_stone_for_buy_gold_title"),
                     Caption("not_enough_spirit_stone_for_buy_gold_content"), kCloseOnly, kNo, kCloseOnly,
                     kYes);
     }},
    {"big, one button",
     [] { PostUiCommand(kShowBigOneButtonMessageBox, Caption("leave_game_content_1"), kCloseOnly, kClose); }},
    {"big, two buttons",
     [] {
       PostUiCommand(kShowBigTwoButtonMessageBox, "", Caption("leave_game_content_1"), kCloseOnly, kNo,
                     kCloseOnly, kYes);
     }},
    {"two texts",
     [] {
       PostUiCommand(kShowTwoTextMessageBox, Caption("over_reinforce_title"), Caption("over_reinforce_desc"),
                     Caption("refunds_warning"), kCloseOnly, kNo, kCloseOnly, kYes);
     }},
    {"buttons with texts",
     [] {
       PostUiCommand(kShowTextButtonMessageBox, Caption("use_randombox_result_title"),
                     Caption("retry_request_to_server_title"), true, kCloseOnly, Caption("except"),
                     kCloseOnly, Caption("today_type_fire"), false, Caption("refunds_warning"));
     }},
    {"friend", ShowFriend},
    {"crystals", [] { ShowCrystals("crystal_low"); }},
    {"crystals used",
     [] {
       ShowCrystals("crystal_low");
       // Replaces row 1 of tbl_card from kPlayer, with 2900 instead of 900 as its fourth value.
       // The order matters: the box opens with the old data, then the data changes, and only then
       // is the box told that the crystals are used.
       Sync(kGain);
       PostUiCommand(kCrystalUsed);
     }},
    {"stones", [] { ShowCrystals("philosopher_stone"); }},
    {"obtained item", [] { PostUiCommand(kShowObtainedItemMessageBox, 0, 2, kCloseOnly, kConfirm); }},
    {"quest reward", [] { PostUiCommand(kShowQuestRewardMessageBox, 1, kCloseOnly); }},
    {"today's cards",
     [] {
       LobbyContext::SetTodayCardType("water");
       // The command below carries no arguments, so type and cards must be in the lobby's data
       // before it is posted. The list is returned by reference and overwritten here.
       LobbyContext::GetTodayCardIdList() = {ClientDb::ToId("card", 8), ClientDb::ToId("card", 9)};
       PostUiCommand(kShowTodayCardsMessageBox);
     }},
    {"today's battle", ShowTodayBattleReward},
    {"invitation", [] { PostUiCommand(kShowInviteRewardMessageBox, 3, 1); }},
    {"image notice", [] { PostUiCommand(kShowImageNotice, 1, "", kCloseOnly); }},
    {"image notice with a link",
     [] { PostUiCommand(kShowImageNoticeWithLink, 1, "", "", kCloseOnly, kCloseOnly); }},
    {"black market",
     [] { PostUiCommand(kShowBlackMarketSpecialItemMessageBox, 2, kCloseOnly, kYes, kCloseOnly, kNo); }},
    {"ways to runes", [] { PostUiCommand(kShowRuneCollectionWayMessageBox); }},
    {"item result",
     [] {
       PostUiCommand(kShowItemResultMessageBox, Caption("use_randombox_result_title"),
                     Caption("alert_rankup_content_without_change"), ItemCategory::kCardLevelCapIncrease, 1,
                     kCloseOnly, kConfirm);
     }},
    {"reinforcement",
     [] { PostUiCommand(kShowCharacterReinforcementMessageBox, 9, 9, kCloseOnly, kConfirm); }},
};

}  // namespace

// Every kind of message box, one after the other.
void BuildBoxes(Scene* scene) {
  const auto prepare = [] {
    Sync(kPlayer);
    // Without this UI nobody would show the boxes, so it must be created before the first command
    // is posted.
    UiManager::Get()->CreateUiInCurScene(UiId::kMessageBoxUi);
  };
  scene->AppendChild(MakeRef<UiPage>(prepare, kBoxes).get());
}

}  // namespace gallery
