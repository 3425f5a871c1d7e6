#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/ui/base_ui.h"

// Tells for a moment that a quest was fulfilled in the middle of a battle.
class QuestMessageInBattleUi : public BaseUi {
 public:
  QuestMessageInBattleUi() : BaseUi(UiId::kQuestMessageInBattleUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnAccomplished(const std::string& questId);

  Ref<engine::TextLabel> message_;
};
