/*
 * Covers the choice of a pilot, a costume and a weapon before a flight. The fixture syncs the
 * player's tables and opens the page for a given character, and the tests then play the server by
 * syncing new rows and posting the command that announces them. The weapon popup and the page meet
 * only through commands: the popup posts the chosen weapon and the page changes its picture. The
 * weapon in use is kept in the lobby context, outside both.
 */
#include "game/app/common_vars.h"
#include "game/data/user_character_weapon_info.h"
#include "game/screens/battle_prep/character_select_ui.h"
#include "game/screens/battle_prep/popup_select_character_weapon_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;

constexpr int kEllie = 1, kKai = 2, kKaiInWinter = 12, kKaiAtNewYear = 20;

// The player flies with Ellie, who is his only pilot, and can pay for everything.
class CharacterSelectTest : public WidgetStage {
 protected:
  CharacterSelectTest() {
    // The last value of the play info, 7, is the number of the character row and not of the
    // character: row 7 holds character 1, Ellie. Each later sync of the characters lists that row
    // again. The balance starts with gold and then spirit stones.
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[1,0,0,0,7]}}},"
        "{'st':{'tn':'tbl_character','ra':{'1':[7,1]}}},"
        "{'st':{'tn':'tbl_balance','ra':{'1':[100000,100,0,0,0,0,0,0,0,0,0]}}}]");
  }
  // The variables outlive the page, so the character left by OpenPage would otherwise reach the
  // next test.
  ~CharacterSelectTest() override { CommonVars::Release(); }

  // As after a trial flight with this one; 0: from the home page.
  Ref<CharacterSelectUi> OpenPage(int tried = 0) {
    // Has to be set before the page is opened and shown, since the page starts from it.
    CommonVars::SetInt(CommonVars::kCharacterSelectState, tried);
    const auto page = Open<CharacterSelectUi>("1_67/character_select.ccbi", {0, 0});
    page->Show();
    return page;
  }
  static void Press(engine::Node* root, const std::string& name) {
    auto* button = Find<engine::ControlButton>(root, name);
    ASSERT_TRUE(button) << name;
    button->SendControlEvent(engine::kTouchUpInside);
  }
  // The costume buttons have names of their own.
  static std::string GetName(engine::Node* page) {
    // Starts from the description, because only the name beside it is the pilot's.
    return GetText(Find(page, "character_desc_label")->GetParent(), "character_name_label");
  }
  static std::string TakeContent(const UiCommand& box) {
    // Drops the title. Reading moves the payload on, so this works once for each box.
    box.Payload().Take<std::string>();
    return box.Payload().Take<std::string>();
  }
};

}  // namespace

TEST_F(CharacterSelectTest, ACostumeOfAStrangerBringsThePilotAlong) {
  const auto page = OpenPage(kKaiInWinter);
  EXPECT_EQ(GetName(page.get()), "Kai + Kai in winter");
  // The first price is in spirit stones, cut from 60 to 40, and the second in gold. They cover the
  // pilot and the costume together, as the question in the box below confirms.
  EXPECT_EQ(GetText(page.get(), "price1_label"), "40");
  EXPECT_EQ(GetText(page.get(), "price1_before_discount_label"), "60");
  EXPECT_EQ(GetText(page.get(), "price2_label"), "20,000");
  EXPECT_TRUE(IsShown(page.get(), "plus_image"));
  EXPECT_FALSE(IsShown(page.get(), "btn_change_weapon"));

  CommandDiary boxes({kShowTwoButtonMessageBox});
  Press(page.get(), "buy_btn");
  // Each amount is one short: 19,999 of 20,000 gold and 39 of 40 stones.
  Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[19999,39,0,0,0,0,0,0,0,0,0]}}}]");
  Press(page.get(), "buy_btn");  // both are missing, gold is named first
  ASSERT_EQ(boxes.commands.size(), 2u);
  EXPECT_EQ(TakeContent(boxes.commands[0]),
            "Get Kai + Kai in winter for 20,000 gold\nand 40 spirit stones?");
  EXPECT_EQ(TakeContent(boxes.commands[1]), "You need more gold.\nGo to the shop?");

  // The rows come first and the command after them, because the page reads the new owner's state
  // when the command arrives. With Kai owned as well, the name shrinks to the costume alone.
  Sync("[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2],'3':[9,12]}}}]");
  PostUiCommand(kCharacterBought);
  EXPECT_EQ(GetName(page.get()), "Kai in winter");
  EXPECT_FALSE(IsShown(page.get(), "buy_btn"));
  EXPECT_TRUE(IsShown(page.get(), "btn_change_weapon"));
  // The purchase also puts the costume's weapon into use, without a visit to the popup.
  EXPECT_EQ(LobbyContext::GetUserCharacerWeaponInfo().GetWeaponType(kKai), CharacterWeaponType::kSanta);
}

TEST_F(CharacterSelectTest, ANewCostumeIsComparedWithTheBestOne) {
  Sync("[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2]}}}]");
  auto page = OpenPage(kKaiAtNewYear);
  // The two bonuses differ, 10% against 20%, so the page shows the upgrade.
  EXPECT_EQ(GetText(page.get(), "label_lock_gold_bonus"), "+10%");
  EXPECT_EQ(GetText(page.get(), "label_upgrade_gold_bonus"), "+20%");
  EXPECT_TRUE(IsShown(page.get(), "node_upgrade_bonus"));

  // Takes the old page off the stage, so that only the new one answers from here on.
  page->DetachFromParent();
  // Now the New Year costume is owned. The winter one is new to the player too, but adds nothing
  // to the bonus.
  Sync("[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2],'4':[10,20]}}}]");
  page = OpenPage(kKaiInWinter);
  EXPECT_TRUE(IsShown(page.get(), "node_not_change_bonus"));
  EXPECT_FALSE(IsShown(page.get(), "node_upgrade_bonus"));
}

TEST_F(CharacterSelectTest, AWardrobeOffersTheWeaponsOfOwnedCostumes) {
  Sync("[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2],'3':[9,12]}}}]");
  // Fixes the weapon in use before the page and the popup read it, so that the first button
  // carries the mark.
  LobbyContext::GetUserCharacerWeaponInfo().SetWeaponType(kKai, CharacterWeaponType::kClassic);
  const auto page = OpenPage(kKai);
  const auto popup = Open<PopupSelectCharacterWeaponUi>("1_67/character_weapon.ccbi", {0, 0});
  PostUiCommand(kSetCharacterWeaponPopupVisible, true, kKai, CharacterWeaponType::kClassic);

  const auto weapons = Find(popup.get(), "node_weapon_btn_list")->GetChildren();
  // The pilot's own weapon comes first, then that of the owned winter costume, then one whose
  // costume is missing and which is therefore locked.
  ASSERT_EQ(weapons.size(), 3u);
  EXPECT_TRUE(IsShown(weapons[0].get(), "node_using_mark"));
  EXPECT_TRUE(IsShown(weapons[2].get(), "sprite_lock"));
  CommandDiary chosen({kCharacterWeaponSelected});
  // A locked weapon can be pressed but posts nothing, so the page keeps its picture.
  Press(weapons[2].get(), "btn_self");
  EXPECT_THAT(chosen.TakeTypes(), ElementsAre());
  Press(weapons[1].get(), "btn_self");
  EXPECT_THAT(chosen.TakeTypes(), ElementsAre(kCharacterWeaponSelected));
  EXPECT_EQ(GetPicture(page.get(), "sprite_selection_weapon"), "kai_winter_attack.png");

  // The command names its pilot, and the page shows Kai, so a choice for Ellie must not touch the
  // picture.
  PostUiCommand(kCharacterWeaponSelected, kEllie, CharacterWeaponType::kClassic);  // not the one shown
  EXPECT_EQ(GetPicture(page.get(), "sprite_selection_weapon"), "kai_winter_attack.png");
}

TEST_F(CharacterSelectTest, ARefusedChoiceLeadsBackToThePilotInUse) {
  Sync("[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2]}}}]");
  const auto page = OpenPage(kKai);
  // The page falls back to the pilot of the play info, and with her shown it can be left.
  PostUiCommand(kCharacterSelectionFailed);
  EXPECT_EQ(GetName(page.get()), "Ellie");
  EXPECT_TRUE(page->TryHide());
}
