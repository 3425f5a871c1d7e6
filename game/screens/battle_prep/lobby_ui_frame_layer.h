#pragma once

#include <array>
#include <memory>

#include "engine/draw/label.h"
#include "engine/input/edit_box.h"
#include "game/screens/battle_prep/battle_test_choices.h"
#include "game/ui/base_ui.h"
#include "game/ui/hold_press.h"

// The launcher for test battles: developers choose everything that a battle needs, without server and login.
class LobbyUiFrameLayer : public BaseUi {
 public:
  LobbyUiFrameLayer();
  ~LobbyUiFrameLayer() override;

  void Prepare() override;
  // A battle that the command line describes begins at once, the first time.
  void Show() override;

 private:
  class PhaseEditBoxDelegate;
  using Button = engine::ControlButton;
  using Label = Ref<engine::TextLabel>;

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void StartBtnSelector();
  // What also reacts to a long press
  void OnTapped(Button* button);
  void OnHeld(Button* button);
  void OnChanged();
  void ShowChoices();

  BattleTestChoices choices_;
  Ref<Button> friend_;
  enum { kPhaseUp, kPhaseDown };
  std::array<Ref<Button>, 10> titled_;
  std::array<Ref<Button>, 4> combinations_;
  HoldPress<Button> holdPress_{this, &LobbyUiFrameLayer::OnTapped, &LobbyUiFrameLayer::OnHeld};

  std::array<Label, 4> skillLabels_, abilityLabels_, combinationLabels_, overlayLabels_;
  Label phaseLabel_, levelLabel_, gradeLabel_, itemLabel_, characterLabel_, weaponLabel_;
  std::unique_ptr<PhaseEditBoxDelegate> phaseTyping_;
};
