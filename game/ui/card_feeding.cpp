/*
 * Judges what a card may eat and how much, from the player's data, the item and level tables and
 * the shared limits. Limits are set in levels but compared as experience, so GetExperienceAt
 * converts them first. CheckAppetite decides whether a food is accepted, GetMostAtOnce how many
 * fit, IsWasteful whether the next stone overshoots. Callers pass in the experience to be judged,
 * except to CheckAppetite, which looks it up itself.
 */
#include "game/ui/card_feeding.h"

#include <algorithm>

#include "game/app/util_convert.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"

namespace CardFeeding {
namespace {

constexpr int kMostAtOnce = 10;

// With which a card has filled this level.
int GetExperienceAt(int level) {
  return ClientDb::GetDBAttribute("card_level", level, "exp").ToInt();
}

// What the card can still gain.
int GetRoom(int cardNo, int experience) {
  const SharedConfig& config = SharedConfig::Get();
  const int increase = std::min(config.card_level_cap_increase_max, Me().GetCapIncreaseByUseCrystal(cardNo));
  return GetExperienceAt(config.card_level_cap + increase) - experience;
}

int GetEffect(int itemNo) {
  return ClientDb::GetDBAttribute("item", itemNo, "effect_amount").ToInt();
}

}  // namespace

float GetLevelFraction(int experience) {
  const int needed = Util::GetNeedAffinityExp(Util::ToCardLevel(experience));
  return needed > 0 ? static_cast<float>(Util::ToCurAffinityLevelExp(experience)) / needed : 0;
}

ItemCategory GetCategory(int itemNo) {
  return Util::IntToItemCategory(ClientDb::GetDBAttribute("item", itemNo, "category").ToInt());
}

int GetCrystalLevelMax() {
  return SharedConfig::Get().crystal_valid_level_max;
}

Appetite CheckAppetite(int cardNo, ItemCategory food) {
  const SharedConfig& config = SharedConfig::Get();
  const int experience = Me().GetCardExp(cardNo);
  if (food == ItemCategory::kCrystal) {
    return experience >= GetExperienceAt(config.crystal_valid_level_max) ? Appetite::kTooOldForCrystals
                                                                         : Appetite::kHungry;
  }
  const int top = config.philosopher_stone_valid_level_max;
  if (experience >= GetExperienceAt(top)) return Appetite::kFullyGrown;
  // The top level is for cards with every increase of their cap.
  const int missing = config.card_level_cap_increase_max - Me().GetCapIncreaseByUseCrystal(cardNo);
  // With a top of 90, 4 increases at most and 1 used, 3 are missing and the limit is what fills
  // level 87. The top is tested first, since a fully grown card would pass this test as well.
  return experience >= GetExperienceAt(top - missing) ? Appetite::kAtOwnCap : Appetite::kHungry;
}

int GetMostAtOnce(int cardNo, int experience, int itemNo, int available) {
  const int most = std::min(available, kMostAtOnce);
  if (GetCategory(itemNo) == ItemCategory::kCrystal) return most;
  const int effect = GetEffect(itemNo);
  // Rounds down so that no stone is partly lost: a room of 2500 and an effect of 1000 give 2. An
  // effect of 0 would divide by zero, so it gives 0.
  return effect > 0 ? std::min(GetRoom(cardNo, experience) / effect, most) : 0;
}

bool IsWasteful(int cardNo, int experience, int itemNo) {
  return GetCategory(itemNo) == ItemCategory::kPhilosopherStone &&
         GetRoom(cardNo, experience) < GetEffect(itemNo);
}

}  // namespace CardFeeding
