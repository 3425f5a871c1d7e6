#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/screens/social/friend_list_button_ui.h"
#include "game/ui/auto_loading_layer.h"

// Players, one in a row: the friends, those who want to be, and those who could be. The page says what each
// row can do.
class PlayerListUi : public engine::Layer, public AutoLoadingLayer {
 public:
  using SetUp = std::function<void(FriendListButtonUi* row)>;

  PlayerListUi();
  // Puts the list into the page that has it in this scroll view.
  static Ref<PlayerListUi> AddToPage(engine::Node* page, engine::ScrollView* view, SetUp setUp);

  void Show(std::vector<std::string> userIds);  // the last one stands at the top
  void Refresh();                               // what the living rows can do

 private:
  void AddButton(int index, float& y) override;

  SetUp setUp_;
  std::vector<std::string> userIds_;
};

// "12/30": how many friends the player has, and how many he can have.
std::string GetFriendCountText();
