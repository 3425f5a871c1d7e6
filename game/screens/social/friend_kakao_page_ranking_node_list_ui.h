#pragma once

#include <string>
#include <vector>

#include "game/screens/social/kakao_ranking_button_ui.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The rows of the platform friends' ranking: from here gifts are sent and refused, and friendships begin.
class FriendKakaoPageRankingNodeListUi : public engine::Layer,
                                         public AutoLoadingLayer,
                                         public UiCommandHandler {
 public:
  FriendKakaoPageRankingNodeListUi();
  void ShowRanking();

 private:
  void AddButton(int index, float& y) override;
  void RefreshRows();

  void SendGiftBtnSelector(const std::string& userId);
  void RecvGiftSettingSelector(bool receive);
  void SendRequestFriendshipBtnSelector(const std::string& userId);
  void SendGift();
  void RefuseGifts();
  void OnFriendshipRequestSent();

  std::string giftTarget_;
  std::vector<MorvaneType::ZaftonFriendData> players_;  // the best one last
};
