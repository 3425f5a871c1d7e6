#pragma once

#include <memory>

#include "engine/input/edit_box.h"
#include "game/ui/base_ui.h"

// The developers' way in: a test account, the platform, or straight to a test battle.
class TestIntroUi : public BaseUi {
 public:
  TestIntroUi();
  ~TestIntroUi() override;

  void Show() override;
  void Hide() override;

 private:
  class Field;

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void LobbyBtnSelector();
  void ZaftonBtnSelector();
  void BattleTestBtnSelector();

  Ref<engine::Node> idPlace_, passwordPlace_;
  std::unique_ptr<Field> id_, password_;
};
