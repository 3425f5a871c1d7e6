#pragma once

#include "game/ui/auto_loading_layer.h"
#include "game/ui/base_ui.h"

// Which bosses are about, the player's own and those of his friends. It opens when the server has told them.
class BossBattlePageUi : public BaseUi {
 public:
  BossBattlePageUi() : BaseUi(UiId::kBossBattlePageUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  Ref<engine::ScrollView> listView_;
};
