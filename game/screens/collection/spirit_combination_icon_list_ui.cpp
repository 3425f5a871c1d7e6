/*
 * Shows the emblems as a grid of icons in the chosen order and reports the icon that was touched.
 * Icon and emblem are matched by position.
 */
#include "game/screens/collection/spirit_combination_icon_list_ui.h"

#include "game/data/user_data.h"

void SpiritCombinationIconListUi::ShowSpiritCombinationIconList(CombinationSortingType order,
                                                                const WornEmblems& worn) {
  const auto& emblems = Me().GetCardCombinationDataList(order);
  // Tiles are rebuilt only when the number of emblems changes. Otherwise each icon is given its
  // emblem anew, so every mark has to be set again below.
  if (GetIcons().size() != emblems.size()) {
    grid_.Clear();
    for (size_t i = 0; i < emblems.size(); ++i) grid_.Add();
  }
  for (size_t i = 0; i < emblems.size(); ++i) {
    SpiritCombinationIconButtonUi& icon = *GetIcons()[i];
    icon.SetCombinationId(emblems[i]->no, false);
    icon.SetSelected(false);
    // An emblem counts as new from being earned until it is confirmed.
    icon.SetNewMarkVisible(emblems[i]->achieved && !emblems[i]->confirmed);
    icon.SetUseMarkVisible(worn.IsWorn(emblems[i]->no));
  }
}

void SpiritCombinationIconListUi::SpiritCombinationIconBtnSelector(SpiritCombinationIconButtonUi* icon) {
  if (callback_) callback_(icon);
}
