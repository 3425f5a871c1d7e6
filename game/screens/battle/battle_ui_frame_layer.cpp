/*
 * Draws what the battle reports through the BattleHud interface: gauge, score, gold, cards, items
 * and emblems. The battle pushes values in and this layer keeps no state of the game, apart from
 * the last number drawn by each counter. The way back is the pause, which stops the battle and
 * opens the pause menu.
 */
#include "game/screens/battle/battle_ui_frame_layer.h"

#include <utility>

#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/battle_coordinator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

void BattleUiFrameLayer::Bind(LayoutBinder& layout) {
  layout.Bind("play_gauge_root_conn", gaugeRoot_);
  layout.Bind("play_gauge_conn", gauge_);
  layout.Bind("play_gauge_alert_conn", gaugeWarning_);
  layout.Bind("score_font_conn", score_.label);
  layout.Bind("gold_font_conn", gold_.label);
  // The order gives the slot numbers: fire is 0, water 1, light 2. Names in the layout count from
  // 1, the arrays from 0, so "fire_grade_star_1" lands in stars[0] of card 0.
  const char* const elements[] = {"fire", "water", "light"};
  for (int slot = 0; slot < kCards; ++slot) {
    const std::string element = elements[slot];
    layout.Bind(element + "_image_conn", cards_[slot].picture);
    for (int star = 0; star < kTopCardGrade; ++star) {
      layout.Bind(element + "_grade_star_" + std::to_string(star + 1), cards_[slot].stars[star]);
    }
  }
  for (int i = 0; i < kItemPlaces; ++i) {
    layout.Bind("item" + std::to_string(i + 1) + "_slot_conn", itemPlaces_[i]);
  }
  for (int i = 0; i < kGradeStars; ++i) layout.Bind("star_" + std::to_string(i + 1) + "_conn", stars_[i]);
  for (int i = 0; i < kEmblemSlots; ++i) {
    layout.Bind("emblem_slot_" + std::to_string(i + 1), emblems_[i]);
  }
  layout.Handle("PauseBtnSelector", this, &BattleUiFrameLayer::PauseBtnSelector);
  layout.HandleNothing("ConsoleBtnSelector");  // for developers
  // A pause by command takes the same path as the button, with the same checks.
  layout.Hear(UiCommandType::kPauseBattle, this, &BattleUiFrameLayer::PauseBtnSelector);
}

// -- Numbers

void BattleUiFrameLayer::Counter::Show(int number) {
  // Stores the new number and compares the old one in a single step. As the stored number begins
  // at 0, a first 0 leaves the label as the layout made it.
  if (number == std::exchange(shown, number)) return;
  std::string text;
  Util::Int2IncludeCommasString(number, text);
  label->SetCaption(text);
}

void BattleUiFrameLayer::ShowPlayGauge(float rate, uint8_t warningOpacity) {
  gauge_->SetScaleY(rate);
  gaugeWarning_->SetOpacity(warningOpacity);
}

void BattleUiFrameLayer::PlaceGradeStar(int star, float y) {
  stars_[star]->SetPositionY(y);
  stars_[star]->SetVisible(true);
}

// -- Who helps

void BattleUiFrameLayer::ShowCard(int slot, const std::string& picture, int grade) {
  ShowPicture(cards_[slot].picture, picture);
  cards_[slot].SetGrade(grade);
}

void BattleUiFrameLayer::Card::SetGrade(int grade) {
  for (int star = 1; star <= kTopCardGrade; ++star) {
    // Below the top grade the stars add up: grade 4 lights stars 1 to 4. Grade 6 lights star 6
    // alone.
    const bool isLit = grade < kTopCardGrade ? star <= grade : star == kTopCardGrade;
    stars[star - 1]->SetVisible(isLit);
  }
}

engine::Vec2 BattleUiFrameLayer::GetItemPlace(int place) const {
  // The origin of the node, turned into window coordinates.
  return itemPlaces_[place]->ToWindow({});
}

void BattleUiFrameLayer::ShowEmblem(int slot, const std::string& picture) {
  // An empty name means an empty slot, which is hidden and keeps its old picture.
  emblems_[slot]->SetVisible(!picture.empty());
  if (!picture.empty()) emblems_[slot]->SetEmblemTexture(picture);
}

// -- The pause

void BattleUiFrameLayer::PauseBtnSelector() {
  BattleCoordinator* battle = BattleCoordinator::Get();
  const bool isOffering = CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime) > 0;
  // While the offer to continue still has time left, or when the battle is paused already, a pause
  // is ignored.
  if (isOffering || battle->IsPaused()) return;
  battle->Pause();
  const UiManager* manager = UiManager::Get();
  // Showing the menu sets it back to its first page, so a menu that is already open is left alone.
  if (!manager->IsUiVisible(UiId::kPauseMenuUiLayer)) manager->GetUi(UiId::kPauseMenuUiLayer)->Show();
  // A countdown still on the screen gives way to the menu.
  if (manager->IsUiVisible(UiId::kBattleResumeCountUi)) manager->GetUi(UiId::kBattleResumeCountUi)->Hide();
}
