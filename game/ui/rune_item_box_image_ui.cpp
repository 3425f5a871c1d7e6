#include "game/ui/rune_item_box_image_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr struct {
  ItemCategory category;
  const char* member;
  const char* timeline;
} kPictureData[] = {
    {ItemCategory::kBossSpawnBox, "boss_spawn_box_node", "rank_limit_3"},
    {ItemCategory::kBlackMarketScroll, "black_market_scroll_node", "rank_limit_2"},
    {ItemCategory::kCardLevelCapIncrease, "card_level_cap_increase_node", "rank_limit_4"},
    {ItemCategory::kPlayerRankCapIncrease, "player_rank_cap_increase_node", "rank_limit_5"},
    {ItemCategory::kFriendCountCapIncrease, "friend_count_cap_increase_node", "rank_limit_1"}};

}  // namespace

void RuneItemBoxImageUi::Bind(LayoutBinder& layout) {
  for (int i = 0; i < kPictures; ++i) {
    layout.Bind(kPictureData[i].member, pictures_[i]);
    layout.Sequence(kPictureData[i].timeline);
  }
  layout.Hear(UiCommandType::kShowItemResultImage, this, &RuneItemBoxImageUi::ShowResult);
}

void RuneItemBoxImageUi::ShowResult(ItemCategory category) {
  for (const auto& shown : kPictureData) {
    if (shown.category != category) continue;
    for (int i = 0; i < kPictures; ++i) {
      pictures_[i]->SetVisible(kPictureData[i].category == category);
    }
    GetTimeline()->RunSequence(shown.timeline);
  }
}
