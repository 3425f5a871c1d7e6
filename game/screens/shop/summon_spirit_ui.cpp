/*
 * Runs a page with four buttons to summon: by points, by medals, by tickets or else spirit stones,
 * and ten at once by spirit stones. A tap checks what the player owns before it asks the question.
 * The answer arrives as a command that Bind has tied to a server request, and the reply as another
 * that presents the results. Tickets and stones share one button, so HasTicket decides alike for
 * the text, the discount and the question.
 */
#include "game/screens/shop/summon_spirit_ui.h"

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/summon_discount.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"

using enum UiCommandType;

namespace {

const SharedConfig& Prices() {
  return SharedConfig::Get();
}

SummonDiscount& Discount() {
  return LobbyContext::GetSummonDiscount();
}

// Tickets are used first.
bool HasTicket() {
  // UpdateInfo, ShowDiscounts and the button all ask here, so the price on show is of the kind
  // that a tap will use.
  return CountPayments(Me().GetPremiumTicketCount(), Prices().need_premium_ticket_for_summon) > 0;
}

}  // namespace

void SummonSpiritUi::Bind(LayoutBinder& layout) {
  // The base binds spiritStone_, the banner and the commands that the pages share. OnNodesLoaded
  // and UpdateInfo use spiritStone_, so this call must stay.
  SummonPage::Bind(layout);
  layout.Bind("summon_point_label_conn", points_);
  layout.Bind("medal_label_conn", medals_);
  layout.Bind("spirit_stone_label_conn", tickets_);
  point_.Bind(layout, "point_info_label_conn", "point_summon_count_label_conn", "point_grade_label_conn");
  medal_.Bind(layout, "medal_info_label_conn", "medal_count_label_conn", "medal_grade_label_conn");
  ten_.Bind(layout, "consecutive_");

  layout.Handle("PointSummonBtnSelector", this, &SummonSpiritUi::PointSummonBtnSelector);
  layout.Handle("MedalSummonBtnSelector", this, &SummonSpiritUi::MedalSummonBtnSelector);
  layout.Handle("SpiritStoneSummonBtnSelector", this, &SummonSpiritUi::SpiritStoneSummonBtnSelector);
  layout.Handle("ConsecutiveSpiritStoneSummonBtnSelector", this,
                &SummonSpiritUi::ConsecutiveSpiritStoneSummonBtnSelector);
  layout.HandleOptional("ExitBtnSelector", this, &SummonSpiritUi::ExitBtnSelector);

  layout.Hear(kSummonCardWithSummonPoint,
              [](const UiCommand&) { ServerCommunicator::Get()->RequestSummonPointGacha(); });
  layout.Hear(kSummonCardWithMedal, [](const UiCommand&) { ServerCommunicator::Get()->RequestMedalGacha(); });
  // A single summon by ticket is answered with this command as well, so SummonWithSpiritStone
  // serves both kinds of payment.
  layout.Hear(kSummonCardWithSpiritStone, this, &SummonSpiritUi::SummonWithSpiritStone);
  // Stone summons in a row pass a price check first. The three commands below go straight to the
  // request, since no discount enters their prices here.
  layout.Hear(kSummonConsecutiveCardsWithSpiritStone, this, &SummonSpiritUi::SummonManyWithSpiritStone);
  HearMany(layout, {kSummonConsecutiveCardsWithSummonPoint, kSummonConsecutiveCardsWithMedal,
                    kSummonConsecutiveCardsWithPremiumTicket});
  HearSummoned(layout, kCardSummonedWithSummonPoint, GachaPaymentType::kSummonPoint);
  HearSummoned(layout, kCardSummonedWithMedal, GachaPaymentType::kMedal);
  HearSummoned(layout, kCardSummonedWithSpiritStone, GachaPaymentType::kSpiritStone);
}

void SummonSpiritUi::OnNodesLoaded() {
  point_.SetOdds("point_result_grade_in_card_summon");
  medal_.SetOdds("medal_result_grade_in_card_summon");
  spiritStone_.SetOdds("spirit_stone_result_grade_in_card_summon");
  ten_.SetOdds("spirit_stone_result_grade_in_card_summon");
}

// -- What it tells

int SummonSpiritUi::GetSpiritStonePrice() const {
  return Prices().need_spirit_stone_for_summon;
}

void SummonSpiritUi::UpdateInfo() {
  const int points = Me().GetSummonPoint(), medals = Me().GetMedal(), tickets = Me().GetPremiumTicketCount();
  points_->SetCaption(Util::Int2Str(points));
  medals_->SetCaption(Util::Int2Str(medals));
  tickets_->SetCaption(Util::Int2Str(tickets));

  constexpr const char* kTooFewStones = "not_enough_spirit_stone_for_summon";
  point_.Show("shop_summon_by_point", points, Prices().need_point_for_summon, "not_enough_point_for_summon");
  medal_.Show("shop_summon_by_medal", medals, Prices().need_medal_for_summon, "not_enough_medal_for_summon");
  if (HasTicket()) {
    spiritStone_.Show("shop_summon_by_premium_ticket", tickets, Prices().need_premium_ticket_for_summon,
                      kTooFewStones);
  } else {
    spiritStone_.Show("shop_summon_by_spirit_stone", Me().GetSpiritStone(),
                      Prices().need_spirit_stone_for_summon, kTooFewStones);
  }
  ten_.Show("shop_summon_by_spirit_stone", Me().GetSpiritStone(),
            Prices().need_consecutive_spirit_stone_for_summon, kTooFewStones);
}

void SummonSpiritUi::ShowDiscounts() {
  // With a ticket at hand the tap would take the ticket, so the first offer is told that no stones
  // are paid. The ten are paid with stones in any case, hence the fixed true.
  spiritStone_.ShowDiscount(Prices().need_spirit_stone_for_summon, !HasTicket());
  ten_.ShowDiscount(Prices().need_consecutive_spirit_stone_for_summon, true);
}

void SummonSpiritUi::ShowCountdowns() {
  SummonPage::ShowCountdowns();
  ten_.ShowCountdown();
}

// -- The four ways

void SummonSpiritUi::PointSummonBtnSelector() {
  // Below 1 there is nothing to ask. Otherwise the number goes to the question together with two
  // commands, one for a single summon and one for many.
  const int payable = CountPayments(Me().GetSummonPoint(), Prices().need_point_for_summon);
  if (payable < 1) {
    ShowOneButtonMessageBox("not_enough_summon_point_content_title", "not_enough_summon_point_content");
  } else {
    question_.Ask(GachaSummonType::kSummonPoint, payable, kSummonCardWithSummonPoint,
                  kSummonConsecutiveCardsWithSummonPoint);
  }
}

void SummonSpiritUi::MedalSummonBtnSelector() {
  const int payable = CountPayments(Me().GetMedal(), Prices().need_medal_for_summon);
  if (payable < 1) {
    ShowOneButtonMessageBox("not_enough_medal_title", "not_enough_medal_content");
  } else {
    question_.Ask(GachaSummonType::kMedal, payable, kSummonCardWithMedal, kSummonConsecutiveCardsWithMedal);
  }
}

void SummonSpiritUi::SpiritStoneSummonBtnSelector() {
  const int price = Prices().need_spirit_stone_for_summon;
  if (HasTicket()) {
    // Tickets go first even while a discount runs, and the count offered rests on tickets alone,
    // with no stones added to make up more.
    question_.Ask(GachaSummonType::kPremiumTicket,
                  CountPayments(Me().GetPremiumTicketCount(), Prices().need_premium_ticket_for_summon),
                  kSummonCardWithSpiritStone, kSummonConsecutiveCardsWithPremiumTicket);
  } else if (Price::SpiritStones(Discount().GetPrice(price)).CheckOwned()) {
    // GetMaxCount is given the usual price, while CheckOwned above was asked with the discounted
    // one, so the two must not share one value.
    question_.Ask(GachaSummonType::kSpiritStone, Discount().GetMaxCount(Me().GetSpiritStone(), price),
                  kSummonCardWithSpiritStone, kSummonConsecutiveCardsWithSpiritStone);
  }
}

void SummonSpiritUi::ConsecutiveSpiritStoneSummonBtnSelector() {
  const int price = Discount().GetPrice(Prices().need_consecutive_spirit_stone_for_summon);
  // Yes to the ten posts the same command as many single stone summons, so both pass the price
  // check in SummonManyWithSpiritStone.
  if (Price::SpiritStones(price).CheckOwned()) question_.AskForTen(kSummonConsecutiveCardsWithSpiritStone);
}

void SummonSpiritUi::SummonWithSpiritStone() {
  // The discount may change while the question is open. The price is therefore checked again, and
  // the level sent is the one at the time of the answer, not of the tap.
  if (question_.IsPriceRight()) ServerCommunicator::Get()->RequestSpiritStoneGacha(Discount().GetLevel());
}
