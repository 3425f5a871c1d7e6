#pragma once

#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/draw/texture.h"
#include "game/battle/battle_init_data.h"
#include "game/battle/session/battle_loading_profiler.h"

// What the loading screen loads for a battle: those entries of four lists that belong to a file of templates
// that the battle has loaded, or to its land.
class BattlePreload {
 public:
  void ClearCategories() { categories_.clear(); }
  void AddCategory(const std::string& name) { categories_.insert(name); }
  bool IsValidCategory(const std::string& names) const;  // one of them is there

  int Prepare(const BattleInitData& data);  // how many entries there are
  bool LoadNext();                          // false when nothing is left
  int GetLoadedCount() const { return loadedCount_; }
  static void LoadAllSounds();
  void LetGo() { pictures_.clear(); }

 private:
  // In the order in which they are loaded. Language pictures carry text, one file a language.
  enum Kind { kSounds, kLanguagePictures, kPictures, kLayouts, kAtlases, kKindCount };

  bool LoadFile();
  int ReadList(const std::string& name, Kind kind);
  void Load(Kind kind, const std::string& file);

  std::set<std::string> categories_;
  std::array<std::set<std::string>, kKindCount> files_;
  // Held until the battle is over: when the loading screen goes, so do pictures that nobody uses yet.
  std::vector<Ref<engine::Texture>> pictures_;
  int loadedCount_ = 0;
  BattleLoadingProfiler profiler_;
};
