#pragma once

#include <array>
#include <string>

#include "game/data/game_types.h"
#include "game/screens/shop/rune_counts.h"
#include "game/ui/zoom_button.h"

// The ways to the black markets. The first visit of a day is free, each further one costs more runes; an open
// market can be entered again.
class ItemPageMarkets {
 public:
  void Bind(LayoutBinder& layout);
  void Update();

  void OpenPending();  // asks the server
  void OnOpened();     // and leads there

 private:
  struct Market {
    Ref<ZoomControlButtonUi> button;
    Ref<engine::TextLabel> timeLeft, admission, free;
    Ref<engine::Sprite> rune;
    Ref<engine::BitmapLabel> price;
  };

  void TryOpen(BlackMarketSummonType type);

  std::array<Market, 3> markets_;  // as BlackMarketSummonType counts them
  RuneCounts owned_;
  BlackMarketSummonType pending_ = BlackMarketSummonType::kNone;
};
