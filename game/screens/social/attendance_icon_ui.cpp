/*
 * Fills one cell of an attendance board from the database. SetData hides what the cell showed
 * before, reads the reward row for the board and day, lets ShowGift pick one kind of picture with
 * its text, and then sets the mark. The mark is driven by the timeline: a fresh attendance plays
 * "check", whose completion starts "idle", while an older one goes straight to "idle". The nodes
 * and the timeline delegate must be in place before SetData is called.
 */
#include "game/screens/social/attendance_icon_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

// Gives the text that the "type" column of attending_reward is searched with. For example,
// kComeback and day 3 look up the row with type "comeback" and day 3.
std::string GetBoardName(AttendanceType board) {
  switch (board) {
    case AttendanceType::kNormal: return "normal";
    case AttendanceType::kComeback: return "comeback";
    case AttendanceType::kNormal2: return "normal2";
  }
  return "";
}

std::string Fill(const char* captionId, int number) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {number});
}

}  // namespace

void AttendanceIconUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_item", item_);
  layout.Bind("sprite_magic_stone", magicStone_);
  layout.Bind("sprite_card", card_);
  layout.Bind("sprite_card_frame", cardFrame_);
  layout.Bind("node_check_wrapper", check_);
  layout.Bind("label_check_date", date_);
  layout.Bind("label_number", amount_);
  layout.Sequence("check");
  layout.Sequence("idle");
}

void AttendanceIconUi::OnNodesLoaded() {
  // The delegate has to be set before SetAnimation runs a sequence, because the step from "check"
  // to "idle" depends on its callback.
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& sequence) {
                               AnimationCompleteCb(sequence);
                             }).get());
}

void AttendanceIconUi::SetData(AttendanceType board, int day, AttendanceAnimationType mark) {
  // A cell can be filled again with another kind of gift. Without this, a magic stone shown
  // earlier would stay visible beside a new card.
  EmptyMode();
  const auto read = [name = GetBoardName(board), day](const char* field) {
    return ClientDb::GetDBAttribute("attending_reward", "type", name, "day", day, field);
  };
  // The order follows the fields of Gift: kind, no, grade, quantity. The last three are all int,
  // so a swap would compile and show the wrong gift.
  ShowGift({read("asset_type").ToString(), read("asset_no").ToInt(), read("asset_grade").ToInt(),
            read("asset_quantity").ToInt()});
  // A day still ahead has no date to tell, so the caption is left as it was.
  if (mark != AttendanceAnimationType::kAhead) date_->SetCaption(Fill("attendance_check_date", day));
  SetAnimation(mark);
}

// Leaves the cell blank. The date keeps its caption, since only visibility is changed here and the
// date label is not among the nodes hidden.
void AttendanceIconUi::EmptyMode() {
  for (const auto& picture : {item_, magicStone_, card_, cardFrame_}) picture->SetVisible(false);
  check_->SetVisible(false);
  amount_->SetVisible(false);
}

// The kinds have names of their own here. One that is not listed shows nothing.
void AttendanceIconUi::ShowGift(const Gift& gift) {
  const auto read = [&gift](const char* table, const char* field) {
    return ClientDb::GetDBAttribute(table, gift.no, field).ToString();
  };
  // The table holds the id of a caption, not the text itself, so two lookups are needed.
  const auto readCaption = [&read](const char* table, const char* field) {
    return ClientDb::GetCaption(read(table, field));
  };
  if (gift.kind == "card") {
    ShowPictureAndText(card_, GetSmallCardPicture(gift.no, gift.grade),
                       readCaption("card", "card_name_caption"));
    // A card takes two sprites. The frame is chosen by grade and shown directly, because
    // ShowPictureAndText would also overwrite the card's name.
    ShowPicture(cardFrame_, UiManager::Get()->GetConst().middleCard.GetFrame(gift.grade));
    cardFrame_->SetVisible(true);
  } else if (gift.kind == "magic_stone") {
    // Only grades 1 to 4 are turned into a MagicStoneRankType. Grade 3 asks for the picture of
    // rank 3; grade 0 or 5 asks for none, though the name is still shown.
    const bool ranked = gift.grade >= 1 && gift.grade <= 4;
    ShowPictureAndText(magicStone_,
                       ranked ? GetMagicStonePicture(gift.no, MagicStoneRankType(gift.grade)) : "",
                       readCaption("magic_stone_total", "name_caption"));
  } else if (gift.kind == "selectiveitem") {
    ShowPictureAndText(item_, read("selective_item", "img_res"),
                       readCaption("selective_item", "name_caption_id"));
  } else if (gift.kind == "random_gift") {
    ShowPictureAndText(item_, read("random_gift", "img_res"), Fill("x_count", gift.quantity));
  } else if (gift.kind == "item") {
    ShowPictureAndText(item_, read("item", "image_res"), Fill("x_count", gift.quantity));
  } else {
    // These kinds have no table of their own: the picture is found by the kind and gift.no is not
    // used. The names differ from one another, so at most one round draws something.
    for (const char* kind : {"gold", "medal", "piece", "spirit_stone", "wing", "premium_ticket"}) {
      if (gift.kind != kind) continue;
      const auto picture = ClientDb::GetDBAttribute("attending_reward_type", gift.kind, "img_res");
      ShowPictureAndText(item_, picture.ToString(), Fill("x_count", gift.quantity));
    }
  }
}

void AttendanceIconUi::ShowPictureAndText(const Ref<engine::Sprite>& sprite, const std::string& picture,
                                          const std::string& text) {
  ShowPicture(sprite, picture);
  sprite->SetVisible(true);
  amount_->SetVisible(true);
  amount_->SetCaption(text);
}

// Can also be called alone to change the mark while the gift stays. For kAhead no sequence is
// started.
void AttendanceIconUi::SetAnimation(AttendanceAnimationType mark) {
  check_->SetVisible(mark != AttendanceAnimationType::kAhead);
  if (mark == AttendanceAnimationType::kAhead) return;
  GetTimeline()->RunSequence(mark == AttendanceAnimationType::kAttendedNow ? "check" : "idle");
}

void AttendanceIconUi::AnimationCompleteCb(const std::string& sequence) {
  // The completion of "idle" arrives here too and is ignored.
  if (sequence == "check") GetTimeline()->RunSequence("idle");
}
