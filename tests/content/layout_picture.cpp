// Shows a layout as the engine draws it, without the game: for whoever writes one (see content/README.md).
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <sstream>
#include <string>
#include <vector>

#include "engine/input/control_button.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/layer.h"
#include "engine/storage/files.h"
#include "engine/storage/languages.h"
#include "engine/storage/resource_config.h"
#include "game/app/util_language.h"
#include "tests/support/stage.h"

namespace {

constexpr const char* kHelp =
    "layout_picture LAYOUT PNG [size=640x960] [sequence=NAME] [time=SECONDS] [language=en] "
    "[content=FOLDER]\n"
    "LAYOUT is a path in the resource folder. Game classes show as what they stand on.\n"
    "Figures, which stand about their origin, also show side by side: LAYOUT,LAYOUT is a row each, and\n"
    "time=0,0.2,0.4 its moments, each in a cell of the given size.\n";

// The game's buttons without their sounds and movements.
class ButtonLoader : public engine::LoaderOf<engine::ControlButton> {
 public:
  // Answers true for a string property without '|' in its name and does nothing with it, so the
  // value never reaches the button.
  bool HandleStringProperty(engine::Node*, const std::string& name, const std::string&) override {
    return name.find('|') == std::string::npos;
  }
};

// Screens show as layers, buttons as buttons.
void RegisterGameClasses(const std::string& layout, int depth) {
  engine::LayoutNames names;
  // A layout that cannot be read counts as empty text here; ReadLayout in main decides later
  // whether to give up.
  engine::InspectLayout(engine::ReadFile(layout).value_or(""), &names);
  for (const auto& node : names.nodes) {
    auto& library = engine::NodeLoaderLibrary::Get();
    // Classes that already have a loader keep it, and a class met again in a nested layout is not
    // registered twice.
    if (library.Find(node.name)) continue;
    if (node.name.ends_with("ControlButtonUi"))
      library.Register(node.name, std::make_unique<ButtonLoader>());
    else
      library.Register<engine::Layer>(node.name);
  }
  for (const std::string& file : names.files) {
    // The limit ends the search when layouts include each other.
    if (depth < 8) RegisterGameClasses(file, depth + 1);
  }
}

// "0,0.2,0.4" gives three parts; empty text gives none, and a comma at the end adds none.
std::vector<std::string> SplitList(const std::string& text) {
  std::vector<std::string> parts;
  std::stringstream in(text);
  for (std::string part; std::getline(in, part, ',');) parts.push_back(part);
  return parts;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::fputs(kHelp, stderr);
    return 2;
  }
  engine::Size size{640, 960};
  std::string sequence, language, content = "build/release/content";
  std::vector<std::string> layouts = SplitList(argv[1]), times{"0.5"};
  for (int i = 3; i < argc; ++i) {
    const char* value = std::strchr(argv[i], '=');
    // An argument without '=' gets an empty name and so ends in the help text below.
    const std::string name(argv[i], value ? value - argv[i] : 0);
    if (name == "size")
      std::sscanf(++value, "%fx%f", &size.width, &size.height);
    else if (name == "sequence")
      sequence = value + 1;
    else if (name == "time")
      times = SplitList(value + 1);
    else if (name == "language")
      language = value + 1;
    else if (name == "content")
      content = value + 1;
    else
      return std::fputs(kHelp, stderr), 2;
  }
  // Has to come before the languages and layouts, which are read from this folder.
  engine::SetResourceFolder(content);
  // One cell for each moment and layout: three moments of two layouts at 640x960 need 1920x1920.
  engine::Scene* scene = tests::Stage::Get().Clear(
      {size.width * static_cast<float>(times.size()), size.height * static_cast<float>(layouts.size())});
  engine::SetLayoutPathConverter(Util::ConvertResourcePathByLanguageOpt);
  engine::ResourceConfig& config = engine::Director::Get().GetResourceConfigData();
  config.LoadLanguageInfo();
  config.SetLanguageData(engine::FindLanguage(language).number);
  // Every class needs its loader before ReadLayout meets it further down.
  for (const std::string& layout : layouts) RegisterGameClasses(layout, 0);

  // Added first, so that it lies behind the layouts.
  engine::Ref<engine::Node> sky = engine::ColorLayer::create({143, 190, 225}, 255);
  scene->AppendChild(sky.get());
  // The latest moment begins first.
  int age = static_cast<int>(std::strtof(times.back().c_str(), nullptr) * 60) + 1;
  // Goes from right to left and counts on times that rise to the right. For 0,0.2,0.4 at 60 steps
  // a second the ages are 1, 13 and 25: the last column is added first, then 12 steps, the middle
  // one, 12 more, the first one, and a final step for all.
  for (size_t column = times.size(); column-- > 0;) {
    const int left = static_cast<int>(std::strtof(times[column].c_str(), nullptr) * 60) + 1;
    if (left < age) tests::Stage::Get().Step(age - left);
    age = left;
    for (size_t row = 0; row < layouts.size(); ++row) {
      engine::Ref<engine::TimelineManager> manager;
      engine::LayoutOptions options;
      options.manager = &manager;
      engine::Ref<engine::Node> layout = engine::ReadLayout(layouts[row], options);
      if (!layout) return 1;
      // No width marks a figure about its origin, which goes to the middle of its cell. Row 0 gets
      // the greatest y: with two rows of 960 it is 1440. Other layouts stay where they are.
      if (layout->GetContentSize().width == 0) {
        layout->SetPosition({size.width * (static_cast<float>(column) + 0.5f),
                             size.height * (static_cast<float>(layouts.size() - row) - 0.5f)});
      }
      scene->AppendChild(layout.get());
      if (!sequence.empty() && manager) manager->RunSequence(sequence);
    }
  }
  // What is left is the age of the first column, which the other columns need as well.
  tests::Stage::Get().Step(age);
  return engine::Director::Get().SavePicture(argv[2]) ? 0 : 1;
}
