#include "server/refusal.h"

namespace loopback {
namespace {

struct Row {
  Refusal refusal;
  const char* english;
  const char* korean;
};

constexpr Row kTexts[] = {
    {Refusal::kSessionInvalid, "Please log in again.", "다시 로그인해 주세요."},
    {Refusal::kNoOpenPlay, "Your last battle has been counted already.", "지난 전투는 이미 정산되었습니다."},
    {Refusal::kNicknameRefused, "This name can't be used.", "사용할 수 없는 이름입니다."},
    {Refusal::kFriendRequestGone, "This request is no longer there.", "이미 사라진 친구 요청입니다."},
    {Refusal::kWrongPassword, "The password is wrong.", "비밀번호가 맞지 않습니다."},
    {Refusal::kNotEnoughGold, "You don't have enough gold.", "골드가 부족합니다."},
    {Refusal::kNotEnoughSpiritStones, "You don't have enough spirit stones.", "정령석이 부족합니다."},
    {Refusal::kNotEnoughPoints, "You don't have enough summon points.", "소환 포인트가 부족합니다."},
    {Refusal::kNotEnoughMedals, "You don't have enough medals.", "메달이 부족합니다."},
    {Refusal::kNotEnoughTickets, "You don't have enough tickets.", "티켓이 부족합니다."},
    {Refusal::kNotEnoughPieces, "You don't have enough magic stone pieces.", "마법석 조각이 부족합니다."},
    {Refusal::kNotEnoughRunes, "You don't have enough runes.", "룬이 부족합니다."},
    {Refusal::kNotEnoughWings, "You are out of wings.", "날개가 부족합니다."},
    {Refusal::kNotEnoughCopies, "You need more copies of this card.", "같은 카드가 더 필요합니다."},
    {Refusal::kNotOwned, "You don't have this.", "가지고 있지 않습니다."},
    {Refusal::kNotAvailable, "This is not on offer now.", "지금은 이용할 수 없습니다."},
    {Refusal::kNotYet, "It is too early for this.", "아직 이용할 수 없습니다."},
    {Refusal::kInventoryFull, "Your magic stone bag is full.", "마법석 가방이 가득 찼습니다."},
    {Refusal::kCouponUnknown, "This coupon can't be used.", "사용할 수 없는 쿠폰입니다."},
    {Refusal::kMistake, "This didn't work. Nothing was taken.",
     "처리하지 못했습니다. 아무것도 쓰지 않았습니다."},
    {Refusal::kDiscountOver, "This discount has ended. Nothing was taken.",
     "할인이 끝났습니다. 아무것도 쓰지 않았습니다."},
};

}  // namespace

std::string GetText(Refusal refusal, const std::string& language) {
  for (const Row& row : kTexts) {
    if (row.refusal == refusal) return language == "KO" ? row.korean : row.english;
  }
  return "";
}

}  // namespace loopback
