#pragma once

#include <array>

#include "game/ui/base_ui.h"

// The bar at the bottom of every lobby screen: six buttons to the main pages, marks for what is new there,
// and a line that tells about the page on view.
class MainMenuUi : public BaseUi {
 public:
  MainMenuUi() : BaseUi(UiId::kMainMenuUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void Menu1BtnSelector();
  void Menu2BtnSelector() { OpenPage(UiId::kSpiritMainUi); }
  void Menu3BtnSelector();
  void Menu4BtnSelector() { OpenPage(UiId::kSummonSpiritUi); }
  void Menu5BtnSelector();
  void Menu6BtnSelector() { OpenPage(UiId::kSystemOptionPageUi); }
  void OpenPage(UiId id);

  void UpdateAlarm(float dt);
  void UpdateCardMark();
  void SetSynthesisMark(bool shown);
  // Meanwhile touches reach what is shown before the page.
  void SetButtonsEnabled(bool enabled) { SetUntouchable(!enabled); }
  void OnScreenShown(const std::string& captionId, UiId screen);
  void OnReadyRoomHidden();
  void HighlightPage(UiId screen);
  void KeepPageLit();
  void PlayUiDescAnimation();
  void ShowDiscount(bool shown);
  void UpdateGachaDiscountState();
  void UpdateDiscountTime(float dt);
  void UpdateFriendRequestCount();

  std::array<Ref<engine::ControlButton>, 6> buttons_;
  Ref<engine::Node> cardNewMark_, synthesisNewMark_, freeMark_;
  Ref<engine::Node> discountMarks_[2];
  Ref<engine::TextLabel> discountTime_, description_;
  Ref<engine::BitmapLabel> friendRequestCount_;

  UiId page_ = UiId::kHomePageMainUi;  // the last one with a button here
  bool isInShop_ = false;
  int shownDiscountSeconds_ = 0;
  bool synthesisFinished_ = false;
};
