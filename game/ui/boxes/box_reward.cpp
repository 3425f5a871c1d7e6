/*
 * Fills the boxes that present gains, items, quest rewards, the week's cards and invitation
 * rewards. Each Open takes its values from the command or from shared lobby data, looks up texts
 * and pictures in the client tables, sets the replies and shows the box. Payload values have no
 * names, so they must be taken in exactly the order they were written. The quest box also keeps
 * state between commands: new cards noted at the battle result, and cards still waiting to be
 * presented.
 */
#include "game/ui/boxes/box_reward.h"

#include <algorithm>
#include <span>

#include "game/app/common_const.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/table_asset.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/box_tiles.h"
#include "game/ui/ui_command_type.h"

namespace {

// Things side by side around the middle: the place of one of them.
float GetPlaceInRow(size_t index, size_t count, float distance) {
  // Three things at a distance of 102 stand at -102, 0 and 102, two at -51 and 51, each times the
  // length scale. The count must be at least 1, which holds because callers skip an index that is
  // not below it.
  return (static_cast<float>(index) - static_cast<float>(count - 1) / 2) * distance *
         CommonConst::Get().lengthScale;
}

// As many of them as there are tiles.
void ShowInRow(const std::vector<Asset>& assets, std::span<const Ref<engine::Node>> tiles, float distance) {
  const size_t count = std::min(assets.size(), tiles.size());
  // Goes through all the tiles, not just the filled ones, so that those left from an earlier
  // opening are hidden. Assets beyond the last tile are not shown.
  for (size_t i = 0; i < tiles.size(); ++i) {
    tiles[i]->SetVisible(i < count);
    if (i >= count) continue;
    tiles[i]->SetPositionX(GetPlaceInRow(i, count, distance));
    // A node of another kind is still placed and shown, but gets no asset.
    if (auto* tile = dynamic_cast<RewardTile*>(tiles[i].get())) tile->SetAssetData(assets[i]);
  }
}

}  // namespace

// -- GainBox

void MessageBoxUi::GainBox::Bind(LayoutBinder& layout) {
  MessageBox::Bind(layout);
  for (size_t i = 0; i < gains_.size(); ++i) {
    layout.Bind(Name("_gain_" + std::to_string(i + 1)), gains_[i]);
  }
}

void MessageBoxUi::GainBox::Init() {
  MessageBox::Init();
  // Kept once from the layout, so that the shifts of repeated openings do not add up.
  messageY_ = message_->GetPositionY();
}

void MessageBoxUi::GainBox::Open(const UiCommand& command) {
  constexpr float kDistance = 102, kRoomAbove = 61;
  // Has to run first: the gains are what it leaves unread in the payload.
  MessageBox::Open(command);
  const DataStream& payload = command.Payload();
  std::vector<Asset> gains;
  // Stops at the last tile or at the end of the payload, whichever comes first; a message without
  // gains is allowed.
  while (gains.size() < gains_.size() && payload.GetCursor() < payload.GetLength()) {
    gains.emplace_back().LoadFromStream(payload);
  }
  ShowInRow(gains, gains_, kDistance);
  // With gains the message moves by 61 times the length scale; without them it returns to its own
  // height.
  message_->SetPositionY(messageY_ + (gains.empty() ? 0 : kRoomAbove * CommonConst::Get().lengthScale));
}

// -- GetItemBox

void MessageBoxUi::GetItemBox::Bind(LayoutBinder& layout) {
  OpeningBox::Bind(layout);
  layout.Bind("get_item_msg_label_conn", title_);
  layout.Bind("get_item_btn_conn", item_);
  layout.Bind("get_item_name_label", name_);
  layout.Bind("get_item_box_btn_1_conn", confirm_);
}

void MessageBoxUi::GetItemBox::Open(const UiCommand& command) {
  constexpr int kAdviceGift = 1;
  const DataStream& payload = command.Payload();
  // The first value tells a gift from an ordinary item, and decides how the number after it is
  // read and whether another follows the button's values.
  const bool isGift = payload.Take<int>() == kAdviceGift;
  const int number = payload.Take<int>();
  ReadButton(payload, 1, confirm_.get());
  // Only a gift has this further number, and it comes after the two values that ReadButton takes.
  // Moving this line above ReadButton would mix them up.
  title_->SetCaption(
      isGift ? Util::FormatText(ClientDb::GetCaption("receive_advice_gift_desc"), {payload.Take<int>()})
             : ClientDb::GetCaption("use_randombox_result_title"));
  name_->SetCaption(
      isGift ? ""
             : ClientDb::GetCaption(ClientDb::GetDBAttribute("item", number, "name_capt_id").ToString()));
  if (auto* tile = dynamic_cast<ItemTile*>(item_.get())) {
    tile->SetMode(ItemTile::ButtonMode::kDisplayOnly);
    isGift ? tile->SetItemDataInAdviceGiftUi(number) : tile->SetItemData(number);
  }
  // Last, because it starts the opening sequence and the contents should be in place by then.
  Show();
}

// -- TodayBattleRewardBox

void MessageBoxUi::TodayBattleRewardBox::Bind(LayoutBinder& layout) {
  OpeningBox::Bind(layout);
  layout.Bind("today_battle_reward_title_label_conn", title_);
  layout.Bind("today_battle_reward_desc1_label_conn", description_);
  layout.Bind("today_battle_reward_item_btn_conn", item_);
  layout.Bind("today_battle_reward_box_btn_1_conn", confirm_);
}

void MessageBoxUi::TodayBattleRewardBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  Asset reward;
  // The reward takes its own fields from the payload and leaves the cursor at the button's reply
  // and picture type.
  reward.LoadFromStream(payload);
  ReadButton(payload, 1, confirm_.get());
  title_->SetCaption(ClientDb::GetCaption("today_battle_reward_title"));
  description_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("today_battle_reward_desc1"), {reward.quantity}));
  if (auto* tile = dynamic_cast<ItemTile*>(item_.get())) {
    tile->SetMode(ItemTile::ButtonMode::kDisplayOnly);
    tile->SetAssetData(reward);
  }
  Show();
}

// -- QuestRewardBox

void MessageBoxUi::QuestRewardBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("msg_box_title_label_conn", heading_);
  layout.Bind("quest_title_label_conn", questTitle_);
  layout.Bind("quest_content_label_conn", questContent_);
  layout.Bind("msg_box_deco_label_conn", decoration_);
  for (size_t i = 0; i < rewards_.size(); ++i) {
    layout.Bind("reward_btn_" + std::to_string(i + 1) + "_conn", rewards_[i]);
  }
  layout.Bind("quest_reward_btn_1_conn", confirm_);
  // Notes the new cards at the battle result, since Open later needs them to tell which rewards to
  // present.
  layout.Hear(UiCommandType::kBattleResultReceived, this, &QuestRewardBox::OnBattleResult);
  // Heard again after a card, which brings up the next one waiting.
  layout.Hear(UiCommandType::kQuestRewardCardPresented, this, &QuestRewardBox::HandleQuestRewardNewCard);
}

void MessageBoxUi::QuestRewardBox::Init() {
  BaseMessageBox::Init();
  heading_->SetCaption(ClientDb::GetCaption("quest_msg_box_title"));
  decoration_->SetCaption(ClientDb::GetCaption("quest_msg_box_deco"));
}

void MessageBoxUi::QuestRewardBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  const int quest = payload.Take<int>();
  // No picture type follows here, unlike in the boxes that use ReadButton, so the button keeps its
  // picture.
  screen_.SetReply(1, payload.Take<UiCommandType>());
  const auto field = [quest](const char* name) {
    return ClientDb::GetDBAttribute("quest", quest, name).ToString();
  };
  questTitle_->SetCaption(ClientDb::GetCaption(field("title_capt_id")));
  questContent_->SetCaption(ClientDb::GetCaption(field("content_capt_id")));

  std::vector<std::string> ids;
  // The table holds the ids as one text: "12,15" gives two rewards.
  Util::Split(field("reward_id_list"), ",", ids);
  std::vector<Asset> rewards;
  for (const std::string& id : ids) {
    const Asset reward = ReadAsset("quest_reward", id);
    // The type is tested first because TakeNewCard removes what it finds; the number of another
    // kind of reward could otherwise use up a card's entry.
    if (reward.type == AssetType::kCard && TakeNewCard(reward.idx)) cardsToPresent_.push_back(reward);
    if (reward.type == AssetType::kGold) {
      // The top menu may count the gold that it held back until now.
      if (command.Type() == UiCommandType::kShowQuestRewardMessageBox) {
        // The key is the quest number and the reward id joined as text: quest 7 with id "12" gives
        // "712".
        PostUiCommand(UiCommandType::kSyncShownQuestGold, SyncGoldType::kRelease, std::to_string(quest) + id);
      } else if (command.Type() == UiCommandType::kShowLobbyQuestRewardMessageBox) {
        PostUiCommand(UiCommandType::kRefreshPlayerInfo);
      }
    }
    rewards.push_back(reward);
  }
  constexpr float kDistance = 140;
  // Rewards beyond the tiles are not drawn, but their cards and gold have been dealt with above.
  ShowInRow(rewards, rewards_, kDistance);
  Show();
}

// Whether a quest gave this card at a grade that the player did not have.
bool MessageBoxUi::QuestRewardBox::TakeNewCard(int cardNo) {
  const auto card = std::find_if(newCards_.begin(), newCards_.end(),
                                 [cardNo](const Asset& asset) { return asset.idx == cardNo; });
  if (card == newCards_.end()) return false;
  // Each entry serves once, so the same card in a later quest is not presented again unless it is
  // listed again.
  newCards_.erase(card);
  return true;
}

void MessageBoxUi::QuestRewardBox::OnBattleResult() {
  Me().GetQuestRewardNewCardList(newCards_);
}

void MessageBoxUi::QuestRewardBox::HandleQuestRewardNewCard() {
  // Ends the chain: each card shown names this handler's command as the one to follow, until none
  // is left.
  if (cardsToPresent_.empty()) return;
  // A copy, because erasing the first element would leave a reference to it invalid.
  const Asset card = cardsToPresent_.front();
  // Removed before the command is posted, so that the next call finds the next card.
  cardsToPresent_.erase(cardsToPresent_.begin());
  PostUiCommand(UiCommandType::kShowNewCard, false, UiCommandType::kPlayCardCurtain, false, card.idx,
                card.grade, UiCommandType::kQuestRewardCardPresented);
}

// -- ThisWeekCardBox

void MessageBoxUi::ThisWeekCardBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("today_card_desc_label_1_conn", firstDescription_);
  layout.Bind("today_card_desc_label_2_conn", secondDescription_);
  layout.Bind("today_type_desc_label", element_);
  layout.Bind("today_card_box_btn_conn", confirm_);
  layout.Bind("today_card_property_mark_image_conn", elementMark_);
  for (size_t i = 0; i < cards_.size(); ++i) {
    const std::string number = std::to_string(i + 1);
    layout.Bind("today_card_image_" + number + "_conn", pictures_[i]);
    layout.Bind("today_card_" + number + "_conn", cards_[i]);
    layout.Bind("today_card_name_" + number, names_[i]);
    layout.Bind("today_card_owned_" + number, ownedMarks_[i]);
  }
}

void MessageBoxUi::ThisWeekCardBox::Init() {
  BaseMessageBox::Init();
  firstDescription_->SetCaption(ClientDb::GetCaption("this_week_card_desc_1"));
  secondDescription_->SetCaption(ClientDb::GetCaption("this_week_card_desc_2"));
}

void MessageBoxUi::ThisWeekCardBox::Open(const UiCommand&) {
  constexpr float kDistance = 120;
  const CardType element = LobbyContext::GetTodayCardType();
  const std::string name = element == CardType::kFire    ? "fire"
                           : element == CardType::kWater ? "water"
                           : element == CardType::kLight ? "light"
                                                         : "";
  // For any other element the mark and its caption stay as they were.
  if (!name.empty()) {
    elementMark_->SetPicture("Graphics/Lobby/UI/Image/Quest/today_spirit_" + name + ".png");
    element_->SetCaption(ClientDb::GetCaption("today_type_" + name));
  }
  const std::vector<std::string>& ids = LobbyContext::GetTodayCardIdList();
  // No more cards than the layout has places; the loop hides the places left over.
  const size_t count = std::min(ids.size(), cards_.size());
  for (size_t i = 0; i < cards_.size(); ++i) {
    cards_[i]->SetVisible(i < count);
    if (i >= count) continue;
    pictures_[i]->SetPicture(ClientDb::GetDBAttribute("card", ids[i], "small_btn_image_1").ToString());
    ownedMarks_[i]->SetVisible(Me().FindCardData(ids[i]));
    names_[i]->SetCaption(
        ClientDb::GetCaption(ClientDb::GetDBAttribute("card", ids[i], "card_name_caption").ToString()));
    // Centred on the number shown, not on the places: two cards stand at -60 and 60 times the
    // length scale.
    cards_[i]->SetPositionX(GetPlaceInRow(i, count, kDistance));
  }
  Show();
  // The command's payload is not read, so the reply is fixed here.
  screen_.SetReply(1, UiCommandType::kShowNextHomeMessage);
}

// -- InviteRewardBox

void MessageBoxUi::InviteRewardBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("invite_reward_msg_label", message_);
  layout.Bind("invite_reward_btn", reward_);
  layout.Bind("invite_confirm_btn", confirm_);
}

void MessageBoxUi::InviteRewardBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  const LobbyConst& constants = LobbyContext::GetConst();
  message_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("invite_reward_content"), {payload.Take<int>()}));
  // Both buttons just close the box unless the last step, below, gives the first one another
  // reply.
  screen_.SetReply(1, UiCommandType::kCloseOnly);
  screen_.SetReply(2, UiCommandType::kCloseOnly);

  // The second number of the payload, after the one in the message; it picks the reward.
  const int number = payload.Take<int>();
  Asset reward;
  if (command.Type() == UiCommandType::kShowReturnUserInviteRewardMessageBox) {
    // A number that is not in the table leaves the reward empty, and the tile is then hidden.
    if (ClientDb::VerifyNo("return_invite_reward", number)) {
      reward = ReadAsset("return_invite_reward", number);
    }
    if (number == constants.max_return_invite_reward_step) {
      // The last step leads on to the box for a completed invitation instead of closing.
      screen_.SetReply(1, UiCommandType::kShowReturnUserInviteCompleteMessageBox);
    }
  } else if (number >= 1 && number <= static_cast<int>(constants.invite_reward_id_list.size())) {
    // Steps count from 1 and the list from 0: step 1 takes the first entry. The range check above
    // keeps 0 and numbers past the end out.
    reward = ReadAsset("asset_random_selection", constants.invite_reward_id_list[number - 1]);
  }
  // Set both ways, since the tile may have been hidden by an earlier opening.
  reward_->SetVisible(reward.type != AssetType::kNone);
  auto* tile = dynamic_cast<RewardTile*>(reward_.get());
  if (tile && reward.type != AssetType::kNone) tile->SetAssetData(reward);
  SetButtonPicture(confirm_.get(), MessageBoxBtnType::kConfirm);
  Show();
}
