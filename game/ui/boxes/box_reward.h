#pragma once

#include <array>
#include <vector>

#include "game/data/data_records.h"
#include "game/ui/boxes/box_opening.h"
#include "game/ui/boxes/box_standard.h"
#include "game/ui/boxes/ready_boxes.h"

// A message with one button. Below it stands what the player gets, if the command ends with that.
class MessageBoxUi::GainBox : public MessageBox {
 public:
  explicit GainBox(MessageBoxUi& screen) : MessageBox(screen, {"one_bt_box_conn", "one_box", 1}) {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Open(const UiCommand& command) override;

 private:
  std::array<Ref<engine::Node>, kMostGainsInBox> gains_;  // RewardTiles
  float messageY_ = 0;                                    // without them
};

// What came out of a random box or with an advice.
class MessageBoxUi::GetItemBox : public OpeningBox {
 public:
  explicit GetItemBox(MessageBoxUi& screen) : OpeningBox(screen, "get_item_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;

 private:
  Ref<engine::TextLabel> title_, name_;
  Ref<engine::Node> item_;  // an ItemTile
};

// What the player gets for clearing today's battle.
class MessageBoxUi::TodayBattleRewardBox : public OpeningBox {
 public:
  explicit TodayBattleRewardBox(MessageBoxUi& screen) : OpeningBox(screen, "today_battle_reward_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;

 private:
  Ref<engine::TextLabel> title_, description_;
  Ref<engine::Node> item_;  // an ItemTile
};

// The rewards of a finished quest. New cards among them are presented one after another when the box is
// closed.
class MessageBoxUi::QuestRewardBox : public BaseMessageBox {
 public:
  explicit QuestRewardBox(MessageBoxUi& screen) : BaseMessageBox(screen, "quest_reward_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Open(const UiCommand& command) override;
  void HandleQuestRewardNewCard();

 private:
  void OnBattleResult();
  bool TakeNewCard(int cardNo);

  Ref<engine::TextLabel> heading_, questTitle_, questContent_, decoration_;
  std::array<Ref<engine::Node>, 3> rewards_;  // RewardTiles
  Ref<ZoomControlButtonUi> confirm_;
  std::vector<Asset> newCards_;        // that quests gave and no box has shown yet
  std::vector<Asset> cardsToPresent_;  // that a box has shown
};

// Today's element and its cards; those that the player has are ticked.
class MessageBoxUi::ThisWeekCardBox : public BaseMessageBox {
 public:
  explicit ThisWeekCardBox(MessageBoxUi& screen) : BaseMessageBox(screen, "today_card_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Open(const UiCommand& command) override;

 private:
  Ref<engine::TextLabel> firstDescription_, secondDescription_, element_;
  Ref<ZoomControlButtonUi> confirm_;
  Ref<engine::Sprite> elementMark_;
  std::array<Ref<engine::Sprite>, 3> pictures_;
  std::array<Ref<engine::Node>, 3> cards_, ownedMarks_;
  std::array<Ref<engine::TextLabel>, 3> names_;
};

// What the player gets for inviting friends, new ones or those who had stopped playing.
class MessageBoxUi::InviteRewardBox : public BaseMessageBox {
 public:
  explicit InviteRewardBox(MessageBoxUi& screen) : BaseMessageBox(screen, "invite_reward_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;

 private:
  Ref<engine::TextLabel> message_;
  Ref<engine::Node> reward_;  // a RewardTile
  Ref<ZoomControlButtonUi> confirm_;
};
