/*
 * Draws a rune picture with a mark for a finished collection, both hidden until the owner sets
 * them.
 */
#include "game/screens/start/rune_icon_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/ui/widget_parts.h"

void RuneIconUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_rune_icon", rune_);
  layout.Bind("sprite_collection_complete", complete_);
}

void RuneIconUi::OnNodesLoaded() {
  rune_->SetVisible(false);
  complete_->SetVisible(false);
}

// Type and rank kind together select the picture's row in rune_rank.
void RuneIconUi::SetRuneIconImage(int type, int rankKind) {
  ShowPicture(rune_, ClientDb::GetDBAttribute("rune_rank", "type", Util::Int2Str(type), "rank_kind",
                                              Util::Int2Str(rankKind), "img_res_path")
                         .ToString());
  rune_->SetVisible(true);
}
