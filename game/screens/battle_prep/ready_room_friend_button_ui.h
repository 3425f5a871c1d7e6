#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/screens/collection/small_card_button_ui.h"
#include "game/ui/culling_layer.h"

// What the ready room tells of a friend who can be hired.
struct HireableFriend {
  std::string userId;
  int lastHireTime = 0;
  int attackPower = 0;  // of the card that he lends
  int rank = 0;
};

// A row with a friend and the card that he lends. While he rests from his last battle nobody can press it.
class ReadyRoomFriendButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  void SetFriendData(const HireableFriend& data);
  void SetScrollView(engine::ScrollView* view);

 private:
  void Bind(LayoutBinder& layout) override;
  void SetCardCoolTime(int lastHireTime);
  void SelfBtnSelector();

  std::string userId_;
  Ref<SmallCardButtonUi> card_;
  Ref<engine::BitmapLabel> rank_;
  Ref<engine::TextLabel> nickname_, attackPower_, summonPoint_, coolTime_;
  Ref<engine::Node> summonPointWrapper_;
  Ref<engine::Sprite> coolTimeCover_;
  Ref<ZoomControlButtonUi> button_;
};
