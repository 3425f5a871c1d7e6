#include <rapidjson/document.h>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/ui_manager.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/ui_page.h"

namespace gallery {
namespace {

// A player who owns two magic stones: one of rank S, one of rank SS.
constexpr const char* kPlayer = R"([
  {"st":{"tn":"tbl_play_info","ra":{"1":[23,9000,1600000000]}}},
  {"st":{"tn":"tbl_magicstone","ra":{"1":[1,1,3,1,3,0,2,5,0,3,4,0,0,0],"2":[2,9,4,4,3,0,5,5,0,45,4,0,0,0]}}}])";

void Prepare() {
  rapidjson::Document rows;
  rows.Parse(kPlayer);
  Me().SyncFromServer(rows);
  for (UiId id : {UiId::kGetNewCardDecoUi, UiId::kGetNewItemDecoUi, UiId::kGetNewMagicStoneDecoUi,
                  UiId::kGetNewCardBeforeDecoUi, UiId::kGetNewItemBeforeDecoUi}) {
    UiManager::Get()->CreateUiInCurScene(id);
  }
}

UiPage::Shows MakeShows() {
  UiPage::Shows shows;
  for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
    shows.push_back({"grade " + std::to_string(grade),
                     [grade] { PresentCard(6 * grade, grade, false, UiCommandType::kCloseOnly); }});
  }
  return shows;
}

}  // namespace

// Every way in which the player sees what he has got.
void BuildSummons(engine::Scene* scene) {
  scene->AppendChild(MakeRef<UiPage>(Prepare, MakeShows()).get());
}

}  // namespace gallery
