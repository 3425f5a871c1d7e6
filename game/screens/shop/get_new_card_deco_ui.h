#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/data/game_types.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// Shows a spirit that the player has just got. The reveal climbs from grade 1 to the spirit's own.
class GetNewCardDecoUi : public BaseUi {
 public:
  GetNewCardDecoUi() : BaseUi(UiId::kGetNewCardDecoUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }

  // -- What is shown
  void OnCardGained(bool playCurtain, UiCommandType curtain, bool isNew, int cardNo, CardGrade grade,
                    UiCommandType closeCommand);
  void OnCardPromoted();
  void OnCardAwakened();
  void PresentChanged(int cardNo, CardGrade grade);
  void SetCard(int cardNo, CardGrade grade, bool isNew, UiCommandType closeCommand);
  void ShowElements();

  void Reveal();
  void SelfBtnSelector();

  int cardNo_ = 0;
  CardGrade grade_ = 1;
  bool isNew_ = false;
  UiCommandType closeCommand_ = UiCommandType::kCloseOnly;
  std::string waitingSequence_;  // until the curtain has closed
  bool hasNext_ = false;         // the close command brought another card

  std::array<Ref<engine::Sprite>, kMaxCardGrade> pictures_;  // the spirit at each grade
  std::array<Ref<engine::Sprite>, 2> masks_;
  Ref<engine::Sprite> element_, secondElement_;
  Ref<engine::Node> secondElementPlace_;
  Ref<engine::TextLabel> name_;
};
