#pragma once

#include <array>
#include <string>

#include "engine/draw/nine_slice.h"
#include "game/screens/collection/combination_cond_button_ui.h"
#include "game/screens/collection/spirit_combination_icon_button_ui.h"
#include "game/ui/culling_layer.h"

// A row of the book of emblems: the emblem and the three spirits that earn it. Touched, it tells what the
// emblem does.
class SpiritCombinationInfoUi : public UiCullingLayer, public BoundLayout {
 public:
  void SetCombinationId(const std::string& id);
  void UpdateCombinationId() { SetCombinationId(id_); }
  const std::string& GetCombinationId() const { return id_; }

  void SetSelected(bool selected);
  void SetScrollView(engine::ScrollView* view);

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void BgButtonSelector();

  std::string id_;
  Ref<SpiritCombinationIconButtonUi> icon_;
  std::array<Ref<CombinationCondButtonUi>, 3> cards_;
  Ref<engine::NineSliceSprite> selectedGround_, unselectedGround_;
  Ref<ZoomControlButtonUi> ground_;
};
