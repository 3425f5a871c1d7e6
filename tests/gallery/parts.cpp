/*
 * Shows layout parts of the game's screens with sample content. BuildParts hands UiPage a
 * preparation and the list kParts; each entry puts an example layout into the running scene with
 * ShowLayout, then finds nodes by name and fills them. Only one example is up at a time.
 */
#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_registry.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/ui_page.h"

namespace gallery {
namespace {

using namespace engine;

// Every spirit there is. A tap chooses one, a hold marks it as new.
class SpiritList : public Layer {
 public:
  void OnEnter() override {
    Layer::OnEnter();
    // Card numbers start at 1 and end at the first one without an ID. The remainder keeps the
    // grade between 1 and kMaxCardGrade, and every seventh card is dark.
    for (int no = 1; !ClientDb::ToId("card", no).empty(); ++no) {
      MiddleCardButtonUi* tile = grid_.Add();
      tile->SetEmptyMode(false);
      tile->SetCardData(ClientDb::ToId("card", no), 1 + no % kMaxCardGrade, false);
      tile->SetColor(no % 7 == 0 ? ColorType::kDark : ColorType::kNormal);
    }
    grid_.ResetPosition();
  }
  void Empty() {
    grid_.Clear();
    grid_.ResetPosition();
  }

 private:
  void OnTapped(MiddleCardButtonUi* tile) {
    // Walks through all tiles, so that choosing one also takes the mark off the one before.
    for (const auto& other : grid_.GetTiles()) other->SetSelectedMarkVisible(other == tile);
  }
  void OnHeld(MiddleCardButtonUi* tile) { tile->SetNewMarkVisible(true); }

  TileGrid<MiddleCardButtonUi> grid_{this, &SpiritList::OnTapped, &SpiritList::OnHeld};
};

// Searches depth first, beginning with the node itself; the first match wins, and null means there
// is none.
Node* FindNamed(Node* node, const std::string& name) {
  if (node->GetName() == name) return node;
  for (const auto& child : node->GetChildren()) {
    if (Node* found = FindNamed(child.get(), name)) return found;
  }
  return nullptr;
}

// An example layout in the place of the one before.
void ShowLayout(const std::string& name) {
  constexpr const char* kName = "example";
  Scene* scene = Director::Get().GetRunningScene();
  // The fixed name is how the next call finds this layout again and takes it away.
  if (Node* before = FindNamed(scene, kName)) before->DetachFromParent();
  const Size window = GetWindowSize();
  // Picks the folder by the window's shape: 640 by 960 gives 0.67 and "1_5/", 640 by 1136 gives
  // 0.56 and "1_67/".
  const std::string shape = window.width / window.height > 0.61f ? "1_5/" : "1_67/";
  const Ref<Node> layout = ReadLayout("Graphics/Gallery/" + shape + name + ".ccbi", {});
  layout->SetName(kName);
  scene->AppendChild(layout.get(), 10);
}

void Write(const std::string& name, const std::string& text) {
  // The name has to exist in the running scene and belong to a node with text; a node of another
  // kind makes the cast throw.
  dynamic_cast<TextInterface&>(*FindNamed(Director::Get().GetRunningScene(), name)).SetCaption(text);
}

// As a page of one spirit would fill it.
void ShowPopup() {
  ShowLayout("popup");
  Scene* scene = Director::Get().GetRunningScene();
  const char* const kCards[] = {"grade_1", "grade_2", "grade_3", "left_card", "right_card", "result_card"};
  for (int i = 0; i < 6; ++i) {
    auto* tile = static_cast<MiddleCardButtonUi*>(FindNamed(scene, kCards[i]));
    tile->SetEmptyMode(false);
    // The first three tiles show card 4 in grades 1 to 3; the others show cards 12, 16 and 20,
    // again in grades 1 to 3.
    tile->SetCardData(ClientDb::ToId("card", i < 3 ? 4 : 4 * i), i % 3 + 1, true);
  }
  // The three rows differ on purpose: grade 3 is locked and lacks something, grades 1 and 2 are
  // enabled, and only grade 2 has the mark of today.
  for (int grade = 1; grade <= 3; ++grade) {
    const std::string no = std::to_string(grade), effect = "sub_effect_g" + no;
    Write("cost_" + no, std::to_string(2 + grade));
    Write("attack_" + no, std::to_string(20 * grade) + "%");
    Write(effect + "_label_conn", ClientDb::GetCaption("nothing_here_yet"));
    FindNamed(scene, "lack_" + no)->SetVisible(grade == 3);
    FindNamed(scene, effect + "_enable_bg_image_conn")->SetVisible(grade < 3);
    FindNamed(scene, effect + "_enable_mark_image_conn")->SetVisible(grade < 3);
    FindNamed(scene, effect + "_lock_mark_image_conn")->SetVisible(grade == 3);
    FindNamed(scene, effect + "_today_mark_image_conn")->SetVisible(grade == 2);
  }
  Write("price_label", "12000");
}

// "an empty list" clears the list that "a list" puts up, so that one has to be on show first.
const UiPage::Shows kParts = {
    {"a hub",
     [] {
       ShowLayout("hub");
       Write("synthesis_limit_label", Util::FormatText(ClientDb::GetCaption("content_rank_info"), {15}));
     }},
    {"a list", [] { ShowLayout("list_page"); }},
    {"an empty list",
     [] { static_cast<SpiritList*>(FindNamed(Director::Get().GetRunningScene(), "spirits"))->Empty(); }},
    {"a popup", ShowPopup},
};

}  // namespace

// The layout parts of which screens are put together.
void BuildParts(Scene* scene) {
  const auto prepare = [] {
    // Must happen before list_page is read, as the layout needs the class for its list.
    NodeLoaderLibrary::Get().Register<SpiritList>("SpiritList");
    UiManager::Get()->CreateUiInCurScene(UiId::kBackgroundUi);
  };
  scene->AppendChild(MakeRef<UiPage>(prepare, kParts).get());
}

}  // namespace gallery
