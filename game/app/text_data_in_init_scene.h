#pragma once

#include <string>

// The texts that are shown before the game tables exist ("text_in_init_scene.xml"). Read once, at launch.
class TextDataInInitScene {
 public:
  static void Init();
  static void Uninit();

  // In the player's language, else in English. Its "//" become line breaks, or blanks.
  static std::string GetCaption(const std::string& id, bool lineBreaks = true);
};
