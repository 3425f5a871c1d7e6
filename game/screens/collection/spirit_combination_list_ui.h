/*
 * Declares a page that keeps just its widgets and the sorting order. The ids and the selection
 * live in the list, which the page reaches through UI commands.
 */
#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/data/game_types.h"
#include "game/screens/collection/spirit_combination_icon_button_ui.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/base_ui.h"

// The book of emblems: all of them with the spirits that earn them, and what the chosen one does.
class SpiritCombinationListUi : public BaseUi {
 public:
  SpiritCombinationListUi() : BaseUi(UiId::kSpiritCombinationListUi) {}
  void Show() override;
  void AfterHideAnimationCallback() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SetSortingMode(CombinationSortingType order);
  void SetSelectedCombinationId(const std::string& id);

  void ExitBtnSelector();
  void LevelOrderBtnSelector() { SetSortingMode(CombinationSortingType::kByHighRank); }
  void EnableOrderBtnSelector() { SetSortingMode(CombinationSortingType::kByAvailability); }

  Ref<ZoomControlButtonUi> levelOrder_, enableOrder_;
  Ref<engine::TextLabel> title_, description_;
  Ref<SpiritCombinationIconButtonUi> icon_;
  Ref<engine::ScrollView> listView_;
  // Neither order handler asks for this starting value, so the first call from either one passes
  // the equality check in SetSortingMode and refills the list.
  CombinationSortingType order_ = CombinationSortingType::kByLowRank;
};
