#pragma once

#include <string>

#include "game/data/data_records.h"
#include "game/screens/social/player_row.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// Somebody who fought a boss: his medal, what he did to him, and his deck. A stranger can be asked for
// friendship.
class BossBattleUserRecordButtonUi : public engine::Layer, public BoundLayout {
 public:
  void SetRecordData(const NewBossBattleUserRecord& record);
  void SetParentScrollView(engine::ScrollView* view);
  void SetTouchEnabled(bool enabled) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void RequestFriendBtnSelector();

  std::string userId_;
  Ref<engine::Sprite> medal_;
  Ref<engine::BitmapLabel> rank_;
  Ref<engine::TextLabel> nickname_, playCount_, bestScore_, totalScore_;
  DeckCards deck_;
  Ref<ZoomControlButtonUi> requestButton_;
};
