/*
 * Runs the shelf of items that are paid for with runes. Init fills the shelf from the item table,
 * Update refreshes the tiles, and Select shows one item with its price, waiting time and buttons.
 * Buy and Use act on the item that Select stored in selected_, either sending a request to the
 * server or explaining why not. The Tell methods report the outcome later, and TellLimitRaised
 * still goes by selected_ then.
 */
#include "game/screens/shop/item_page_runes.h"

#include <algorithm>

#include "game/app/util_convert.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr size_t kRanks = 3;  // of runes: bronze, silver, gold

// The table holds only the id of a text, which is looked up in a second step.
std::string GetItemCaption(int itemNo, const char* field) {
  return ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemNo, field).ToString());
}

// Only the largest unit is shown, rounded down: 7199 seconds become 1 hour, 3599 become 59
// minutes, and 59 stay seconds.
std::string FormatTime(int seconds) {
  if (seconds >= 3600)
    return Util::FormatText("%d%s", {seconds / 3600, ClientDb::GetCaption("item_time_hour")});
  if (seconds >= 60) return Util::FormatText("%d%s", {seconds / 60, ClientDb::GetCaption("item_time_min")});
  return Util::FormatText("%d%s", {seconds, ClientDb::GetCaption("item_time_sec")});
}

// The reply is the command posted by the confirm button; unless the caller names one, the box just
// closes.
void ShowResult(const std::string& titleCaptionId, const std::string& text, ItemCategory category,
                UiCommandType reply = UiCommandType::kCloseOnly) {
  constexpr int kNoCard = -1;
  PostUiCommand(UiCommandType::kShowItemResultMessageBox, ClientDb::GetCaption(titleCaptionId), text,
                category, kNoCard, reply, MessageBoxBtnType::kConfirm);
}

}  // namespace

void ItemPageRunes::Bind(LayoutBinder& layout) {
  // The names skip 3 and 4, but places are counted without a gap: "btn_rune_5" is place 3 and
  // "btn_rune_7" place 5.
  constexpr const char* kItems[] = {"btn_rune_1", "btn_rune_2", "btn_rune_5", "btn_rune_6", "btn_rune_7"};
  for (size_t i = 0; i < items_.size(); ++i) layout.Bind(kItems[i], items_[i]);
  layout.Bind("btn_selected_rune", preview_);
  layout.Bind("label_rune_name", name_);
  layout.Bind("label_rune_desc", description_);
  layout.Bind("label_price1", prices_[0]);
  layout.Bind("label_price2", prices_[1]);
  layout.Bind("sprite_price1_kind", kinds_[0]);
  layout.Bind("sprite_price2_kind", kinds_[1]);
  layout.Bind("btn_rune_buy", buy_);
  layout.Bind("btn_rune_use", use_);
  layout.Bind("sprite_buy_disable", buyDisabled_);
  layout.Bind("label_time_count", coolTime_);
  owned_.Bind(layout, "label_rune_");
}

void ItemPageRunes::Init() {
  for (const DBRow& row : ClientDb::GetRows("item")) {
    if (row["shop_type"].ToString() != "rune") continue;
    // Places in the table start at 1, like those the buttons report. If two rows name the same
    // place, the later one replaces the earlier.
    shelf_[row["shop_place"].ToInt()] = row.GetNo();
  }
  for (size_t i = 0; i < items_.size(); ++i) {
    // The tile reports its place as the index; its item number is ignored, since Select finds the
    // item on the shelf. The buttons must already be bound when this runs.
    items_[i]->SetCallbackFunc(static_cast<int>(i) + 1, [this](int place, int, unsigned) { Select(place); });
  }
  preview_->SetMode(ItemTile::ButtonMode::kDisplayOnly);
}

// -- Looking

void ItemPageRunes::Update() {
  for (size_t i = 0; i < items_.size(); ++i) {
    const auto found = shelf_.find(static_cast<int>(i) + 1);
    // A place without an item hides its button.
    items_[i]->SetVisible(found != shelf_.end());
    if (found != shelf_.end()) items_[i]->SetItemData(found->second, Me().GetItemQuantity(found->second));
  }
  owned_.Update();
}

void ItemPageRunes::Select(int place) {
  const auto found = shelf_.find(place);
  // An empty place leaves the former selection untouched, so place_ and selected_ continue to
  // belong together and SelectAgain can repeat them.
  if (found == shelf_.end()) return;
  place_ = place;
  selected_ = found->second;
  for (size_t i = 0; i < items_.size(); ++i) items_[i]->SetSelected(static_cast<int>(i) + 1 == place);
  preview_->SetItemData(selected_);
  name_->SetCaption(GetItemCaption(selected_, "name_capt_id"));
  description_->SetCaption(GetItemCaption(selected_, "desc_capt_id"));
  ShowPrice();
  // The page calls SelectAgain regularly while this tab is visible, and that is what makes the
  // waiting time count down.
  ShowCoolTime(GetCoolTime());

  const ItemCategory category = GetCategory();
  // The category decides whether the item can be used from here at all, the quantity whether the
  // button is enabled. Raises of rank and friend count have no use button.
  use_->SetVisible(category == ItemCategory::kBossSpawnBox || category == ItemCategory::kBlackMarketScroll ||
                   category == ItemCategory::kCardLevelCapIncrease);
  SetEnabled(use_, Me().GetItemQuantity(selected_) > 0);
}

// An item costs one kind from bosses and one from dungeons.
void ItemPageRunes::ShowPrice() {
  constexpr const char* kPictures[] = {"boss_bronze",    "boss_silver",    "boss_gold",
                                       "dungeon_bronze", "dungeon_silver", "dungeon_gold"};
  // The price lists six counts in the order of kPictures: three ranks from bosses, then three from
  // dungeons. Each of the two labels covers one group of three.
  const Runes price = GetRunePrice("item", selected_);
  for (size_t type = 0; type < prices_.size(); ++type) {
    const auto begin = price.begin() + type * kRanks, end = begin + kRanks;
    const auto paid = std::find_if(begin, end, [](int count) { return count > 0; });
    // The index counts from the start of the whole price, so it fits kPictures too. For 0, 2, 0,
    // 0, 0, 5 the labels show 2 with boss_silver (index 1) and 5 with dungeon_gold (index 5). A
    // group without a cost shows its bronze picture and 0; a second paid rank within a group would
    // not be shown.
    const auto kind = (paid == end ? begin : paid) - price.begin();
    prices_[type]->SetCaption(Util::Int2IncludeCommasString(price[kind]));
    ShowPicture(kinds_[type],
                Util::FormatText("Graphics/Lobby/UI/Image/Item/rune_%s_1.png", {kPictures[kind]}));
  }
}

void ItemPageRunes::ShowCoolTime(int seconds) {
  const bool isOver = seconds <= 0;
  SetUsable(buy_, isOver);
  buyDisabled_->SetVisible(!isOver);
  coolTime_->SetVisible(!isOver);
  coolTime_->SetCaption(FormatTime(seconds));
}

// What calls a boss or opens a market can be bought again only after a while.
int ItemPageRunes::GetCoolTime() const {
  const ItemCategory category = GetCategory();
  if (category != ItemCategory::kBossSpawnBox && category != ItemCategory::kBlackMarketScroll) return 0;
  const auto owned = Me().GetItemDataList().find(selected_);
  // An item without an entry in the player's data has no last purchase to wait for.
  if (owned == Me().GetItemDataList().end()) return 0;
  const int elapsed = LobbyContext::GetCurTime() - owned->second.lastBuyTime;
  // With a cool time of 3600 and a purchase 600 seconds ago, 3000 remain. After 4000 seconds the
  // difference is -400, which becomes 0.
  return std::max(ClientDb::GetDBAttribute("item", selected_, "cool_time").ToInt() - elapsed, 0);
}

ItemCategory ItemPageRunes::GetCategory() const {
  return Util::ItemNoToItemCategory(selected_);
}

// -- Buying

void ItemPageRunes::Buy() {
  // Checked before the limits, so a player who lacks runes hears of that first, even if the limit
  // is reached as well.
  if (!HasRunes(GetRunePrice("item", selected_))) {
    return ShowOneButtonMessageBox("fail_buy_rune_item_title", "fail_buy_rune_item_desc");
  }
  switch (GetCategory()) {
    case ItemCategory::kPlayerRankCapIncrease: TryRaiseRank(); break;
    case ItemCategory::kFriendCountCapIncrease:
      // Refused here once the number of raises has reached the maximum; below that the purchase
      // goes on like that of an ordinary item.
      if (Me().GetCapIncreaseFriendCount() >= SharedConfig::Get().friend_count_cap_increase_max) {
        return ShowOneButtonMessageBox("max_increase_friend_count_title", "max_increase_friend_count_desc");
      }
      [[fallthrough]];
    default: ServerCommunicator::Get()->RequestBuyItem(selected_, 1);
  }
}

// A raise needs a rank of at least card_level_cap, the experience listed for the current rank, and
// fewer raises than the maximum. The checks run in this order, and only the first that fails is
// told.
void ItemPageRunes::TryRaiseRank() {
  const int rank = Me().GetRank();
  if (rank < SharedConfig::Get().card_level_cap) {
    ShowOneButtonMessageBox("fail_increase_rank_need_more_exp_title",
                            "fail_increase_rank_need_more_rank_desc");
  } else if (Me().GetExp() < ClientDb::GetDBAttribute("player_rank", rank, "exp").ToInt()) {
    ShowOneButtonMessageBox("fail_increase_rank_need_more_exp_title",
                            "fail_increase_rank_need_more_exp_desc");
  } else if (Me().GetCapIncreaseRank() >= SharedConfig::Get().player_rank_cap_increase_max) {
    ShowOneButtonMessageBox("max_increase_rank_title", "max_increase_rank_desc");
  } else {
    ServerCommunicator::Get()->RequestBuyItem(selected_, 1);
  }
}

// Goes by the current selection, so it must still be the item that was bought. Items that raise
// neither limit get no message.
void ItemPageRunes::TellLimitRaised() {
  if (GetCategory() == ItemCategory::kPlayerRankCapIncrease) {
    // Confirming this box posts kShowRankUpBonus, which the page answers with a second box about
    // the bonus.
    ShowResult("success_increase_rank_title",
               Util::FormatText(ClientDb::GetCaption("success_increase_rank_desc"), {Me().GetRank()}),
               ItemCategory::kPlayerRankCapIncrease, UiCommandType::kShowRankUpBonus);
  } else if (GetCategory() == ItemCategory::kFriendCountCapIncrease) {
    ShowResult("success_increase_friend_count_title",
               ClientDb::GetCaption("success_increase_friend_count_desc"),
               ItemCategory::kFriendCountCapIncrease);
  }
}

// -- Using

void ItemPageRunes::Use() {
  // Lures and scrolls take effect through the server at once; the item for card levels first opens
  // the page where it is used.
  switch (GetCategory()) {
    case ItemCategory::kBossSpawnBox: CallBoss(); break;
    case ItemCategory::kBlackMarketScroll: ServerCommunicator::Get()->RequestUseRune(selected_); break;
    case ItemCategory::kCardLevelCapIncrease:
      PostUiCommand(UiCommandType::kShowItemUsePage, ClientDb::ToId("item", selected_));
      break;
    default: break;
  }
}

void ItemPageRunes::CallBoss() {
  std::vector<BossBattleData> bosses;
  Me().GetBossBattleList(bosses, 0);
  // Only the last battle in the list counts. An empty list is treated as no battle, which also
  // keeps back() from being called on it.
  const Util::BattleState state =
      bosses.empty() ? Util::kNoBattle : Util::CalcBattleState(bosses.back().hp, bosses.back().occurTime);
  // No new boss can be called while the last one is still being fought or is escaping; any other
  // state lets the request through.
  if (state == Util::kBattleActive || state == Util::kBattleEscaping) {
    ShowOneButtonMessageBox("fail_boss_open_title", "fail_boss_open_desc");
  } else {
    ServerCommunicator::Get()->RequestUseRune(selected_);
  }
}

void ItemPageRunes::TellBossCalled() {
  std::vector<BossBattleData> bosses;
  Me().GetBossBattleList(bosses, 0);
  // The last entry is taken for the boss just called. Without one there is nothing to name, and no
  // box appears.
  if (bosses.empty()) return;
  const auto read = [&](const char* field) {
    return ClientDb::GetDBAttribute("boss", bosses.back().idx, field);
  };
  ShowResult("success_boss_open_title",
             Util::FormatText(ClientDb::GetCaption("success_boss_open_desc"),
                              {read("level").ToInt(), ClientDb::GetCaption(read("rift_capt").ToString())}),
             ItemCategory::kBossSpawnBox);
}

void ItemPageRunes::TellMarketOpened() {
  // The name is found in steps: the advice type selects a row, its "bm_name" holds a caption id,
  // and that id gives the text put into the message.
  const int advice = static_cast<int>(Me().GetAdviceRewardData().type);
  const std::string name =
      ClientDb::GetDBAttribute("advice_black_market_caption", "advice_type", Util::Int2Str(advice), "bm_name")
          .ToString();
  ShowResult(
      "success_black_market_open_title",
      Util::FormatText(ClientDb::GetCaption("success_black_market_open_desc"), {ClientDb::GetCaption(name)}),
      ItemCategory::kBlackMarketScroll);
}
