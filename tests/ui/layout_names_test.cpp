/*
 * Walks the built content folder and compares the names in each .ccbi layout with those its root
 * class binds. FindMissing runs the object's Bind on a fresh LayoutBinder just to collect members,
 * handlers and sequences, then looks each one up in the LayoutNames that InspectLayout filled. An
 * empty result means that the layout fits.
 */
#include "engine/layout/layout_reader.h"
#include "game/ui/layout_binder.h"
#include "tests/ui/lobby_stage.h"

namespace {

namespace fs = std::filesystem;

// What a class needs of its layout and doesn't find there.
std::vector<std::string> FindMissing(BoundLayout& object, const engine::LayoutNames& layout) {
  LayoutBinder table;
  object.Bind(table);
  std::vector<std::string> missing;
  const auto has = [](const auto& entries, const std::string& name) {
    return std::any_of(entries.begin(), entries.end(),
                       [&name](const auto& entry) { return entry.name == name; });
  };
  for (const LayoutBinder::Member& member : table.GetMembers()) {
    if (!member.optional && !has(layout.members, member.name)) missing.push_back("member " + member.name);
    // Each entry of that name is tried, for optional members too: one may be absent, but if
    // present it must be of a fitting kind.
    for (const auto& entry : layout.members) {
      engine::NodeLoader* loader = engine::NodeLoaderLibrary::Get().Find(entry.className);
      // The kind is tested by assigning a newly made node of the entry's class; a class without a
      // loader is passed over.
      if (entry.name != member.name || !loader || member.assign(loader->CreateNode().get())) continue;
      missing.push_back("member " + member.name + " can't be a " + entry.className);
    }
  }
  for (const LayoutBinder::Handler& handler : table.GetHandlers()) {
    if (!handler.optional && !has(layout.selectors, handler.name))
      missing.push_back("selector " + handler.name);
  }
  for (const std::string& name : table.GetSequences()) {
    if (std::count(layout.sequences.begin(), layout.sequences.end(), name) == 0) {
      missing.push_back("sequence " + name);
    }
  }
  return missing;
}

}  // namespace

// The layouts of the sample game hold what their classes name.
TEST_F(LobbyStage, EveryLayoutFitsItsClass) {
  // Found from the executable, not the working directory: /build/bin/tests gives /build/content.
  const fs::path content = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  ASSERT_TRUE(fs::exists(content)) << "The content is not built";
  UiManager::Init();
  int count = 0;
  for (const fs::directory_entry& file : fs::recursive_directory_iterator(content)) {
    if (file.path().extension() != ".ccbi") continue;
    engine::LayoutNames layout;
    const std::string bytes = engine::ReadFile(file.path()).value_or("");
    ASSERT_THAT(engine::InspectLayout(bytes, &layout), testing::IsEmpty()) << file.path();
    engine::NodeLoader* loader = engine::NodeLoaderLibrary::Get().Find(layout.rootClass);
    const Ref<engine::Node> node = loader ? loader->CreateNode() : nullptr;
    auto* object = dynamic_cast<BoundLayout*>(node.get());
    // Also skips layouts whose root class has no loader, since the cast of a null node is null.
    if (!object) continue;
    ++count;
    // A mismatch doesn't end the loop, so one run lists them for all layouts, whereas a layout
    // that fails inspection stops the test.
    EXPECT_THAT(FindMissing(*object, layout), testing::IsEmpty()) << file.path();
  }
  // Without this, a folder with no layouts, or none that reached the comparison, would pass.
  EXPECT_GT(count, 10);
}
