/*
 * Turns a word of the tutorial into a button on some lobby screen, and tells whether and where a
 * finger could press it now. Find looks the word up in a fixed table whose rows name the screen
 * and either a button or a function that picks one from the player's current data. FindButton only
 * resolves that row; FindPlace adds the tests for visibility, scrolling and anything lying in
 * front. Nothing is cached, so each call answers for the moment it is made, and callers should ask
 * again when the screen changes.
 */
#include "game/screens/start/tutorial_button.h"

#include <algorithm>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/input/hit_test.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/scene.h"
#include "game/data/user_data.h"
#include "game/screens/collection/card_page_list_ui.h"
#include "game/screens/collection/card_page_select_ui.h"
#include "game/screens/collection/card_promotion_page_ui.h"
#include "game/screens/collection/spirit_combination_selection_ui.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

using engine::Node;

// -- Buttons that are a matter of what the player has

template <class Tiles, class Condition>
Node* FindTile(const Tiles& tiles, Condition fits) {
  const auto found = std::find_if(tiles.begin(), tiles.end(), fits);
  return found == tiles.end() ? nullptr : found->get();
}

// The casts in these finders are unchecked: a finder may stand only in a table row whose UiId
// belongs to the class it casts to.
Node* FindNewCard(BaseUi& screen) {
  return FindTile(static_cast<CardPageSelectUi&>(screen).GetInventory().GetTiles(),
                  [](const auto& tile) { return tile->GetCardId() == "skill_water_5"; });
}

Node* FindPromotableCard(BaseUi& screen) {
  return FindTile(static_cast<CardPagePromotionListUi&>(screen).GetList().GetTiles(), [](const auto& tile) {
    const CardData* card = Me().FindCardData(tile->GetCardId());
    // A tile whose card the player's data does not know is passed over instead of being
    // dereferenced.
    return card && Me().CanBePromoted(card->cardNo);
  });
}

Node* FindPromotableGrade(BaseUi& screen) {
  const auto& page = static_cast<CardPromotionPageUi&>(screen);
  // The lowest grade with enough copies wins: if 2 and 3 both qualify, the button is
  // "card_btn2_conn". The highest grade is left out of the search.
  for (CardGrade grade = 1; grade < kMaxCardGrade; ++grade) {
    if (page.HasEnoughCopies(grade)) return FindButton(screen, "card_btn" + std::to_string(grade) + "_conn");
  }
  return nullptr;
}

Node* FindWearableEmblem(BaseUi& screen) {
  return FindTile(static_cast<SpiritCombinationSelectionUi&>(screen).GetIconList().GetIcons(),
                  [](const auto& icon) {
                    const CardCombinationData* emblem = Me().FindCombinationData(icon->GetCombinationNo());
                    return emblem && emblem->achieved;
                  });
}

engine::Rect GetWindow() {
  const engine::Size size = engine::GetWindowSize();
  return {0, 0, size.width, size.height};
}

// Of the message box that is open, whichever it is; the others stand outside the window.
Node* FindBoxButton(Node& node, const char* nameEnd) {
  if (!node.IsVisible()) return nullptr;
  if (node.GetName().ends_with(nameEnd))
    return GetWindow().Intersects(node.GetBoxInWindow()) ? &node : nullptr;
  for (const auto& child : node.GetChildren()) {
    if (Node* button = FindBoxButton(*child, nameEnd)) return button;
  }
  return nullptr;
}
Node* FindFirstBoxButton(BaseUi& screen) {
  return FindBoxButton(screen, "btn_1_conn");
}
Node* FindSecondBoxButton(BaseUi& screen) {
  return FindBoxButton(screen, "btn_2_conn");
}

// Words must be unique, since Find stops at the first match. The fields follow the order of the
// struct: word, screen, name, find, findAlternative, beginsBattle; a row that sets only the last
// one still has to spell out nullptr for the two functions.
constexpr TutorialButton kButtons[] = {
    {"main_summon_menu", UiId::kMainMenuUi, "menu4_btn_conn"},
    {"main_card_menu", UiId::kMainMenuUi, "menu2_btn_conn"},
    {"main_item_menu", UiId::kMainMenuUi, "menu3_btn_conn"},
    {"main_friend_menu", UiId::kMainMenuUi, "menu5_btn_conn"},
    {"main_home_menu", UiId::kMainMenuUi, "menu1_btn_conn"},
    {"summon_page_point_summon", UiId::kSummonSpiritUi, "point_summon_btn"},
    {"summon_page_spirit_stone_summon", UiId::kSummonSpiritUi, "spirit_stone_summon_btn"},
    {"select_yes_in_message_box", UiId::kMessageBoxUi, "", FindSecondBoxButton},
    {"card_page_select_card", UiId::kSpiritPageUi, "btn_select"},
    {"card_page_promotion_card", UiId::kSpiritPageUi, "btn_promotion"},
    {"card_page_select_combination", UiId::kSpiritCombinationSelectionUi, "combination_slot_btn"},
    {"card_page_random_select_card", UiId::kSpiritPageUi, "btn_random_select"},
    {"select_new_acquire_card", UiId::kCardPageSelectUi, "", FindNewCard},
    {"select_card_grade", UiId::kCardPageSelectUi, "card_select_btn_1_conn"},
    {"game_start_button", UiId::kHomePageMainUi, "game_start_btn"},
    {"home_quest_menu_button", UiId::kHomePageMainUi, "quest_btn"},
    {"single_play_button", UiId::kGameReadyRoomUi, "single_play_btn"},
    {"normal_battle_button", UiId::kGameReadyRoomUi, "game_start_phase1_btn_conn", nullptr, nullptr, true},
    {"select_low_crystal_item", UiId::kItemPageUi, "btn_item_5"},
    {"select_high_crystal_item", UiId::kItemPageUi, "btn_item_6"},
    {"item_use_button", UiId::kItemPageUi, "btn_item_use"},
    {"item_rune_store_btn", UiId::kItemPageUi, "btn_rune_tab"},
    {"select_use_low_crystal_card", UiId::kSelectUseItemPageUi, "self_btn_conn"},
    {"select_yes_use_crystal_message_box", UiId::kMessageBoxUi, "", FindSecondBoxButton},
    {"select_promotion_card", UiId::kCardPagePromotionListUi, "", FindPromotableCard},
    {"select_promotion_grade", UiId::kCardPromotionPageUi, "", FindPromotableGrade},
    {"select_first_combination_button", UiId::kSpiritCombinationSelectionUi, "", FindWearableEmblem},
    {"equip_combination_button", UiId::kSpiritCombinationSelectionMessageBoxUi,
     "popup_equip_spirit_combination_btn"},
    {"promotion_page_promotion_button", UiId::kCardPromotionPageUi, "do_promotion_btn_conn"},
    {"select_recommend_btn", UiId::kCardPageSelectUi, "auto_select_btn_conn"},
    {"select_recommend_all_btn", UiId::kCardPageSelectUi, "all_recommend_btn_conn"},
    {"rune_collect_rune_btn", UiId::kQuestPageUi, "rune_collection_way_view_btn"},
    {"select_confirm_in_rune_collection", UiId::kMessageBoxUi, "", FindFirstBoxButton},
    {"select_dungeon_in_rune_collection", UiId::kMessageBoxUi, "rune_collection_way_dungeon_rune_btn"},
    {"select_today_dungeon_in_rune_collection", UiId::kMessageBoxUi,
     "rune_collection_way_today_dungeon_rune_btn"},
    {"summon_main_page_select_spirit", UiId::kSummonMainUi, "btn_summon_spirit"},
    {"summon_main_page_select_magic_stone", UiId::kSummonMainUi, "btn_summon_magic_stone"},
    {"spirit_main_select_magic_stone", UiId::kSpiritMainUi, "magic_stone_btn"},
    {"spirit_main_select_spirit", UiId::kSpiritMainUi, "spirit_btn"},
    {"spirit_main_select_emblem", UiId::kSpiritMainUi, "emblem_btn"},
    {"emblem_page_select_emblem_select", UiId::kEmblemPageUi, "emblem_select_btn"},
    // Who has the hearts may also summon several at once.
    {"select_one_time_summon_button", UiId::kMessageBoxUi, "", FindFirstBoxButton, FindSecondBoxButton},
};

// -- Can a finger reach it?

bool TakesTouch(const Node& node, engine::Vec2 point) {
  if (!node.IsVisible() || node.IsUntouchable()) return false;
  if (node.GetTouchRole() == engine::TouchRole::kControl && node.IsTouchEnabled() &&
      engine::IsPointInside(node, point)) {
    return true;
  }
  const auto& children = node.GetChildren();
  return std::any_of(children.begin(), children.end(),
                     [point](const auto& child) { return TakesTouch(*child, point); });
}

// By another screen, which need not be a page: the ready room, a card's information, a popup.
bool IsCovered(const BaseUi& screen, engine::Vec2 point) {
  const UiManager& manager = *UiManager::Get();
  // An open message box blocks every other screen wherever the point is, so neither z-order nor
  // position is looked at.
  if (screen.GetUiId() != UiId::kMessageBoxUi && manager.IsUiVisible(UiId::kMessageBoxUi)) return true;
  const Node* tutorial = manager.GetUi(UiId::kLobbyTutorialUi);
  const auto& screens = engine::Director::Get().GetRunningScene()->GetChildren();
  return std::any_of(screens.begin(), screens.end(), [&](const auto& other) {
    // Only screens strictly between this one and the tutorial count; otherwise the tutorial's own
    // layer could cover the very button it points at. Its screen must exist here, as its z-order
    // is the upper limit.
    return other->GetZOrder() > screen.GetZOrder() && other->GetZOrder() < tutorial->GetZOrder() &&
           TakesTouch(*other, point);
  });
}

// By what its own screen shows before it.
bool IsBehind(const Node& button, const BaseUi& screen, engine::Vec2 point) {
  for (const Node* node = &button; node != &screen; node = node->GetParent()) {
    const auto& siblings = node->GetParent()->GetChildren();
    const auto self = std::find(siblings.begin(), siblings.end(), node);
    if (std::any_of(self + 1, siblings.end(),
                    [point](const auto& other) { return TakesTouch(*other, point); })) {
      return true;
    }
  }
  return false;
}

// A node scrolled out of its view still counts as visible, so the point is compared with the
// view's box. With nested views, each one above the button must contain it.
bool IsScrolledAway(const Node& button, engine::Vec2 point) {
  for (const Node* above = button.GetParent(); above; above = above->GetParent()) {
    const auto* view = dynamic_cast<const engine::ScrollView*>(above);
    if (view && !view->GetViewBoxInWindow().Contains(point)) return true;
  }
  return false;
}

}  // namespace

// The result points into the constant table, so it stays valid and nobody has to free it.
const TutorialButton* TutorialButton::Find(const std::string& word) {
  const auto found = std::find_if(std::begin(kButtons), std::end(kButtons),
                                  [&word](const TutorialButton& button) { return button.word == word; });
  return found == std::end(kButtons) ? nullptr : found;
}

// True only while the screen is visible; a screen that is closed or not yet open is not reported
// as lacking its button.
bool TutorialButton::IsMissing() const {
  // A message box may still come.
  return screen != UiId::kMessageBoxUi && UiManager::Get()->IsUiVisible(screen) && !FindButton();
}

engine::ControlButton* TutorialButton::FindButton() const {
  const Ref<BaseUi> owner = UiManager::Get()->GetUi(screen);
  if (!owner) return nullptr;
  Node* node = find ? find(*owner) : owner.get();
  // The finder narrows the search to one node, and the name is then looked up from there. The
  // leading :: is needed because this method hides the free function of the same name.
  return node ? ::FindButton(*node, name) : nullptr;
}

engine::ControlButton* TutorialButton::FindAlternative() const {
  // Reuses FindButton through a temporary row that has the second finder in the place of the
  // first.
  return findAlternative ? TutorialButton{word, screen, name, findAlternative}.FindButton() : nullptr;
}

// Gives the centre of the button's box: a box at 100, 40 that is 80 wide and 60 high gives 140,
// 70. Only this point is tested, so a button covered at its edge still counts, while one covered
// in the middle does not.
std::optional<engine::Vec2> TutorialButton::FindPlace() const {
  const BaseUi* owner = UiManager::Get()->GetUi(screen);
  if (!owner || !owner->IsVisible() || owner->IsUntouchable()) return std::nullopt;
  const engine::ControlButton* button = FindButton();
  if (!button || !button->IsTouchEnabled() || !engine::IsShown(*button)) return std::nullopt;
  const engine::Rect box = button->GetBoxInWindow();
  const engine::Vec2 place{box.x + box.width / 2, box.y + box.height / 2};
  // Here the button is known to belong to a visible screen, as IsBehind needs for its climb.
  if (!GetWindow().Contains(place) || IsScrolledAway(*button, place) || IsCovered(*owner, place) ||
      IsBehind(*button, *owner, place)) {
    return std::nullopt;
  }
  return place;
}
