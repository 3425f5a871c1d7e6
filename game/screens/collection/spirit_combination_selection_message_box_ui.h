#pragma once

#include <array>

#include "game/data/data_records.h"
#include "game/screens/collection/combination_cond_button_ui.h"
#include "game/screens/collection/spirit_combination_icon_button_ui.h"
#include "game/ui/base_ui.h"

// What an emblem does and which spirits earn it. Here the player puts it on, or pays for one that his rank
// does not open yet.
class SpiritCombinationSelectionMessageBoxUi : public BaseUi {
 public:
  SpiritCombinationSelectionMessageBoxUi() : BaseUi(UiId::kSpiritCombinationSelectionMessageBoxUi) {}
  void PopupEquipSpiritCombinationBtnSelector();  // pressed by the lobby's tutorial too

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnShow(int emblem);
  void SetCombiData(const CardCombinationData& emblem);
  void OnEmblemChanged();

  void PopupSpiritCombinationIconBtnSelector();
  void OnUnlockConfirmed();
  void PopupCloseBtnSelector();

  // The information of a card lies above the page, but not above a popup.
  void OnCardInfoShown();
  void OnCardInfoHidden();

  Ref<engine::TextLabel> title_, description_;
  Ref<ZoomControlButtonUi> equip_;
  Ref<SpiritCombinationIconButtonUi> icon_;
  std::array<Ref<CombinationCondButtonUi>, 3> cards_;
  int emblem_ = 0;
};
