/*
 * Writes a battle's points, gold and bonuses into the labels and pictures of the result page. The
 * points come from the common variables that the battle filled, the multipliers and flags from the
 * summary. SetScoreData fills the rows, while the other setters each handle one extra: the random
 * deck, a lost battle of the day, a time event. SetTimeEvent plays nothing itself but returns the
 * name of the sequence for the caller to run.
 */
#include "game/screens/battle_prep/battle_result_score.h"

#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/battle/battle_score_data.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_gold.h"
#include "game/ui/widget_parts.h"

namespace {

// The score is read anew at each call and not kept, so the common variables must still hold this
// battle when the page asks.
BattleScoreData GetScore() {
  BattleScoreData score;
  score.ReadFromCommonVars();
  return score;
}

// Of the doubled hour: 2 has the picture 1.
void ShowEvent(const Ref<engine::Sprite>& sprite, const std::string& what, int multiplier) {
  ShowPicture(sprite, "Graphics/Lobby/UI/Image/Result_of_combat/time_event_" + what + "_0" +
                          Util::Int2Str(multiplier - 1) + ".png");
}

}  // namespace

void BattleResultScore::Bind(LayoutBinder& layout) {
  layout.Bind("normal_attack_score_label", basic_);
  layout.Bind("group_kill_score_label", groupKill_);
  layout.Bind("champion_attack_score_label", grade_);
  layout.Bind("total_score_label", total_);
  // The order of these five must match the counts in SetScoreData, which pairs them by index.
  layout.Bind("label_champion_kill_r", gradeCounts_[0]);
  layout.Bind("champion_kill_ss_label", gradeCounts_[1]);
  layout.Bind("champion_kill_s_label", gradeCounts_[2]);
  layout.Bind("champion_kill_a_label", gradeCounts_[3]);
  layout.Bind("champion_kill_b_label", gradeCounts_[4]);
  layout.Bind("bonus_percent_label", scoreBonus_);
  layout.Bind("get_gold_label", gold_);
  layout.Bind("character_bonus_label", goldBonus_);
  layout.Bind("best_score_image", newBest_);
  layout.Bind("best_score_image2", newBestToo_);
  layout.Bind("time_event_gold_image", goldEvent_);
  layout.Bind("time_event_exp_image", expEvent_);
  layout.Bind("node_random_card_bonus", randomCardBonus_);
  layout.Bind("sprite_score_random_card_reward", randomCardIcons_[0]);
  layout.Bind("sprite_gold_random_card_reward", randomCardIcons_[1]);
  layout.Bind("sprite_exp_random_card_reward", randomCardIcons_[2]);
  layout.Bind("sprite_item_random_card_reward", randomCardIcons_[3]);
  layout.Bind("today_lost", todayLost_);
  layout.Bind("today_lost_label", todayLostMessage_);
  // These are the three names that SetTimeEvent can put together.
  for (const char* name : {"time_event_exp", "time_event_gold", "time_event_exp_gold"}) layout.Sequence(name);
}

int BattleResultScore::GetTotalScore(float scoreMultiplier) {
  // The multiplier is a percentage on top of the points, and the fraction is cut off: 1001 points
  // with 50 make 1501.5 and so 1501. With 0 the points stay as they are.
  return static_cast<int>(static_cast<float>(GetScore().GetTotalScore()) * (scoreMultiplier / 100 + 1));
}

void BattleResultScore::SetScoreData(const EndPlaySummary& summary, int basicGold, bool isNewBest) {
  const BattleScoreData score = GetScore();
  // The three rows show points without the bonus; it is contained in the total alone, so the rows
  // need not add up to it.
  basic_->SetCaption(Util::Int2IncludeCommasString(score.basicScore));
  groupKill_->SetCaption(Util::Int2IncludeCommasString(score.groupKillScore));
  grade_->SetCaption(Util::Int2IncludeCommasString(score.gradeScore));
  total_->SetCaption(Util::Int2IncludeCommasString(GetTotalScore(summary.scoreMultiplier)));
  // R, SS, S, A, B, as Bind filled gradeCounts_.
  const int counts[] = {score.rGradeCount, score.ssGradeCount, score.sGradeCount, score.aGradeCount,
                        score.bGradeCount};
  for (size_t i = 0; i < gradeCounts_.size(); ++i) gradeCounts_[i]->SetCaption(Util::Int2Str(counts[i]));
  scoreBonus_->SetCaption(Util::FormatText(ClientDb::GetCaption("result_rank_bonus"),
                                           {static_cast<double>(summary.scoreMultiplier)}));
  // The gold is written just as the caller passed it. The multiplier is described in the label
  // beside it and not applied here.
  gold_->SetCaption(Util::Int2IncludeCommasString(basicGold));
  goldBonus_->SetCaption(DescribePilotGoldBonus(summary.goldMultiplier));
  newBest_->SetVisible(isNewBest);
  newBestToo_->SetVisible(isNewBest);
}

void BattleResultScore::SetRandomCardBonus(const EndPlaySummary& summary, bool isShown) {
  randomCardBonus_->SetVisible(isShown);
  // Hidden icons need no pictures, so the old ones stay.
  if (!isShown) return;
  const auto getPath = [](const std::string& name, bool holds) {
    // A bonus that does not hold keeps its place with a greyed name: "ico_bonus_gold" becomes
    // "ico_bonus_gold_disable.png".
    return "Graphics/Lobby/UI/Image/Spirit/" + name + (holds ? ".png" : "_disable.png");
  };
  // The score bonus has no flag of its own; a multiplier above 0 stands for it.
  ShowPicture(randomCardIcons_[0], getPath("ico_bonus_score", summary.scoreMultiplier > 0));
  ShowPicture(randomCardIcons_[1], getPath("ico_bonus_gold", summary.isGoldDoubled));
  // This picture lies in a language folder, so its path goes through the conversion by language,
  // unlike the other three.
  ShowPicture(randomCardIcons_[2],
              Util::ConvertResourcePathByLanguageOpt(getPath("kor/ico_bonus_exp", summary.isExpDoubled)));
  ShowPicture(randomCardIcons_[3], getPath("ico_bonus_reward", summary.isRewardDoubled));
}

void BattleResultScore::SetTodayBattleLost(bool isLost) {
  // With 3 tries allowed and 1 used, 2 are left. The caption is filled even when the node is
  // hidden.
  const int triesLeft = SharedConfig::Get().today_battle_try_cnt_max - Me().GetTodayBattleTryCount();
  todayLost_->SetVisible(isLost);
  todayLostMessage_->SetCaption(Util::FormatText(ClientDb::GetCaption("today_battle_lost"), {triesLeft}));
}

std::string BattleResultScore::SetTimeEvent(const EndPlaySummary& summary) {
  std::string sequence;
  // A multiplier below 2 is no event. ShowEvent takes 1 off for the picture's number, so it is
  // called from 2 on.
  if (summary.expMultiplier >= 2) {
    ShowEvent(expEvent_, "exp", summary.expMultiplier);
    sequence += "_exp";
  }
  if (summary.goldMultiplier >= 2) {
    ShowEvent(goldEvent_, "gold", summary.goldMultiplier);
    sequence += "_gold";
  }
  // Experience is added before gold, because the sequence for both is called
  // "time_event_exp_gold". Gold alone gives "time_event_gold".
  return sequence.empty() ? "" : "time_event" + sequence;
}
