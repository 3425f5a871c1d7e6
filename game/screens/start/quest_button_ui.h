#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/data/data_records.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A row of the quest page: one quest, how far the player has come, and whether he has seen it yet.
class QuestButtonUi : public engine::Layer, public BoundLayout {
 public:
  using Callback = std::function<void(const QuestData& quest)>;

  void SetQuestData(const QuestData& quest);
  const QuestData& GetQuestData() const { return quest_; }
  void ResetQuestMark();  // after the server has taken note that quests were seen
  void SetSelected(bool selected);
  void SetParentScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }
  void SetCallbackBtnSelector(Callback callback) { callback_ = std::move(callback); }

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector();

  QuestData quest_;
  Callback callback_;
  Ref<engine::TextLabel> title_, count_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Node> todayMark_, eventMark_, newMark_;
};
