#include "server/rules/new_day.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

#include "game/data/user_data_schema.h"
#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/quests.h"
#include "server/rules/week_report.h"

namespace loopback {
namespace {

constexpr char kLastDay[] = "last_day";
constexpr char kLastAttendance[] = "last_attendance";
constexpr char kLastWeekend[] = "last_weekend";  // the week in which the weekend's packages came back
constexpr int kAttendanceDays = 25;
constexpr int kLongAbsence = 14 * Clock::kDay;
constexpr int kSaturday = 5;

void SendWelcome(Call& call) {
  const std::string title = call.Say("Welcome aboard!", "환영해요!", "ようこそ！", "欢迎加入！");
  SendMail(
      call.game, call.Me(), title,
      call.Say(
          "The sky is wide, and you have three good spirits with you. Come back tomorrow: there is a "
          "gift for every day.",
          "하늘은 넓고, 곁에는 든든한 정령 셋이 있어요. 내일도 들러 주세요. 매일 선물이 기다려요.",
          "空は広く、そばには頼もしい精霊が3体います。明日も来てください。毎日プレゼントが待っています。",
          "天空辽阔，身边有三只可靠的精灵。明天也来吧，每天都有礼物等着你。"));
  SendGift(call.game, call.Me(), {AssetType::kSpiritStone, 0, 0, 30}, title,
           call.Say("For your first summons", "첫 소환을 위한 선물", "はじめての召喚のために",
                    "用它进行第一次召唤吧"));
}

// Who comes back after two weeks gets a better board. A full one leads to the third, which begins again and
// again.
void CountAttendance(Call& call, int absence) {
  static constexpr const char* kBoards[] = {"", "normal", "comeback", "normal2"};
  PlayerRow attendance = call.Me().One("tbl_attending");
  int board = std::clamp(attendance.Int("comeback"), 1, 3);
  int day = attendance.Int("reward_day") + 1;
  if (absence >= kLongAbsence) {
    board = 2;
    day = 1;
  } else if (day > kAttendanceDays) {
    board = 3;
    day = 1;
  }
  attendance.Set("reward_day", day);
  attendance.Set("comeback", board);
  for (const ContentRow& row : call.game.content.Get("attending_reward").Rows()) {
    if (row.Text("type") != kBoards[board] || row.Int("day") != day) continue;
    SendGift(call.game, call.Me(), ReadAsset(row),
             call.Say("Daily gift", "출석 선물", "ログインボーナス", "签到礼物"),
             board == 2 ? call.Say("Doubled: good to have you back", "두 배 선물! 돌아와서 반가워요",
                                   "2倍です！おかえりなさい", "翻倍礼物，欢迎回来")
                        : call.Say("Thank you for coming today", "오늘도 와 줘서 고마워요",
                                   "今日も来てくれてありがとう", "谢谢你今天也来了"));
  }
}

void NewRuneMissions(Game& game, Player& player) {
  for (PlayerRow mission : player.Rows("tbl_rune_mission")) mission.Remove();
  std::vector<const ContentRow*> known;
  for (const ContentRow& row : game.content.Get("rune_mission").Rows()) known.push_back(&row);
  for (int i = 0; i < 2 && !known.empty(); ++i) {
    auto drawn = known.begin() + game.random.Below(static_cast<int>(known.size()));
    player.AddRow(
        "tbl_rune_mission",
        {{"daily_id", game.clock.DailyId()}, {"type", (*drawn)->Int("type")}, {"arg", (*drawn)->Int("arg")}});
    known.erase(drawn);
  }
}

// Each can be bought once, some of them each weekend.
void OfferPackages(Game& game, Player& player) {
  const int week = game.clock.WeeklyId();
  const bool isNewWeekend = game.clock.Weekday() >= kSaturday && player.Note(kLastWeekend) != week;
  if (isNewWeekend) player.SetNote(kLastWeekend, week);
  for (const ContentRow& row : game.content.Get("package_shop_item").Rows()) {
    PlayerRow offer = player.FindWhere("tbl_package_shop_item", "idx", row.No());
    if (!offer) {
      player.AddRow("tbl_package_shop_item",
                    {{"idx", row.No()}, {"package_shop_no", row.Int("package_shop_no", 1)}});
    } else if (isNewWeekend && row.Flag("each_weekend")) {
      offer.Set("sold_out", 0);
    }
  }
}

// The clock was ahead and is right again. What has happened meanwhile counts as happening now, and what still
// ran has as long to run as it had then: otherwise all of it would wait until the clock is there once more.
void MendTimes(const Game& game, Player& player) {
  const int now = game.clock.Now(), lastSeen = player.Note(kLastSeen);
  // A synthesis that began after the last one was finished at once isn't finished by that.
  for (const std::string place : {"1", "2", "3"}) {
    PlayerRow instant = player.One("tbl_card_composition_instant");
    const int finished = instant.Int("grade_time_" + place);
    if (finished < player.One("tbl_card_composition").Int("start_time_" + place))
      instant.Set("grade_time_" + place, std::min(finished, now - 1));
  }
  for (const UserDataTableSchema& table : user_data_schema::kTables) {
    for (const UserDataField& field : table.Fields()) {
      if (field.time == UserDataTime::kNone) continue;
      for (PlayerRow row : player.Rows(table.name)) {
        const int time = row.Int(field.name);
        int latest = field.time == UserDataTime::kWeek ? game.clock.WeeklyId() : now;
        if (field.time == UserDataTime::kEnd) latest += std::max(0, time - lastSeen);
        row.Set(field.name, std::min(time, latest));
      }
    }
  }
  for (const auto& [name, value] : player.NotesThatBegin("")) {
    if (value > now) player.SetNote(name, now);  // no other number there is that large
  }
}

}  // namespace

void BeginDay(Call& call) {
  Game& game = call.game;
  Player& me = call.Me();
  const int lastSeen = me.Note(kLastSeen);
  if (lastSeen > game.clock.Now()) MendTimes(game, me);
  me.SetNote(kLastSeen, game.clock.Now());
  if (lastSeen == 0) SendWelcome(call);

  // The attendance board's day begins with the black market's, an hour before all others.
  const int today = game.clock.BlackMarketDailyId();
  if (const int before = me.Note(kLastAttendance); before < today) {
    me.SetNote(kLastAttendance, today);
    CountAttendance(call, before == 0 ? 0 : today - before);
  }
  BeginWeek(game, me);
  // What was done before the turn of the day, or in a flight over it, still counts for the old day's quests.
  if (!me.Note(kOpenPlay) && !call.Has("quest_progress_update")) BeginQuestDay(game, me);
  if (me.Note(kLastDay) == game.clock.DailyId()) return;
  me.SetNote(kLastDay, game.clock.DailyId());
  NewRuneMissions(game, me);
  OfferPackages(game, me);
  PlayerRow spins = me.One("tbl_round_gacha_status");
  spins.Set("daily_id", game.clock.DailyId());
  spins.Set("gacha_count", 0);
  FillRoulette(game, me);
}

void FillRoulette(Game& game, Player& player) {
  Asset prizes[] = {
      {AssetType::kCard, game.random.OneOf(DrawableCards(game.content)), game.random.Between(3, 4), 1},
      {AssetType::kGold, 0, 0, 1000 * game.random.Between(2, 10)},
      {AssetType::kPremiumTicket, 0, 0, 1},
      {AssetType::kScroll, 0, 0, 1},
      {AssetType::kStar, 0, 0, game.random.Between(1, 5)},
      {AssetType::kCard, game.random.OneOf(DrawableCards(game.content)), 5, 1},
  };
  for (int slot = 1; slot <= static_cast<int>(std::size(prizes)); ++slot) {
    const Asset& prize = prizes[slot - 1];
    PlayerRow row = player.FindWhere("tbl_round_gacha", "slot_no", slot);
    if (!row) row = player.AddRow("tbl_round_gacha", {{"slot_no", slot}});
    row.Set("type", static_cast<int>(prize.type));
    row.Set("idx", prize.no);
    row.Set("grade", prize.grade);
    row.Set("quantity", prize.quantity);
    row.Set("disabled", 0);
  }
}

void ReplyTodayCards(Call& call) {
  static constexpr const char* kElements[] = {"fire", "water", "light"};
  Game& game = call.game;
  int day = game.clock.DailyId() / Clock::kDay;

  std::vector<int> cards = DrawableCards(game.content, 1 << day % 3);
  int count = std::min<int>(game.options.todayCards, static_cast<int>(cards.size()));
  // The whole day and every player see the same cards.
  Random dice(static_cast<unsigned>(day));
  for (int i = 0; i < count; ++i)
    std::swap(cards[i], cards[dice.Between(i, static_cast<int>(cards.size()) - 1)]);
  cards.resize(count);

  auto& allocator = call.Allocator();
  rapidjson::Value list(rapidjson::kArrayType);
  for (int card : cards) list.PushBack(card, allocator);
  rapidjson::Value today(rapidjson::kObjectType);
  today.AddMember("daily_id", game.clock.Now(), allocator);
  today.AddMember("type", rapidjson::StringRef(kElements[day % 3]), allocator);
  today.AddMember("card_list", list, allocator);
  rapidjson::Value tomorrow(rapidjson::kObjectType);
  tomorrow.AddMember("type", rapidjson::StringRef(kElements[(day + 1) % 3]), allocator);
  call.Reply("today_card", std::move(today));
  call.Reply("tomorrow_card", std::move(tomorrow));
}

}  // namespace loopback
