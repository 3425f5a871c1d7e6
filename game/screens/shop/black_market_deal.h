#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"

// How long the black market stays open for this visit.
class BlackMarketHours {
 public:
  void Open(int endTime) { endTime_ = endTime; }
  void Close() { endTime_ = 0; }
  int GetSecondsLeft() const;
  // Whoever comes too late is told so, and led out.
  bool CheckOpen() const;

 private:
  int endTime_ = 0;
};

// One kind of deal in the black market: a part of its page, which shows one at a time.
class BlackMarketDeal {
 public:
  BlackMarketDeal(BlackMarketKind kind, const BlackMarketHours& hours) : kind_(kind), hours_(hours) {}
  virtual ~BlackMarketDeal() = default;

  virtual void Bind(LayoutBinder& layout) = 0;
  virtual void Init() {}      // once the layout is there
  virtual void Update() = 0;  // from the player's data
  virtual void OnEntered() {}
  void SetVisible(bool visible) { part_->SetVisible(visible); }
  void ShowTime(int seconds);

 protected:
  // What the market says about this deal.
  std::string GetInfo() const;

  const BlackMarketKind kind_;
  const BlackMarketHours& hours_;
  Ref<engine::Node> part_;
  Ref<engine::TextLabel> info_, time_;
};
