/*
 * Puts the question of how many summons to buy, and carries the answer to the server. Ask or
 * AskForTen stores the kind, the larger count and whether a discount was on, then shows a box
 * whose buttons post the caller's commands. When such a command arrives, the owner works from the
 * stored state: IsPriceRight checks the discount, RequestMany sends the series, and GetPayment
 * tells what pays for it. A new question overwrites that state, so it must not be asked before the
 * last answer has been dealt with.
 */
#include "game/screens/shop/summon_count_box.h"

#include <algorithm>
#include <string>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/summon_discount.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

using enum GachaSummonType;

constexpr int kMostSummons = 10, kBonusSummons = 2;

struct Wording {
  GachaSummonType kind;
  const char *title, *content, *tip;
  const char* cost;  // words the price
  int SharedConfig::*price;
};
// One row per kind, found by ShowBox; a kind without a row gets no box at all. Prices are held as
// pointers to members, so the config is read when the label is made, not when this table is built.
constexpr Wording kWordings[] = {
    {kSpiritStone, "spirit_stone_gacha_title", "spirit_stone_gacha_content", nullptr,
     "shop_summon_by_spirit_stone_desc", &SharedConfig::need_spirit_stone_for_summon},
    {kMedal, "medal_gacha_title", "medal_gacha_content", nullptr, "shop_summon_by_medal_desc",
     &SharedConfig::need_medal_for_summon},
    {kSummonPoint, "point_gacha_title", "point_gacha_content", nullptr, "shop_summon_by_point_desc",
     &SharedConfig::need_point_for_summon},
    {kPremiumTicket, "premium_gacha_title", "premium_gacha_content", nullptr,
     "shop_summon_by_premium_ticket_desc", &SharedConfig::need_premium_ticket_for_summon},
    {kStoneBySpiritStone, "spirit_stone_gacha_title", "spirit_stone_gacha_content_in_magic_stone_summon",
     "spirit_stone_gacha_tip_in_magic_stone_summon", "shop_summon_by_spirit_stone_desc",
     &SharedConfig::need_spirit_stone_for_ms_summon},
    {kStoneByPiece, "magic_stone_piece_gacha_title", "magic_stone_piece_gacha_content_in_magic_stone_summon",
     nullptr, "shop_summon_by_magic_stone_piece_desc", &SharedConfig::need_piece_for_ms_summon},
    {kStoneByGold, "gold_gacha_title", "gold_gacha_content_in_magic_stone_summon", nullptr,
     "shop_summon_by_gold_desc", &SharedConfig::need_gold_for_ms_summon},
    {kStoneBySummonPoint, "point_gacha_title", "point_gacha_content_in_magic_stone_summon", nullptr,
     "shop_summon_by_point_desc", &SharedConfig::need_point_for_ms_summon},
    {kStoneByScroll, "magic_stone_ticket_gacha_title", "magic_stone_ticket_gacha_content",
     "spirit_stone_gacha_tip_in_magic_stone_summon", "shop_summon_by_magic_stone_ticket_desc",
     &SharedConfig::need_scroll_for_ms_summon},
};

struct Answer {
  UiCommandType command;
  int count = 0;  // 0: there is no such answer
  bool hasBonus = false, canBeChosen = true;
};

// Only payment in spirit stones can be cheaper; scrolls are left out, though RequestMany sends
// them as spirit stones.
bool CanBeDiscounted(GachaSummonType kind) {
  return kind == kSpiritStone || kind == kStoneBySpiritStone;
}

int GetDiscountLevel() {
  return LobbyContext::GetSummonDiscount().GetLevel();
}

// Ten summons of kSpiritStone have a price of their own; other totals are the single price times
// the count, so 3 at 50 make 150. The discount is applied to the total, not to a single summon.
int GetPrice(const Wording& wording, int count) {
  const SharedConfig& prices = SharedConfig::Get();
  const bool isSeries = wording.kind == kSpiritStone && count == kMostSummons;
  const int price =
      isSeries ? prices.need_consecutive_spirit_stone_for_summon : prices.*wording.price * count;
  return CanBeDiscounted(wording.kind) ? LobbyContext::GetSummonDiscount().GetPrice(price) : price;
}

// How often, and what it costs.
std::string GetLabel(const Wording& wording, const Answer& answer) {
  if (answer.count == 0) return "";
  const std::string count = answer.hasBonus
                                ? Util::FormatText(ClientDb::GetCaption("max_consecutive_summon_count"),
                                                   {kMostSummons, kBonusSummons})
                                : Util::FormatText(ClientDb::GetCaption("summon_count"), {answer.count});
  const std::string price = Util::FormatText(
      ClientDb::GetCaption(wording.cost), {Util::Int2IncludeCommasString(GetPrice(wording, answer.count))});
  return Util::FormatText(ClientDb::GetCaption("summon_count_and_price"), {count, price});
}

void ShowBox(GachaSummonType kind, const Answer& first, const Answer& second) {
  const Wording* wording = std::find_if(std::begin(kWordings), std::end(kWordings),
                                        [kind](const Wording& each) { return each.kind == kind; });
  if (wording == std::end(kWordings)) return;
  PostUiCommand(UiCommandType::kShowTextButtonMessageBox, ClientDb::GetCaption(wording->title),
                ClientDb::GetCaption(wording->content), true, first.command, GetLabel(*wording, first),
                second.command, GetLabel(*wording, second), second.canBeChosen,
                wording->tip ? ClientDb::GetCaption(wording->tip) : "");
}

}  // namespace

// Expects payable to be at least 1, because the answer for one summon is always offered. With
// payable 25 the second answer is for 10, and with 4 it is for 4; with 1 it still shows the price
// of 10 but can't be chosen, and count_ is 1.
void SummonCountBox::Ask(GachaSummonType kind, int payable, UiCommandType one, UiCommandType many) {
  kind_ = kind;
  isDiscounted_ = CanBeDiscounted(kind) && GetDiscountLevel() > 0;
  const int most = std::clamp(payable, 0, kMostSummons);
  const bool hasMany = most > 1;
  count_ = hasMany ? most : 1;
  // The bonus is worded only for a full ten, and only for these two kinds.
  const bool hasBonus = (kind == kSpiritStone || kind == kPremiumTicket) && most == kMostSummons;
  ShowBox(kind, {one, 1}, {many, hasMany ? most : kMostSummons, hasBonus, hasMany});
}

void SummonCountBox::AskForTen(UiCommandType ten) {
  kind_ = kSpiritStone;
  isDiscounted_ = GetDiscountLevel() > 0;
  count_ = kMostSummons;
  // The second answer has count 0, so its label is empty and it just closes the box.
  ShowBox(kind_, {ten, kMostSummons, true}, {UiCommandType::kCloseOnly});
}

// False only when the question was asked during a discount and none runs now; a question at the
// normal price needs no check.
bool SummonCountBox::IsPriceRight() const {
  if (!isDiscounted_ || GetDiscountLevel() > 0) return true;
  ShowOneButtonMessageBox("gacha_discount_time_over_title", "gacha_discount_time_over");
  return false;
}

void SummonCountBox::RequestMany() const {
  // The server takes scrolls before spirit stones by itself.
  const GachaSummonType asked = kind_ == kStoneByScroll ? kStoneBySpiritStone : kind_;
  // The level depends on kind_, not on the kind that is sent, so scrolls go out with -1, like the
  // other kinds that have no discount.
  ServerCommunicator::Get()->RequestGacha2(static_cast<int>(asked), count_,
                                           CanBeDiscounted(kind_) ? GetDiscountLevel() : -1);
}

// Scrolls and premium tickets count as spirit stones here; the default takes in both kinds paid
// with summon points, and kNone.
GachaPaymentType SummonCountBox::GetPayment() const {
  switch (kind_) {
    case kSpiritStone:
    case kPremiumTicket:
    case kStoneBySpiritStone:
    case kStoneByScroll: return GachaPaymentType::kSpiritStone;
    case kMedal: return GachaPaymentType::kMedal;
    case kStoneByGold: return GachaPaymentType::kGold;
    case kStoneByPiece: return GachaPaymentType::kPiece;
    default: return GachaPaymentType::kSummonPoint;
  }
}
