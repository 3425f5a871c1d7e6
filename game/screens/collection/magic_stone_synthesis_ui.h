#pragma once

#include <array>

#include "game/screens/collection/magic_stone_synthesis_list_ui.h"
#include "game/ui/base_ui.h"

// Here the player chooses two magic stones of one rank that shall become one.
class MagicStoneSynthesisUi : public BaseUi {
 public:
  MagicStoneSynthesisUi() : BaseUi(UiId::kMagicStoneSynthesisUi) {}
  void Show() override;
  void AfterHideAnimationCallback() override;

 private:
  enum MagicStoneSlotInSynthesis { kLeft = 0, kRight = 1 };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnRankSet(MagicStoneRankType rank);
  void Begin();
  void ShowMagicStoneList(MagicStoneListSortTypeInSynthesis order);

  // -- The two places
  void SelectSlot(MagicStoneSlotInSynthesis slot);
  void ShowSlot(MagicStoneSlotInSynthesis slot, int stoneNo);
  void OnSlotsChanged();
  void MagicStoneBtnSelector(MagicStoneIconUi* icon);
  void OnStoneSelected(int stoneNo);

  // -- Becoming one
  bool IsReady() const { return stoneNos_[kLeft] != 0 && stoneNos_[kRight] != 0; }
  void SynthesisBtnSelector();
  void OnFinished();
  void OnPresented();

  void ExitBtnSelector();
  void SortByPropertyBtnSelector() { ShowMagicStoneList(MagicStoneListSortTypeInSynthesis::kByWish); }
  void SortByWishBtnSelector() { ShowMagicStoneList(MagicStoneListSortTypeInSynthesis::kByProperty); }
  void SynthesisFormulaBtnSelector();

  Ref<engine::Sprite> title_;
  std::array<Ref<MagicStoneIconUi>, 2> slots_;
  std::array<Ref<ZoomControlButtonUi>, 2> sortButtons_;  // each tells the order in force, leads to the other
  Ref<ZoomControlButtonUi> synthesis_;
  Ref<engine::ScrollView> view_;

  MagicStoneRankType rank_ = MagicStoneRankType::kB;
  MagicStoneSlotInSynthesis selected_ = kLeft;
  std::array<int, 2> stoneNos_{};  // the server's numbers; 0 is an empty place
};
