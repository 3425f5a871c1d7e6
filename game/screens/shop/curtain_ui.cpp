/*
 * Plays the curtain when begin_ arrives, then posts end_, which this class hears too and answers
 * by hiding itself.
 */
#include "game/screens/shop/curtain_ui.h"

void CurtainUi::Bind(LayoutBinder& layout) {
  layout.Hear(begin_, this, &CurtainUi::OnBegun);
  layout.Hear(end_, this, &CurtainUi::Hide);
  layout.Sequence("play");
  layout.Sequence("stop");
}

void CurtainUi::OnBegun() {
  GetTimeline()->RunSequence("play", 0, [this] {
    GetTimeline()->RunSequence("stop");
    PostUiCommand(end_);
  });
  Show();
}
