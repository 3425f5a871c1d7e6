#pragma once

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/screens/collection/card_face.h"
#include "game/ui/boxes/box_tiles.h"
#include "game/ui/hold_press.h"
#include "game/ui/zoom_button.h"

// The small picture of one card, wherever a screen shows a card of some player. Tapped or held, it opens the
// card's information.
class SmallCardButtonUi : public engine::Layer, public BoundLayout, public CardTile {
 public:
  void SetCardData(int cardNo, CardGrade grade, int experience, CardInfoViewType view) override;
  // A card of another player.
  void SetCardData(int cardNo, CardGrade grade, int experience, CardInfoViewType view,
                   const std::string& ownerUserId) override;
  void SetCardDataByLevel(int cardNo, CardGrade grade, int level, CardInfoViewType view);
  void SetCardDataByLevel(int cardNo, CardGrade grade, int level, CardInfoViewType view,
                          const std::string& ownerUserId);
  // Posted when the card's information page closes. SetCardData forgets it.
  void SetCallbackType(UiCommandType returnCommand) override { returnCommand_ = returnCommand; }

  // -- Parts of the above, for screens that show no real card
  void SetCardImage(const std::string& cardId, CardGrade grade);
  void SetCardLevel(int level);
  void SetCardGrade(CardGrade grade) { face_.SetStars(grade); }

  // -- Look and touch
  void SetLevelVisible(bool visible);  // hidden until asked for
  void SetGradeVisible(bool visible);
  void SetColor(engine::Color color) override;
  void SetTouchEnabled(bool enabled) override;
  void SetParentView(engine::ScrollView* view);  // the list in which the button scrolls
  void OnExit() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { SetLevelVisible(false); }
  void SelfButtonSelector(engine::Object* sender, unsigned event);
  void OpenCardInfo(SmallCardButtonUi* self);

  CardFace face_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Node> stars_, level_;
  Ref<engine::Sprite> levelImage_;
  Ref<engine::BitmapLabel> levelLabel_;

  std::string cardId_, ownerUserId_;  // no owner: the player's own card
  CardGrade grade_ = 0;
  int experience_ = 0;
  CardInfoViewType view_ = CardInfoViewType::kOwnCard;
  UiCommandType returnCommand_{};  // each card sets it
  HoldPress<SmallCardButtonUi> press_{this, &SmallCardButtonUi::OpenCardInfo,
                                      &SmallCardButtonUi::OpenCardInfo};
};
