/*
 * Each input chooses a phase and one of the battle's XML files, spoils that file and plays a
 * battle with it. The content is mirrored by links in a temporary folder, where the spoiled file
 * takes the place of its link for one run. The game is set up once and used for all inputs, so the
 * order is fixed: replace, fly, restore.
 */
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <pugixml.hpp>

#include "engine/base/director.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_vars.h"
#include "game/app/context_manager.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/session/battle_scene.h"
#include "tests/support/temporary_folder.h"

// Run from the project's root, after a release build has made the content.
namespace {

namespace fs = std::filesystem;

// Absolute, because the links in the temporary folder point here, and a relative target would be
// looked up from the link's own folder.
const fs::path kContent = fs::absolute("build/release/content");
const char* const kFiles[] = {"waves_episode_1", "monsters_meadow", "monsters_shore",
                              "monsters_ruins",  "monsters_storm",  "monsters_today",
                              "battle_basics",   "behaviours",      "entity_templates_tutorial",
                              "battle_looks",    "pilot_ellie",     "skill_flame",
                              "skill_chain",     "battle_const"};
constexpr int kPhases[] = {0, 1, 2, 3, 20};

class Input {
 public:
  Input(const uint8_t* data, size_t size) : next_(data), end_(data + size) {}
  bool IsEmpty() const { return next_ == end_; }
  // Reads up to three bytes, highest first, and brings the number below count, which must not be
  // zero. Bytes 1, 2, 3 make 66051, and Take(20) gives 11. Once the bytes run out it returns 0, so
  // a short input still makes a whole run.
  size_t Take(size_t count) {
    size_t number = 0;
    for (int i = 0; i < 3 && !IsEmpty(); ++i) number = number * 256 + *next_++;
    return number % count;
  }

 private:
  const uint8_t* next_;
  const uint8_t* end_;
};

// Goes down the tree in document order. The root gives its attributes but is not listed among the
// elements, so it is never renamed. The lists hold handles into the document, so writing through
// them changes it.
void Collect(pugi::xml_node element, std::vector<pugi::xml_attribute>& attributes,
             std::vector<pugi::xml_node>& elements) {
  for (const pugi::xml_attribute attribute : element.attributes()) attributes.push_back(attribute);
  for (const pugi::xml_node child : element.children()) {
    if (child.type() != pugi::node_element) continue;
    elements.push_back(child);
    Collect(child, attributes, elements);
  }
}

// The sample game's file with a few values, names and elements in wrong places.
std::string Spoil(const std::string& name, Input& input) {
  constexpr const char* kOdd[] = {"",           "0",   "-1",  "1e30", "-1e30",        "nan",
                                  "2147483647", "inf", "x=y", "true", "0.0000000001", "-2147483648"};
  pugi::xml_document document;
  document.load_file((kContent / "GameRes" / (name + ".xml")).c_str());
  std::vector<pugi::xml_attribute> attributes;
  std::vector<pugi::xml_node> elements;
  Collect(document.document_element(), attributes, elements);
  // Each round makes one change and uses six or nine bytes while they last.
  for (int i = 0; i < 40 && !input.IsEmpty(); ++i) {
    pugi::xml_attribute attribute = attributes[input.Take(attributes.size())];
    const size_t what = input.Take(20);
    // Of the 20 choices, 0 to 11 write an odd value, 12 to 16 copy the value of some attribute,
    // and 17 to 19 give an element the name of another.
    if (what < std::size(kOdd)) {
      attribute = kOdd[what];
    } else if (what < 17) {
      // The text is copied first, because source and target can be the same attribute.
      attribute = std::string(attributes[input.Take(attributes.size())].value()).c_str();
    } else {
      pugi::xml_node element = elements[input.Take(elements.size())];
      element.set_name(std::string(elements[input.Take(elements.size())].name()).c_str());
    }
  }
  std::ostringstream text;
  document.save(text);
  std::string bytes = text.str();
  // Cuts the file short now and then. If the loop ended for lack of bytes, Take returns 0 and the
  // file stays whole, so only inputs with bytes left after 40 changes can get here.
  if (input.Take(50) == 1) bytes.resize(input.Take(bytes.size()));
  return bytes;
}

// The sample game, in which one file can be another.
class Game {
 public:
  Game() {
    // GameRes becomes a real folder with one link for each entry, so that a single file can be
    // exchanged; everything else is linked as it is.
    for (const auto& entry : fs::directory_iterator(kContent)) {
      if (entry.path().filename() != "GameRes") Link(entry.path(), entry.path().filename());
    }
    fs::create_directory(folder_.GetPath() + "GameRes");
    for (const auto& entry : fs::directory_iterator(kContent / "GameRes")) {
      Link(entry.path(), "GameRes" / entry.path().filename());
    }
    // SDL's dummy driver lets the game run on machines without a sound device.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    engine::SetResourceFolder(folder_.GetPath());
    engine::SetPrivateFolder(private_.GetPath());
    engine::Director::Get().SetFrameSize(640, 960);
    engine::Director::Get().SetDesignSize(640, 960);
    engine::Director::Get().GetResourceConfigData().LoadLanguageInfo();
    ContextManager::InitContexts();
  }

  void Replace(const std::string& name, const std::string& bytes) {
    const std::string path = "GameRes/" + name + ".xml";
    // The link has to go first, or writing would follow it and change the build's own file.
    fs::remove(folder_.GetPath() + path);
    folder_.Write(path, bytes);
  }
  void Restore(const std::string& name) {
    const std::string path = "GameRes/" + name + ".xml";
    // A link cannot be created where a file already stands; create_symlink would throw.
    fs::remove(folder_.GetPath() + path);
    Link(kContent / path, path);
  }

 private:
  void Link(const fs::path& from, const fs::path& to) { fs::create_symlink(from, folder_.GetPath() / to); }

  TemporaryFolder folder_, private_;
};

// Reads the unspoiled file, so the ids may be ones that the spoiled copy no longer has. A file
// without a template list gives no ids, and then Fly spawns nothing.
std::vector<std::string> FindTemplates(const std::string& file) {
  pugi::xml_document document;
  document.load_file((kContent / "GameRes" / (file + ".xml")).c_str());
  std::vector<std::string> ids;
  for (const pugi::xml_node element : document.document_element().child("entity_template_list")) {
    ids.push_back(element.attribute("id").value());
  }
  return ids;
}

// Half a minute of battle in long frames, in which these templates drop by.
void Fly(int phase, const std::vector<std::string>& guests, size_t firstGuest) {
  BattleInitData data;
  data.phase_set_no = data.character_no = data.weapon_character_no = 1;
  data.start_phase = phase;
  // A fixed seed keeps chance from making two runs of the same input differ.
  data.seed = 1;
  BattleContext::SetBattleInitData(data);
  Ref<engine::Scene> scene = engine::Scene::create();
  engine::Director::Get().RunScene(scene.get());
  engine::Director::Get().Frame(0);
  EnterBattle(scene.get());
  // 500 frames of 0.06 seconds are 30 seconds; a battle that is nearly closed ends sooner.
  for (int i = 0; i < 500 && CommonVars::GetFloat(CommonVars::kCloseBattleProgress) < 0.9f; ++i) {
    engine::Director::Get().Frame(0.06f);
    if (guests.empty() || i % 8 != 0) continue;
    // Every eighth frame brings the next template, starting over at the end of the list. With 10
    // guests and a first one of 7, frames 0, 8, 16 and 24 bring 7, 8, 9 and 0, and x moves through
    // 0, 296, 592 and 248.
    SpawnEntity({.templateId = guests[(firstGuest + i / 8) % guests.size()],
                 .maker = BattlePlayground::Get()->GetPlayerEntity(),
                 .position = engine::Vec2{float(i * 37 % 640), 700}});
  }
  // An empty scene takes the battle's place before the file is restored and the next input begins.
  engine::Director::Get().RunScene(engine::Scene::create().get());
  engine::Director::Get().Frame(0);
}

}  // namespace

// Battle data in which some values make no sense: waves, templates with their scripts, looks, constants.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  // Made with the first input and never deleted, so its folders and contexts serve all later ones.
  static Game& game = *new Game();
  Input input(data, size);
  const int phase = kPhases[input.Take(std::size(kPhases))];
  const std::string name = kFiles[input.Take(std::size(kFiles))];
  game.Replace(name, Spoil(name, input));
  // The input's size chooses the first guest, since Spoil may have used up all the bytes.
  Fly(phase, FindTemplates(name), size);
  game.Restore(name);
  return 0;
}
