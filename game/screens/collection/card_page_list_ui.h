#pragma once

#include "engine/draw/label.h"
#include "engine/input/scroll_view.h"
#include "game/screens/collection/card_order.h"
#include "game/screens/collection/card_small_btn_list_ui.h"
#include "game/ui/base_ui.h"

// A page with all spirits of the player.
class CardPageListUi : public BaseUi {
 public:
  void Show() override;
  void AfterHideAnimationCallback() override;
  CardSmallBtnListUi& GetList() { return *list_; }

 protected:
  CardPageListUi(UiId id, CardSmallBtnListUi::ListMode mode) : BaseUi(id), mode_(mode) {}
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  virtual void ListButtonSelector(MiddleCardButtonUi* tile) = 0;

 private:
  void SetInventoryList();
  void ExitBtnSelector();

  CardSmallBtnListUi::ListMode mode_;
  Ref<engine::ScrollView> view_;
  Ref<CardSmallBtnListUi> list_;
  CardOrder order_;
};

// Here he looks at them, and sees how many there are to find: a tap tells all about one.
class CardPageListListUi : public CardPageListUi {
 public:
  CardPageListListUi() : CardPageListUi(UiId::kCardPageListListUi, CardSmallBtnListUi::ListMode::kNormal) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void ListButtonSelector(MiddleCardButtonUi* tile) override;

  Ref<engine::TextLabel> found_;
};

// Here he chooses whom to promote. Whoever newly can be has a mark, until the player leaves and the server
// has heard that he saw it.
class CardPagePromotionListUi : public CardPageListUi {
 public:
  CardPagePromotionListUi()
      : CardPageListUi(UiId::kCardPagePromotionListUi, CardSmallBtnListUi::ListMode::kPromotion) {}
  bool TryHide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void ListButtonSelector(MiddleCardButtonUi* tile) override;
  void OnMarksConfirmed();

  bool isLeaving_ = false;  // the server has not answered yet
};
