#pragma once

#include <array>
#include <map>
#include <string>

#include "game/data/game_types.h"

// Pictures and timings that many screens share: "ui_const" in "GameRes/ui.xml". What is missing there is ""
// or 0.
struct UiConst {
  struct CardPictures {
    std::string GetPropertyMark(CardType type) const;
    std::string GetFrame(CardGrade grade) const;

    std::map<CardType, std::string> propertyMarks;
    std::map<CardGrade, std::string> frames;
  };

  void Load();
  // Again after a resource update, since they lie in the language's folder.
  void LoadMSGBoxBtnRes();
  std::string GetMessageBoxButton(MessageBoxBtnType type) const;

  float scrollViewBottomPos = 0;  // height of the strip that the bottom bar covers, in design units
  std::array<std::string, 6> messageBoxButtons;
  CardPictures smallCard, middleCard, bigCard;                        // big cards have no frames
  float captionInTime = 0, captionDelayTime = 0, captionOutTime = 0;  // a screen's description, in seconds
};
