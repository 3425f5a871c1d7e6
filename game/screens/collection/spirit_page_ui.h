#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/rank_lock.h"
#include "game/ui/zoom_button.h"

// What can be done with spirits: choose three for the deck, look at all, promote them, combine two.
class SpiritPageUi : public BaseUi {
 public:
  SpiritPageUi() : BaseUi(UiId::kSpiritPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void HideClosedEntries();
  void UpdateNewMark();
  void OnNews();
  void OnPromotableCardsConfirmed(bool success);

  void ExitBtnSelector();
  void SelectBtnSelector();
  void ListBtnSelector();
  void PromotionBtnSelector();
  void SynthesisBtnSelector();
  void RandomSelectBtnSelector();
  void AwakeningBtnSelector();

  Ref<ZoomControlButtonUi> deck_, list_, promotion_, synthesis_, randomDeck_, awakening_;
  Ref<engine::Node> deckMark_, listMark_, promotionMark_, synthesisMark_, randomDeckMark_, awakeningMark_;
  RankLock synthesisLock_, randomDeckLock_;
};
