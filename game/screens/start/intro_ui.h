#pragma once

#include "engine/input/edit_box.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_proxy.h"

// A new player's first minute: the story begins, he chooses his name, the story goes on, and the first battle
// starts.
class IntroUi : public BaseUi, public engine::EditBoxDelegate {
 public:
  IntroUi() : BaseUi(UiId::kIntroUi) {}
  ~IntroUi() override;

  void Show() override;
  void Hide() override;

  void OnEditingBegan(engine::EditBox* box) override { box->SetCaption(""); }
  void OnReturn(engine::EditBox* box) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void ConfirmNicknameSelector();
  void SkipBtnSelector();
  void CompletedAnimationCb(const std::string& sequence);

  void OnNicknameChanged();
  void OnBattleStartAccepted();
  void HideNicknameInput() { SetEditBoxShown(false); }
  void ShowNicknameInput() { SetEditBoxShown(true); }

  void AskForNickname();
  void PlaySecondHalf();
  void RequestStartPlay();
  void EnterBattleTutorial();
  void SetEditBoxShown(bool shown);
  void SetSkipShown(bool shown);
  void PlayLatterMusic(float dt);
  void PlaySiren(float dt);
  void PlayLetsGo(float dt);

  Ref<engine::ControlButton> confirm_, skip_;
  Ref<engine::Node> editBoxPlace_;
  Ref<engine::EditBox> editBox_;
  std::string defaultName_;
  bool alarmPlays_ = false, playRequested_ = false, battleStarts_ = false;
};

// For a registry that lists the screen without "static_load".
class IntroUiProxy : public UiProxy {
 public:
  IntroUiProxy() : UiProxy(UiId::kIntroUi) {}
};
