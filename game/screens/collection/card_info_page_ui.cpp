/*
 * Shows one card in full: the user's own, another player's or a preview. A command fills card_,
 * from which the whole page is drawn. SetCardData shows what holds at every grade and SetCardGrade
 * what depends on the grade; they run in that order because the first may replace the experience
 * from which the second works out the strength. Named timeline sequences lead between the detail
 * view and the picture, and leaving the page posts the command that the opener asked for.
 */
#include "game/screens/collection/card_info_page_ui.h"

#include <algorithm>

#include "game/app/common_const.h"
#include "game/app/util_convert.h"
#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/card_feeding.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

// Sequence names in the layout's timeline. The two idle ones tell SetInfoState which view is at
// rest.
constexpr const char *kShow = "show", *kShowDetail = "show_detail", *kDetailIdle = "show_detail_idle",
                     *kShowImage = "show_image", *kImageIdle = "show_image_idle";

void ShowLocalPicture(const Ref<engine::Sprite>& sprite, const std::string& path) {
  ShowPicture(sprite, Util::ConvertResourcePathByLanguageOpt(path));
}

// The friend whose card is shown knows its strength by his own magic stones and copies.
int GetStrength(const UserData& owner, const CardData& card, int level, CardGrade grade) {
  // Copies are counted at the given grade alone, so the strength can change when another grade is
  // selected. A card without a stone counts with rank kNone.
  const MagicStoneData* stone = owner.GetMagicStoneData(card.magicStoneNo);
  return Util::ToReinforceAmount(level, card.cardNo, grade, stone ? stone->grade : MagicStoneRankType::kNone,
                                 card.GetCardCount(grade));
}

}  // namespace

void CardInfoPageUi::Bind(LayoutBinder& layout) {
  layout.Bind("exit_btn_conn", exit_);
  layout.Bind("show_image_info_btn_conn", showImage_);
  layout.Bind("show_detail_info_btn_conn", showDetail_);
  layout.Bind("card_info_reinforcement_btn", reinforcement_);
  layout.Bind("magic_stone_info_btn", magicStoneInfo_);
  layout.Bind("magic_stone_icon", magicStone_);
  layout.Bind("title_and_desc_label_conn", name_);
  layout.Bind("card_desc_label_conn", description_);
  layout.Bind("pure_image_conn", picture_);
  layout.Bind("frame_image_conn", frame_);
  layout.Bind("property1_mark_image_conn", elementMarks_[0]);
  layout.Bind("property2_mark_image_conn", elementMarks_[1]);
  layout.Bind("detail_info_bg_image_conn", detailGround_);
  layout.Bind("dont_have_card_label_conn", notOwned_);
  layout.Bind("hide_exp_bg_image_conn", notOwnedCovers_[0]);
  layout.Bind("dont_have_card_attack_power_mark", notOwnedCovers_[1]);
  layout.Bind("exp_bar_image_conn", experienceBar_);
  layout.Bind("exp_label_conn", experience_);
  layout.Bind("control_difficulty_conn", difficulty_);
  layout.Bind("card_level_label_conn", level_);
  layout.Bind("reinforce_label_conn", strength_);
  layout.Bind("card_count_label_conn", copies_);
  layout.Bind("cost_label_conn", cost_);
  layout.Bind("sprite_grade_6", star6_);
  for (size_t i = 0; i < kMaxCardGrade; ++i) {
    const std::string no = std::to_string(i + 1), effect = "sub_effect_g" + no;
    // The loop runs over all grades, but the highest has star6_ in place of a star in the row, so
    // stars_ is checked against its own size.
    if (i < stars_.size()) layout.Bind("card_grade_" + no + "_conn", stars_[i]);
    GradeBtn& grade = gradeButtons_[i];
    layout.Bind("grade_btn" + no + "_conn", grade.button);
    layout.Bind("grade_image" + no + "_conn", grade.image);
    layout.Bind("disable_grade_image" + no + "_conn", grade.disabledImage);
    layout.Bind("grade_bg" + no + "_conn", grade.background);
    layout.Bind("equip_mark_image" + no + "_conn", grade.equipMark);
    SubEffectGroup& group = subEffects_[i];
    layout.Bind(effect + "_enable_bg_image_conn", group.background);
    layout.Bind(effect + "_enable_mark_image_conn", group.mark);
    layout.Bind(effect + "_lock_mark_image_conn", group.lock);
    layout.Bind(effect + "_today_mark_image_conn", group.todayMark);
    layout.Bind(effect + "_label_conn", group.label);
    // `i` is captured by value and counts from 0, so the first button selects grade 1.
    layout.Handle("GradeBtnSelector" + no,
                  [this, i](engine::Object*, unsigned) { SelectGrade(static_cast<CardGrade>(i) + 1); });
  }
  for (const char* name : {kShow, kShowDetail, kDetailIdle, kShowImage, kImageIdle}) layout.Sequence(name);

  using Self = CardInfoPageUi;
  layout.Handle("BgButtonSelector", this, &Self::BgButtonSelector);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("ShowDetailInfoBtnSelector", this, &Self::ShowDetailInfoBtnSelector);
  layout.Handle("ShowImageInfoBtnSelector", this, &Self::ShowImageInfoBtnSelector);
  layout.Handle("CardImageBtnSelector", this, &Self::ToggleInfoState);
  layout.Handle("CardInfoReinforcementBtnSelector", this, &Self::CardInfoReinforcementBtnSelector);
  layout.Handle("MagicStoneInfoBtnSelector", this, &Self::MagicStoneInfoBtnSelector);

  layout.Hear(UiCommandType::kShowOwnCardInfo, this, &Self::OnShowOwnCard);
  layout.Hear(UiCommandType::kShowOtherPlayerCardInfo, this, &Self::OnShowOtherPlayerCard);
  layout.Hear(UiCommandType::kCrystalUsed, this, &Self::OnCrystalUsed);
}

void CardInfoPageUi::OnNodesLoaded() {
  notOwned_->SetCaption(ClientDb::GetCaption("dont_have_card"));
  HideUnused();
  SetVisible(false);
}

// Awakened spirits and magic stones have no place here yet.
void CardInfoPageUi::HideUnused() {
  magicStone_->SetVisible(false);
  SetUsable(magicStoneInfo_, false);
  star6_->SetVisible(false);
  // The last entry of both arrays belongs to the highest grade. ShowGradeButtons and
  // FillSubEffectContents stop before it, so they do not bring these nodes back.
  const GradeBtn& grade = gradeButtons_.back();
  const SubEffectGroup& group = subEffects_.back();
  // The element type is spelled out because the pointers are of different node classes and have to
  // meet in their common base.
  for (engine::Node* node : std::initializer_list<engine::Node*>{
           grade.button.get(), grade.image.get(), grade.disabledImage.get(), grade.background.get(),
           grade.equipMark.get(), group.background.get(), group.mark.get(), group.lock.get(),
           group.todayMark.get(), group.label.get()}) {
    node->SetVisible(false);
  }
}

void CardInfoPageUi::Show() {
  HideUnused();
  // Opens the way for ExitBtnSelector, which Hide closes again.
  isBlocked_ = false;
  BaseUi::Show();
  PostUiCommand(UiCommandType::kCardInfoShown);
  PostUiCommand(UiCommandType::kFoldQuickButtons);
}

void CardInfoPageUi::Hide() {
  // Set before the page starts to go, so a second press on exit can't post the return command
  // again or step back twice.
  isBlocked_ = true;
  BaseUi::Hide();
  PostUiCommand(UiCommandType::kCardInfoHidden);
}

// -- Opened with a card

void CardInfoPageUi::OnShowOwnCard(CardInfoViewType view, const std::string& cardId, CardGrade grade,
                                   int experience, UiCommandType returnCommand, bool preview) {
  // The values are matched by position, so they must follow the order of the fields in
  // CardInfoData. The empty string is the user id, which an own card does not need.
  card_ = {CardInfoData::kOwn, returnCommand, view, grade, cardId, "", experience, preview};
  ShowCardInfo();
}

void CardInfoPageUi::OnShowOtherPlayerCard(const std::string& userId, const std::string& cardId,
                                           CardGrade grade, int experience, UiCommandType returnCommand,
                                           bool preview) {
  // Here the view is fixed rather than taken from the command, and the user id is kept so that
  // GetOwner can find the other player's data.
  card_ = {CardInfoData::kOtherPlayer,
           returnCommand,
           CardInfoViewType::kOtherPlayer,
           grade,
           cardId,
           userId,
           experience,
           preview};
  ShowCardInfo();
}

void CardInfoPageUi::ShowCardInfo() {
  // This also runs while the page is already open: the new card replaces the old one without
  // another Show, and the opening sequence starts again.
  SetCardData();
  SetCardGrade();
  SetBG();
  // The page opens in the detail view, so the button that leads to the picture is the one on
  // offer.
  showImage_->SetVisible(true);
  showDetail_->SetVisible(false);
  if (!IsVisible()) Show();
  GetTimeline()->RunSequence(kShow);
  PostUiCommand(UiCommandType::kActiveScreenChanged, UiId::kCardInfoPageUi, UiId::kNone);
}

void CardInfoPageUi::OnCrystalUsed() {
  // FindOwnCard gives null for another player's card, which the user's crystals do not affect.
  const CardData* card = FindOwnCard();
  if (!IsVisible() || !card) return;
  // card_ holds a copy of the experience, so it is renewed before level and strength are drawn.
  // The selected grade stays as it is.
  card_.exp = card->exp;
  SetCardData();
  SetCardGrade();
}

const UserData& CardInfoPageUi::GetOwner() const {
  // The result is dereferenced, so another player's data must be in LobbyContext before his card
  // is opened and for as long as the page draws from it.
  return IsOwnView() ? Me() : *LobbyContext::GetUserData(card_.userId);
}

const CardData* CardInfoPageUi::FindOwnCard() const {
  // Null means either that the user lacks the card or that the page shows someone else's;
  // SetCardData tells the two apart with IsOwnView.
  return IsOwnView() ? Me().FindCardData(card_.cardId) : nullptr;
}

std::string CardInfoPageUi::GetField(const std::string& field) const {
  return ClientDb::GetDBAttribute("card", card_.cardId, field).ToString();
}

// -- What is true of the card at every grade

void CardInfoPageUi::SetCardData() {
  // A preview ignores what the user owns and keeps the experience it was given, as does another
  // player's card. An owned card takes the user's current experience, and one that he lacks counts
  // as 0 and gets the covers.
  const CardData* owned = card_.preview ? nullptr : FindOwnCard();
  const bool isMissing = IsOwnView() && !card_.preview && !owned;
  if (owned) card_.exp = owned->exp;
  if (isMissing) card_.exp = 0;
  notOwned_->SetVisible(isMissing);
  for (const auto& cover : notOwnedCovers_) cover->SetVisible(isMissing);
  strength_->SetVisible(!isMissing);
  copies_->SetVisible(IsOwnView() && !card_.preview);
  SetUsable(reinforcement_, owned != nullptr);
  // Has to follow the choice of experience above, since level and bar are worked out from
  // card_.exp.
  ShowLevel(owned);

  name_->SetCaption(ClientDb::GetCaption(GetField("card_name_caption")));
  description_->SetCaption(ClientDb::GetCaption(GetField("desc_caption")));
  ShowElements(Util::ToCardType(GetField("type")));
  const std::string control = GetField("control_difficulty");
  // "hard" uses the picture called difficulty, and a value other than "hard" or "normal" falls
  // back to easy.
  ShowLocalPicture(difficulty_, std::string("Graphics/Lobby/UI/Image/kor/control_level_") +
                                    (control == "hard"     ? "difficulty"
                                     : control == "normal" ? "normal"
                                                           : "easy") +
                                    ".png");
}

void CardInfoPageUi::ShowLevel(const CardData* owned) {
  const int level = Util::ToCardLevel(card_.exp);
  // An owned card may have raised its own cap: a general cap of 30 and an increase of 5 show level
  // 12 as 12/35. Without an owned card the general cap stands, and for another player the level
  // appears alone.
  const int cap = SharedConfig::Get().card_level_cap + (owned ? owned->levelCapIncrease : 0);
  level_->SetCaption(IsOwnView() ? Util::FormatText("%d/%d", {level, cap}) : Util::Int2Str(level));
  experience_->SetCaption(
      Util::FormatText("%d/%d", {Util::ToCurAffinityLevelExp(card_.exp), Util::GetNeedAffinityExp(level)}));
  // The bar is shortened by scaling its width: halfway to the next level gives half of the full
  // length, which lengthScale sets.
  experienceBar_->SetScaleX(CardFeeding::GetLevelFraction(card_.exp) * CommonConst::Get().lengthScale);
}

void CardInfoPageUi::ShowElements(CardType type) {
  // The names follow the order of kDeckElements, as one index serves both.
  constexpr const char* kNames[] = {"fire", "water", "light"};
  size_t shown = 0;
  for (size_t i = 0; i < std::size(kDeckElements); ++i) {
    // Marks are filled from the front without gaps: fire with light takes marks 0 and 1, and fire
    // alone leaves mark 1 hidden. The check on `shown` keeps the index inside elementMarks_.
    if (!HasElement(type, kDeckElements[i]) || shown == elementMarks_.size()) continue;
    ShowPicture(elementMarks_[shown++],
                std::string("Graphics/Lobby/Card/card_big_mark_") + kNames[i] + ".png");
  }
  for (size_t i = 0; i < elementMarks_.size(); ++i) elementMarks_[i]->SetVisible(i < shown);
}

// -- What changes with its grade

void CardInfoPageUi::SetCardGrade() {
  const int cardNo = ClientDb::ToNo("card", card_.cardId);
  const std::string grade = std::to_string(card_.grade);
  // This asks about the user himself even when the card is another player's, so a grade that he
  // has not acquired shows the question picture there too.
  const bool isKnown = Me().IsAcquiredCard(cardNo, card_.grade);
  ShowPicture(picture_,
              isKnown ? GetField("card_image_" + grade) : "Graphics/Lobby/Card/PureImage/question_image.jpg");
  ShowPicture(frame_, "Graphics/Lobby/Card/card_big_frame_0" + grade + ".png");
  for (size_t i = 0; i < stars_.size(); ++i) {
    stars_[i]->SetVisible(card_.grade < kMaxCardGrade && static_cast<int>(i) < card_.grade);
  }
  FillSubEffectContents();

  // Strength and copies come from the owner of the card shown, who may be the other player. If he
  // does not have the card, both show 0.
  const CardData* card = GetOwner().FindCardData(card_.cardId);
  const int strength = card ? GetStrength(GetOwner(), *card, Util::ToCardLevel(card_.exp), card_.grade) : 0;
  strength_->SetCaption(Util::FormatText("%d%%", {strength}));
  cost_->SetCaption(Util::Int2Str(Util::GetCardCostByGrade(cardNo, card_.grade)));
  copies_->SetCaption(Util::Int2Str(card ? card->GetCardCount(card_.grade) : 0));
  ShowGradeButtons(card);
}

void CardInfoPageUi::ShowGradeButtons(const CardData* owned) {
  const bool isOffered = IsOwnView() && !card_.preview;
  // -1 stands for no grade in use; it matches no button, as the loop starts at 1. The deck is
  // consulted only in the kOwnCard view and for a card that is in one.
  const CardGrade worn = owned && card_.viewType == CardInfoViewType::kOwnCard && owned->IsInDeck()
                             ? Me().GetCardGradeFromDeck(owned->GetDeckType())
                             : -1;
  for (CardGrade grade = 1; grade < kMaxCardGrade; ++grade) {
    const GradeBtn& button = gradeButtons_[grade - 1];
    SetUsable(button.button, isOffered);
    button.disabledImage->SetVisible(false);
    // The image marks grades of which the user has copies. The button itself works without them,
    // so he can also look at grades that he lacks.
    button.image->SetVisible(isOffered && owned && owned->GetCardCount(grade) > 0);
    button.background->SetVisible(isOffered && grade == card_.grade);
    button.equipMark->SetVisible(isOffered && grade == worn);
  }
}

// The day's spirits can do what their next grade brings.
void CardInfoPageUi::FillSubEffectContents() {
  const bool isToday = LobbyContext::IsTodayCard(card_.cardId);
  for (CardGrade grade = 1; grade < kMaxCardGrade; ++grade) {
    const SubEffectGroup& group = subEffects_[grade - 1];
    // For one of the day's cards at grade 3, effects 1 to 3 are open, 4 carries the day's mark and
    // 5 is locked. At grade 5 the gift would be 6, which the loop does not reach.
    const bool isOpen = grade <= card_.grade, isGift = isToday && grade == card_.grade + 1;
    group.background->SetVisible(isOpen || isGift);
    group.mark->SetVisible(isOpen);
    group.todayMark->SetVisible(isGift);
    group.lock->SetVisible(!isOpen && !isGift);
    group.label->SetVisible(isOpen || isGift);
    group.label->SetCaption(
        ClientDb::GetCaption(GetField("sub_effect_grade_" + std::to_string(grade) + "_caption")));
  }
}

void CardInfoPageUi::SetBG() {
  const bool isPlain = card_.preview || !IsOwnView();
  ShowLocalPicture(detailGround_, std::string("Graphics/Lobby/UI/Image/spirit_information/kor/") +
                                      (isPlain ? "detail_info_fr_bg_1.png" : "detail_info_bg_1.png"));
  // A preview has no exit button; a press on the background closes it instead.
  exit_->SetVisible(!card_.preview);
}

// -- Buttons

// Only while neither view is on its way.
void CardInfoPageUi::SetInfoState(bool detail) {
  // The detail view can be asked for only while the picture is at rest, and the other way round. A
  // press during a transition is dropped, so the buttons stay in step with the view.
  if (GetTimeline()->GetRunningSequence() != (detail ? kImageIdle : kDetailIdle)) return;
  showImage_->SetVisible(detail);
  showDetail_->SetVisible(!detail);
  GetTimeline()->RunSequence(detail ? kShowDetail : kShowImage);
}

void CardInfoPageUi::ToggleInfoState() {
  // In the middle of a transition this passes false, which SetInfoState then drops because the
  // detail view is not at rest either.
  SetInfoState(GetTimeline()->GetRunningSequence() == kImageIdle);
}

void CardInfoPageUi::SelectGrade(CardGrade grade) {
  // Only the part that depends on the grade is redrawn. The choice stays in card_, so a later
  // refresh after a crystal keeps it.
  card_.grade = grade;
  SetCardGrade();
}

void CardInfoPageUi::CardInfoReinforcementBtnSelector() {
  if (const CardData* card = FindOwnCard()) {
    // The grade sent is worked out from the owned card, not taken from the grade selected on this
    // page.
    PostUiCommand(UiCommandType::kShowCardReinforcement, card->cardNo, Util::GetHighestGrade(card, 1),
                  card->exp);
  }
}

void CardInfoPageUi::MagicStoneInfoBtnSelector() {
  constexpr auto kView = PopupMagicStoneInfoMode::kView;
  const CardData* card = GetOwner().FindCardData(card_.cardId);
  // Without the card in the owner's data there is no stone to name, so nothing opens.
  if (!card) return;
  if (IsOwnView()) {
    PostUiCommand(UiCommandType::kShowOwnMagicStoneInfo, kView, card->cardNo, card->magicStoneNo);
  } else {
    PostUiCommand(UiCommandType::kShowOtherPlayerMagicStoneInfo, kView, card_.userId, card->cardNo,
                  card->magicStoneNo);
  }
}

void CardInfoPageUi::BgButtonSelector() {
  // Outside a preview the background does nothing, since the exit button is there.
  if (card_.preview) ExitBtnSelector();
}

// Those who asked from a page of their own are told when that page is there again.
void CardInfoPageUi::ExitBtnSelector() {
  if (isBlocked_) return;
  // Copied first, because a command posted below could open another card and overwrite card_.
  const UiCommandType command = card_.replyCommand;
  const bool isAfterwards = command == UiCommandType::kBattleResultCardPresented ||
                            command == UiCommandType::kFriendCandidateCardInfoClosed ||
                            command == UiCommandType::kShowPlatformFriendRanking;
  // Ordinary return commands go out before the page steps back and the three listed above
  // afterwards. kCloseOnly is not posted at all.
  if (command != UiCommandType::kCloseOnly && !isAfterwards) PostUiCommand(command);
  UiManager::Get()->BackToBeforeUi();
  if (isAfterwards) PostUiCommand(command);
}
