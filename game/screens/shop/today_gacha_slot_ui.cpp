/*
 * Draws one prize of the wheel and plays its sounds and animations. ShowTodayGachaSlot sets
 * everything anew: it shows the picture that fits the type, names the prize, and covers and stamps
 * it when it is disabled. SetVisibleSelection then follows the light, and RunGachaCompleteAni
 * reports by a command that the prize has been shown.
 */
#include "game/screens/shop/today_gacha_slot_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"

namespace {

void Play(const char* effectId) {
  // Without an audio manager the slot stays silent.
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlaySound(effectId);
}

std::string Format(const char* captionId, int number) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {number});
}

// "Twinkle", "3,000 gold", "Summon ticket x3"
std::string GetPrizeName(const TodayGachaData& prize) {
  const std::string idx = Util::Int2Str(prize.idx);
  const auto several = [&prize](const char* form) {
    // A quantity of 1 adds nothing to the name; a quantity of 3 adds a space and the caption
    // filled with 3.
    return prize.quantity > 1 ? " " + Format(form, prize.quantity) : "";
  };
  switch (prize.type) {
    case AssetType::kCard:
      return ClientDb::GetCaption(
                 ClientDb::GetDBAttribute("card", prize.idx, "card_name_caption").ToString()) +
             several("x_page");
    case AssetType::kMagicStone:
      return ClientDb::GetCaption(
                 ClientDb::GetDBAttribute("magic_stone_total", "idx", idx, "name_caption").ToString()) +
             several("x_count");
    case AssetType::kPremiumTicket:
      return ClientDb::GetCaption("card_summon_ticket_name") + several("x_page");
    case AssetType::kScroll:
      return ClientDb::GetCaption("magic_stone_summon_ticket_name") + several("x_page");
    case AssetType::kGold: return Format("x_gold", prize.quantity);
    case AssetType::kStar: return Format("x_star", prize.quantity);
    default: return "";
  }
}

}  // namespace

void TodayGachaSlotUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_select", selection_);
  layout.Bind("btn_card_big_button", card_);
  layout.Bind("btn_magic_stone_icon", stone_);
  layout.Bind("sprite_spirit_summon_ticket", pictures_[AssetType::kPremiumTicket]);
  layout.Bind("sprite_magic_stone_summon_ticket", pictures_[AssetType::kScroll]);
  layout.Bind("sprite_gold", pictures_[AssetType::kGold]);
  layout.Bind("sprite_star", pictures_[AssetType::kStar]);
  layout.Bind("label_item_name", name_);
  layout.Bind("sprite_complete_bg", wonCover_);
  layout.Bind("sprite_complete_stamp", wonStamp_);
  layout.Sequence("idle");
  layout.Sequence("gacha_complete");
}

void TodayGachaSlotUi::ShowTodayGachaSlot(const TodayGachaData& prize) {
  // A slot is filled again after each play, so what "gacha_complete" and the light left behind is
  // put back first.
  GetTimeline()->RunSequence("idle");
  selection_->SetVisible(false);
  // The map holds just the types that Bind gave a sprite. A card or a magic stone matches none of
  // them, so these are all hidden and its own button shows instead.
  for (const auto& [type, picture] : pictures_) picture->SetVisible(type == prize.type);
  card_->SetVisible(prize.type == AssetType::kCard);
  card_->SetTouchEnabled(false);
  stone_->SetVisible(prize.type == AssetType::kMagicStone);
  stone_->SetTouchEnabled(false);
  ShowPrize(prize);
  name_->SetCaption(GetPrizeName(prize));
  wonCover_->SetVisible(prize.disabled != 0);
  wonStamp_->SetVisible(prize.disabled != 0);
}

void TodayGachaSlotUi::ShowPrize(const TodayGachaData& prize) {
  // Only these two are drawn from idx and grade. For the types in pictures_, showing the fixed
  // sprite is enough.
  if (prize.type == AssetType::kCard) {
    card_->SetBlackMode();
    card_->SetSlotProperty(Util::ToCardType(prize.idx), true);
    card_->SetCardData(prize.idx, prize.grade, 0, false, 0, false);
  } else if (prize.type == AssetType::kMagicStone) {
    stone_->SetEmptyIcon();
    stone_->SetMagicStoneImage(prize.idx, static_cast<MagicStoneRankType>(prize.grade));
  }
}

void TodayGachaSlotUi::SetVisibleSelection(bool visible) {
  selection_->SetVisible(visible);
  // A step of the light turns one slot off and the next on, so the sound comes once a step.
  if (visible) Play("ui_round_gacha_bip");
}

void TodayGachaSlotUi::RunGachaCompleteAni() {
  Play("ui_round_gacha_select");
  // TodayGacha hears this command, lets the gold go and ends the play. Without it the wheel would
  // stay in kShown and take no new start.
  GetTimeline()->RunSequence("gacha_complete", 0,
                             [] { PostUiCommand(UiCommandType::kTodayGachaPrizeAnimationFinished); });
}
