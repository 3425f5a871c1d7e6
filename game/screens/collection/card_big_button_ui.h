#pragma once

#include <array>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"
#include "game/ui/widget_parts.h"
#include "game/ui/zoom_button.h"

// The large slot for a card: the spirit on its element, with cost, level and attack. Decks, shops and
// rewards show cards with it.
class CardBigButtonUi : public engine::Layer, public BoundLayout, public UiCommandHandler {
 public:
  // -- The card
  void SetCardData(int cardNo, CardGrade grade, int experience, bool showInfo, int magicStoneNo,
                   bool randomDeck);
  void SetGradeData(CardGrade grade);
  void SetCardImgae(int cardNo, CardGrade grade);
  void SetCardName();
  void UpdateCardInfo(bool randomDeck);
  void SetCardNo(int cardNo) { cardNo_ = cardNo; }
  int GetCardNo() const { return cardNo_; }  // -1 without a card

  // -- The slot
  void SetSlotProperty(CardType element, bool withCostMark);
  CardType GetProperty() const { return element_; }
  void SetEmptyMode(bool empty);
  bool IsEmptyMode() const { return !IsCardImageVisible(); }
  bool IsCardImageVisible() const { return picture_->IsVisible(); }
  void SetBlackMode();  // only the frame and its ground
  using Layer::SetColor;
  void SetColor(ColorType type);

  // -- Its parts
  void SetCardImageVisible(bool visible) { picture_->SetVisible(visible); }
  void SetTodayMarkVisible(bool visible) { todayMark_->SetVisible(visible); }
  void SetCardCostVisible(bool visible);
  void SetCardLevelVisible(bool visible);
  void SetLevelInfoImageVisible(bool visible) { levelInfo_->SetVisible(visible); }
  void SetEffectMarkImageVisible(bool visible) { effectMark_->SetVisible(visible); }
  void SetCardSelectionVisible(bool visible) { selection_->SetVisible(visible); }
  void SetBorderImageVisible(bool visible) { border_->SetVisible(visible); }
  void SetQuestionMarkVisible(bool visible) { questionMark_->SetVisible(visible); }
  void SetEmptyBGImageVisible(bool visible) { emptyGround_->SetVisible(visible); }
  void SetCardNameVisible(bool visible) { nameNode_->SetVisible(visible); }
  // As many stars as `count`; an awakened card shows its copies instead.
  void SetCardGradeVisible(bool visible, int count);
  // Whoever fills the slot names the stone in the card; the slot has no place for its icon.
  void SetMagicStoneIconImage(int) {}
  void SetVisibleMagicStoneIcon(bool) {}

  // -- Touch
  void SetCallbackFunc(engine::ControlHandler callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnEnter() override;
  void OnCardChanged();
  void SelfButtonSelector(engine::Object* sender, unsigned event);
  void ShowCopies();
  int GetCombinationBonus(bool randomDeck) const;

  int cardNo_ = -1;
  CardGrade grade_ = -1;
  int experience_ = 0;
  CardType element_ = CardType::kNone;
  engine::ControlHandler callback_;
  engine::Color copiesColor_;  // as the layout has it

  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> border_, picture_, elementMark_, costMark_, levelInfo_, effectMark_;
  Ref<engine::Sprite> questionMark_, emptyGround_, magicStoneIcon_, copiesGround_;
  std::array<Ref<engine::Sprite>, kMaxCardGrade - 1> stars_;
  Ref<engine::Node> star6_, todayMark_, selection_, nameNode_;
  Ref<engine::TextLabel> copies_, name_;
  Ref<engine::BitmapLabel> level_, reinforcement_, cost_;
};
