/*
 * Turns the chosen emblem numbers into what the battle needs: a picture per slot, a record per
 * number and an agent where one can be created. Prepare builds all three from scratch, and
 * ShowSlots hands the pictures to the HUD. Pointers from the lookups last until the next Prepare
 * or Clear.
 */
#include "game/battle/session/active_emblems.h"

#include <algorithm>

#include "game/data/client_db.h"

void ActiveEmblems::Prepare(const std::vector<int>& numbers) {
  Clear();
  const int count = std::min(static_cast<int>(numbers.size()), BattleHud::kEmblemSlots);
  for (int slot = 0; slot < count; ++slot) {
    const int no = numbers[slot];
    pictures_[slot] = ClientDb::GetDBAttribute("card_combination", no, "icon_image_res").ToString();
    BattleCardCombinationData data;
    // An emblem whose record can't be filled keeps its picture but gets no agent.
    if (!data.Fill(no)) continue;
    // A number given twice shares one record but can have an agent in each slot.
    data_[no] = data;
    if (auto agent = BattleCardCombinationAgent::Create(data)) {
      agent->SetSlot(slot);
      agents_.push_back(std::move(agent));
    }
  }
}

void ActiveEmblems::Clear() {
  agents_.clear();
  data_.clear();
  pictures_ = {};
}

const BattleCardCombinationData* ActiveEmblems::Get(int no) const {
  const auto found = data_.find(no);
  return found == data_.end() ? nullptr : &found->second;
}

// Of several the last in the order of their numbers.
const BattleCardCombinationData* ActiveEmblems::FindUnique(BattleCardCombinationData::Type type) const {
  const auto found = std::find_if(data_.rbegin(), data_.rend(),
                                  [type](const auto& entry) { return entry.second.type == type; });
  return found == data_.rend() ? nullptr : &found->second;
}

BattleCardCombinationAgent* ActiveEmblems::GetAgent(BattleCardCombinationData::Type type) const {
  const auto found = std::find_if(agents_.begin(), agents_.end(),
                                  [type](const auto& agent) { return agent->GetType() == type; });
  return found == agents_.end() ? nullptr : found->get();
}

void ActiveEmblems::ShowSlots(BattleHud* hud) const {
  for (int slot = 0; slot < BattleHud::kEmblemSlots; ++slot) {
    // Unused slots are written too, with an empty picture name.
    hud->SetSuperpositionCount(slot, 0);
    hud->ShowEmblem(slot, pictures_[slot]);
  }
}
