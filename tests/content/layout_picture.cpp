// Shows a layout as the engine draws it, without the game: for whoever writes one (see content/README.md).
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/input/control_button.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/layer.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "tests/support/stage.h"

namespace {

constexpr const char* kHelp =
    "layout_picture LAYOUT PNG [size=640x960] [sequence=NAME] [time=SECONDS] [language=eng] "
    "[content=FOLDER]\n"
    "LAYOUT is a path in the resource folder. Game classes show as what they stand on.\n";

// The game's buttons without their sounds and movements.
class ButtonLoader : public engine::LoaderOf<engine::ControlButton> {
 public:
  bool HandleStringProperty(engine::Node*, const std::string& name, const std::string&) override {
    return name.find('|') == std::string::npos;
  }
};

// Screens show as layers, buttons as buttons.
void RegisterGameClasses(const std::string& layout, int depth) {
  engine::LayoutNames names;
  engine::InspectLayout(engine::ReadFile(layout).value_or(""), &names);
  for (const auto& node : names.nodes) {
    auto& library = engine::NodeLoaderLibrary::Get();
    if (library.Find(node.name)) continue;
    if (node.name.ends_with("ControlButtonUi"))
      library.Register(node.name, std::make_unique<ButtonLoader>());
    else
      library.Register<engine::Layer>(node.name);
  }
  for (const std::string& file : names.files) {
    if (depth < 8) RegisterGameClasses(file, depth + 1);
  }
}

std::string InLanguage(std::string path, const std::string& language) {
  const size_t end = path.rfind('/');
  const size_t begin = end == std::string::npos ? end : path.rfind('/', end - 1);
  return begin == std::string::npos ? path : path.replace(begin + 1, end - begin - 1, language);
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::fputs(kHelp, stderr);
    return 2;
  }
  engine::Size size{640, 960};
  std::string sequence, language = "eng", content = "build/release/content";
  float time = 0.5f;
  for (int i = 3; i < argc; ++i) {
    const char* value = std::strchr(argv[i], '=');
    const std::string name(argv[i], value ? value - argv[i] : 0);
    if (name == "size")
      std::sscanf(++value, "%fx%f", &size.width, &size.height);
    else if (name == "sequence")
      sequence = value + 1;
    else if (name == "time")
      time = std::strtof(value + 1, nullptr);
    else if (name == "language")
      language = value + 1;
    else if (name == "content")
      content = value + 1;
    else
      return std::fputs(kHelp, stderr), 2;
  }
  engine::SetResourceFolder(content);
  engine::Scene* scene = tests::Stage::Get().Clear(size);
  engine::SetLayoutPathConverter([language](const std::string& path) { return InLanguage(path, language); });
  engine::ResourceConfig& config = engine::Director::Get().GetResourceConfigData();
  config.LoadLanguageInfo();
  config.SetLanguageData(language == "kor" ? 2 : 1);
  RegisterGameClasses(argv[1], 0);

  engine::Ref<engine::Node> sky = engine::ColorLayer::create({143, 190, 225}, 255);
  scene->AppendChild(sky.get());
  engine::Ref<engine::TimelineManager> manager;
  engine::LayoutOptions options;
  options.manager = &manager;
  engine::Ref<engine::Node> layout = engine::ReadLayout(argv[1], options);
  if (!layout) return 1;
  scene->AppendChild(layout.get());
  if (!sequence.empty() && manager) manager->RunSequence(sequence);
  tests::Stage::Get().Step(static_cast<int>(time * 60) + 1);
  return engine::Director::Get().SavePicture(argv[2]) ? 0 : 1;
}
