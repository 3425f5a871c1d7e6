/*
 * Runs the page for summoning magic stones. A tap on one of the ways to pay works out how many
 * summons the player can afford and goes through Ask, which checks room and payment before
 * question_ puts the choice. The chosen answer returns as a command wired in HearAnswers, which
 * leads to the request, and a further command reports the summoned stones. UpdateInfo and
 * ShowDiscounts redraw the offers; both depend on HasScroll, because scrolls replace spirit stones
 * as payment while there are enough of them.
 */
#include "game/screens/shop/summon_magic_stone_ui.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/summon_discount.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

using enum UiCommandType;

namespace {

const SharedConfig& Prices() {
  return SharedConfig::Get();
}

SummonDiscount& Discount() {
  return LobbyContext::GetSummonDiscount();
}

int GetPieces() {
  return Me().GetMagicStoneSummonData().piece;
}

int GetScrolls() {
  return Me().GetMagicStoneSummonData().scroll;
}

// Scrolls are used first.
bool HasScroll() {
  return CountPayments(GetScrolls(), Prices().need_scroll_for_ms_summon) > 0;
}

}  // namespace

void SummonMagicStoneUi::Bind(LayoutBinder& layout) {
  using Self = SummonMagicStoneUi;
  SummonPage::Bind(layout);
  layout.Bind("summon_point_label_conn", points_);
  layout.Bind("magic_piece_label_conn", pieces_);
  layout.Bind("magic_ticket_label_conn", scrolls_);
  layout.Bind("label_inventory_count", room_);
  point_.Bind(layout, "point_info_label_conn", "point_summon_count_label_conn", "point_grade_label_conn");
  gold_.Bind(layout, "gold_info_label_conn", "gold_summon_count_label_conn", "gold_grade_label_conn");
  piece_.Bind(layout, "magic_piece_info_label_conn", "magic_piece_summon_count_label_conn",
              "magic_piece_grade_label_conn");

  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("PointSummonBtnSelector", this, &Self::PointSummonBtnSelector);
  layout.Handle("GoldSummonBtnSelector", this, &Self::GoldSummonBtnSelector);
  layout.Handle("MagicPieceSummonBtnSelector", this, &Self::MagicPieceSummonBtnSelector);
  layout.Handle("SpiritStoneSummonBtnSelector", this, &Self::SpiritStoneSummonBtnSelector);
  HearAnswers(layout);
}

// Three stages are wired here: a single summon is sent directly, or after a price check for spirit
// stones; a series goes through HearMany or the spirit stone handler; and the HearSummoned lines
// tie each result to its payment.
void SummonMagicStoneUi::HearAnswers(LayoutBinder& layout) {
  const auto request = [&layout](UiCommandType type, void (ServerCommunicator::*send)()) {
    // The member pointer is copied into the handler, which runs after this function and its locals
    // are gone; layout is held by reference only for the calls below.
    layout.Hear(type, [send](const UiCommand&) { (ServerCommunicator::Get()->*send)(); });
  };
  request(kSummonMagicStoneWithSummonPoint, &ServerCommunicator::RequestMagicStoneSummonPointGacha);
  request(kSummonMagicStoneWithGold, &ServerCommunicator::RequestMagicStoneGoldGacha);
  request(kSummonMagicStoneWithPiece, &ServerCommunicator::RequestMagicStonePieceGacha);
  layout.Hear(kSummonMagicStoneWithSpiritStone, this, &SummonMagicStoneUi::SummonWithSpiritStone);
  layout.Hear(kSummonConsecutiveMagicStonesWithSpiritStone, this,
              &SummonMagicStoneUi::SummonManyWithSpiritStone);
  HearMany(layout, {kSummonConsecutiveMagicStonesWithSummonPoint, kSummonConsecutiveMagicStonesWithGold,
                    kSummonConsecutiveMagicStonesWithPiece, kSummonConsecutiveMagicStonesWithTicket});
  HearSummoned(layout, kMagicStoneSummonedWithSummonPoint, GachaPaymentType::kSummonPoint);
  HearSummoned(layout, kMagicStoneSummonedWithGold, GachaPaymentType::kGold);
  HearSummoned(layout, kMagicStoneSummonedWithPiece, GachaPaymentType::kPiece);
  // Scrolls have no line of their own: they are grouped with spirit stones, as in
  // SummonCountBox::GetPayment.
  HearSummoned(layout, kMagicStoneSummonedWithSpiritStone, GachaPaymentType::kSpiritStone);
}

void SummonMagicStoneUi::OnNodesLoaded() {
  point_.SetOdds("point_result_grade_in_magic_stone_summon");
  gold_.SetOdds("gold_result_grade_in_magic_stone_summon");
  piece_.SetOdds("magic_piece_result_grade_in_magic_stone_summon");
  spiritStone_.SetOdds("spirit_stone_result_grade_in_magic_stone_summon");
}

// -- What it tells

int SummonMagicStoneUi::GetSpiritStonePrice() const {
  return Prices().need_spirit_stone_for_ms_summon;
}

void SummonMagicStoneUi::UpdateInfo() {
  points_->SetCaption(Util::Int2Str(Me().GetSummonPoint()));
  pieces_->SetCaption(Util::Int2Str(GetPieces()));
  scrolls_->SetCaption(Util::Int2Str(GetScrolls()));
  const int room = GetMagicStoneRoom();
  // The first number is what is taken, not what is free: 50 places with 8 free read as 42 / 50.
  room_->SetCaption(Util::FormatText("%d / %d", {room - GetFreeMagicStoneRoom(), room}));

  point_.Show("shop_summon_by_point", Me().GetSummonPoint(), Prices().need_point_for_ms_summon,
              "not_enough_point_for_summon");
  gold_.Show("shop_summon_by_gold", Me().GetGold(), Prices().need_gold_for_ms_summon,
             "not_enough_gold_for_summon");
  piece_.Show("shop_summon_by_magic_stone_piece", GetPieces(), Prices().need_piece_for_ms_summon,
              "not_enough_magic_stone_piece_for_summon");
  constexpr const char* kTooFewStones = "not_enough_spirit_stone_for_summon";
  // HasScroll makes sure of at least one summon, so the shortage caption can appear only in the
  // other branch.
  if (HasScroll()) {
    spiritStone_.Show("shop_summon_by_magic_stone_ticket", GetScrolls(), Prices().need_scroll_for_ms_summon,
                      kTooFewStones);
  } else {
    spiritStone_.Show("shop_summon_by_spirit_stone", Me().GetSpiritStone(),
                      Prices().need_spirit_stone_for_ms_summon, kTooFewStones);
  }
}

void SummonMagicStoneUi::ShowDiscounts() {
  // The second argument keeps the reduced price and the strike hidden while scrolls pay, since the
  // caption then shows a price in scrolls.
  spiritStone_.ShowDiscount(Prices().need_spirit_stone_for_ms_summon, !HasScroll());
}

// -- The four ways

void SummonMagicStoneUi::Ask(const Way& way, void (*tellShortage)()) {
  // Room comes before payment, so a full inventory is reported even to a player who can't pay.
  // Past both checks the smaller number counts: 7 payable with 3 free places offers up to 3, and
  // question_ gets at least 1, as it expects.
  const int free = GetFreeMagicStoneRoom();
  if (free < 1) {
    ShowOneButtonMessageBox("not_enough_magic_stone_inven_title", "not_enough_magic_stone_inven_desc");
  } else if (way.payable < 1) {
    tellShortage();
  } else {
    question_.Ask(way.kind, std::min(way.payable, free), way.one, way.many);
  }
}

void SummonMagicStoneUi::PointSummonBtnSelector() {
  Ask({GachaSummonType::kStoneBySummonPoint,
       CountPayments(Me().GetSummonPoint(), Prices().need_point_for_ms_summon),
       kSummonMagicStoneWithSummonPoint, kSummonConsecutiveMagicStonesWithSummonPoint},
      [] {
        ShowOneButtonMessageBox("not_enough_summon_point_content_title", "not_enough_summon_point_content");
      });
}

void SummonMagicStoneUi::GoldSummonBtnSelector() {
  Ask({GachaSummonType::kStoneByGold, CountPayments(Me().GetGold(), Prices().need_gold_for_ms_summon),
       kSummonMagicStoneWithGold, kSummonConsecutiveMagicStonesWithGold},
      [] {
        // A yes posts kOpenGoldShop, so a shortage of gold leads on to where it is sold.
        ShowTwoButtonMessageBox("not_enough_gold_title", "not_enough_gold_for_gacha_content", kCloseOnly,
                                MessageBoxBtnType::kNo, kOpenGoldShop, MessageBoxBtnType::kYes);
      });
}

void SummonMagicStoneUi::MagicPieceSummonBtnSelector() {
  Ask({GachaSummonType::kStoneByPiece, CountPayments(GetPieces(), Prices().need_piece_for_ms_summon),
       kSummonMagicStoneWithPiece, kSummonConsecutiveMagicStonesWithPiece},
      [] {
        ShowOneButtonMessageBox("not_enough_magic_stone_piece_title", "not_enough_magic_stone_piece_content");
      });
}

void SummonMagicStoneUi::SpiritStoneSummonBtnSelector() {
  const auto tellShortage = [] { ShowNotEnoughSpiritStoneBox(); };
  // Both ways use the same command for one summon; only the series commands differ. The branch
  // must match the one in UpdateInfo, or the box would ask for another payment than the offer
  // shows.
  if (HasScroll()) {
    Ask({GachaSummonType::kStoneByScroll, CountPayments(GetScrolls(), Prices().need_scroll_for_ms_summon),
         kSummonMagicStoneWithSpiritStone, kSummonConsecutiveMagicStonesWithTicket},
        tellShortage);
  } else {
    // The discount object counts here instead of CountPayments, because the price in spirit stones
    // can be reduced.
    Ask({GachaSummonType::kStoneBySpiritStone,
         Discount().GetMaxCount(Me().GetSpiritStone(), Prices().need_spirit_stone_for_ms_summon),
         kSummonMagicStoneWithSpiritStone, kSummonConsecutiveMagicStonesWithSpiritStone},
        tellShortage);
  }
}

// A question about scrolls is not marked as discounted, so its price check passes at once; for
// spirit stones, a discount that has ended since the question stops the request.
void SummonMagicStoneUi::SummonWithSpiritStone() {
  if (question_.IsPriceRight()) {
    ServerCommunicator::Get()->RequestMagicStoneSpiritStoneGacha(Discount().GetLevel());
  }
}
