/*
 * Guards the start of a battle: each kind has a function that checks what the player needs and
 * then sends one request to the server. The wings come first, as their lack is answered with a box
 * that offers a refill or tells of the waiting time. An ordinary and an insane battle then check
 * the random deck, a stage checks whether it is open. Nothing is deducted here; the wing counts
 * are just read. The checks for tickets, today's battle and stages can also be called on their
 * own.
 */
#include "game/screens/battle_prep/battle_start.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/battle_choice.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"

namespace {

void RequestStartPlay(const BattleChoice& choice, bool insane = false, int stageNo = 0) {
  // Touched on the way back to the dungeons
  if (choice.battle_mode == BattleMode::kDungeon && choice.dungeon_type == DungeonType::kNotChosen) return;
  // The built-in friend is no matter of the server's.
  const bool hires = stageNo == 0 && !LobbyContext::IsSystemFriend(choice.hire_friend_user_id);
  // Without a hired friend the type goes out as 0 and the id empty. This holds for the built-in
  // friend and for every stage battle, whatever friend the choice names.
  ServerCommunicator::Get()->RequestStartPlay(
      choice.boss_no, choice.ticket_idx, hires ? choice.hire_friend_type : 0,
      hires ? choice.hire_friend_user_id : "", choice.today_battle_idx, choice.normal_battle_type, insane,
      stageNo);
}

void ShowRefillWingMessageBox() {
  // The price is worked out when the box opens, and TryRefillWing works it out again from the same
  // function when the player agrees.
  const std::string content = Util::FormatText(ClientDb::GetCaption("not_enough_wing_count_content"),
                                               {GetWingRefillPrice(), Me().GetTodayWingRefillCount()});
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("not_enough_wing_count_title"),
                content, UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, UiCommandType::kRefillWings,
                MessageBoxBtnType::kYes);
}

void ShowNoWingMessageBox(const char* titleId, const char* contentId, int refreshTime) {
  PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption(titleId),
                Util::FormatText(ClientDb::GetCaption(contentId), {refreshTime / 60}),
                UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
}

void ShowRandomCardMessageBox(const char* contentId) {
  // Both answers lead away from a deck that cannot be played: No turns the option off, Yes opens
  // the selection.
  ShowTwoButtonMessageBox("random_card_select_title", contentId, UiCommandType::kTurnOffRandomCardOption,
                          MessageBoxBtnType::kNo, UiCommandType::kOpenRandomCardSelection,
                          MessageBoxBtnType::kYes);
}

// A random deck must not cost more than the player can pay. Then he plays without it or chooses others.
bool CheckRandomCards() {
  // Without the option there is nothing to check. Otherwise the pools come before the cost, and
  // the first check that fails shows its own box, so the player sees one at a time.
  if (!Me().GetUseRandomCard()) return true;
  if (!CheckRandomCardPools()) return false;
  const bool fits = Me().IsRandomCardSelectOverCost();  // its answer is the other way round
  if (!fits) ShowRandomCardMessageBox("random_card_select_over_cost_desc");
  return fits;
}

}  // namespace

// -- The starts

void TryRequestStartPlay(const BattleChoice& choice) {
  // The wings are asked first, so a player without any does not get a box about his cards as well.
  if (Me().GetCalculatedWingCount() < 1) {
    ShowRefillWingMessageBox();
  } else if (CheckRandomCards()) {
    RequestStartPlay(choice);
  }
}

void TryRequestStartPlayInsane(const BattleChoice& choice) {
  if (Me().GetCalculatedInsaneWingCount() < 1) {
    ShowNoWingMessageBox("lack_gold_wing_title", "lack_gold_wing_desc",
                         SharedConfig::Get().wing_insane_refresh_time);
  } else if (CheckRandomCards() && choice.league_type == BattleLeague::kInsane) {
    RequestStartPlay(choice, true);
  }
}

void TryRequestStartPlayStage(const BattleChoice& choice) {
  if (Me().GetCalcuatedStageWingCount() < 1) {
    ShowNoWingMessageBox("lack_stage_wing_title", "lack_stage_wing_desc",
                         SharedConfig::Get().wing_stage_refresh_time);
  } else if (IsEnterStageNo(choice.selected_stage_no)) {
    RequestStartPlay(choice, false, choice.selected_stage_no);
  }
}

void RepeatRequestStartPlay(const BattleChoice& choice) {
  // Sends the choice again without looking at wings or cards, and as a battle that is neither
  // insane nor a stage.
  RequestStartPlay(choice);
}

// -- What they ask for

bool CheckTicket(int ticketIdx) {
  // The price matters just when no ticket is held, since the first condition ends the check.
  return Me().GetItemQuantity(ticketIdx) > 0 || Price::OfItem(ticketIdx).CheckOwned();
}

bool TryCheckEnterTodayBattle() {
  const bool isCleared = Me().GetTodayBattleClear();
  // With 3 tries allowed, a count of 2 still lets the player in and a count of 3 does not. A
  // cleared battle stays closed whatever tries are left, and has its own text.
  if (!isCleared && Me().GetTodayBattleTryCount() < SharedConfig::Get().today_battle_try_cnt_max) return true;
  ShowOneButtonMessageBox("not_enter_today_battle_title",
                          isCleared ? "not_enter_today_battle_desc_1" : "not_enter_today_battle_desc_2");
  return false;
}

bool CheckRandomCardPools() {
  const bool isFilled = Me().IsRandomCardSatisfy();
  if (!isFilled) ShowRandomCardMessageBox("random_card_select_desc");
  return isFilled;
}

bool IsEnterStageNo(int stageNo) {
  // Both must hold: the table enables the stage, and the player's clear grade for it is not -1.
  return ClientDb::GetDBAttribute("stage", stageNo, "is_enable").ToBool() &&
         Me().GetStageClearGrade(stageNo) != -1;
}

int GetWingRefillPrice() {
  const SharedConfig& config = SharedConfig::Get();
  // Each refill of the day makes the next one dearer, up to a limit. With a step of 10 and a limit
  // of 50, the first costs 10, the third 30, and the eighth 50 instead of 80.
  return std::min(config.need_spirit_stone_to_refill_play_coin * (Me().GetTodayWingRefillCount() + 1),
                  config.need_spirit_stone_to_refill_play_coin_max);
}

void TryRefillWing() {
  // The request is sent only if the check of the price succeeds.
  if (Price::SpiritStones(GetWingRefillPrice()).CheckOwned()) {
    ServerCommunicator::Get()->RequestRefillPlayCoin();
  }
}
