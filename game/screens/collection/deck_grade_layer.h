#pragma once

#include <array>
#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/hold_press.h"

// On the deck page: at which of its grades shall a spirit fly? The higher ones are stronger and cost more.
class DeckGradeLayer : public engine::Object {
 public:
  void Bind(LayoutBinder& layout);
  void Init(std::function<void(CardGrade)> chosen);
  void Show(const CardData& card, CardType element);
  void Hide() { layer_->SetVisible(false); }
  bool IsVisible() const { return layer_->IsVisible(); }
  void ShowStrength(const CardData& card);  // it has eaten

  void OnTouch(CardGrade grade, unsigned event);

 private:
  struct Grade {
    Ref<MiddleCardButtonUi> tile;
    Ref<engine::TextLabel> cost, reinforcement;
    Ref<engine::Sprite> costLack;
    Ref<engine::Node> missing;  // the star in the place of a grade that he doesn't have
    bool isAffordable = false;
  };

  void ShowGrade(Grade& grade, const CardData& card, CardGrade number, int budget);
  void OnTapped(MiddleCardButtonUi* tile);
  void OnHeld(MiddleCardButtonUi* tile);

  Ref<engine::Node> layer_;
  Ref<engine::BitmapLabel> level_;
  Ref<engine::TextLabel> name_;
  std::array<Grade, kMaxCardGrade> grades_;
  std::function<void(CardGrade)> chosen_;
  HoldPress<MiddleCardButtonUi> press_{this, &DeckGradeLayer::OnTapped, &DeckGradeLayer::OnHeld};
};
