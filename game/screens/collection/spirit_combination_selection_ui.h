#pragma once

#include <array>

#include "game/screens/collection/emblem_place_view.h"
#include "game/screens/collection/spirit_combination_icon_list_ui.h"
#include "game/screens/collection/worn_emblems.h"
#include "game/ui/base_ui.h"

// Here the player puts emblems on: he picks a place, then an emblem, and reads what it does before he wears
// it. The server hears of it when he leaves.
class SpiritCombinationSelectionUi : public BaseUi {
 public:
  SpiritCombinationSelectionUi() : BaseUi(UiId::kSpiritCombinationSelectionUi) {}
  void Show() override;
  void Hide() override;
  bool TryHide() override;
  void AfterHideAnimationCallback() override;

  // -- Pressed by the lobby's tutorial too
  void SpiritCombinationSlotBtnSelector(engine::Object* sender, unsigned event);
  SpiritCombinationIconListUi& GetIconList() { return *icons_; }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  // -- The places
  void ViewSpiritCombinationSlotList();
  bool TrySelectSpiritCombinationSlot(int place);
  void OfferPlace(int place);
  void AskToBuyPlace(int place, const char* contentCaptionId, int price, UiCommandType buy);
  void OnPlacesChanged();
  void OnPlaceUnlocked();

  // -- The emblems
  void ShowIcons();
  void SetSortingMode(CombinationSortingType order);
  void OnEmblemsChanged();
  void OnNewEmblemConfirmed(bool success);
  void OnIconTapped(SpiritCombinationIconButtonUi* icon);
  void HandleChangeEmblemIdx(int emblem);

  // -- Leaving
  void TryRequestConfirmCardCombinationNew();
  void OnSaved();
  void OnSaveFailed();

  void ExitBtnSelector();
  void ResetBtnSelector();
  void LevelOrderBtnSelector() { SetSortingMode(CombinationSortingType::kByHighRank); }
  void EnableOrderBtnSelector() { SetSortingMode(CombinationSortingType::kByAvailability); }

  std::array<EmblemPlaceView, WornEmblems::kPlaces> places_;
  EmblemPlaceView fourthPlace_;  // layouts have it, the game does not
  Ref<engine::ScrollView> iconView_;
  Ref<SpiritCombinationIconListUi> icons_;
  Ref<ZoomControlButtonUi> reset_, levelOrder_, enableOrder_;

  WornEmblems worn_;
  int selectedPlace_ = 0;  // 0 is none
  CombinationSortingType order_ = CombinationSortingType::kByHighRank;
  bool isSaving_ = false;  // the player wants to leave, and the server has not answered yet
};
