#pragma once

#include <array>
#include <string>

#include "engine/draw/sprite.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_const.h"

// A card as small tiles show it: its spirit, the frame of its grade, the mark of its element and its stars.
class CardFace {
 public:
  // `star` is the name of the stars 1 to 5, with %d for the number.
  void Bind(LayoutBinder& layout, const std::string& star);
  void SetPictures(const std::string& picture, int cardNo, CardGrade grade,
                   const UiConst::CardPictures& frames);
  void SetStars(CardGrade grade);

  // -- Its parts, for tiles that don't always show a whole card
  void SetPicture(const std::string& path);
  void SetFrame(const std::string& path);
  void SetElement(const std::string& path);
  void SetPictureVisible(bool visible) { picture_->SetVisible(visible); }
  void SetFrameVisible(bool visible) { frame_->SetVisible(visible); }
  void SetElementVisible(bool visible) { element_->SetVisible(visible); }

 private:
  Ref<engine::Sprite> picture_, frame_, element_, star6_;
  std::array<Ref<engine::Sprite>, kMaxCardGrade - 1> stars_;
};
