/*
 * Runs a wheel of six slots from the tap on start to the prize. The tap passes checks and
 * questions, whose answers come back as commands, until Play notes which slots can win and sends
 * the request. Update then moves the light by the state: spinning at a steady pace, slowing once
 * the player stops it, halted on the won slot, and shown while that slot plays its animation. The
 * reply must have named the won slot before a stop counts. OnPrizeShown, Leave or a failed reply
 * makes the wheel idle again.
 */
#include "game/screens/shop/today_gacha.h"

#include <algorithm>
#include <utility>

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr int kPlaysADay = 3;
constexpr float kFastStep = 0.1f, kSlowestStep = 0.7f;
constexpr float kSlowingTime = 3, kHaltedTime = 0.5f;

int GetPrice() {
  const SharedConfig& config = SharedConfig::Get();
  const int prices[] = {config.need_spirit_stone_for_round_gacha_1,
                        config.need_spirit_stone_for_round_gacha_2,
                        config.need_spirit_stone_for_round_gacha_3};
  const int plays = Me().GetTodayGachaCount();
  // The plays already made choose the price: 0 takes the first, 2 the third. At 3, or with a
  // negative count, the price is 0, for which ShowNextPlay has a caption of its own.
  return plays >= 0 && plays < kPlaysADay ? prices[plays] : 0;
}

std::string Format(const char* captionId, int number) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {number});
}

void ShowNoMorePlaysBox() {
  PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("can_not_today_gacha_title"),
                Format("can_not_today_gacha_desc", kPlaysADay), UiCommandType::kCloseOnly,
                MessageBoxBtnType::kConfirm);
}

void AskToPay(const char* titleCaptionId, const std::string& text, UiCommandType yes) {
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption(titleCaptionId), text,
                UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, yes, MessageBoxBtnType::kYes);
}

// Of no use to who has no magic stones yet.
bool IsAboutMagicStones(const TodayGachaData& prize) {
  return prize.type == AssetType::kScroll || prize.type == AssetType::kPiece ||
         prize.type == AssetType::kMagicStone;
}

void SetPicture(const Ref<ZoomControlButtonUi>& button, const std::string& path, bool enabled) {
  Util::ChangeControlButtonSprite(
      button.get(), Util::ConvertResourcePathByLanguageOpt("Graphics/Lobby/UI/Image/" + path +
                                                           (enabled ? ".png" : "_disable.png")));
}

}  // namespace

void TodayGacha::Bind(LayoutBinder& layout) {
  layout.Bind("node_today_gacha_menu_wrapper", menu_);
  layout.Bind("label_today_gacha_title", title_);
  layout.Bind("btn_go_limited_sale", toPackages_);
  layout.Bind("btn_refresh_gacha_list", refresh_);
  layout.Bind("btn_today_gacha", button_);
  layout.Bind("label_today_gacha_need_info", price_);
  layout.Bind("label_today_gacha_count", playsLeft_);
  for (size_t i = 0; i < slots_.size(); ++i)
    layout.Bind("today_gacha_slot_" + std::to_string(i + 1), slots_[i]);
  layout.Handle("RefreshGachaListBtnSelector", [this] { RefreshGachaListBtnSelector(); });
  layout.Hear(UiCommandType::kAskPlayTodayGacha, this, &TodayGacha::AskToPlay);
  layout.Hear(UiCommandType::kPlayTodayGacha, this, &TodayGacha::Play);
  layout.Hear(UiCommandType::kRefreshTodayGacha, this, &TodayGacha::RequestNewPrizes);
  layout.Hear(UiCommandType::kPlayTodayGachaReplied, this, &TodayGacha::OnPlayReplied);
  layout.Hear(UiCommandType::kRefreshTodayGachaReplied, this, &TodayGacha::OnNewPrizes);
  layout.Hear(UiCommandType::kTodayGachaPrizeAnimationFinished, this, &TodayGacha::OnPrizeShown);
}

void TodayGacha::Init() {
  title_->SetCaption(ClientDb::GetCaption("event_shop_title"));
  button_->SetCallbacks([this] { StartGachaBtnSelector(); }, [this] { StopGachaBtnSelector(); });
  Hide();
}

// -- What lies on the wheel

void TodayGacha::Show() {
  menu_->SetVisible(true);
  SetPicture(toPackages_, "Button_popup/kor/btn_special_limite_sale", !Me().GetPackageShopItemList().empty());
  ShowSlots();
  ShowNextPlay();
}

void TodayGacha::ShowSlots() {
  for (const auto& slot : slots_) slot->SetVisible(false);
  size_t place = 0;
  for (const auto& [no, prize] : Me().GetTodayGachaInfo()) {
    // Prizes fill the slots in the order of the list, and those past the sixth are left out. Play
    // and OnPlayReplied must count places the same way, or the light would stop on another prize.
    if (place == slots_.size()) break;
    slots_[place]->SetVisible(true);
    slots_[place++]->ShowTodayGachaSlot(prize);
  }
}

void TodayGacha::ShowNextPlay() {
  const int plays = Me().GetTodayGachaCount(), price = GetPrice();
  const bool hasPrizes = !Me().GetTodayGachaInfo().empty();
  // Touch depends on there being prizes, the picture on the plays. After one play the button looks
  // disabled but still takes a tap, and RefreshGachaListBtnSelector then tells why it is refused.
  refresh_->SetTouchEnabled(hasPrizes);
  SetPicture(refresh_, "Event_shop/kor/btn_list_renew", plays < 1);
  button_->SetTodayGachaButtonUi(TodayGachaButtonUi::State::kStart);
  button_->SetEnableTodayGachaButton(hasPrizes && plays < kPlaysADay);
  price_->SetCaption(price < 1 ? ClientDb::GetCaption("today_gacha_not_exist_cost")
                               : Format("today_gacha_cost", price));
  playsLeft_->SetCaption(Util::Int2Str(kPlaysADay - plays));
}

// -- Other prizes

void TodayGacha::RefreshGachaListBtnSelector() {
  if (!IsIdle()) return;
  const int plays = Me().GetTodayGachaCount(), price = SharedConfig::Get().need_gold_for_round_gacha_reset;
  if (plays >= kPlaysADay) {
    ShowNoMorePlaysBox();
  } else if (plays > 0) {
    ShowOneButtonMessageBox("not_refresh_today_gacha_title", "not_refresh_today_gacha_desc");
  } else if (Price::Gold(price).CheckOwned()) {
    AskToPay("refresh_today_gacha_title", Format("refresh_today_gacha_desc", price),
             UiCommandType::kRefreshTodayGacha);
  }
}

void TodayGacha::RequestNewPrizes() {
  if (screen_.IsVisible()) ServerCommunicator::Get()->RequestRoundGachaRefresh();
}

void TodayGacha::OnNewPrizes(bool success) {
  if (success && screen_.IsVisible() && menu_->IsVisible()) ShowSlots();
}

// -- A play begins

void TodayGacha::StartGachaBtnSelector() {
  const auto& prizes = Me().GetTodayGachaInfo();
  if (!IsIdle() || prizes.empty()) return;
  const bool isBeginner = Me().GetRank() < LobbyConst::Get().magic_stone_user_min_rank;
  // This case must come before the price check, because GetPrice gives 0 once no plays are left.
  if (Me().GetTodayGachaCount() >= kPlaysADay) {
    ShowNoMorePlaysBox();
  } else if (!Price::SpiritStones(GetPrice()).CheckOwned()) {
    return;
  } else if (isBeginner && std::any_of(prizes.begin(), prizes.end(), [](const auto& each) {
               return !each.second.disabled && IsAboutMagicStones(each.second);
             })) {
    ShowTwoButtonMessageBox("not_enough_rank_today_gacha_title", "not_enough_rank_today_gacha_desc",
                            UiCommandType::kCloseOnly, MessageBoxBtnType::kNo,
                            UiCommandType::kAskPlayTodayGacha, MessageBoxBtnType::kConfirm);
  } else {
    AskToPlay();
  }
}

void TodayGacha::AskToPlay() {
  if (screen_.IsVisible()) {
    AskToPay("today_gacha_title", Format("today_gacha_desc", GetPrice()), UiCommandType::kPlayTodayGacha);
  }
}

void TodayGacha::Play() {
  if (!screen_.IsVisible() || !IsIdle()) return;
  canWin_.fill(false);
  size_t place = 0;
  // The light follows this copy until the play ends, even if the prize list changes meanwhile.
  // Places without a prize stay false and are skipped.
  for (const auto& [no, prize] : Me().GetTodayGachaInfo()) {
    if (place < canWin_.size()) canWin_[place++] = !prize.disabled;
  }
  state_ = State::kSpinning;
  time_ = stepTime_ = 0;
  stepLength_ = kFastStep;
  current_ = won_ = kNoSlot;
  // Until the reply sets this, a tap on stop is ignored and the light keeps spinning.
  isDecided_ = false;
  button_->SetTodayGachaButtonUi(TodayGachaButtonUi::State::kStop);
  ServerCommunicator::Get()->RequestRoundGacha();
}

void TodayGacha::OnPlayReplied(bool success) {
  const int slotNo = success ? Me().GetTodayGachaResultSlotNo("round_gacha") : kNoSlot;
  const auto& prizes = Me().GetTodayGachaInfo();
  // The reply names a prize by its number, while won_ is a place on the wheel. If the list runs 3,
  // 5, 9, number 5 gives place 1.
  const auto prize = prizes.find(slotNo);
  const auto place = static_cast<size_t>(std::distance(prizes.begin(), prize));
  // A play that Leave has ended is idle by now, so even a good reply takes the way below, which
  // lets the gold go and shows no prize.
  if (!IsIdle() && prize != prizes.end() && place < slots_.size()) {
    won_ = static_cast<int>(place);
    isDecided_ = true;
    return;
  }
  if (success) ReleaseGold();  // it was held back for a prize that nobody will see
  End();
}

// -- The light runs

void TodayGacha::Update(float dt) {
  time_ += dt;
  switch (state_) {
    case State::kIdle:
    case State::kShown: break;
    case State::kSpinning:
      if (time_ < kFastStep) break;
      time_ = 0;
      Step();
      break;
    case State::kSlowing:
      stepTime_ += dt;
      if (stepTime_ >= stepLength_) {
        stepTime_ = 0;
        Step();
        // The light halts only right after a step onto the won slot, so it does not jump there. In
        // the first three seconds it runs on past it.
        if (time_ > kSlowingTime && current_ == won_) {
          state_ = State::kHalted;
          time_ = 0;
          break;
        }
      }
      // Each second makes a step 0.1 seconds longer, so from 0.1 it grows to about 0.4 in three
      // seconds. After that the pace is kept until the light arrives.
      if (time_ <= kSlowingTime) stepLength_ = std::min(stepLength_ + 0.1f * dt, kSlowestStep);
      break;
    case State::kHalted:
      if (time_ < kHaltedTime) break;
      state_ = State::kShown;
      slots_[won_]->RunGachaCompleteAni();
      break;
  }
}

void TodayGacha::StopGachaBtnSelector() {
  if (state_ != State::kSpinning || !isDecided_) return;
  state_ = State::kSlowing;
  time_ = 0;
  button_->RunGachaStopButtonClickAni();
}

void TodayGacha::Step() {
  // FindNextSlot still reads the old current_, as exchange stores the new one afterwards. If only
  // one slot can win, both are the same, so it must be turned off first and then on.
  const int before = std::exchange(current_, FindNextSlot());
  if (before != kNoSlot) slots_[before]->SetVisibleSelection(false);
  if (current_ != kNoSlot) slots_[current_]->SetVisibleSelection(true);
}

int TodayGacha::FindNextSlot() const {
  const int count = static_cast<int>(canWin_.size());
  // Running up to count itself brings the search back to where it began, so a lone slot finds
  // itself again. From kNoSlot, which is -1, the first try is slot 0; from slot 5 it is 6 % 6 = 0.
  for (int i = 1; i <= count; ++i) {
    const int slot = (current_ + i) % count;
    if (canWin_[slot]) return slot;
  }
  return kNoSlot;
}

// -- and ends

void TodayGacha::OnPrizeShown() {
  ReleaseGold();
  End();
}

void TodayGacha::Leave() {
  if (IsIdle()) return;
  // The request is not called back. Its reply will find the wheel idle and start no prize.
  state_ = State::kIdle;
  ReleaseGold();
}

void TodayGacha::End() {
  state_ = State::kIdle;
  // Show also brings back the start button that Play had replaced. Out of sight this is left to
  // the next Show.
  if (screen_.IsVisible() && menu_->IsVisible()) Show();
}

void TodayGacha::ReleaseGold() {
  PostUiCommand(UiCommandType::kHoldBackGoldOfOperation, "");
  PostUiCommand(UiCommandType::kRefreshPlayerInfo);
}
