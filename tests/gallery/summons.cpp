/*
 * Plays the game's summon presentations with made-up results, without asking a server. Prepare
 * gives the player sample data and creates the screens; MakeShows builds the list of shows, and
 * UiPage receives both. Most shows call a presentation function directly, while ShowBoard posts
 * commands.
 */
#include <rapidjson/document.h>

#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/ui_page.h"

namespace gallery {
namespace {

using enum GachaPaymentType;

// Two magic stones, of rank A and SS.
constexpr const char* kPlayer = R"([
  {"st":{"tn":"tbl_play_info","ra":{"1":[23,9000,1600000000]}}},
  {"st":{"tn":"tbl_magicstone","ra":{"1":[1,1,2,1,3,0,2,5,0,3,4,0,0,0],"2":[2,9,4,4,3,0,5,5,0,45,4,0,0,0]}}}])";

void Prepare() {
  // The sample rows go in by way of SyncFromServer, in the form of a server's answer. The stones
  // have the keys 1 and 2, the same numbers that the magic stone shows use.
  rapidjson::Document rows;
  rows.Parse(kPlayer);
  Me().SyncFromServer(rows);
  for (UiId id : {UiId::kGachaDecoUi, UiId::kGetNewConsecutiveSummonDecoUi, UiId::kGetNewCardDecoUi,
                  UiId::kGetNewItemDecoUi, UiId::kGetNewMagicStoneDecoUi, UiId::kGetNewCardBeforeDecoUi,
                  UiId::kGetNewItemBeforeDecoUi}) {
    UiManager::Get()->CreateUiInCurScene(id);
  }
}

void ShowBoard() {
  std::vector<Asset> results = {{AssetType::kGold, 0, 0, 500}, {AssetType::kItem, 1, 0, 1}};
  // Ten cards follow the two other prizes, which makes twelve. Their numbers run 1, 5, 9 up to 37,
  // and the grades 1 to 5 come round twice.
  for (int i = 0; i < 10; ++i) results.push_back({AssetType::kCard, 4 * i + 1, 1 + i % 5, 1});
  // The results are posted before the command that plays them.
  PostUiCommand(UiCommandType::kSetConsecutiveSummonResults, UiId::kSummonSpiritUi, results,
                std::vector<int>{1});
  PostUiCommand(UiCommandType::kPlayConsecutiveSummon, GachaType::kCard, kSpiritStone);
}

UiPage::Shows MakeShows() {
  UiPage::Shows shows;
  // Card 6 * grade stands for each grade, so grade 2 shows card 12. The grade is captured by value
  // because the show runs after the loop has ended.
  for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
    shows.push_back({"grade " + std::to_string(grade),
                     [grade] { PresentCard(6 * grade, grade, false, UiCommandType::kCloseOnly); }});
  }
  const Asset card{AssetType::kCard, 14, 2, 1}, stone{AssetType::kMagicStone, 1, 0, 1};
  const struct {
    const char* name;
    GachaType type;
    GachaPaymentType payment;
    Asset result;
  } summons[] = {
      {"points", GachaType::kCard, kSummonPoint, card},
      {"medals, an item", GachaType::kCard, kMedal, {AssetType::kItem, 1, 0, 2}},
      {"spirit stones", GachaType::kCard, kSpiritStone, card},
      {"gold, a magic stone", GachaType::kMagicStone, kGold, stone},
      {"pieces, a magic stone", GachaType::kMagicStone, kPiece, {AssetType::kMagicStone, 2, 0, 1}}};
  for (const auto& [name, type, payment, result] : summons) {
    // Copies type, payment and result, since the table is local and gone when the show runs.
    shows.push_back({name, [=] { PresentSummonResults(type, payment, {result}); }});
  }
  shows.push_back({"twelve at once", ShowBoard});
  return shows;
}

}  // namespace

// Every way in which the player sees what he has got.
void BuildSummons(engine::Scene* scene) {
  scene->AppendChild(MakeRef<UiPage>(Prepare, MakeShows()).get());
}

}  // namespace gallery
