#include "game/screens/shop/summon_spirit_ui.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/summon_discount.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_manager.h"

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
  return CountPayments(Me().GetPremiumTicketCount(), Prices().need_premium_ticket_for_summon) > 0;
}

}  // namespace

void SummonSpiritUi::Bind(LayoutBinder& layout) {
  layout.Bind("summon_point_label_conn", points_);
  layout.Bind("medal_label_conn", medals_);
  layout.Bind("spirit_stone_label_conn", tickets_);
  layout.Bind("gacha_discount_ani_node", banner_);
  point_.Bind(layout, "point_info_label_conn", "point_summon_count_label_conn", "point_grade_label_conn");
  medal_.Bind(layout, "medal_info_label_conn", "medal_count_label_conn", "medal_grade_label_conn");
  spiritStone_.Bind(layout, "");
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
  layout.Hear(kSummonCardWithSpiritStone, this, &SummonSpiritUi::SummonWithSpiritStone);
  layout.Hear(kSummonConsecutiveCardsWithSpiritStone, this, &SummonSpiritUi::SummonManyWithSpiritStone);
  for (UiCommandType command : {kSummonConsecutiveCardsWithSummonPoint, kSummonConsecutiveCardsWithMedal,
                                kSummonConsecutiveCardsWithPremiumTicket}) {
    layout.Hear(command, [this](const UiCommand&) { question_.RequestMany(); });
  }

  const auto present = [this](GachaPaymentType payment) {
    return [this, payment](const UiCommand&) { OnSummoned(payment); };
  };
  layout.Hear(kCardSummonedWithSummonPoint, present(GachaPaymentType::kSummonPoint));
  layout.Hear(kCardSummonedWithMedal, present(GachaPaymentType::kMedal));
  layout.Hear(kCardSummonedWithSpiritStone, present(GachaPaymentType::kSpiritStone));
  layout.Hear(kConsecutiveSummonFinished, this, &SummonSpiritUi::OnSummonedInARow);
  layout.Hear(kAllSummonResultsPresented, this, &SummonSpiritUi::Refresh);
  layout.Hear(kSummonDiscountChanged, this, &SummonSpiritUi::UpdateDiscount);
}

void SummonSpiritUi::OnNodesLoaded() {
  point_.SetOdds("point_result_grade_in_card_summon");
  medal_.SetOdds("medal_result_grade_in_card_summon");
  spiritStone_.SetOdds("spirit_stone_result_grade_in_card_summon");
  ten_.SetOdds("spirit_stone_result_grade_in_card_summon");
}

void SummonSpiritUi::Show() {
  BaseUi::Show();
  Refresh();
}

void SummonSpiritUi::Hide() {
  BaseUi::Hide();
  banner_->StopAnimation();
  Unschedule(&SummonSpiritUi::UpdateCountdown);
}

void SummonSpiritUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

// -- What it tells

void SummonSpiritUi::Refresh() {
  UpdateInfo();
  UpdateDiscount();
  if (Discount().TakeBanner()) banner_->PlayAnimation(Prices().need_spirit_stone_for_summon);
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

void SummonSpiritUi::UpdateDiscount() {
  spiritStone_.ShowDiscount(Prices().need_spirit_stone_for_summon, !HasTicket());
  ten_.ShowDiscount(Prices().need_consecutive_spirit_stone_for_summon, true);
  if (Discount().GetLevel() > 0) {
    Schedule(&SummonSpiritUi::UpdateCountdown);
  } else {
    Unschedule(&SummonSpiritUi::UpdateCountdown);
  }
}

void SummonSpiritUi::UpdateCountdown(float) {
  if (Discount().GetLevel() == 0) return UpdateDiscount();
  spiritStone_.ShowCountdown();
  ten_.ShowCountdown();
}

// -- The four ways

void SummonSpiritUi::PointSummonBtnSelector() {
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
  const int payable = Discount().GetMaxCount(Me().GetSpiritStone(), Prices().need_spirit_stone_for_summon);
  if (HasTicket()) {
    question_.Ask(GachaSummonType::kPremiumTicket,
                  CountPayments(Me().GetPremiumTicketCount(), Prices().need_premium_ticket_for_summon),
                  kSummonCardWithSpiritStone, kSummonConsecutiveCardsWithPremiumTicket);
  } else if (payable < 1) {
    ShowNotEnoughSpiritStoneBox();
  } else {
    question_.Ask(GachaSummonType::kSpiritStone, payable, kSummonCardWithSpiritStone,
                  kSummonConsecutiveCardsWithSpiritStone);
  }
}

void SummonSpiritUi::ConsecutiveSpiritStoneSummonBtnSelector() {
  if (Me().GetSpiritStone() < Discount().GetPrice(Prices().need_consecutive_spirit_stone_for_summon)) {
    ShowNotEnoughSpiritStoneBox();
  } else {
    question_.AskForTen(kSummonConsecutiveCardsWithSpiritStone);
  }
}

void SummonSpiritUi::SummonWithSpiritStone() {
  if (question_.IsPriceRight()) ServerCommunicator::Get()->RequestSpiritStoneGacha(Discount().GetLevel());
}

void SummonSpiritUi::SummonManyWithSpiritStone() {
  if (question_.IsPriceRight()) question_.RequestMany();
}

void SummonSpiritUi::OnSummoned(GachaPaymentType payment) {
  std::vector<Asset> results;
  Me().GetSummonGachaResult(results, UserData::Value::kDefaultModifier);
  PresentSummonResults(GachaType::kCard, payment, results);
}

void SummonSpiritUi::OnSummonedInARow(int count, const std::vector<int>& discountLevels) {
  constexpr int kMostResults = 12;
  if (!IsVisible()) return;
  PresentSummonSeries(GetUiId(), GachaType::kCard, question_.GetPayment(), std::min(count, kMostResults),
                      discountLevels);
}
