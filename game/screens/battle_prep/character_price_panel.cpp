/*
 * Shows what an unowned character costs and asks the player before it is bought. The costume fills
 * the first price slot, and its pilot the second if he has to be bought as well. GetPilotToBuy
 * decides this for the slots, the name and the sum alike, so the price shown and the question
 * asked speak of the same purchase. AskToBuy ends with a message box; its Yes button sends
 * kBuyCharacter, and whoever hears that command does the buying.
 */
#include "game/screens/battle_prep/character_price_panel.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

// The pilot who comes with a costume; 0 when the player has him, or when it is his first one.
int GetPilotToBuy(int character) {
  const int pilot = GetBaseCharacter(character);
  // The condition covers both tests before the "?". For costume 12 of pilot 3 the result is 3
  // while the pilot is missing, and 0 once he is owned; for character 3 itself it is 0.
  return character == pilot || Me().IsOwnCharater(pilot) ? 0 : pilot;
}

// "" for none.
std::string GetDiscountPicture(int character) {
  const std::string picture = GetCharacterText(character, "discount_info_image_res");
  // The table writes "empty" where there is no picture.
  return picture == "empty" ? "" : picture;
}

std::string DescribePurchase(const std::string& name, int gold, int spiritStones) {
  const std::string goldText = Util::Int2IncludeCommasString(gold);
  const std::string stonesText = Util::Int2IncludeCommasString(spiritStones);
  // Tested first, so a purchase that costs neither gold nor stones gets the gold text with a 0.
  if (spiritStones <= 0) {
    return Util::FormatText(ClientDb::GetCaption("buy_character_gold_used"), {name, goldText});
  }
  if (gold <= 0) {
    return Util::FormatText(ClientDb::GetCaption("buy_character_spirit_used"), {name, stonesText});
  }
  return Util::FormatText(ClientDb::GetCaption("buy_character_gold_spirit_used"),
                          {name, goldText, stonesText});
}

}  // namespace

void CharacterPricePanel::Bind(LayoutBinder& layout) {
  for (size_t i = 0; i < slots_.size(); ++i) {
    const std::string no = std::to_string(i + 1);
    layout.Bind("price" + no + "_label", slots_[i].price);
    layout.Bind("price" + no + "_bg_image", slots_[i].ground);
    layout.Bind("price" + no + "_before_discount_label", slots_[i].priceBefore);
    layout.Bind("discount_arrow" + no + "_image", slots_[i].arrow);
  }
  layout.Bind("buy_node_wrapper", wrapper_);
  layout.Bind("plus_image", plus_);
  layout.Bind("discount_info_image", discountInfo_);
  layout.Bind("buy_btn", buyButton_);
}

void CharacterPricePanel::Show(int character) {
  const bool isOwned = Me().IsOwnCharater(character);
  wrapper_->SetVisible(!isOwned);
  buyButton_->SetTouchEnabled(!isOwned);
  // Hidden up front, because both early returns below rely on it.
  discountInfo_->SetVisible(false);
  if (isOwned) return;

  const int pilot = GetPilotToBuy(character);
  ShowSlot(slots_[0], character);
  // HideSlot also hides the arrow, which the test for a discount reads next; an arrow left from
  // the character shown before would count as a discount.
  pilot ? ShowSlot(slots_[1], pilot) : HideSlot(slots_[1]);
  plus_->SetVisible(pilot != 0);

  if (!slots_[0].arrow->IsVisible() && !slots_[1].arrow->IsVisible()) return;
  // The pilot's picture goes before the costume's when both have one.
  std::string picture = GetDiscountPicture(pilot);
  if (picture.empty()) picture = GetDiscountPicture(character);
  discountInfo_->SetVisible(!picture.empty());
  ShowPicture(discountInfo_, picture);
}

void CharacterPricePanel::ShowSlot(Slot& slot, int character) {
  const int gold = GetCharacterNumber(character, "gold_price");
  const int spiritStones = GetCharacterNumber(character, "spirit_stone_price");
  // A slot has room for one currency and shows the larger number, stones on a tie. Gold 0 and
  // stones 30 show 30 stones; gold 500 and stones 20 show 500 gold.
  const bool isInStones = spiritStones > 0 && spiritStones >= gold;
  slot.price->SetVisible(true);
  slot.price->SetCaption(Util::Int2IncludeCommasString(isInStones ? spiritStones : gold));
  slot.ground->SetVisible(true);
  ShowPicture(slot.ground, isInStones ? "Graphics/Lobby/UI/Image/Character_select/buy_bg_01.png"
                                      : "Graphics/Lobby/UI/Image/Character_select/buy_bg_02.png");

  const bool isOnDiscount = ClientDb::GetDBAttribute("character", character, "on_discount").ToBool();
  slot.arrow->SetVisible(isOnDiscount);
  slot.priceBefore->SetVisible(isOnDiscount);
  slot.priceBefore->SetCaption(
      Util::Int2IncludeCommasString(GetCharacterNumber(character, "spirit_stone_price_before_discount")));
}

void CharacterPricePanel::HideSlot(Slot& slot) {
  slot.price->SetVisible(false);
  slot.ground->SetVisible(false);
  slot.arrow->SetVisible(false);
  slot.priceBefore->SetVisible(false);
}

std::string CharacterPricePanel::GetNameWithPilot(int character) {
  const std::string name = GetCharacterCaption(character, "name_capt_id");
  const int pilot = GetPilotToBuy(character);
  return pilot ? GetCharacterCaption(pilot, "name_capt_id") + " + " + name : name;
}

void CharacterPricePanel::AskToBuy(int character) {
  // Adds up one price field of the costume and the pilot. When no pilot has to be bought, number 0
  // is looked up, and that has to yield 0 for the sum to be the costume's price alone.
  const auto sum = [character, pilot = GetPilotToBuy(character)](const char* field) {
    return GetCharacterNumber(character, field) + GetCharacterNumber(pilot, field);
  };
  const int gold = sum("gold_price"), spiritStones = sum("spirit_stone_price");
  // Gold is checked first; if it falls short, the stones are not checked and no question is asked.
  if (!Price::Gold(gold).CheckOwned() || !Price::SpiritStones(spiritStones).CheckOwned()) return;
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("buy_character_title"),
                DescribePurchase(GetNameWithPilot(character), gold, spiritStones), UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, UiCommandType::kBuyCharacter, MessageBoxBtnType::kYes);
}
