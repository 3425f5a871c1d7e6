/*
 * Keeps a working copy of the player's emblem places. Load copies the saved ones, changes are made
 * to the copy alone, and nothing here sends them to the server.
 */
#include "game/screens/collection/worn_emblems.h"

#include <algorithm>

#include "game/data/client_db.h"
#include "game/data/user_data.h"

namespace {

int GetFamily(int emblem) {
  return ClientDb::GetDBAttribute("card_combination", emblem, "base_no").ToInt();
}

}  // namespace

WornEmblems WornEmblems::Load() {
  WornEmblems worn;
  worn.places_ = Me().GetSpiritCombinationSlotDataList();
  return worn;
}

void WornEmblems::LoadLocks() {
  for (const auto& [no, saved] : Me().GetSpiritCombinationSlotDataList())
    places_[no].unlocked = saved.unlocked;
}

SpiritCombinationSlotData WornEmblems::Get(int place) const {
  const auto found = places_.find(place);
  return found == places_.end() ? SpiritCombinationSlotData() : found->second;
}

bool WornEmblems::IsWorn(int emblem) const {
  return std::any_of(places_.begin(), places_.end(), [emblem](const auto& place) {
    return place.second.unlocked && place.second.combinationNo == emblem;
  });
}

int WornEmblems::GetFreePlace() const {
  for (const auto& [no, place] : places_) {
    if (place.unlocked && place.combinationNo == 0) return no;
  }
  // With no place free the first is given, whatever it holds and even if it is locked; PutOn
  // checks the lock itself.
  return 1;
}

int WornEmblems::FindRival(int place, int emblem) const {
  for (const auto& [no, other] : places_) {
    const int worn = other.combinationNo;
    // The same emblem in another place is no rival, since PutOn would move it.
    if (no != place && worn != 0 && worn != emblem && GetFamily(worn) == GetFamily(emblem)) return worn;
  }
  return 0;
}

void WornEmblems::PutOn(int place, int emblem) {
  if (!IsOpen(place)) return;
  // Read before the loop overwrites anything, for the swap: with 7 in place 1 and 9 in place 2,
  // putting 9 on in place 1 leaves 7 in place 2.
  const int before = GetEmblem(place);
  for (auto& [no, other] : places_) {
    if (other.combinationNo == emblem) other.combinationNo = before;
  }
  places_[place].combinationNo = emblem;
}

void WornEmblems::TakeAllOff() {
  for (auto& [no, place] : places_) place.combinationNo = 0;
}
