#include "game/ui/rank_lock.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"

void RankLock::Bind(LayoutBinder& layout, const std::string& cover, const std::string& limit) {
  layout.Bind(cover, cover_);
  layout.Bind(limit, limit_);
}

void RankLock::Update(engine::ControlButton* entry, int minRank) {
  const bool isOpen = Me().GetRank() >= minRank;
  entry->SetTouchEnabled(isOpen);
  cover_->SetVisible(!isOpen);
  limit_->SetVisible(!isOpen);
  if (!isOpen) limit_->SetCaption(Util::FormatText(ClientDb::GetCaption("content_rank_info"), {minRank}));
}

void RankLock::Hide() {
  cover_->SetVisible(false);
  limit_->SetVisible(false);
}
