/*
 * Shows the rewards of one weekly league in two sets of labels, one for places and one for
 * percentages. OnOpened receives the league, and SetLeagueRewardInfo fills the title, the tip and
 * both sets from ClientDb. The popup remembers no league, so each opening writes its texts afresh.
 */
#include "game/screens/social/popup_league_reward_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"

namespace {

// Returns the id of a caption, not its text: league 1 gives "beginer_league_rank_reward_title",
// and the insane league gives "insane_league_rank_reward_title". For an unknown league the id is
// empty, which the caller shows as an empty title. The names are parts of lookup keys, so a change
// in spelling here must be matched in the data.
std::string GetTitleCaption(WeeklyLeagueType league) {
  constexpr const char* kNames[] = {"beginer", "challenger", "master", "grand", "champion"};
  const bool isWeekly = league >= 1 && league <= static_cast<int>(std::size(kNames));
  if (!isWeekly && league != kInsaneLeague) return "";
  return std::string(isWeekly ? kNames[league - 1] : "insane") + "_league_rank_reward_title";
}

// The size is deduced from the array, which lets label sets of different lengths share this code.
template <size_t kCount>
void ShowRewards(const std::array<Ref<engine::TextLabel>, kCount>& labels, const char* kind,
                 WeeklyLeagueType league) {
  for (size_t i = 0; i < kCount; ++i) {
    const int amount =
        ClientDb::GetDBAttribute("league_reward", "reward_sub_type_1", kind, "reward_sub_type_2",
                                 static_cast<int>(i) + 1, "league_type", league, "asset_quantity")
            .ToInt();
    labels[i]->SetCaption(Util::FormatText(ClientDb::GetCaption("league_reward_spirit_stone"), {amount}));
  }
}

}  // namespace

void PopupLeagueRewardUi::Bind(LayoutBinder& layout) {
  using Self = PopupLeagueRewardUi;
  layout.Bind("label_title", title_);
  layout.Bind("label_tip", tip_);
  for (size_t i = 0; i < placeRewards_.size(); ++i) {
    layout.Bind("label_rank_reward_" + std::to_string(i + 1), placeRewards_[i]);
  }
  for (size_t i = 0; i < percentRewards_.size(); ++i) {
    layout.Bind("label_percent_reward_" + std::to_string(i + 1), percentRewards_[i]);
  }
  layout.HandleNothing("TouchEventBlockBtnSelector");
  layout.Handle("ConfirmBtnSelector", this, &Self::ConfirmBtnSelector);
  layout.Hear(UiCommandType::kShowLeagueReward, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kHideLeagueReward, this, &Self::Hide);
}

void PopupLeagueRewardUi::OnOpened(WeeklyLeagueType league) {
  // League 0 changes nothing: a hidden popup stays hidden, and an open one keeps its content.
  if (league == 0) return;
  Show();
  SetLeagueRewardInfo(league);
}

void PopupLeagueRewardUi::SetLeagueRewardInfo(WeeklyLeagueType league) {
  const std::string title = GetTitleCaption(league);
  title_->SetCaption(title.empty() ? "" : ClientDb::GetCaption(title));
  tip_->SetCaption(ClientDb::GetCaption("league_rank_reward_desc"));
  ShowRewards(placeRewards_, "rank_reward", league);
  ShowRewards(percentRewards_, "percent_reward", league);
}

void PopupLeagueRewardUi::ConfirmBtnSelector() {
  PostUiCommand(UiCommandType::kHideLeagueReward);
}
