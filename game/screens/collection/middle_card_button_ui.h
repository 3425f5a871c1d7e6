#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/screens/collection/card_face.h"
#include "game/ui/zoom_button.h"

// A card in a list from which the player picks one, or one of the list's other choices: nothing, the card
// taken out again, all of them reset. What a touch means is the list's business.
class MiddleCardButtonUi : public engine::Layer, public BoundLayout {
 public:
  static constexpr const char* kLayout = "Graphics/Lobby/UI/CCB/1_5/middle_card_btn.ccbi";
  static constexpr engine::Size kSize{114, 114};
  // The tile that was touched and the control event.
  using Callback = std::function<void(MiddleCardButtonUi* tile, unsigned event)>;

  // -- The card. A tile from the pool looks as its last list left it: SetEmptyMode(false) comes first.
  void SetCardData(const std::string& cardId, CardGrade grade, bool showStars);  // without any mark
  void SetCardImage(int cardNo, CardGrade grade);
  void SetCardFrame(CardGrade grade);
  void SetProperty(CardType element);
  const std::string& GetCardId() const { return cardId_; }
  CardGrade GetCardGrade() const { return grade_; }  // -1 before the first card
  CardType GetCardType() const;

  // -- Other faces
  void SetEmptyMode(bool empty);
  void SetBlankMode();   // nothing at all
  void SetExceptMode();  // takes the chosen card out
  void SetResetMode();   // takes all out
  bool IsExceptMode() const { return isExcept_; }
  bool IsResetMode() const { return isReset_; }

  // -- Its marks
  void SetNewMarkVisible(bool visible) { newMark_->SetVisible(visible); }
  void SetUsingMarkVisible(bool visible) { usingMark_->SetVisible(visible); }
  void SetSelectedMarkVisible(bool visible) { selectedMark_->SetVisible(visible); }
  void SetTodayMarkVisible(bool visible) { todayMark_->SetVisible(visible); }
  void SetCardCountVisible(bool visible, int count = 0);
  void SetFormulaFrameVisible(bool visible) { formulaFrame_->SetVisible(visible); }
  void SetCardImageVisible(bool visible) { face_.SetPictureVisible(visible); }
  void SetRandomSelectVisible(bool visible) { randomCheck_->SetVisible(visible); }
  void SetRandomSelectType(CardType element);   // fire, water or light
  void SetMagicStoneGradeImageVisible(bool) {}  // the tile never shows it

  // -- Look and touch
  using Layer::SetColor;
  void SetColor(ColorType type);  // the marks for new, selected and today keep theirs
  void SetRandomSelectColor(ColorType type);
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) override { button_->SetTouchEnabled(enabled); }
  void SetParentScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SelfButtonSelector(engine::Object* sender, unsigned event);
  void ShowChoice(const std::string& picture);
  void HideMarks();

  CardFace face_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Node> stars_, newMark_, usingMark_, selectedMark_, todayMark_, formulaFrame_;
  Ref<engine::Sprite> countGround_, randomCheck_, magicStone_;
  Ref<engine::TextLabel> countLabel_;

  Callback callback_;
  std::string cardId_;
  CardGrade grade_ = -1;
  bool isExcept_ = false, isReset_ = false;
  engine::Color countColor_;  // as the layout has it
};
