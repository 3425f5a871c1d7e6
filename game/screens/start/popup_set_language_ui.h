#pragma once

#include <array>

#include "engine/draw/label.h"
#include "engine/storage/languages.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_proxy.h"

// Where the player chooses one of the languages. The server is asked after a question, so the proxy
// keeps the choice when the popup is gone.
class PopupSetLanguageUi : public BaseUi {
 public:
  static constexpr int kNone = -1;

  PopupSetLanguageUi() : BaseUi(UiId::kPopupSetLanguageUi) {}
  void Hide() override;
  int GetSelectedOption() const { return selected_; }

  static void RequestLanguage(int option);  // when it is another one than now

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(int language);
  void OnChangeConfirmed();
  void OnLanguageChanged();
  void Select(int option);
  void EnglishBtnSelector() { Select(1); }
  void KoreanBtnSelector() { Select(2); }
  void JapaneseBtnSelector() { Select(3); }
  void SimpleChineseBtnSelector() { Select(4); }
  void CancelBtnSelector();
  void ConfirmBtnSelector();

  Ref<engine::ControlButton> cover_, cancel_, confirm_;
  Ref<engine::TextLabel> title_, description_;
  std::array<Ref<engine::ControlButton>, engine::kLanguages.size()> buttons_;
  std::array<Ref<engine::Node>, engine::kLanguages.size()> checks_;
  int selected_ = kNone;
};

class PopupSetLanguageUiProxy : public UiProxy {
 public:
  PopupSetLanguageUiProxy() : UiProxy(UiId::kPopupSetLanguageUi) {}
  void Prepare() override;
  void LoadUiComplete() override;
  void BeforeUnLoadUi() override;

 private:
  void OnChangeConfirmed(const UiCommand& command);
  void OnLanguageChanged(const UiCommand& command);

  int kept_ = PopupSetLanguageUi::kNone;
};
