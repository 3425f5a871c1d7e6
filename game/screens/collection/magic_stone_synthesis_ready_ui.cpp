/*
 * Shows the price of a synthesis for four ranks and opens the synthesis page for the one chosen,
 * provided the player has the gold. A single table gives each rank its label and its handler, and
 * binding and loading both walk through it by the same index.
 */
#include "game/screens/collection/magic_stone_synthesis_ready_ui.h"

#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// The place of a row is also the index of its label in prices_. The loops run to the size of
// prices_, so the table needs at least as many rows.
constexpr struct {
  MagicStoneRankType rank;
  const char *price, *selector;
} kRanks[] = {
    {MagicStoneRankType::kB, "label_grade_b_synthesis_price", "EnterGradeBSynthesisBtnSelector"},
    {MagicStoneRankType::kA, "label_grade_a_synthesis_price", "EnterGradeASynthesisBtnSelector"},
    {MagicStoneRankType::kS, "label_grade_s_synthesis_price", "EnterGradeSSynthesisBtnSelector"},
    {MagicStoneRankType::kSS, "label_grade_ss_synthesis_price", "EnterGradeSSSynthesisBtnSelector"}};

}  // namespace

void MagicStoneSynthesisReadyUi::Bind(LayoutBinder& layout) {
  for (size_t i = 0; i < prices_.size(); ++i) {
    layout.Bind(kRanks[i].price, prices_[i]);
    // The rank is copied into the handler, because the loop's index is gone by the time the button
    // is pressed.
    layout.Handle(kRanks[i].selector, [this, rank = kRanks[i].rank] { EnterSynthesis(rank); });
  }
  layout.Handle("SynthesisFormulaBtnSelector", this,
                &MagicStoneSynthesisReadyUi::SynthesisFormulaBtnSelector);
  layout.Handle("ExitBtnSelector", this, &MagicStoneSynthesisReadyUi::ExitBtnSelector);
}

void MagicStoneSynthesisReadyUi::OnNodesLoaded() {
  for (size_t i = 0; i < prices_.size(); ++i) {
    // The labels are written once, when the nodes are loaded. EnterSynthesis reads the price
    // again.
    const int price = GetMagicStoneRankData(kRanks[i].rank).synthesisPrice;
    prices_[i]->SetCaption(Util::Int2IncludeCommasString(price));
  }
  Hide();
}

// The gold is taken only when the stones become one.
void MagicStoneSynthesisReadyUi::EnterSynthesis(MagicStoneRankType rank) {
  if (!Price::Gold(GetMagicStoneRankData(rank).synthesisPrice).CheckOwned()) return;
  // Show starts the page with the rank it had last. The command that follows sets the new rank and
  // starts it over.
  UiManager::Get()->SetActiveUi(UiId::kMagicStoneSynthesisUi);
  PostUiCommand(UiCommandType::kSetMagicStoneSynthesisRank, rank);
}

void MagicStoneSynthesisReadyUi::SynthesisFormulaBtnSelector() {
  PostUiCommand(UiCommandType::kShowSynthesisFormulaBook, SynthesisType::kMagicStone);
}

void MagicStoneSynthesisReadyUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
