/*
 * Chooses and loads the files that a battle needs. Categories have to be added before Prepare,
 * which filters the lists by them, sorts the files into one set for each kind and returns their
 * number. After that a call of LoadNext loads one file, so that the caller decides how much fits
 * into a frame. Textures stay referenced in pictures_ until LetGo or the next Prepare.
 */
#include "game/battle/session/battle_preload.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/storage/file_cache.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_file.h"
#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/battle/battle_const.h"
#include "game/ui/ccb_pool.h"

namespace {

// Indexed by Kind. Both kinds of pictures share the step "image", so the time printed after the
// plain pictures includes the language pictures.
constexpr const char* kSteps[] = {"sound", "image", "image", "ccb", "atlas"};
constexpr const char* kTutorialTemplates = "entity_templates_tutorial";
constexpr const char* kSoundList = "battle_loading_sound_list";

// Hands every entry of a list to `take`.
template <class Take>
void ReadEntries(const std::string& list, Take take) {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/" + list + ".xml", document);
  // The entries sit one level below the root's first child. For an empty document pugixml hands
  // out null nodes, and the loop runs zero times.
  for (const pugi::xml_node entry : document.document_element().first_child().children()) take(entry);
}

void LoadSound(const std::string& id) {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PreloadSounds(id);
}

}  // namespace

bool BattlePreload::IsValidCategory(const std::string& names) const {
  std::vector<std::string> list;
  Util::Split(names, ",", list);
  // One match is enough: an entry for "a,b" is wanted when either a or b has been added.
  return std::any_of(list.begin(), list.end(), [this](auto& name) { return categories_.contains(name); });
}

int BattlePreload::Prepare(const BattleInitData& data) {
  for (auto& files : files_) files.clear();
  LetGo();
  loadedCount_ = 0;
  // Totals grow with each Update, so without the reset the times of an earlier battle would be
  // counted in.
  profiler_.AllReset();
  profiler_.Start("total");
  AddCategory(data.background_id);
  // All battles of its phase set load the first flight's templates, but only that flight uses them.
  categories_.erase(kTutorialTemplates);
  if (data.start_phase == 0) AddCategory(kTutorialTemplates);

  const int count = ReadList(kSoundList, kSounds) + ReadList("battle_loading_images", kPictures) +
                    ReadList("battle_loading_ccbs", kLayouts) +
                    ReadList("battle_loading_atlas_plists", kAtlases);
  engine::Log("total sound preload target count : %zu", files_[kSounds].size());
  return count;
}

int BattlePreload::ReadList(const std::string& name, Kind kind) {
  int count = 0;
  ReadEntries(name, [&](const pugi::xml_node& entry) {
    if (!IsValidCategory(entry.attribute("category").value())) return;
    // The attribute's mere presence decides, whatever its value, and moves the entry from the
    // list's kind to the language pictures.
    const Kind own = entry.attribute("use_language_option") ? kLanguagePictures : kind;
    // insert reports whether the file is new, so a file named twice in a kind counts once and the
    // sum matches what the sets hold.
    count += files_[own].insert(entry.attribute("file").value()).second;
  });
  return count;
}

void BattlePreload::LoadAllSounds() {
  // Goes past the categories and the sets: every entry of the sound list is preloaded, and the
  // loaded count stays as it is.
  ReadEntries(kSoundList, [](const pugi::xml_node& entry) { LoadSound(entry.attribute("file").value()); });
}

bool BattlePreload::LoadNext() {
  if (LoadFile()) return true;
  profiler_.Update("total");
  profiler_.PrintProfilingResult("total");
  return false;
}

bool BattlePreload::LoadFile() {
  for (int kind = 0; kind < kKindCount; ++kind) {
    // Sounds are the first kind, so with precache off they are still loaded and the rest is left
    // out.
    if (kind != kSounds && !BattleConst::Get().precache) return false;
    std::set<std::string>& files = files_[kind];
    if (files.empty()) continue;
    profiler_.Start(kSteps[kind]);
    Load(static_cast<Kind>(kind), *files.begin());
    profiler_.Update(kSteps[kind]);
    // Load gets a reference to the string inside the set, so the entry may be erased only
    // afterwards.
    files.erase(files.begin());
    ++loadedCount_;
    if (files.empty()) profiler_.PrintProfilingResult(kSteps[kind]);
    return true;
  }
  return false;
}

void BattlePreload::Load(Kind kind, const std::string& file) {
  engine::TextureCache& pictures = engine::TextureCache::Get();
  switch (kind) {
    case kSounds: LoadSound(file); break;
    case kLanguagePictures:
      pictures_.push_back(pictures.Load(Util::ConvertResourcePathByLanguageOpt(file)));
      break;
    case kPictures: pictures_.push_back(pictures.Load(file)); break;
    case kLayouts:
      // Lists name the layouts' sources ("x.ccb").
      if (CCBPool* pool = CCBPool::Get()) {
        // The pool's key needs the built layout's name: "x.ccb" becomes "x.ccbi".
        pool->Precache(CCBPool::Key(file + "i", engine::GetWindowSize(), true), 1);
      }
      break;
    case kAtlases: pictures_.push_back(engine::FileCache::Get().LoadAtlas(file)); break;
    case kKindCount: break;
  }
}
