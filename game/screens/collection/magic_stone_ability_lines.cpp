/*
 * Writes the reinforcement and abilities of a magic stone into labels. Show fills both forms of
 * the last ability, the plain line and the special one with its title, and then lets the rank
 * decide which is seen.
 */
#include "game/screens/collection/magic_stone_ability_lines.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/collection/magic_stone_rules.h"

void MagicStoneAbilityLines::Bind(LayoutBinder& layout, const std::string& reinforcementLabel) {
  layout.Bind(reinforcementLabel, reinforcement_);
  for (size_t i = 0; i < basics_.size(); ++i) {
    layout.Bind("basic" + std::to_string(i + 1) + "_desc_label", basics_[i]);
  }
  layout.Bind("special1_title_label", specialTitle_);
  layout.Bind("special1_desc_label", special_);
}

void MagicStoneAbilityLines::Show(const MagicStoneData* stone) {
  // Stands in for a missing stone, so the lines below need no null test. It must live as long as
  // options, which may refer to it.
  const MagicStoneData nothing;
  const auto& options = stone ? stone->options : nothing.options;
  reinforcement_->SetCaption(stone ? Util::FormatText(ClientDb::GetCaption("magic_stone_reinforce_desc"),
                                                      {GetMagicStoneRankData(stone->grade).reinforcement})
                                   : "");
  for (size_t i = 0; i < basics_.size(); ++i) basics_[i]->SetCaption(options[i].GetDesc(true));
  specialTitle_->SetCaption(options.back().GetTitle());
  special_->SetCaption(options.back().GetDesc(true));

  const bool isSpecial = stone && stone->grade == MagicStoneRankType::kSS;
  // The last plain line and the special pair show the same ability, so exactly one form is
  // visible. Without a stone it is the plain one.
  basics_.back()->SetVisible(!isSpecial);
  specialTitle_->SetVisible(isSpecial);
  special_->SetVisible(isSpecial);
}
