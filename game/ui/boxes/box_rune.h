/*
 * Declares a box with three tabs on where runes are found and a box that reports the effect of a
 * rune item. Tab presses end in one private method that switches pictures and descriptions
 * together. The second box keeps hold of its current animation between openings so that it can be
 * replaced.
 */
#pragma once

#include <array>

#include "game/ui/boxes/box_opening.h"

// Where runes can be found, on three tabs.
class MessageBoxUi::RuneCollectionWayBox : public BaseMessageBox {
 public:
  // The values index tabs_ and descriptions_, so they must stay 0 to 2 in this order.
  enum class MessageBoxRuneMenu : int { kBoss = 0, kDungeon = 1, kTodayDungeon = 2 };

  explicit RuneCollectionWayBox(MessageBoxUi& screen)
      : BaseMessageBox(screen, "rune_collection_way_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;

 private:
  void SetRuneCollectionWayMenu(MessageBoxRuneMenu menu);
  void ShowBossRunes() { SetRuneCollectionWayMenu(MessageBoxRuneMenu::kBoss); }
  void ShowDungeonRunes() { SetRuneCollectionWayMenu(MessageBoxRuneMenu::kDungeon); }
  void ShowTodayDungeonRunes() { SetRuneCollectionWayMenu(MessageBoxRuneMenu::kTodayDungeon); }

  std::array<Ref<ZoomControlButtonUi>, 3> tabs_;
  std::array<Ref<engine::Node>, 3> descriptions_;
  Ref<ZoomControlButtonUi> confirm_;
};

// What an item has just done: which limit it raised, and for which card.
class MessageBoxUi::RuneItemBox : public OpeningBox {
 public:
  explicit RuneItemBox(MessageBoxUi& screen) : OpeningBox(screen, "rune_item_box") {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;

 private:
  void ShowCard(int cardNo);
  void ShowAnimation(ItemCategory category);

  Ref<engine::TextLabel> title_, description_;
  Ref<engine::Node> cardWrapper_;
  Ref<engine::Sprite> cardPicture_;
  // animation_ is empty until the first successful load, and again after a failed one.
  Ref<engine::Node> animationWrapper_, animation_;
};
