#pragma once

#include "game/data/data_records.h"
#include "game/ui/boxes/box_base.h"
#include "game/ui/card_feeding.h"
#include "game/ui/feeding_gauge.h"
#include "game/ui/ui_command_type.h"

// Where crystals and philosopher's stones become a card's experience, one or up to ten at a time. When the
// server has taken them, the gauge runs through the levels gained.
class MessageBoxUi::UseItemBox : public BaseMessageBox {
 public:
  explicit UseItemBox(MessageBoxUi& screen) : BaseMessageBox(screen, "use_crystal_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Open(const UiCommand& command) override;
  bool ComesAgain() const override { return false; }
  void Show() override;
  void Hide() override;

 private:
  void ReadCard(const DataStream& payload);
  void OpenForUse(const DataStream& payload);
  void OpenForViewing(const DataStream& payload);

  int GetItemNo() const;
  const CardData* FindCard() const;
  int GetOwnedCount() const;
  void CheckAppetite();
  void SetUseItemCheckBox(int owned);
  void SetBtnState(int owned);
  void SetButton(engine::ControlButton* button, bool shown, bool usable);
  void SetTenUseVisible(bool visible);
  void SetTicked(bool ticked);

  void UseTenCheckBtnSelector();
  void SkipBtnInUseCrystalBox();
  void ConfirmBtnSelector();
  void UseCrystal();
  void OnCrystalUsed();
  void RequestUse();
  void ReSettingMessageBox();

  void StartAnimation();
  void FinishAnimation();
  void StopAnimation();
  void TellTutorial();

  Ref<engine::TextLabel> title_, message_, tenUse_;
  Ref<engine::Node> tenUseBackground_, tenUseWrapper_;
  FeedingGauge gauge_;
  Ref<engine::Node> card_;  // a CardTile
  Ref<engine::Sprite> tick_;
  Ref<ZoomControlButtonUi> firstButton_, useButton_, confirm_;
  Ref<engine::ControlButton> check_, skip_;
  engine::Color messageColor_;

  UiCommandType confirmReply_ = UiCommandType::kNoCommand;
  std::string itemId_;
  int cardNo_ = 0;
  int experience_ = 0;  // of the card, before the gain that is being shown
  bool ticked_ = false;
  int useCount_ = 0;  // items that one request spends
  int tenUseCount_ = 0;
  CardFeeding::Appetite appetite_ = CardFeeding::Appetite::kHungry;
  bool overCap_ = false;  // one more item would carry the card past its cap
  bool isShown_ = false;
};
