// The mailbox and the character's advice.

#include <string>

#include "server/catalogue.h"
#include "server/rules/black_market.h"
#include "server/rules/goods.h"

namespace loopback {
namespace {

// Handles mails, gifts and the advice of the character. A gift is a row that describes an asset;
// TakeGift settles what it really is, removes the row and gives the asset, both for a single gift
// and for all at once. GetAdvice either lays out one advice gift, which ReceiveAdviceGift hands
// over later, or leads to the black market.
constexpr int kChanceOfGift = 60;

void MailGiftList(Call&) {}  // mails and gifts travel by themselves

void ReadMail(Call& call) {
  PlayerRow mail = call.Me().Find("tbl_mail", call.Int("mail_no"));
  if (!mail) return call.Refuse(Refusal::kNotOwned);
  mail.Set("confirmed", 1);
}

void DeleteMail(Call& call) {
  PlayerRow mail = call.Me().Find("tbl_mail", call.Int("mail_no"));
  if (!mail) return call.Refuse(Refusal::kNotOwned);
  mail.Remove();
}

// A selection gift wants to know what the player chose; false leaves it in the mailbox.
bool TakeGift(Call& call, PlayerRow gift, int choice) {
  Game& game = call.game;
  // Two of the types only stand for a choice among others; the branches below replace them with a
  // concrete asset.
  Asset asset = {static_cast<AssetType>(gift.Int("asset_type")), gift.Int("asset_idx"),
                 gift.Int("asset_grade"), gift.Int("asset_quantity")};
  if (asset.type == AssetType::kSelectiveItem) {
    const ContentRow& item = game.content.Get("selective_item").Find(asset.no);
    const ContentRow& chosen = game.content.Get("selective_asset").Find(choice);
    // The chosen row must belong to the group of this very item, or any row of the table could be
    // picked. A negative number means that no choice was made.
    if (choice < 0 || chosen.No() == 0 || chosen.Text("group_name") != item.Text("asset_group_list"))
      return false;
    // The type comes from the item, while number, grade and quantity come from the chosen row.
    asset = {ToAssetType(item.Text("asset_type")), chosen.Int("asset_no"), chosen.Int("asset_grade"),
             chosen.Int("asset_quantity", 1)};
  } else if (asset.type == AssetType::kRandomGift) {
    std::string group = game.content.Get("random_gift").Find(asset.no).Text("asset_group_list");
    std::vector<const ContentRow*> choices;
    for (const ContentRow& row : game.content.Get("grouped_asset").Rows()) {
      if (row.Text("group_name") == group) choices.push_back(&row);
    }
    // A group without entries gives 500 gold instead, so OneOf doesn't get an empty list.
    asset = choices.empty() ? Asset{AssetType::kGold, 0, 0, 500} : ReadAsset(*game.random.OneOf(choices));
  }
  // Nothing can return false after this point, so a gift is removed only when its asset is given.
  gift.Remove();
  Give(game, call.Me(), asset, "recv_gift");
  return true;
}

void ReceiveGift(Call& call) {
  PlayerRow gift = call.Me().Find("tbl_gift", call.Int("gift_no"));
  if (!gift) return call.Refuse(Refusal::kNotOwned);
  if (!TakeGift(call, gift, call.Int("select", -1))) call.Refuse(Refusal::kNotAvailable);
}

void ReceiveAllGifts(Call& call) {
  // With -1 the selection gifts stay in the mailbox. The result is ignored so that the remaining
  // gifts are still taken.
  for (const PlayerRow& gift : call.Me().Rows("tbl_gift")) TakeGift(call, gift, -1);
}

// Touching the character on the home page brings a small gift or opens the black market.
void GetAdvice(Call& call) {
  Game& game = call.game;
  // In 60 of 100 cases the code goes on to the gift; the other 40 open the black market.
  if (!game.random.Percent(kChanceOfGift)) return Advise(game, call.Me(), AnyBlackMarket(game));
  const auto& gifts = game.content.Get("advice_gift").Rows();
  // At most one advice gift exists, under key 1, where ReceiveAdviceGift looks for it. One that
  // wasn't collected is replaced.
  call.Me().Clear("tbl_advice_gift");
  call.Me().SetRow("tbl_advice_gift", 1,
                   {{"advice_gift_no", gifts.empty() ? 1 : game.random.OneOf(gifts).No()}});
  PlayerRow advice = call.Me().One("tbl_advice");
  advice.Set("advised_time", game.clock.Now());
  advice.Set("end_time", 0);
  advice.Set("advice_type", static_cast<int>(AdviceRewardType::kGift));
}

void ReceiveAdviceGift(Call& call) {
  PlayerRow gift = call.Me().Find("tbl_advice_gift", 1);
  // The row stays after the gift is collected, so this mark is what stops a second one until
  // GetAdvice writes a new row.
  if (!gift || gift.Int("received")) return call.Refuse(Refusal::kNotAvailable);
  gift.Set("received", 1);
  Asset asset = ReadAsset(call.game.content.Get("advice_gift").Find(gift.Int("advice_gift_no")));
  // A gift without a type in the table counts as gold.
  if (asset.type == AssetType::kNone) asset.type = AssetType::kGold;
  Give(call.game, call.Me(), asset, "recv_gift");
}

constexpr Route kRoutes[] = {
    {"/api/mail_gift_list.php", MailGiftList},
    {"/api/read_mail.php", ReadMail},
    {"/api/delete_mail.php", DeleteMail},
    {"/api/recv_gift.php", ReceiveGift},
    {"/api/recv_all_gift.php", ReceiveAllGifts},
    {"/api/get_advice.php", GetAdvice},
    {"/api/recv_advice_gift.php", ReceiveAdviceGift},
};

}  // namespace

std::span<const Route> MailRoutes() {
  return kRoutes;
}

}  // namespace loopback
