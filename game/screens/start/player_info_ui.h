#pragma once

#include <optional>

#include "game/screens/start/held_gold.h"
#include "game/ui/base_ui.h"

// The bar at the top of every lobby screen: name, rank, wings, spirit stones and gold.
class PlayerInfoUi : public BaseUi {
 public:
  PlayerInfoUi() : BaseUi(UiId::kPlayerInfoUi) {}

 private:
  // Wings as they were at some moment.
  struct Wings {
    int count, refreshTime;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void BuyGoldBtnSelector();
  void BuySpiritStoneBtnSelector();

  void SetPlayerInfoUi();
  void UpdatePlayerInfo();
  void UpdateGold();
  void SetExpGauge(float part, int rank);
  void SyncGold(SyncGoldType type, const std::string& key, int amount);
  void SyncQuestGold(SyncGoldType type, const std::string& key, int amount);
  void HoldBackGold(const std::string& modifier) { excludedModifier_ = modifier; }
  void ShowWingsBeforeRankUp(int count, int refreshTime);
  void ShowCurrentWings() { wingsBeforeRankUp_.reset(); }
  void SetButtonsEnabled(bool enabled) { buttonsEnabled_ = enabled; }
  void UpdateTimer(float dt);
  void UpdateRefrsehTime();
  Wings GetWings() const;

  Ref<engine::TextLabel> nickname_, wingTime_;
  Ref<engine::BitmapLabel> level_, spiritStones_, gold_, wingCount_;
  Ref<engine::Sprite> expBar_, wingBar_, wingsFull_, wingPanel_;
  Ref<engine::Node> wingNode_;
  std::vector<Ref<engine::Node>> unused_;  // a panel with wings of three kinds, kept for older layouts

  int foundGold_ = 0;  // by the last refresh
  HeldGold heldRewards_, heldQuestRewards_;
  std::string excludedModifier_;
  std::optional<Wings> wingsBeforeRankUp_;  // while the result page presents the rank-up
  float sinceRefresh_ = 0;
  bool buttonsEnabled_ = true;
};
