#pragma once

#include <string>

// What stays the same for a run: this device's id, the screen's scale, and "GameRes/common_const.xml".
struct CommonConst {
  static const CommonConst& Get();  // that of the common context; without one the values below

  void Load(const std::string& installId);

  std::string installId;
  float lengthScale = 1;  // window width / 640: for lengths, positions and speeds from battle data
  float visualScale = 1;  // the same number, for the battle's pictures
  float aspect = 1;       // window width / height
  bool soundActivation = false;
  float bgmFadeTime = 0;  // seconds
  int maxCardGrade = 0;
};
