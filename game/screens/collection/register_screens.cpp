/*
 * Fills the UI registry with the card, emblem, synthesis and magic stone classes of the
 * collection. RegisterCollectionScreens fetches the one registry and hands it to three helpers,
 * one for each group, then adds the card classes itself. A widget is entered under a name only, a
 * screen under a name and a UiId, and a proxy ties a UiId to the commands that show and hide it.
 * Nothing is built or displayed here, so this has to run before a name or id from these lists is
 * looked up.
 */
#include "game/screens/collection/card_awakening_ui.h"
#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/card_info_page_ui.h"
#include "game/screens/collection/card_page_list_ui.h"
#include "game/screens/collection/card_page_select_ui.h"
#include "game/screens/collection/card_promotion_page_ui.h"
#include "game/screens/collection/card_random_select_ui.h"
#include "game/screens/collection/card_synthesis_msg_box_ui.h"
#include "game/screens/collection/card_synthesis_ready_ui.h"
#include "game/screens/collection/card_synthesis_ui.h"
#include "game/screens/collection/emblem_page_ui.h"
#include "game/screens/collection/illustrated_magic_stone_book_ui.h"
#include "game/screens/collection/illustrated_magic_stone_list_ui.h"
#include "game/screens/collection/magic_stone_detail_info_ui.h"
#include "game/screens/collection/magic_stone_equip_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/collection/magic_stone_inventory_ui.h"
#include "game/screens/collection/magic_stone_page_ui.h"
#include "game/screens/collection/magic_stone_synthesis_msg_box_ui.h"
#include "game/screens/collection/magic_stone_synthesis_ready_ui.h"
#include "game/screens/collection/magic_stone_synthesis_ui.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/screens/collection/popup_magic_stone_info_ui.h"
#include "game/screens/collection/popup_magic_stone_ui.h"
#include "game/screens/collection/small_card_button_ui.h"
#include "game/screens/collection/spirit_combination_info_list_ui.h"
#include "game/screens/collection/spirit_combination_list_ui.h"
#include "game/screens/collection/spirit_combination_selection_message_box_ui.h"
#include "game/screens/collection/spirit_combination_selection_ui.h"
#include "game/screens/collection/spirit_main_ui.h"
#include "game/screens/collection/spirit_page_ui.h"
#include "game/screens/collection/spirit_reinforcement_ui.h"
#include "game/screens/collection/synthesis_formula_list_ui.h"
#include "game/screens/collection/synthesis_formula_msg_box_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_registry.h"

namespace {

// Emblems go by the name of spirit combinations in most classes. The condition button, the icon,
// the info part and the two lists are widgets without an id, while the page, the selection, the
// list and the message box are screens. A new part that no command has to address needs a name
// only.
void RegisterEmblems(UiRegistry& registry) {
  registry.AddWidget<CombinationCondButtonUi>("CombinationCondButtonUi");
  registry.AddWidget<SpiritCombinationIconButtonUi>("SpiritCombinationIconButtonUi");
  registry.AddWidget<SpiritCombinationIconListUi>("SpiritCombinationIconListUi");
  registry.AddWidget<SpiritCombinationInfoUi>("SpiritCombinationInfoUi");
  registry.AddWidget<SpiritCombinationInfoListUi>("SpiritCombinationInfoListUi");
  // The class, the name and the id are three separate arguments, and nothing in the call ties them
  // together. A class entered with the id of another screen would still compile, so all three have
  // to be checked when a line is copied.
  registry.AddScreen<EmblemPageUi>("EmblemPageUi", UiId::kEmblemPageUi);
  registry.AddScreen<SpiritCombinationSelectionUi>("SpiritCombinationSelectionUi",
                                                   UiId::kSpiritCombinationSelectionUi);
  registry.AddScreen<SpiritCombinationListUi>("SpiritCombinationListUi", UiId::kSpiritCombinationListUi);
  registry.AddScreen<SpiritCombinationSelectionMessageBoxUi>("SpiritCombinationSelectionMessageBoxUi",
                                                             UiId::kSpiritCombinationSelectionMessageBoxUi);
  // The first list holds the command that shows the screen, the second the one that hides it. Only
  // their order tells the two apart. The id is that of the message box added just above, so
  // opening an emblem's detail leads to this box.
  registry.AddProxy(UiId::kSpiritCombinationSelectionMessageBoxUi, {UiCommandType::kShowEmblemDetail},
                    {UiCommandType::kHideEmblemDetail});
}

// Both synthesis boxes get a proxy, each with its own pair of commands, whereas the ready screen
// and the synthesis screen are entered by id alone. The slot and list widgets are entered before
// the screens.
void RegisterSynthesis(UiRegistry& registry) {
  registry.AddWidget<CardSynthesisReadySlotButtonUi>("CardSynthesisReadySlotButtonUi");
  registry.AddWidget<CardSynthesisReadySlotUi>("CardSynthesisReadySlotUi");
  // This form takes a finished loader object in place of a class, because the list is a grid of
  // tiles and goes through TileGridLoader. The unique_ptr hands the loader over to the registry,
  // so nobody here keeps a pointer to it.
  registry.AddWidget("OwnCardListUi", std::make_unique<TileGridLoader<OwnCardListUi>>());
  registry.AddWidget<SynthesisFormulaDataSlotUi>("SynthesisFormulaDataSlotUi");
  registry.AddWidget<SynthesisFormulaListUi>("SynthesisFormulaListUi");
  registry.AddScreen<CardSynthesisReadyUi>("CardSynthesisReadyUi", UiId::kCardSynthesisReadyUi);
  registry.AddScreen<CardSynthesisUi>("CardSynthesisUi", UiId::kCardSynthesisUi);
  registry.AddScreen<CardSynthesisMSGBoxUi>("CardSynthesisMSGBoxUi", UiId::kCardSynthesisMSGBoxUi);
  registry.AddProxy(UiId::kCardSynthesisMSGBoxUi, {UiCommandType::kShowCardSynthesisMessageBox},
                    {UiCommandType::kHideCardSynthesisMessageBox});
  registry.AddScreen<SynthesisFormulaMSGBoxUi>("SynthesisFormulaMSGBoxUi", UiId::kSynthesisFormulaMSGBoxUi);
  // The commands speak of a formula book while the class and the id speak of a formula message
  // box. This line is the link between the two names, so a search for one of them should go
  // through here.
  registry.AddProxy(UiId::kSynthesisFormulaMSGBoxUi, {UiCommandType::kShowSynthesisFormulaBook},
                    {UiCommandType::kHideSynthesisFormulaBook});
}

// No class of this group has a proxy, so no show or hide command is tied to these screens here.
// The two lists that are tile grids use the loader form, and the others are entered by class.
void RegisterMagicStones(UiRegistry& registry) {
  registry.AddWidget<MagicStoneIconUi>("MagicStoneIconUi");
  registry.AddScreen<MagicStonePageUi>("MagicStonePageUi", UiId::kMagicStonePageUi);
  registry.AddWidget<MagicStoneListUi>("MagicStoneListUi");
  registry.AddScreen<MagicStoneEquipUi>("MagicStoneEquipUi", UiId::kMagicStoneEquipUi);
  registry.AddScreen<MagicStoneInventoryUi>("MagicStoneInventoryUi", UiId::kMagicStoneInventoryUi);
  registry.AddScreen<PopupMagicStoneInfoUi>("PopupMagicStoneInfoUi", UiId::kPopupMagicStoneInfoUi);
  registry.AddScreen<PopupMagicStoneUi>("PopupMagicStoneUi", UiId::kPopupMagicStoneUi);
  registry.AddWidget("IllustratedMagicStoneListUi",
                     std::make_unique<TileGridLoader<IllustratedMagicStoneListUi>>());
  registry.AddScreen<IllustratedMagicStoneBookUi>("IllustratedMagicStoneBookUi",
                                                  UiId::kIllustratedMagicStoneBookUi);
  registry.AddScreen<MagicStoneDetailInfoUi>("MagicStoneDetailInfoUi", UiId::kMagicStoneDetailInfoUi);
  registry.AddWidget("MagicStoneSynthesisListUi",
                     std::make_unique<TileGridLoader<MagicStoneSynthesisListUi>>());
  registry.AddScreen<MagicStoneSynthesisReadyUi>("MagicStoneSynthesisReadyUi",
                                                 UiId::kMagicStoneSynthesisReadyUi);
  registry.AddScreen<MagicStoneSynthesisUi>("MagicStoneSynthesisUi", UiId::kMagicStoneSynthesisUi);
  registry.AddScreen<MagicStoneSynthesisMSGBoxUi>("MagicStoneSynthesisMSGBoxUi",
                                                  UiId::kMagicStoneSynthesisMSGBoxUi);
}

}  // namespace

// The helpers share the registry by reference, so all entries land in the same place whichever
// function adds them. A new class of the collection needs a line in one of these functions and its
// header among the includes.
void RegisterCollectionScreens() {
  UiRegistry& registry = UiRegistry::Get();
  RegisterEmblems(registry);
  RegisterSynthesis(registry);
  RegisterMagicStones(registry);

  // The three sizes of card button are widgets, so that several screens and lists can use them by
  // name.
  registry.AddWidget<CardBigButtonUi>("CardBigButtonUi");
  registry.AddWidget<MiddleCardButtonUi>("MiddleCardButtonUi");
  registry.AddWidget<SmallCardButtonUi>("SmallCardButtonUi");

  registry.AddScreen<SpiritMainUi>("SpiritMainUi", UiId::kSpiritMainUi);
  registry.AddScreen<SpiritPageUi>("SpiritPageUi", UiId::kSpiritPageUi);
  registry.AddWidget<CardInventoryUi>("CardInventoryUi");
  registry.AddScreen<CardPageSelectUi>("CardPageSelectUi", UiId::kCardPageSelectUi);
  registry.AddScreen<CardInfoPageUi>("CardInfoPageUi", UiId::kCardInfoPageUi);
  // The name lacks the Ui at the end of the class name. It is a plain string, so whoever looks the
  // widget up has to use exactly this spelling, and renaming the class does not change it.
  registry.AddWidget<CardSmallBtnListUi>("CardSmallBtnList");
  registry.AddScreen<CardPageListListUi>("CardPageListListUi", UiId::kCardPageListListUi);
  // This screen and CardPromotionPageUi below have similar names but are separate classes with
  // separate ids.
  registry.AddScreen<CardPagePromotionListUi>("CardPagePromotionListUi", UiId::kCardPagePromotionListUi);
  registry.AddScreen<CardPromotionPageUi>("CardPromotionPageUi", UiId::kCardPromotionPageUi);
  registry.AddScreen<SpiritReinforcementUi>("SpiritReinforcementUi", UiId::kSpiritReinforcementUi);
  // The command pair speaks of card reinforcement and the screen of spirit reinforcement; they
  // meet in this entry.
  registry.AddProxy(UiId::kSpiritReinforcementUi, {UiCommandType::kShowCardReinforcement},
                    {UiCommandType::kHideCardReinforcement});
  registry.AddWidget<CardRandomSelectListUi>("CardRandomSelectListUi");
  registry.AddScreen<CardRandomSelectUi>("CardRandomSelectUi", UiId::kCardRandomSelectUi);
  registry.AddWidget("CardAwakeningListUi", std::make_unique<TileGridLoader<CardAwakeningListUi>>());
  registry.AddWidget<MiddleCardChoiceUi>("MiddleCardChoiceUi");
  registry.AddScreen<CardAwakeningUi>("CardAwakeningUi", UiId::kCardAwakeningUi);
}
