/*
 * Runs the mailbox page, whose two tabs share one list and are filled from the player's data.
 * Opening chooses a tab in type_ and makes the page active; Show then applies that tab, and later
 * commands refill the list or refresh the counts. A tap on a row shows a mail, requests a gift or
 * opens a page for choosing. Gifts that arrive are passed to presentation_, which has to be told
 * what to expect before the request goes out.
 */
#include "game/screens/social/letter_page_ui.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr float kButtonRow = 88;  // below the gifts

void ShowTab(const Ref<ZoomControlButtonUi>& tab, const std::string& name, bool isInFront) {
  // The tab behind takes the picture with "_disable" in its name: "tab_gift_btn" becomes
  // "tab_gift_btn_disable.png". The full path is built first, since the language conversion works
  // on it.
  const std::string picture = "Graphics/Lobby/UI/Image/Letter/kor/" + name + (isInFront ? "" : "_disable");
  Util::ChangeControlButtonSprite(tab.get(), Util::ConvertResourcePathByLanguageOpt(picture + ".png"));
}

void ShowCount(const Ref<engine::Node>& mark, const Ref<engine::BitmapLabel>& label, int count) {
  mark->SetVisible(count > 0);
  label->SetCaption(Util::Int2Str(count));
  label->SetScale(count < 100 ? 1 : 0.7f);  // the mark has room for two large digits
}

}  // namespace

void LetterPageUi::Bind(LayoutBinder& layout) {
  using Self = LetterPageUi;
  layout.Bind("letter_list_view_conn", view_);
  layout.Bind("tab_mail_btn_conn", mailTab_);
  layout.Bind("tab_gift_btn_conn", giftTab_);
  layout.Bind("mail_new_display_conn", mailMark_);
  layout.Bind("gift_new_display_conn", giftMark_);
  layout.Bind("mail_new_count_conn", mailCount_);
  layout.Bind("gift_new_count_conn", giftCount_);
  layout.Bind("recv_all_gift_btn_conn", receiveAll_);
  layout.Bind("gift_info_label_conn", giftHint_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("TabMailBtnSelector", this, &Self::TabMailBtnSelector);
  layout.Handle("TabGiftBtnSelector", this, &Self::TabGiftBtnSelector);
  layout.Handle("RecvAllGiftBtnSelector", this, &Self::RecvAllGiftBtnSelector);

  layout.Hear(UiCommandType::kOpenMailbox, this, &Self::OnOpened);
  // Both fill commands can share one handler because FillList goes by type_. A command for the tab
  // behind just redraws the one in front.
  layout.Hear(UiCommandType::kFillMailList, this, &Self::FillList);
  layout.Hear(UiCommandType::kFillGiftList, this, &Self::FillList);
  layout.Hear(UiCommandType::kRefreshMailboxCounts, this, &Self::RefreshMailAndGiftCount);
  layout.Hear(UiCommandType::kGiftsCollected, this, &Self::OnGiftsCollected);
  layout.Hear(UiCommandType::kGiftCardPresented, this, &Self::OnCardPresented);
  // This one goes straight to presentation_, so it isn't filtered by IsActive as the two commands
  // before it are.
  layout.Hear(UiCommandType::kAllGiftsCollected, &presentation_, &GiftPresentation::OnAllGiftsCollected);
  layout.Hear(UiCommandType::kOpenPlatformFriendRankingFromMailbox, this, &Self::OpenFriendRanking);
}

void LetterPageUi::OnNodesLoaded() {
  giftHint_->SetCaption(ClientDb::GetCaption("letter_page_gift_info"));
  list_ = GetListIn<LetterPageListUi>(view_.get());
  list_->SetCallbacks([this](int mailNo, bool unread) { ReadMailBtnSelector(mailNo, unread); },
                      [this](int giftNo) { RecvGiftBtnSelector(giftNo); });
  list_->SetScrollBar(ScrollBarUi::AddToPage(this, view_.get()).get(), view_.get());
  // The layout places the view as the gift tab needs it. Position and size are kept before
  // SetCurShowType changes them, so that each switch starts from these values and the shifts don't
  // add up.
  giftViewBottom_ = view_->GetPositionY();
  giftViewSize_ = view_->GetViewSize();
  Hide();
}

// -- Coming and going

void LetterPageUi::OnOpened() {
  // The mails come first only if there are some and no gifts wait. An empty mailbox therefore
  // opens on the gift tab.
  const bool hasOnlyMail = Me().GetGiftDataList().empty() && !Me().GetMailDataList().empty();
  type_ = hasOnlyMail ? LetterType::kMail : LetterType::kGift;
  UiManager::Get()->SetActiveUi(GetUiId());
}

void LetterPageUi::Show() {
  BaseUi::Show();
  // This has to follow BaseUi::Show, because FillList, which it calls, does nothing while the page
  // is invisible.
  SetCurShowType(type_);
  presentation_.Resume();
}

void LetterPageUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // The rows go only after the hide animation, so that the list doesn't turn empty while it can
  // still be seen. Show builds them again.
  list_->ClearList();
}

bool LetterPageUi::IsActive() const {
  return UiManager::Get()->GetActiveUiId() == GetUiId();
}

void LetterPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void LetterPageUi::OpenFriendRanking() {
  PostUiCommand(UiCommandType::kOpenPlatformFriendRanking, UiCommandType::kShowPlatformFriendRanking);
}

// -- What lies in it

void LetterPageUi::SetCurShowType(LetterType type) {
  // Set before FillList is called below, which chooses between mails and gifts by it.
  type_ = type;
  const bool isGift = type == LetterType::kGift;
  ShowTab(mailTab_, "tab_mail_btn", !isGift);
  ShowTab(giftTab_, "tab_gift_btn", isGift);
  SetUsable(receiveAll_, isGift);
  giftHint_->SetVisible(isGift);
  // The mail tab has no button row, so its view reaches further down. At a UI scale of 1 the
  // bottom drops by 88 and the height grows by 88, which leaves the top edge where it was; at a
  // scale of 2 both change by 176.
  const float more = isGift ? 0 : kButtonRow * engine::GetUiScale();
  view_->SetPositionY(giftViewBottom_ - more);
  view_->SetViewSize({giftViewSize_.width, giftViewSize_.height + more});
  FillList();
  RefreshMailAndGiftCount();
}

// The open tab stays as it is, and where it was scrolled to.
void LetterPageUi::SwitchTo(LetterType type) {
  if (type != type_) SetCurShowType(type);
}

void LetterPageUi::FillList() {
  if (!IsVisible()) return;  // it fills when it is shown
  if (type_ == LetterType::kGift) {
    list_->ShowGifts();
  } else {
    list_->ShowMails();
  }
}

void LetterPageUi::RefreshMailAndGiftCount() {
  const auto& mails = Me().GetMailDataList();
  // Only unread mails count towards the mark, while each gift counts until it leaves the data.
  const auto unread =
      std::count_if(mails.begin(), mails.end(), [](const auto& mail) { return mail.second.unread; });
  const size_t gifts = Me().GetGiftDataList().size();
  ShowCount(mailMark_, mailCount_, static_cast<int>(unread));
  ShowCount(giftMark_, giftCount_, static_cast<int>(gifts));
  // Grey is only a hint and doesn't block the tap; RecvAllGiftBtnSelector checks for itself
  // whether there are gifts.
  receiveAll_->SetColor(gifts > 0 ? engine::Color{255, 255, 255} : engine::Color{100, 100, 100});
}

// -- Mails and gifts

void LetterPageUi::ReadMailBtnSelector(int mailNo, bool unread) {
  // A mail that was already read needs no request. In both cases the mail is then shown from the
  // local data.
  if (unread) ServerCommunicator::Get()->RequestReadMail(mailNo);
  PostUiCommand(UiCommandType::kShowMail, mailNo);
}

void LetterPageUi::RecvGiftBtnSelector(int giftNo) {
  const auto& gifts = Me().GetGiftDataList();
  const auto found = gifts.find(giftNo);
  // A row can outlast its gift, and a number that isn't found ends here, before the iterator is
  // used.
  if (found == gifts.end()) return;
  const GiftData& gift = found->second;
  // Leaves before Expect, so that presentation_ doesn't wait for a gift that this page hasn't
  // requested.
  if (gift.assetType == AssetType::kSelectiveItem) return OpenSelection(gift);
  presentation_.Expect(gift.assetType);
  ServerCommunicator::Get()->RequestRecvGift(giftNo);
}

void LetterPageUi::OpenSelection(const GiftData& gift) {
  const std::string kind = ClientDb::GetDBAttribute("selective_item", gift.assetIdx, "asset_type").ToString();
  if (kind == "card") {
    // The gift number is handed over before the page changes, so that the page for choosing can
    // find it when it opens. A kind other than these two opens nothing.
    KeepUiCommand(UiCommandType::kSetRewardSelectionCardGift, gift.no);
    UiManager::Get()->SetActiveUi(UiId::kRewardSelectionCardUi);
  } else if (kind == "magic_stone") {
    KeepUiCommand(UiCommandType::kSetRewardSelectionMagicStoneGift, gift.no);
    UiManager::Get()->SetActiveUi(UiId::kRewardSelectionMagicStoneUi);
  }
}

void LetterPageUi::RecvAllGiftBtnSelector() {
  if (Me().GetGiftDataList().empty()) return;
  presentation_.ExpectAll();
  ServerCommunicator::Get()->RequestRecvAllGift();
}

// A gift with a choice is opened, and its content shown, by the page for choosing.
void LetterPageUi::OnGiftsCollected() {
  if (IsActive()) presentation_.OnGiftsCollected();
}

void LetterPageUi::OnCardPresented() {
  // Without the check, a card shown on another page would move this page's own sequence on.
  if (IsActive()) presentation_.ShowNext();
}
