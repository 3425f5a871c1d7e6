/*
 * Describes the magic stone requests in a static table and sends them by type. The methods turn
 * their numbers into text parameters and hand them to Request, and the table entry of that type
 * supplies the path and the commands that tell the UI of the result. Equipping and detaching run
 * through one shared method, which checks the card and the stone first.
 */
#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"

// Magic stones: summoned, set into cards, sold, wished for, combined.

namespace {
using Util::Int2Str;
using enum UiCommandType;
}  // namespace

// The span refers to the static array, so its entries stay valid after the call. Types and paths
// don't always share a name: magic_stone_division goes to ms_detach.php and magic_stone_sell to
// ms_dissolve.php. The methods below use the type, never the path.
std::span<const ServerRequest> GetMagicStoneRequests() {
  static const ServerRequest requests[] = {
      {.type = "magic_stone_summon_point_gacha",
       .path = "/api/ms_gacha_summon_point.php",
       .onOk = {kMagicStoneSummonedWithSummonPoint},
       .resend = true},
      {.type = "magic_stone_gold_gacha",
       .path = "/api/ms_gacha_gold.php",
       .onOk = {kMagicStoneSummonedWithGold},
       .resend = true},
      {.type = "magic_stone_piece_gacha",
       .path = "/api/ms_gacha_piece.php",
       .onOk = {kMagicStoneSummonedWithPiece},
       .resend = true},
      {.type = "magic_stone_spirit_stone_gacha",
       .path = "/api/ms_gacha_ss.php",
       .onOk = {kMagicStoneSummonedWithSpiritStone},
       .resend = true},
      {.type = "magic_stone_equip",
       .path = "/api/ms_attach.php",
       .onOk = {kMagicStoneEquipped},
       .resend = true},
      {.type = "magic_stone_division",
       .path = "/api/ms_detach.php",
       .onOk = {kMagicStoneDetached},
       .resend = true},
      {.type = "magic_stone_sell",
       .path = "/api/ms_dissolve.php",
       .onOk = {kMagicStonesSold},
       .resend = true},
      {.type = "magic_stone_wish_add",
       .path = "/api/ms_mark_add.php",
       .onOk = {kMagicStoneWishAdded},
       .onFailure = {kMagicStoneWishAddFailed},
       .failureBeforeBox = true},
      {.type = "magic_stone_wish_remove",
       .path = "/api/ms_mark_remove.php",
       .onOk = {kMagicStoneWishRemoved},
       .onFailure = {kMagicStoneWishRemoveFailed},
       .failureBeforeBox = true},
      {.type = "magic_stone_expend",
       .path = "/api/ms_expand_inv.php",
       .onOk = {kMagicStoneInventoryExpanded},
       .resend = true},
      {.type = "magic_stone_composition",
       .path = "/api/ms_composition.php",
       .onOk = {kMagicStoneSynthesisFinished},
       .resend = true},
  };
  return requests;
}

void ServerCommunicator::RequestMagicStoneSummonPointGacha() {
  Request("magic_stone_summon_point_gacha", {});
}
void ServerCommunicator::RequestMagicStoneGoldGacha() {
  Request("magic_stone_gold_gacha", {});
}
void ServerCommunicator::RequestMagicStonePieceGacha() {
  Request("magic_stone_piece_gacha", {});
}

void ServerCommunicator::RequestMagicStoneSpiritStoneGacha(int expectedDiscountLevel) {
  // Unlike the other three summonings this one carries a parameter, the discount level its caller
  // expects.
  Request("magic_stone_spirit_stone_gacha", {{"expected_discount_level", Int2Str(expectedDiscountLevel)}});
}

// Translates the card's index into its record key, which is the number the server gets; the
// stone's number is passed on as it is. The type serves for the refusal as well as for the
// request, so either outcome belongs to the right table entry.
void ServerCommunicator::RequestMagicStoneOfCard(const char* type, int cardIndex, int stoneNo) {
  const CardData* card = LobbyContext::GetMyUserData()->FindCardData(cardIndex);
  // Stone number 0 is accepted, negative ones are refused. The card is tested here because its key
  // is read in the next step.
  if (!card || stoneNo < 0) return Refuse(type);
  Request(type, {{"card_no", Int2Str(card->recordKey)}, {"magicstone_no", Int2Str(stoneNo)}});
}

void ServerCommunicator::RequestMagicStoneEquip(int cardIndex, int stoneNo) {
  RequestMagicStoneOfCard("magic_stone_equip", cardIndex, stoneNo);
}

void ServerCommunicator::RequestMagicStoneDivision(int cardIndex, int stoneNo) {
  RequestMagicStoneOfCard("magic_stone_division", cardIndex, stoneNo);
}

void ServerCommunicator::RequestMagicStoneSell(const std::vector<int>& stoneNumbers) {
  // Several stones travel in the single parameter magicstone_no, as the text of a JSON array.
  // Equipping and wishing use the same name for one plain number.
  Request("magic_stone_sell", {{"magicstone_no", Util::ConvertIntegerValueListToJsonArray(stoneNumbers)}});
}

void ServerCommunicator::RequestMagicStoneWishAdd(int stoneNo) {
  Request("magic_stone_wish_add", {{"magicstone_no", Int2Str(stoneNo)}});
}

void ServerCommunicator::RequestMagicStoneWishRemove(int stoneNo) {
  Request("magic_stone_wish_remove", {{"magicstone_no", Int2Str(stoneNo)}});
}

void ServerCommunicator::RequestMagicStoneExpend() {
  Request("magic_stone_expend", {});
}

void ServerCommunicator::RequestMagicStoneComposition(int grade, int stoneNo1, int stoneNo2) {
  // Both stones must be chosen: a negative number for either one refuses the whole request, while
  // 0 passes.
  if (stoneNo1 < 0 || stoneNo2 < 0) return Refuse("magic_stone_composition");
  Request("magic_stone_composition",
          {{"ms_grade", Int2Str(grade)}, {"ms_no1", Int2Str(stoneNo1)}, {"ms_no2", Int2Str(stoneNo2)}});
}
