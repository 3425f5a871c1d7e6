#include "game/screens/shop/summon_count_box.h"

#include <algorithm>
#include <string>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"

namespace {

using enum GachaSummonType;

constexpr int kMostSummons = 10, kBonusSummons = 2;

struct Wording {
  GachaSummonType kind;
  const char *title, *content, *tip;
};
constexpr Wording kWordings[] = {
    {kSpiritStone, "spirit_stone_gacha_title", "spirit_stone_gacha_content", nullptr},
    {kMedal, "medal_gacha_title", "medal_gacha_content", nullptr},
    {kSummonPoint, "point_gacha_title", "point_gacha_content", nullptr},
    {kPremiumTicket, "premium_gacha_title", "premium_gacha_content", nullptr},
    {kStoneBySpiritStone, "spirit_stone_gacha_title", "spirit_stone_gacha_content_in_magic_stone_summon",
     "spirit_stone_gacha_tip_in_magic_stone_summon"},
    {kStoneByPiece, "magic_stone_piece_gacha_title", "magic_stone_piece_gacha_content_in_magic_stone_summon",
     nullptr},
    {kStoneByGold, "gold_gacha_title", "gold_gacha_content_in_magic_stone_summon", nullptr},
    {kStoneBySummonPoint, "point_gacha_title", "point_gacha_content_in_magic_stone_summon", nullptr},
    {kStoneByScroll, "magic_stone_ticket_gacha_title", "magic_stone_ticket_gacha_content",
     "spirit_stone_gacha_tip_in_magic_stone_summon"},
};

struct Answer {
  UiCommandType command;
  std::string label;
  bool canBeChosen = true;
};

void ShowBox(GachaSummonType kind, const Answer& first, const Answer& second) {
  const Wording* wording = std::find_if(std::begin(kWordings), std::end(kWordings),
                                        [kind](const Wording& each) { return each.kind == kind; });
  if (wording == std::end(kWordings)) return;
  PostUiCommand(UiCommandType::kShowTextButtonMessageBox, ClientDb::GetCaption(wording->title),
                ClientDb::GetCaption(wording->content), true, first.command, first.label, second.command,
                second.label, second.canBeChosen, wording->tip ? ClientDb::GetCaption(wording->tip) : "");
}

std::string FormatCount(int count) {
  return Util::FormatText(ClientDb::GetCaption("summon_count"), {count});
}

std::string FormatTenAndMore() {
  return Util::FormatText(ClientDb::GetCaption("max_consecutive_summon_count"),
                          {kMostSummons, kBonusSummons});
}

bool CanBeDiscounted(GachaSummonType kind) {
  return kind == kSpiritStone || kind == kStoneBySpiritStone;
}

int GetDiscountLevel() {
  return LobbyContext::GetSummonDiscount().GetLevel();
}

}  // namespace

void SummonCountBox::Ask(GachaSummonType kind, int payable, UiCommandType one, UiCommandType many) {
  kind_ = kind;
  isDiscounted_ = CanBeDiscounted(kind) && GetDiscountLevel() > 0;
  const int most = std::clamp(payable, 0, kMostSummons);
  const bool hasMany = most > 1;
  count_ = hasMany ? most : 1;
  const bool hasBonus = (kind == kSpiritStone || kind == kPremiumTicket) && most == kMostSummons;
  ShowBox(kind, {one, FormatCount(1)},
          {many, hasBonus ? FormatTenAndMore() : FormatCount(hasMany ? most : kMostSummons), hasMany});
}

void SummonCountBox::AskForTen(UiCommandType ten) {
  kind_ = kSpiritStone;
  isDiscounted_ = GetDiscountLevel() > 0;
  count_ = kMostSummons;
  ShowBox(kind_, {ten, FormatTenAndMore()}, {UiCommandType::kCloseOnly, ""});
}

bool SummonCountBox::IsPriceRight() const {
  if (!isDiscounted_ || GetDiscountLevel() > 0) return true;
  ShowOneButtonMessageBox("gacha_discount_time_over_title", "gacha_discount_time_over");
  return false;
}

void SummonCountBox::RequestMany() const {
  // The server takes scrolls before spirit stones by itself.
  const GachaSummonType asked = kind_ == kStoneByScroll ? kStoneBySpiritStone : kind_;
  ServerCommunicator::Get()->RequestGacha2(static_cast<int>(asked), count_,
                                           CanBeDiscounted(kind_) ? GetDiscountLevel() : -1);
}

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
