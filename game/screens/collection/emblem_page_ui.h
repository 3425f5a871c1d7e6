#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/rank_lock.h"

// What can be done with emblems: wear them, or look up how each is earned.
class EmblemPageUi : public BaseUi {
 public:
  EmblemPageUi() : BaseUi(UiId::kEmblemPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SetEmblemNewMark();
  void OnNewEmblemConfirmed(bool success);

  void EmblemSelectBtnSelector();
  void EmblemListBtnSelector();
  void ExitBtnSelector();

  // The collection's front door already asks for the rank, so these locks stay hidden.
  RankLock selectLock_, listLock_;
  Ref<engine::Node> selectMark_, listMark_;
};
