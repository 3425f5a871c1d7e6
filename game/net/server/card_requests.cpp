/*
 * Pairs a static table of request descriptions with the methods that send them. A sending method
 * turns the client's indexes into the server's numbers where the server wants those, packs them as
 * text parameters and calls Request with a type string. That string leads to the table entry of
 * the same type, which holds the path and what follows the reply: UI commands to post or a
 * function to run. The type must therefore be spelt alike in both places. Several methods look
 * into the player's data first and end before Request when a card is missing.
 */
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <algorithm>

#include "game/app/game_option.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"

// The deck, cards and their grades, emblems, synthesis, random cards, characters.

namespace {

using Util::Int2Str;
using enum UiCommandType;

// Places count from 0, so the two alarm loops above the table run over 0, 1 and 2.
constexpr int kSynthesisPlaces = 3;

// The server's number of an emblem; 0 stands for none, or for all.
std::string CombinationNo(int index) {
  // Index 0 is answered here without a look into the user data, so callers can pass an empty slot
  // straight in.
  return index == 0 ? "0" : Int2Str(Me().GetCombinationSvNo(index));
}

// An emblem that makes synthesis quicker moves the alarms of the syntheses under way.
void RedoSynthesisAlarms(const ServerReply&) {
  // Posted ahead of the early returns, so the UI hears of the emblem even when no alarm has to
  // move.
  PostUiCommand(kEmblemAchieved);
  // With the option off the alarms are left alone, neither removed nor set.
  if (!LobbyContext::GetGameOption().GetOptionBool("synthesis")) return;
  bool quicker = false;
  // The client's table tells which emblems shorten synthesis, the user data whether the player has
  // them. Both use the row's number as the key.
  for (const DBRow& row : ClientDb::GetRows("card_combination")) {
    if (row["type"].ToString() != "card_composition_time_decrease") continue;
    const CardCombinationData* emblem = Me().FindCombinationData(row.GetNo());
    // Achieved but not yet confirmed marks an emblem as new. One confirmed earlier doesn't count,
    // and neither does one the user data has no entry for. Once true, the flag stays true for the
    // remaining rows.
    quicker = quicker || (emblem && emblem->achieved && !emblem->confirmed);
  }
  if (!quicker) return;
  // Every old alarm goes first, so a place that gets no new one below is left without any.
  for (int place = 0; place < kSynthesisPlaces; ++place) {
    Me().SetSynthesisAlarm(SynthesisAlarmType::kRemove, place);
  }
  for (int place = 0; place < kSynthesisPlaces; ++place) {
    // The remaining time is asked for afresh here. A place with 0 left, empty or finished, gets no
    // alarm: with 50, 0 and 20 left, places 0 and 2 are set again.
    if (Me().GetSynthesisRemainTime(place) > 0) Me().SetSynthesisAlarm(SynthesisAlarmType::kSet, place);
  }
}

}  // namespace

// The span only points at the entries, so the array has to be static to outlive the call. The
// entries are built once, on the first call, and later calls return the same ones. A new request
// needs an entry here as well as a method that sends its type.
std::span<const ServerRequest> GetCardRequests() {
  static const ServerRequest requests[] = {
      {.type = "update_card_slot",
       .path = "/api/update_card_slot.php",
       .onOk = {kDeckSaved},
       .onFailure = {kDeckSaveFailed},
       .resend = true},
      {.type = "promote_card",
       .path = "/api/promote_card.php",
       .onOk = {kCardPromoted, kShowPromotedCard},
       .onFailure = {kCardPromotionFailed},
       .resend = true},
      {.type = "promote_card_random",
       .path = "/api/promote_card_random.php",
       .onOk = {kShowRandomlyAwakenedCard, kRandomAwakeningFinished},
       .resend = true},
      {.type = "confirm_card_promotion_enable",
       .path = "/api/confirm_card_promotion_enable.php",
       .announce = kConfirmPromotableCardsReplied},
      {.type = "confirm_card_acquire_new",
       .path = "/api/confirm_card_acquire_new.php",
       .onOk = {kNewCardsConfirmed}},
      {.type = "achieve_card_combination",
       .path = "/api/achieve_card_combination.php",
       .applied = RedoSynthesisAlarms,
       .resend = true},
      {.type = "confirm_card_combination_new",
       .path = "/api/confirm_card_combination_new.php",
       .onOk = {kCardNewMarksChanged},
       .announce = kConfirmNewEmblemReplied},
      {.type = "unlock_card_combination",
       .path = "/api/unlock_card_combination.php",
       .onOk = {kEmblemUnlocked},
       .resend = true},
      {.type = "unlock_card_combination_slot",
       .path = "/api/unlock_card_combination_slot.php",
       .resend = true},
      {.type = "update_card_combination_slot",
       .path = "/api/update_card_combination_slot.php",
       .onOk = {kEmblemSlotsSaved},
       .onFailure = {kEmblemSlotsSaveFailed},
       .resend = true},
      {.type = "begin_card_composition",
       .path = "/api/begin_card_composition.php",
       .announce = kStartCardSynthesisReplied,
       .failureBeforeBox = true,
       .resend = true},
      {.type = "boost_card_composition",
       .path = "/api/boost_card_composition.php",
       .onOk = {kCardSynthesisBoosted},
       .onFailure = {kCardSynthesisBoostFailed},
       .failureBeforeBox = true,
       .resend = true},
      {.type = "finish_card_composition",
       .path = "/api/finish_card_composition.php",
       .onOk = {kCardSynthesisFinished},
       .onFailure = {kCardSynthesisFinishFailed},
       .failureBeforeBox = true,
       .resend = true},
      {.type = "random_card_change", .path = "/api/random_card_change.php", .resend = true},
      {.type = "random_card_add", .path = "/api/random_card_add.php", .resend = true},
      {.type = "random_card_remove", .path = "/api/random_card_remove.php", .resend = true},
      {.type = "buy_character", .path = "/api/buy_character.php", .onOk = {kCharacterBought}, .resend = true},
      {.type = "select_character",
       .path = "/api/select_character.php",
       .onOk = {kCharacterSelected},
       .onFailure = {kCharacterSelectionFailed},
       .resend = true},
  };
  return requests;
}

// -- Deck and cards

void ServerCommunicator::RequestUpdateCardSlot() {
  // An unchanged deck counts as saved: the same command is posted as after a successful reply, so
  // whoever waits for it goes on without a round trip.
  if (!Me().IsDeckDirty()) {
    PostUiCommand(kDeckSaved);
    return;
  }
  Params params;
  int slot = 1;
  // The slot number comes from the order of kDeckElements, not from the card. Reordering that list
  // would move cards to other slots on the server: its first element becomes slot1_card_no and
  // slot1_card_grade, its second slot2.
  for (CardType element : kDeckElements) {
    const CardData* card = Me().GetCardDataFromDeck(element);
    // One empty element gives up the whole deck. The parameters gathered so far are dropped, so a
    // partly filled deck is never sent.
    if (!card) return Refuse("update_card_slot");
    params["slot" + Int2Str(slot) + "_card_no"] = Int2Str(card->recordKey);
    params["slot" + Int2Str(slot) + "_card_grade"] = Int2Str(Me().GetCardGradeFromDeck(element));
    ++slot;
  }
  Request("update_card_slot", params);
}

void ServerCommunicator::RequestPromoteCard(const CardData* card, CardGrade grade) {
  // Checked before recordKey is read from the card below.
  if (!card) return Refuse("promote_card");
  Request("promote_card", {{"card_no", Int2Str(card->recordKey)}, {"card_grade", Int2Str(grade)}});
}

// Packs the list into one parameter as JSON text. A card with record key 12 and count 3 becomes an
// array holding one object with card_no 12 and cnt 3; an empty list becomes an empty array and is
// still sent.
void ServerCommunicator::RequestPromoteCardRandom(const std::vector<PromoteCardRandomData>& list) {
  rapidjson::StringBuffer json;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(json);
  writer.StartArray();
  for (const PromoteCardRandomData& entry : list) {
    const CardData* card = Me().FindCardData(entry.cardIndex);
    writer.StartObject();
    writer.Key("card_no");
    // An unknown card doesn't stop the request. Its entry stays in the list with -1 as its number,
    // so the array keeps the length and order of the list.
    writer.Int(card ? card->recordKey : -1);
    writer.Key("cnt");
    writer.Int(entry.count);
    writer.EndObject();
  }
  writer.EndArray();
  Request("promote_card_random", {{"card_list", json.GetString()}});
}

void ServerCommunicator::RequestConfirmCardPromotionEnable(int cardIndex) {
  const CardData* card = Me().FindCardData(cardIndex);
  // Index 0 is allowed without a card and goes out as 0. Any other index must belong to a known
  // card, otherwise the call ends quietly, with no Refuse.
  if (cardIndex != 0 && !card) return;
  Request("confirm_card_promotion_enable", {{"card_no", Int2Str(cardIndex == 0 ? 0 : card->recordKey)}});
}

void ServerCommunicator::RequestConfirmCardAcquireNew(int cardIndex) {
  const CardData* card = Me().FindCardData(cardIndex);
  if (cardIndex != 0 && !card) return;
  // The condition must test the index before card is read, since card may be null when the index
  // is 0.
  Request("confirm_card_acquire_new", {{"card_no", Int2Str(cardIndex == 0 ? 0 : card->recordKey)}});
}

// -- Emblems

void ServerCommunicator::RequestAchieveCardCombination(int index) {
  // Every sync finds the same open emblems again.
  if (IsUnderWay("achieve_card_combination", Int2Str(index))) return;
  // The index is passed a second time as the mark that IsUnderWay compares, so two different
  // emblems can be under way together while a repeat of the same one is dropped. Both calls must
  // build the mark alike.
  Request("achieve_card_combination", {{"card_comb_idx", Int2Str(index)}}, Int2Str(index));
}

void ServerCommunicator::RequestConfirmCardCombinationNew(int index) {
  // Sends the server's number as card_comb_no, whereas achieving and unlocking send the client's
  // index as card_comb_idx. The two are not interchangeable.
  Request("confirm_card_combination_new", {{"card_comb_no", CombinationNo(index)}});
}

void ServerCommunicator::RequestUnlockCardCombination(int index) {
  Request("unlock_card_combination", {{"card_comb_idx", Int2Str(index)}});
}

void ServerCommunicator::RequestUnlockCardCombinationSlot(int slot) {
  Request("unlock_card_combination_slot", {{"locked_card_comb_slot_no", Int2Str(slot)}});
}

void ServerCommunicator::RequestUpdateCardCombinationSlot(int first, int second, int third, int fourth) {
  // All four slots go out together, whichever of them changed. With 7, 0, 0, 0 the first carries
  // the server's number of emblem 7 and the others "0".
  Request("update_card_combination_slot", {{"slot1_card_comb_no", CombinationNo(first)},
                                           {"slot2_card_comb_no", CombinationNo(second)},
                                           {"slot3_card_comb_no", CombinationNo(third)},
                                           {"slot4_card_comb_no", CombinationNo(fourth)}});
}

// -- Synthesis

void ServerCommunicator::RequestBeginCardComposition(int runeType, int cardGrade, int cardIndex1,
                                                     int cardIndex2) {
  const CardData* first = Me().FindCardData(cardIndex1);
  const CardData* second = Me().FindCardData(cardIndex2);
  // Both cards must be known, as both record keys are read below.
  if (!first || !second) return Refuse("begin_card_composition");
  Request("begin_card_composition", {{"rune_type", Int2Str(runeType)},
                                     {"card_grade", Int2Str(cardGrade)},
                                     {"card_no_1", Int2Str(first->recordKey)},
                                     {"card_no_2", Int2Str(second->recordKey)}});
}

void ServerCommunicator::RequestBoostCardComposition(int cardGrade) {
  Request("boost_card_composition", {{"card_grade", Int2Str(cardGrade)}});
}

void ServerCommunicator::RequestFinishCardComposition(int cardGrade) {
  Request("finish_card_composition", {{"card_grade", Int2Str(cardGrade)}});
}

// -- Random cards

void ServerCommunicator::RequestRandomCardChange(const CardNumbers& adds, const CardNumbers& removes) {
  // The places in CardNumbers are fixed: 0 is fire, 1 water, 2 light. RequestRandomCards relies on
  // the same order, so a change has to be made in both.
  Params params;
  SetArrayData(params, adds[0], "fire_add");
  SetArrayData(params, adds[1], "water_add");
  SetArrayData(params, adds[2], "light_add");
  SetArrayData(params, removes[0], "fire_remove");
  SetArrayData(params, removes[1], "water_remove");
  SetArrayData(params, removes[2], "light_remove");
  Request("random_card_change", params);
}

// Shared by adding and removing, which send the same parameter names and differ in the type alone.
// The type must be one from the table.
void ServerCommunicator::RequestRandomCards(const char* type, const CardNumbers& cards) {
  Params params;
  SetArrayData(params, cards[0], "fire_card");
  SetArrayData(params, cards[1], "water_card");
  SetArrayData(params, cards[2], "light_card");
  Request(type, params);
}

void ServerCommunicator::RequestRandomCardAdd(const CardNumbers& cards) {
  RequestRandomCards("random_card_add", cards);
}

void ServerCommunicator::RequestRandomCardRemove(const CardNumbers& cards) {
  RequestRandomCards("random_card_remove", cards);
}

// -- Characters

void ServerCommunicator::RequestBuyCharacter(int characterIdx) {
  Request("buy_character", {{"character_idx", Int2Str(characterIdx)}});
}

void ServerCommunicator::RequestSelectCharacter(int characterIndex) {
  // The server's own number is sent here, while buying a character sends the index it was given.
  Request("select_character", {{"character_no", Int2Str(Me().GetCharacterSvNo(characterIndex))}});
}
