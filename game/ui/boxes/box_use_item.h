#pragma once

#include <memory>

#include "game/app/notification_node.h"
#include "game/data/data_records.h"
#include "game/ui/boxes/box_base.h"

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
  void CompletedAnimation(const std::string& sequence) override;

 private:
  enum class AnimationState { kStart, kRunning, kLevelUp, kFinishing };
  // Whether more of the item can be used on the card, and if not, what stands in the way.
  enum class LevelState { kUsable, kCrystalLimit, kStoneLimit, kCardCap };

  void ReadCard(const DataStream& payload);
  void OpenForUse(const DataStream& payload);
  void OpenForViewing(const DataStream& payload);

  ItemCategory GetCategory() const;
  const CardData* FindCard() const;
  int GetOwnedCount() const;
  int GetTopLevel() const;  // to which this item works
  void CheckLevelOver();
  void SetUseItemCheckBox(int owned);
  void SetExp(int experience);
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

  void Update(float dt);
  void StartAnimation();
  void RunGauge(float dt);
  void FinishAnimation();
  void StopAnimation();
  void TellTutorial();

  Ref<engine::TextLabel> title_, message_, tenUse_;
  Ref<engine::Node> tenUseBackground_, tenUseWrapper_;
  Ref<engine::BitmapLabel> experienceLabel_, levelLabel_;
  Ref<engine::Node> card_;  // a CardTile
  Ref<engine::Sprite> bar_, tick_;
  Ref<ZoomControlButtonUi> firstButton_, useButton_, confirm_;
  Ref<engine::ControlButton> check_, skip_;
  engine::Color messageColor_;

  UiCommandType confirmReply_ = UiCommandType::kNoCommand;
  std::string itemId_;
  int cardNo_ = 0;
  int experience_ = 0;  // of the card, before the gain that is being shown
  int gain_ = 0;
  bool ticked_ = false;
  int useCount_ = 0;  // items that one request spends
  int tenUseCount_ = 0;
  LevelState levelState_ = LevelState::kUsable;
  bool overCap_ = false;  // one more item would carry the card past its cap
  bool isShown_ = false;

  std::unique_ptr<FrameCallback> animation_;
  AnimationState state_ = AnimationState::kStart;
  float elapsed_ = 0, duration_ = 1;
};
