#include "game/ui/boxes/box_use_item.h"

#include <algorithm>
#include <cstdio>

#include "engine/layout/timeline_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_const.h"
#include "game/app/common_context.h"
#include "game/app/util_convert.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/box_tiles.h"

namespace {

constexpr const char* kLevelUpSequence = "crystal_levelup";
constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100};
constexpr int kMostAtOnce = 10;

// At which a card has filled this level.
int GetExperienceAt(int level) {
  return ClientDb::GetDBAttribute("card_level", level, "exp").ToInt();
}

float GetGaugeFraction(int experience) {
  const int needed = Util::GetNeedAffinityExp(Util::ToCardLevel(experience));
  return needed > 0 ? static_cast<float>(Util::ToCurAffinityLevelExp(experience)) / needed : 0;
}

}  // namespace

void MessageBoxUi::UseItemBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("use_crystal_title_label_conn", title_);
  layout.Bind("use_crystal_content_label_conn", message_);
  layout.Bind("use_tens_label_conn", tenUse_);
  layout.Bind("use_tens_label_bg_image", tenUseBackground_);
  layout.Bind("use_tens_wrapper", tenUseWrapper_);
  layout.Bind("use_crystal_card_exp_label_conn", experienceLabel_);
  layout.Bind("use_crystal_card_level_label_conn", levelLabel_);
  layout.Bind("use_crystal_card_btn_conn", card_);
  layout.Bind("exp_bar_image_conn", bar_);
  layout.Bind("use_crystal_box_btn_1_conn", firstButton_);
  layout.Bind("use_crystal_box_btn_2_conn", useButton_);
  layout.Bind("use_crystal_box_btn_4_conn", confirm_);
  layout.Bind("use_tens_check_btn_conn", check_);
  layout.Bind("use_tens_check_btn_image_conn", tick_);
  layout.Bind("use_crystal_box_skip_btn", skip_);
  layout.Handle("UseCrystalConfirmBtnSelector", this, &UseItemBox::ConfirmBtnSelector);
  layout.Handle("UseTenCheckBtnSelector", this, &UseItemBox::UseTenCheckBtnSelector);
  layout.Handle("SkipBtnInUseCrystalBox", this, &UseItemBox::SkipBtnInUseCrystalBox);
  layout.Sequence(kLevelUpSequence);
  layout.Hear(UiCommandType::kUseCrystal, this, &UseItemBox::UseCrystal);
  layout.Hear(UiCommandType::kRequestCrystalUse, this, &UseItemBox::RequestUse);
  layout.Hear(UiCommandType::kReturnToCrystalUseMessageBox, this, &UseItemBox::ReSettingMessageBox);
  layout.Hear(UiCommandType::kCrystalUsed, this, &UseItemBox::OnCrystalUsed);
}

void MessageBoxUi::UseItemBox::Init() {
  messageColor_ = message_->GetColor();
  BaseMessageBox::Init();
}

// -- Opening

void MessageBoxUi::UseItemBox::Open(const UiCommand& command) {
  // The gain that is still running belongs to the card that was shown.
  if (animation_) {
    StopAnimation();
    TellTutorial();
  }
  const DataStream& payload = command.Payload();
  ReadCard(payload);
  if (command.Type() == UiCommandType::kShowCrystalUseMessageBox) {
    OpenForUse(payload);
  } else {
    OpenForViewing(payload);
  }
}

void MessageBoxUi::UseItemBox::ReadCard(const DataStream& payload) {
  title_->SetCaption(payload.Take<std::string>());
  message_->SetCaption(payload.Take<std::string>());
  cardNo_ = payload.Take<int>();
  const auto grade = payload.Take<CardGrade>();
  experience_ = payload.Take<int>();
  ticked_ = false;
  if (auto* tile = dynamic_cast<CardTile*>(card_.get())) {
    tile->SetCardData(cardNo_, grade, experience_, CardInfoViewType::kOwnCard);
  }
}

void MessageBoxUi::UseItemBox::OpenForUse(const DataStream& payload) {
  itemId_ = payload.Take<std::string>();
  ReadButton(payload, 1, firstButton_.get());
  confirmReply_ = payload.Take<UiCommandType>();
  SetButtonPicture(useButton_.get(), payload.Take<MessageBoxBtnType>());
  screen_.SetReply(2, UiCommandType::kUseCrystal);
  SetTicked(false);
  const int owned = GetOwnedCount();
  SetUseItemCheckBox(owned);
  SetExp(experience_);
  Show();
  SetBtnState(owned);
}

void MessageBoxUi::UseItemBox::OpenForViewing(const DataStream& payload) {
  payload.Take<int>();  // nothing that the box shows
  ReadButton(payload, 1, firstButton_.get());
  ReadButton(payload, 2, useButton_.get());
  tenUseWrapper_->SetVisible(false);
  SetExp(experience_);
  Show();
}

void MessageBoxUi::UseItemBox::Show() {
  BaseMessageBox::Show();
  message_->SetVisible(true);
  for (engine::ControlButton* button : {firstButton_.get(), useButton_.get()}) {
    SetButton(button, true, true);
    button->SetColor(kWhite);  // a running gain or a card at its cap has left them grey
  }
  SetButton(confirm_.get(), false, false);
  SetButton(skip_.get(), false, false);
  card_->SetTouchEnabled(false);
  isShown_ = true;
}

void MessageBoxUi::UseItemBox::Hide() {
  BaseMessageBox::Hide();
  for (engine::ControlButton* button : std::initializer_list<engine::ControlButton*>{
           firstButton_.get(), useButton_.get(), confirm_.get(), skip_.get()}) {
    button->SetTouchEnabled(false);
  }
  isShown_ = false;
}

// -- The item and the card

ItemCategory MessageBoxUi::UseItemBox::GetCategory() const {
  return Util::IntToItemCategory(ClientDb::GetDBAttribute("item", itemId_, "category").ToInt());
}

const CardData* MessageBoxUi::UseItemBox::FindCard() const {
  return Me().FindCardData(cardNo_);
}

int MessageBoxUi::UseItemBox::GetOwnedCount() const {
  const std::map<int, ItemData>& items = Me().GetItemDataList();
  const auto item = items.find(ClientDb::ToNo("item", itemId_));
  return item == items.end() ? 0 : item->second.count;
}

int MessageBoxUi::UseItemBox::GetTopLevel() const {
  const SharedConfig& config = SharedConfig::Get();
  return GetCategory() == ItemCategory::kCrystal ? config.crystal_valid_level_max
                                                 : config.philosopher_stone_valid_level_max;
}

void MessageBoxUi::UseItemBox::CheckLevelOver() {
  const int experience = Me().GetCardExp(cardNo_);
  const bool isCrystal = GetCategory() == ItemCategory::kCrystal;
  levelState_ = LevelState::kUsable;
  if (experience >= GetExperienceAt(GetTopLevel())) {
    levelState_ = isCrystal ? LevelState::kCrystalLimit : LevelState::kStoneLimit;
  } else if (!isCrystal) {
    const int increase = Me().GetCapIncreaseByUseCrystal(cardNo_);
    const int cap = GetTopLevel() + increase - SharedConfig::Get().card_level_cap_increase_max;
    if (experience >= GetExperienceAt(cap)) levelState_ = LevelState::kCardCap;
  }
}

// How many items can go at once.
void MessageBoxUi::UseItemBox::SetUseItemCheckBox(int owned) {
  const ItemCategory category = GetCategory();
  if (category == ItemCategory::kCrystal) {
    tenUseCount_ = std::min(owned, kMostAtOnce);
    overCap_ = false;
  } else if (category == ItemCategory::kPhilosopherStone) {
    const SharedConfig& config = SharedConfig::Get();
    const int increase = Me().GetCapIncreaseByUseCrystal(cardNo_);
    const int cap = config.card_level_cap + std::min(config.card_level_cap_increase_max, increase);
    const int room = GetExperienceAt(cap) - experience_;
    const int effect = ClientDb::GetDBAttribute("item", itemId_, "effect_amount").ToInt();
    tenUseCount_ = effect > 0 ? std::min({room / effect, owned, kMostAtOnce}) : 0;
    overCap_ = room < effect;
  } else {
    return;
  }
  tenUse_->SetCaption(Util::FormatText(ClientDb::GetCaption("message_box_use_ten_desc"), {tenUseCount_}));
  tenUseWrapper_->SetVisible(tenUseCount_ > 1);
}

// -- What the box shows

void MessageBoxUi::UseItemBox::SetExp(int experience) {
  const CardData* card = FindCard();
  const int cap = SharedConfig::Get().card_level_cap + (card ? card->levelCapIncrease : 0);
  const std::string level = std::to_string(Util::ToCardLevel(experience)) + " / " + std::to_string(cap);
  const bool levelGained = levelLabel_->GetCaption() != level;
  levelLabel_->SetCaption(level);
  float fraction = GetGaugeFraction(experience);
  if (animation_ && state_ == AnimationState::kRunning && levelGained) {
    state_ = AnimationState::kLevelUp;
    // On a hidden box it would only disturb the one that is shown.
    if (isShown_) screen_.GetTimeline()->RunSequence(kLevelUpSequence);
    CheckLevelOver();
    fraction = 0;
  }
  bar_->SetScaleX(fraction * CommonConst::Get().lengthScale);
  char percent[16];
  std::snprintf(percent, sizeof(percent), "%3.2f%%", fraction * 100);
  experienceLabel_->SetCaption(state_ == AnimationState::kLevelUp ? "0%" : percent);
}

void MessageBoxUi::UseItemBox::SetBtnState(int owned) {
  CheckLevelOver();
  const bool usable = levelState_ == LevelState::kUsable && owned > 0;
  const bool capped = levelState_ == LevelState::kCardCap;
  SetButton(firstButton_.get(), usable || capped, usable || capped);
  SetButton(useButton_.get(), usable || capped, usable);
  SetButton(confirm_.get(), !usable && !capped, !usable && !capped);
  SetTenUseVisible(usable);
  if (usable || capped) {
    firstButton_->SetColor(kWhite);
    useButton_->SetColor(usable ? kWhite : kGrey);
    SetButtonPicture(useButton_.get(), MessageBoxBtnType::kYes);
  }
  if (usable) return;
  message_->SetCaption(ClientDb::GetCaption(capped ? "spirit_reinforcement_desc_5"
                                            : levelState_ == LevelState::kUsable ? "not_enough_crystal"
                                                                                 : "over_level_use_crystal"));
}

void MessageBoxUi::UseItemBox::SetButton(engine::ControlButton* button, bool shown, bool usable) {
  button->SetVisible(shown);
  button->SetTouchEnabled(usable);
}

void MessageBoxUi::UseItemBox::SetTenUseVisible(bool visible) {
  tenUse_->SetVisible(visible);
  tenUseBackground_->SetVisible(visible);
  tick_->SetVisible(visible);
  SetButton(check_.get(), visible, visible);
}

void MessageBoxUi::UseItemBox::SetTicked(bool ticked) {
  ticked_ = ticked;
  useCount_ = ticked ? std::max(tenUseCount_, 1) : 1;
  SetTick(tick_, ticked);
}

// -- Buttons and commands

void MessageBoxUi::UseItemBox::UseTenCheckBtnSelector() {
  SetTicked(!ticked_);
}

void MessageBoxUi::UseItemBox::SkipBtnInUseCrystalBox() {
  if (state_ == AnimationState::kRunning || state_ == AnimationState::kLevelUp) {
    state_ = AnimationState::kFinishing;
  }
}

void MessageBoxUi::UseItemBox::ConfirmBtnSelector() {
  PostUiCommand(confirmReply_);
  screen_.HideAndClear();
}

void MessageBoxUi::UseItemBox::OnCrystalUsed() {
  if (screen_.IsVisible() && isShown_) StartAnimation();
}

void MessageBoxUi::UseItemBox::UseCrystal() {
  const CardData* card = FindCard();
  if (animation_ || !isShown_ || !card) return;
  if (card->exp >= GetExperienceAt(GetTopLevel()) || GetOwnedCount() < useCount_) return;
  if (overCap_) {
    PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("over_reinforce_title"),
                  ClientDb::GetCaption("over_reinforce_desc"), UiCommandType::kReturnToCrystalUseMessageBox,
                  MessageBoxBtnType::kNo, UiCommandType::kRequestCrystalUse, MessageBoxBtnType::kYes);
  } else {
    PostUiCommand(UiCommandType::kRequestCrystalUse);
  }
}

void MessageBoxUi::UseItemBox::RequestUse() {
  if ((!isShown_ && !overCap_) || !FindCard()) return;
  if (overCap_) ReSettingMessageBox();  // the warning has taken its place
  if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
    server->RequestUseCrystal(cardNo_, itemId_, useCount_);
  }
}

void MessageBoxUi::UseItemBox::ReSettingMessageBox() {
  const std::string item =
      ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemId_, "name_capt_id").ToString());
  PostUiCommand(UiCommandType::kShowCrystalUseMessageBox,
                Util::FormatText(ClientDb::GetCaption("use_crystal_title"), {item}),
                Util::FormatText(ClientDb::GetCaption("use_crystal_content"), {item}), cardNo_,
                Util::GetHighestGrade(FindCard(), 1), experience_, itemId_, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, UiCommandType::kHideItemUsePage, MessageBoxBtnType::kYes);
}

// -- The gauge runs

void MessageBoxUi::UseItemBox::StartAnimation() {
  gain_ = Me().GetExpByUseCrystal(cardNo_);
  state_ = AnimationState::kStart;
  animation_ = std::make_unique<FrameCallback>([this](float dt) { Update(dt); });
}

void MessageBoxUi::UseItemBox::Update(float dt) {
  switch (state_) {
    case AnimationState::kStart: {
      constexpr float kSecondsPerLevel = 0.35f, kShortest = 1;
      levelState_ = LevelState::kUsable;
      SetExp(experience_);
      if (AudioManager* audio = CommonContext::GetAudioManager()) {
        audio->PlayLobbyEventEffect(LobbySoundType::kUseCrystal);
      }
      message_->SetColor(kGrey);
      firstButton_->SetColor(kGrey);
      useButton_->SetColor(kGrey);
      firstButton_->SetTouchEnabled(false);
      useButton_->SetTouchEnabled(false);
      check_->SetTouchEnabled(false);
      confirm_->SetVisible(false);
      SetButton(skip_.get(), true, true);
      const int levels = Util::ToCardLevel(experience_ + gain_) - Util::ToCardLevel(experience_);
      duration_ = std::max(kSecondsPerLevel * levels, kShortest);
      elapsed_ = 0;
      state_ = AnimationState::kRunning;
      break;
    }
    case AnimationState::kRunning: RunGauge(dt); break;
    case AnimationState::kLevelUp:
      // Another box may have taken the timeline.
      if (screen_.GetTimeline()->GetRunningSequence() != kLevelUpSequence) {
        state_ = AnimationState::kRunning;
      }
      break;
    case AnimationState::kFinishing: FinishAnimation(); break;
  }
}

void MessageBoxUi::UseItemBox::RunGauge(float dt) {
  constexpr float kGaugesPerSecond = 4;
  const auto experienceAt = [this](float seconds) {
    return experience_ + static_cast<int>(gain_ * std::clamp(seconds / duration_, 0.f, 1.f));
  };
  const int from = experienceAt(elapsed_), to = experienceAt(elapsed_ + dt);
  const float movement = Util::ToCardLevel(from) < Util::ToCardLevel(to)
                             ? 1 - GetGaugeFraction(from) + GetGaugeFraction(to)
                             : GetGaugeFraction(to) - GetGaugeFraction(from);
  const float limit = kGaugesPerSecond * dt;
  elapsed_ += movement > limit ? dt * limit / movement : dt;
  SetExp(experienceAt(elapsed_));
  if (elapsed_ >= duration_) state_ = AnimationState::kFinishing;
}

void MessageBoxUi::UseItemBox::CompletedAnimation(const std::string& sequence) {
  if (sequence == kLevelUpSequence && state_ == AnimationState::kLevelUp) state_ = AnimationState::kRunning;
}

void MessageBoxUi::UseItemBox::FinishAnimation() {
  StopAnimation();
  experience_ += gain_;
  SetExp(experience_);
  SetButton(skip_.get(), false, false);
  const int owned = GetOwnedCount();
  SetBtnState(owned);
  if (levelState_ == LevelState::kUsable && owned > 0) {
    SetButtonPicture(firstButton_.get(), MessageBoxBtnType::kClose);
    SetButtonPicture(useButton_.get(), MessageBoxBtnType::kReselect);
    SetUseItemCheckBox(owned);
    SetTicked(ticked_);
    SetTenUseVisible(owned != 1);
  }
  TellTutorial();
}

void MessageBoxUi::UseItemBox::StopAnimation() {
  state_ = AnimationState::kStart;
  animation_.reset();
  message_->SetColor(messageColor_);
}

void MessageBoxUi::UseItemBox::TellTutorial() {
  PostUiCommand(UiCommandType::kTutorialEventOccurred, kLevelUpSequence);
}
