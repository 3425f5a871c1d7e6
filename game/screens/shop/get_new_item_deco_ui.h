#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/data/data_records.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// Shows an item or a currency that a summon brought instead of a spirit.
class GetNewItemDecoUi : public BaseUi {
 public:
  GetNewItemDecoUi() : BaseUi(UiId::kGetNewItemDecoUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnItemGained(GachaPaymentType payment, bool playCurtain, const Asset& asset,
                    UiCommandType closeCommand);
  void ShowAsset();
  void Reveal();
  void OnRevealed();
  void SelfBtnSelector();

  Asset asset_;
  UiCommandType closeCommand_ = UiCommandType::kCloseOnly;
  std::string waitingSequence_;  // until the curtain has closed

  Ref<engine::Sprite> picture_;
  Ref<engine::BitmapLabel> quantity_;
  Ref<engine::TextLabel> description_;
};
