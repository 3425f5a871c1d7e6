// What chance chooses to say fits its place, whichever it is, in every language.

#include <gmock/gmock.h>

#include "engine/base/director.h"
#include "engine/draw/label.h"
#include "engine/storage/languages.h"
#include "engine/storage/resource_config.h"
#include "game/app/scene_factory.h"
#include "game/app/text_data_in_init_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/platform/morvane_context.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_manager.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

std::vector<std::string> GetStartTips() {
  std::vector<std::string> tips;
  const int highest = Util::Str2Int(TextDataInInitScene::GetCaption("tip_max_num", false));
  // The caption holds the highest number, not the count, and numbering starts at 0: with 5 there,
  // six tips are read.
  for (int tip = 0; tip <= highest; ++tip) {
    tips.push_back(TextDataInInitScene::GetCaption("tip_" + std::to_string(tip)));
  }
  return tips;
}

std::vector<std::string> GetLoadingTips() {
  std::vector<std::string> tips;
  for (const DBRow& row : ClientDb::GetRows("loading_tip")) {
    tips.push_back(ClientDb::GetCaption(row["tip_capt_id"].ToString()));
  }
  return tips;
}

// What the pilots say at home, also about gifts and the black market.
std::vector<std::string> GetAdvice() {
  std::vector<std::string> words;
  for (const DBRow& character : ClientDb::GetRows("character")) {
    const int pilot = character.GetNo();
    for (const std::string& id : ClientDb::GetAdviceData(pilot)) words.push_back(ClientDb::GetCaption(id));
    // Both tables have a column for each pilot; pilot 3 reads character_idx_3.
    const std::string own = "character_idx_" + std::to_string(pilot);
    for (const char* table : {"advice_gift", "advice_black_market_caption"}) {
      for (const DBRow& row : ClientDb::GetRows(table)) {
        words.push_back(ClientDb::GetCaption(row[own.c_str()].ToString()));
      }
    }
  }
  return words;
}

// Searches depth first and pays no heed to visibility, so it also finds parts that are not shown
// yet. The first match wins; null means that neither the node nor anything below it has the name.
engine::Node* FindHidden(engine::Node* node, const std::string& name) {
  if (node->GetName() == name) return node;
  for (const Ref<engine::Node>& child : node->GetChildren()) {
    if (engine::Node* found = FindHidden(child.get(), name)) return found;
  }
  return nullptr;
}

// Puts the texts one after another into the same node and takes a new view after each, because a
// view describes the moment it was made. The player is not run in here, so the game gets no chance
// to put its own words back or leave the scene meanwhile.
void ExpectToFit(const std::string& label, const std::string& frame, const std::vector<std::string>& texts) {
  // A list that could not be read must not pass as fitting.
  EXPECT_GT(texts.size(), 3u);
  const play::ScreenView before;
  const play::ScreenView::Part* part = before.Find(label);
  ASSERT_TRUE(part) << label;
  engine::Node* node = part->node;
  for (const std::string& text : texts) {
    EXPECT_NE(text, "");
    dynamic_cast<engine::TextInterface*>(node)->SetCaption(text);
    const play::ScreenView view;
    const engine::Rect place = view.Find(frame)->box;
    for (const play::ScreenView::Text& shown : view.GetTexts()) {
      if (shown.part->node != node) continue;
      // Two opposite corners inside mean that the whole box is inside.
      EXPECT_TRUE(place.Contains({shown.box.x, shown.box.y}) &&
                  place.Contains({shown.box.MaxX(), shown.box.MaxY()}))
          << text;
    }
    // Complaints about other texts on the screen are passed over here.
    EXPECT_THAT(view.FindBadTexts(), testing::Not(testing::Contains(testing::HasSubstr(label))));
  }
}

TEST(ChanceTextsTest, FitInEveryLanguage) {
  play::World world({.todayCards = 0});
  auto& player = world.player;
  ASSERT_EQ(player->GoHome(), "");
  for (const engine::Language& language : engine::kLanguages) {
    SCOPED_TRACE(language.folder);
    // The language must be set before the relogin, which leads back through the start, where the
    // tips are shown.
    engine::Director::Get().GetResourceConfigData().SetLanguageOption(language.number);
    MorvaneContext::Get()->DoRelogin();
    const auto isTipThere = [] {
      const std::vector<std::string> tips = GetStartTips();
      const play::ScreenView view;  // the texts point into it
      // The name of the label alone is not enough, since it may hold words that are no tip.
      return std::ranges::any_of(view.GetTexts(), [&](const auto& text) {
        return text.part->node->GetName() == "status_label" && std::ranges::count(tips, text.words) > 0;
      });
    };
    ASSERT_EQ(player->WaitFor(isTipThere, "a tip", 60), "");
    ExpectToFit("status_label", "loading_box", GetStartTips());

    ASSERT_EQ(player->GoHome(), "");
    // The advice may be hidden at this moment, and ExpectToFit measures what is on the screen, so
    // box and label are switched on by hand.
    for (const char* part : {"advice_info_bg", "advice_desc_label"}) {
      FindHidden(UiManager::Get()->GetUi(UiId::kHomePageMainUi), part)->SetVisible(true);
    }
    ExpectToFit("advice_desc_label", "advice_info_bg", GetAdvice());

    engine::Director::Get().ReplaceScene(SceneFactory::CreateLobbyLoadingScene().get());
    ASSERT_EQ(player->WaitToSee("loading_tip_label"), "");
    ExpectToFit("loading_tip_label", "loading_tip/NineSliceSprite", GetLoadingTips());
    // The loading must finish before the next language starts the game again.
    ASSERT_EQ(player->WaitForScene("lobby"), "");
  }
}

}  // namespace
