/*
 * Checks which message boxes follow a collected gift reply. A case syncs zero balances, then the
 * reply, and tells GiftPresentation that collecting is over; the diary catches the boxes, and
 * ReadBox turns them into short strings to compare. ShowNext plays the part of closing a box, so
 * one box can lead to the next.
 */
#include "game/data/client_db.h"
#include "game/screens/social/gift_presentation.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

namespace {

// What a box says and shows: "recv_all_gift gold:500", with the asset types as numbers.
std::string ReadBox(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  // The stream is read strictly in order: title, text, two enums, then assets up to the end.
  // Leaving out a Take would shift the rest.
  payload.Rewind();
  payload.Take<std::string>();
  const auto text = payload.Take<std::string>();
  payload.Take<UiCommandType>(), payload.Take<MessageBoxBtnType>();
  std::string box = text;
  for (const char* id : {"recv_all_gift", "recv_more_gifts", "gifts_with_choice"}) {
    if (text == ClientDb::GetCaption(id)) box = id;
  }
  while (payload.GetCursor() < payload.GetLength()) {
    Asset gain;
    gain.LoadFromStream(payload);
    box += " " + std::to_string(static_cast<int>(gain.type)) + ":" + std::to_string(gain.quantity);
  }
  return box;
}

std::string Give(const std::string& table, int field, int amount) {
  // The trailing comma lets replies be joined with a plus; the test cuts off the last one before
  // it closes the list.
  return "{'sv':{'tn':'" + table + "','k':1,'f':" + std::to_string(field) + ",'v':" + std::to_string(amount) +
         ",'m':'recv_gift'}},";
}

}  // namespace

class GiftsTest : public WidgetStage {};

TEST_F(GiftsTest, AllThatWasInThemIsTold) {
  const std::string gold = Give("tbl_balance", 0, 500), wings = Give("tbl_balance", 6, 2),
                    others = Give("tbl_balance", 1, 10) + Give("tbl_balance", 4, 50) +
                             Give("tbl_balance", 5, 3) + Give("tbl_rune", 2, 1),
                    choice = "{'st':{'tn':'tbl_gift','ra':{'1':[1,0,'','',0,1,16,1,0,1]}}},";
  // Five gains fill the first box, so the sixth, 10:1, moves to a second box with another text.
  const struct {
    std::string reply;
    std::vector<std::string> boxes;
    AssetType opened = AssetType::kNone;  // all of them
  } cases[] = {{gold + wings, {"recv_all_gift 3:500 9:2"}},
               {gold + wings + others, {"recv_all_gift 3:500 5:50 4:10 6:3 9:2", "recv_more_gifts 10:1"}},
               {gold + choice, {"recv_all_gift 3:500", "gifts_with_choice"}},
               {choice, {"gifts_with_choice"}},
               {gold + choice, {"recv_all_gift 3:500"}, AssetType::kRandomGift},
               {gold, {}, AssetType::kGold}};  // its row has told
  for (const auto& each : cases) {
    Sync(
        "[{'st':{'tn':'tbl_balance','ra':{'1':[0,0,0,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_rune','ra':{'1':[0,0,0]}}}]");
    // Marks left by the zero rows must go first, or they could mix with the changes of the reply.
    Me().ClearDirty();
    GiftPresentation gifts;
    CommandDiary boxes({UiCommandType::kShowOneButtonMessageBox});
    gifts.Expect(each.opened);
    Sync("[" + each.reply.substr(0, each.reply.size() - 1) + "]");
    gifts.OnGiftsCollected();
    if (each.opened == AssetType::kNone) gifts.OnAllGiftsCollected();
    Me().ClearDirty();
    std::vector<std::string> told;
    // ShowNext may add to this vector while it is walked, so the loop uses an index and asks for
    // the size again.
    for (size_t seen = 0; seen < boxes.commands.size(); ++seen) {
      told.push_back(ReadBox(boxes.commands[seen]));
      gifts.ShowNext();  // as when the box is closed
    }
    EXPECT_EQ(told, each.boxes);
  }
}
