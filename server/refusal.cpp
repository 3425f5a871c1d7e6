/*
 * Holds the sentence a player reads for each listed refusal, in every language of the engine.
 * GetText searches the table row by row and picks the column by the language's number, so the
 * texts in a row must stand in the engine's language order. A static_assert stops the build when a
 * row is too short.
 */
#include "server/refusal.h"

#include <algorithm>

#include "engine/storage/languages.h"

namespace loopback {
namespace {

// The array is as long as the engine's language list, so a new language adds a column to every
// row.
struct Row {
  Refusal refusal;
  const char* texts[engine::kLanguages.size()];
};

// The order of the rows doesn't matter, as they are found by their refusal. A new refusal needs a
// row here to have a text; the assertion below looks only at rows that exist.
constexpr Row kTexts[] = {
    {Refusal::kSessionInvalid,
     {"Please log in again.", "다시 로그인해 주세요.", "もう一度ログインしてください。", "请重新登录。"}},
    {Refusal::kNoOpenPlay,
     {"Your last battle has been counted already.", "지난 전투는 이미 정산됐어요.",
      "前回のバトルはもう集計されています。", "上一场战斗已经结算过了。"}},
    {Refusal::kNicknameRefused,
     {"Somebody has this nickname. Try another.", "이미 있는 닉네임이에요. 다른 걸 골라 주세요.",
      "このニックネームはもう使われています。", "这个昵称已有人使用，请换一个。"}},
    {Refusal::kFriendRequestGone,
     {"This request is no longer there.", "이미 사라진 친구 신청이에요.", "この申請はもうありません。",
      "这条申请已经不在了。"}},
    {Refusal::kWrongPassword,
     {"The password is wrong.", "비밀번호가 맞지 않아요.", "パスワードがちがいます。", "密码错误。"}},
    {Refusal::kNotEnoughGold,
     {"You don't have enough gold.", "골드가 부족해요.", "ゴールドが足りません。", "金币不足。"}},
    {Refusal::kNotEnoughSpiritStones,
     {"You don't have enough spirit stones.", "정령석이 부족해요.", "精霊石が足りません。", "精灵石不足。"}},
    {Refusal::kNotEnoughPoints,
     {"You don't have enough hearts.", "하트가 부족해요.", "ハートが足りません。", "爱心不足。"}},
    {Refusal::kNotEnoughMedals,
     {"You don't have enough medals.", "메달이 부족해요.", "メダルが足りません。", "勋章不足。"}},
    {Refusal::kNotEnoughTickets,
     {"You don't have enough tickets.", "소환권이 부족해요.", "チケットが足りません。", "召唤券不足。"}},
    {Refusal::kNotEnoughPieces,
     {"You don't have enough magic stone pieces.", "마법석 조각이 부족해요.", "魔石のかけらが足りません。",
      "魔石碎片不足。"}},
    {Refusal::kNotEnoughRunes,
     {"You don't have enough runes.", "룬이 부족해요.", "ルーンが足りません。", "符文不足。"}},
    {Refusal::kNotEnoughWings,
     {"You are out of wings.", "날개가 부족해요.", "翼がありません。", "翅膀用完了。"}},
    {Refusal::kNotEnoughCopies,
     {"You need more copies of this spirit.", "같은 정령이 더 필요해요.", "同じ精霊がもっと必要です。",
      "需要更多相同的精灵。"}},
    {Refusal::kNotOwned, {"You don't have this.", "가지고 있지 않아요.", "持っていません。", "你没有这个。"}},
    {Refusal::kNotAvailable,
     {"This isn't possible right now.", "지금은 이용할 수 없어요.", "今は利用できません。",
      "现在无法使用。"}},
    {Refusal::kNotYet,
     {"It is too early for this.", "아직 이용할 수 없어요.", "まだ早すぎます。", "时间还没到。"}},
    {Refusal::kInventoryFull,
     {"Your magic stone bag is full.", "마법석 보관함이 가득 찼어요.", "魔石のかばんがいっぱいです。",
      "魔石背包已满。"}},
    {Refusal::kCouponUnknown,
     {"This coupon can't be used.", "사용할 수 없는 쿠폰이에요.", "このクーポンは使えません。",
      "这个兑换码不能使用。"}},
    {Refusal::kMistake,
     {"This didn't work. Nothing was taken.", "처리하지 못했어요. 쓴 것은 없어요.",
      "処理できませんでした。何も消費されていません。", "操作未成功，没有扣除任何东西。"}},
    {Refusal::kDiscountOver,
     {"This discount has ended. Nothing was taken.", "할인이 끝났어요. 쓴 것은 없어요.",
      "割引は終わりました。何も消費されていません。", "折扣已结束，没有扣除任何东西。"}},
    {Refusal::kFriendListFull,
     {"One of you has a full friends list.", "둘 중 한 명의 친구 목록이 가득 찼어요.",
      "どちらかのフレンドリストがいっぱいです。", "你们其中一人的好友列表已满。"}},
};
// Texts fill a row from the front and the rest become null, so looking at the last one is enough:
// three texts for four languages leave the fourth null.
static_assert(std::ranges::all_of(kTexts, [](const Row& row) { return *std::rbegin(row.texts) != nullptr; }),
              "every text stands in all languages");

}  // namespace

std::string GetText(Refusal refusal, const std::string& language) {
  for (const Row& row : kTexts) {
    // Language numbers start at 1 and columns at 0.
    if (row.refusal == refusal) return row.texts[engine::FindLanguage(language).number - 1];
  }
  // Reached for refusals without a row, such as kNone and kPurchaseProcessed.
  return "";
}

}  // namespace loopback
