#pragma once

#include <string>

#include "game/screens/shop/select_use_crystal_card_small_btn_list_ui.h"
#include "game/ui/base_ui.h"

// Above the item page: which spirit shall get the crystal, the philosopher's stone or the higher limit?
class SelectUseItemPageUi : public BaseUi {
 public:
  SelectUseItemPageUi() : BaseUi(UiId::kSelectUseItemPageUi) {}
  void AfterHideAnimationCallback() override;

 private:
  enum SortOrder { kByReinforce = 1, kByProperty = 2 };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(const std::string& itemId);
  void OnClosed();
  void ShowTitle();
  void SetSortOrder(SortOrder order);
  void AlignByPropertyBtnSelector() { SetSortOrder(kByReinforce); }  // each names the order in force
  void AlignByReinforceBtnSelector() { SetSortOrder(kByProperty); }
  void ExitBtnSelector();

  std::string itemId_;
  SortOrder sortOrder_ = kByProperty;

  Ref<engine::Sprite> title_;
  Ref<ZoomControlButtonUi> sortByProperty_, sortByReinforce_;
  Ref<engine::ScrollView> view_;
  Ref<SelectUseCrystalCardSmallBtnListUi> cards_;
};
