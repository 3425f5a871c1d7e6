#include "server/refusal.h"

#include "server/language.h"

namespace loopback {
namespace {

struct Row {
  Refusal refusal;
  const char* texts[4];
};

constexpr Row kTexts[] = {
    {Refusal::kSessionInvalid,
     {"Please log in again.", "다시 로그인해 주세요.", "もう一度ログインしてください。", "请重新登录。"}},
    {Refusal::kNoOpenPlay,
     {"Your last battle has been counted already.", "지난 전투는 이미 정산되었습니다.",
      "前回のバトルはもう集計されています。", "上一场战斗已经结算过了。"}},
    {Refusal::kNicknameRefused,
     {"This name can't be used.", "사용할 수 없는 이름입니다.", "この名前は使えません。",
      "这个名字不能使用。"}},
    {Refusal::kFriendRequestGone,
     {"This request is no longer there.", "이미 사라진 친구 요청입니다.", "この申請はもうありません。",
      "这条申请已经不在了。"}},
    {Refusal::kWrongPassword,
     {"The password is wrong.", "비밀번호가 맞지 않습니다.", "パスワードがちがいます。", "密码错误。"}},
    {Refusal::kNotEnoughGold,
     {"You don't have enough gold.", "골드가 부족합니다.", "ゴールドが足りません。", "金币不足。"}},
    {Refusal::kNotEnoughSpiritStones,
     {"You don't have enough spirit stones.", "정령석이 부족합니다.", "精霊石が足りません。",
      "精灵石不足。"}},
    {Refusal::kNotEnoughPoints,
     {"You don't have enough hearts.", "하트가 부족합니다.", "ハートが足りません。", "爱心不足。"}},
    {Refusal::kNotEnoughMedals,
     {"You don't have enough medals.", "메달이 부족합니다.", "メダルが足りません。", "勋章不足。"}},
    {Refusal::kNotEnoughTickets,
     {"You don't have enough tickets.", "티켓이 부족합니다.", "チケットが足りません。", "召唤券不足。"}},
    {Refusal::kNotEnoughPieces,
     {"You don't have enough magic stone pieces.", "마법석 조각이 부족합니다.", "魔石のかけらが足りません。",
      "魔石碎片不足。"}},
    {Refusal::kNotEnoughRunes,
     {"You don't have enough runes.", "룬이 부족합니다.", "ルーンが足りません。", "符文不足。"}},
    {Refusal::kNotEnoughWings,
     {"You are out of wings.", "날개가 부족합니다.", "翼がありません。", "翅膀用完了。"}},
    {Refusal::kNotEnoughCopies,
     {"You need more copies of this card.", "같은 카드가 더 필요합니다.", "同じカードがもっと必要です。",
      "需要更多相同的卡牌。"}},
    {Refusal::kNotOwned,
     {"You don't have this.", "가지고 있지 않습니다.", "持っていません。", "你没有这个。"}},
    {Refusal::kNotAvailable,
     {"This is not on offer now.", "지금은 이용할 수 없습니다.", "今は利用できません。", "现在无法使用。"}},
    {Refusal::kNotYet,
     {"It is too early for this.", "아직 이용할 수 없습니다.", "まだ早すぎます。", "时间还没到。"}},
    {Refusal::kInventoryFull,
     {"Your magic stone bag is full.", "마법석 가방이 가득 찼습니다.", "魔石のかばんがいっぱいです。",
      "魔石背包已满。"}},
    {Refusal::kCouponUnknown,
     {"This coupon can't be used.", "사용할 수 없는 쿠폰입니다.", "このクーポンは使えません。",
      "这个兑换码不能使用。"}},
    {Refusal::kMistake,
     {"This didn't work. Nothing was taken.", "처리하지 못했습니다. 아무것도 쓰지 않았습니다.",
      "うまくいきませんでした。何も使っていません。", "操作未成功，没有扣除任何东西。"}},
    {Refusal::kDiscountOver,
     {"This discount has ended. Nothing was taken.", "할인이 끝났습니다. 아무것도 쓰지 않았습니다.",
      "割引は終わりました。何も使っていません。", "折扣已结束，没有扣除任何东西。"}},
};

}  // namespace

std::string GetText(Refusal refusal, const std::string& language) {
  for (const Row& row : kTexts) {
    if (row.refusal == refusal) return row.texts[FindLanguage(language)];
  }
  return "";
}

}  // namespace loopback
