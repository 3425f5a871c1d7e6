/*
 * Draws one way to pay on a summon page: its price, how many summons the player's means allow, and
 * the odds. The discounted kind adds marks, a countdown and a struck-out price. Show must come
 * before ShowDiscount, which measures the price text that Show has set.
 */
#include "game/screens/shop/summon_offer.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"

namespace {

constexpr engine::Color kEnough{58, 177, 220}, kTooLittle{220, 58, 79};

std::string Format(const std::string& captionId, int number) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {Util::Int2IncludeCommasString(number)});
}

}  // namespace

void SummonOffer::Bind(LayoutBinder& layout, const std::string& price, const std::string& count,
                       const std::string& odds) {
  layout.Bind(price, price_);
  layout.Bind(count, count_);
  layout.Bind(odds, odds_);
}

void SummonOffer::SetOdds(const char* captionId) {
  odds_->SetCaption(ClientDb::GetCaption(captionId));
}

// captionId is a stem: shop_summon_by_gold words the count, and shop_summon_by_gold_desc the
// price. With too little for one summon, the shortage caption takes the place of the count, in the
// other colour.
void SummonOffer::Show(const std::string& captionId, int owned, int price, const char* shortage) {
  const int count = CountPayments(owned, price);
  price_->SetCaption(Format(captionId + "_desc", price));
  count_->SetCaption(count > 0 ? Format(captionId, count) : ClientDb::GetCaption(shortage));
  count_->SetColor(count > 0 ? kEnough : kTooLittle);
}

// The prefix lets layouts whose node names differ only in their beginning share these bindings.
void DiscountedSummonOffer::Bind(LayoutBinder& layout, const std::string& prefix) {
  SummonOffer::Bind(layout, prefix + "spirit_stone_info_label_conn",
                    prefix + "spirit_stone_summon_count_label_conn",
                    prefix + "spirit_stone_grade_label_conn");
  layout.Bind(prefix + "gacha_event_1_mark", marks_[0]);
  layout.Bind(prefix + "gacha_event_2_mark", marks_[1]);
  layout.Bind(prefix + "gacha_remain_time_label", countdown_);
  layout.Bind(prefix + "discounted_spirit_stone_info_label", discountedPrice_);
  layout.Bind(prefix + "discount_line_cover_image", strike_);
}

void DiscountedSummonOffer::ShowDiscount(int price, bool paysSpiritStones) {
  const SummonDiscount& discount = LobbyContext::GetSummonDiscount();
  const int level = discount.GetLevel();
  // Marks and countdown follow the level alone; the lower price also needs spirit stones to be
  // what is paid.
  const bool isCheaper = level > 0 && paysSpiritStones;
  marks_[0]->SetVisible(level == 1);
  marks_[1]->SetVisible(level > 1);
  count_->SetVisible(level == 0);
  countdown_->SetVisible(level > 0);
  ShowCountdown();
  strike_->SetVisible(isCheaper);
  // Stretches the line to 12 units more than the text: a text 88 wide and an image 50 wide give a
  // scale of 2.
  strike_->SetScaleX((price_->GetTextBox().width + 12) / strike_->GetContentSize().width);
  discountedPrice_->SetVisible(isCheaper);
  discountedPrice_->SetCaption(Format("discounted_spirit_stone_price", discount.GetPrice(price)));
}

void DiscountedSummonOffer::ShowCountdown() {
  countdown_->SetCaption(LobbyContext::GetSummonDiscount().GetCountdown());
}
