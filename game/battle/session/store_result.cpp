#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_result.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"

namespace Util {

// What only a running battle knows (scores at the phase ends, quest progress, stage grade, the perfect game's
// combination) stays empty until there is one.
void WriteCurBattleResultToUserDefault() {
  UserLocalData* stored = CommonContext::GetUserLocalData();
  if (!stored || LobbyContext::GetMyUserId().empty()) return;
  // A battle started from character select is only a try-out.
  stored->SetBoolForKey(BattleResult::kWaitsKey,
                        CommonVars::GetInt(CommonVars::kReturnAfterBattle) != kReturnToCharacterSelect);

  BattleResult result;
  result.total.ReadFromCommonVars();
  result.is_raid = CommonVars::GetBool(CommonVars::kBossBattle);
  result.play_battle_type = CommonVars::GetInt(CommonVars::kPlayType);
  result.boss_sv_no = CommonVars::GetInt(CommonVars::kBossNumber);
  result.gold = CommonVars::GetInt(CommonVars::kGold);
  result.use_random_card = LobbyContext::GetMyUserData()->GetUseRandomCard();
  const auto& cards = BattleContext::GetBattleInitData().card_skills;
  result.card1 = {cards[0].card_no, cards[0].grade};
  result.card2 = {cards[1].card_no, cards[1].grade};
  result.card3 = {cards[2].card_no, cards[2].grade};

  std::string text;
  result.WriteTo(text);
  stored->SetStringForKey(BattleResult::kKey, text);
  stored->Flush();
}

}  // namespace Util
