#pragma once

#include <string>
#include <vector>

#include "game/data/data_records.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_id.h"

// Whoever gives the player something precious shows it to him with these, one thing at a time: `closed` is
// posted when he has seen it, and may ask for the next one.

// `isNew` when he never had the card at this grade. He sees its information then, too, before `closed` comes.
// The curtain is kPlayCardCurtain, kPlayItemCurtain, or kCloseOnly for none.
void PresentCard(int cardNo, CardGrade grade, bool isNew, UiCommandType closed,
                 UiCommandType curtain = UiCommandType::kPlayCardCurtain);
// The sequence is "play", or "info" for a stone that is only looked at.
void PresentMagicStone(int serverNo, UiCommandType closed, const std::string& sequence = "play");
// Everything that a summon brought, each with a summon's animation. To be called while the reply is being
// handled: afterwards nobody knows any more what was new.
void PresentSummonResults(GachaType type, GachaPaymentType payment, const std::vector<Asset>& results);
// The same for `count` summons at once, which one animation and a board show. `page` is that which summoned;
// the levels are those of the summons that were discounted.
void PresentSummonSeries(UiId page, GachaType type, GachaPaymentType payment, int count,
                         const std::vector<int>& discountLevels);
