/*
 * Shows one boss as a row of a list and counts down the time he stays. SetBattleData derives the
 * state from his health and the time he appeared, fills the widgets and starts the timer. While
 * the battle is active, Update renews the minutes, and when the time is up it moves the row to the
 * escaping state by itself. Presses go out through the two callbacks, with the boss's number. The
 * widgets come from Bind, which therefore has to run before the setters.
 */
#include "game/screens/battle_prep/boss_battle_list_button_ui.h"

#include <algorithm>

#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/widget_parts.h"

namespace {

struct StateLook {
  const char* badge;
  const char* bossPicture;  // a field of the table "boss"
};

// kNoBattle stands for a boss who was beaten. kBattleOver, like a value not listed, gets the look
// of a failure.
StateLook GetLook(Util::BattleState state) {
  switch (state) {
    case Util::kBattleActive: return {"in_battle", "boss_normal_image_res"};
    case Util::kBattleEscaping: return {"aggregate", "boss_normal_image_res"};
    case Util::kNoBattle: return {"victory", "boss_victory_image_res"};
    case Util::kBattleOver: break;
  }
  return {"fail", "boss_fail_image_res"};
}

std::string GetBadge(Util::BattleState state) {
  return Util::ConvertResourcePathByLanguageOpt(
      std::string("Graphics/Lobby/UI/Image/BossBattle/kor/boss_battle_state_") + GetLook(state).badge +
      ".png");
}

}  // namespace

void BossBattleListButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("state_image_conn", stateImage_);
  layout.Bind("boss_image_conn", bossImage_);
  layout.Bind("boss_hp_bar_conn", hpBar_);
  layout.Bind("clear_mark_conn", clearMark_);
  layout.Bind("create_user_label_conn", finder_);
  layout.Bind("create_time_label_conn", remainTime_);
  layout.Bind("boss_hp_label_conn", hp_);
  layout.Bind("boss_level_label_conn", level_);
  layout.Bind("btn_place_1_conn", besideEnter_);
  layout.Bind("btn_place_2_conn", alone_);
  layout.Bind("record_btn_conn", recordButton_);
  layout.Bind("enter_btn_conn", enterButton_);
  layout.Handle("RecordBtnSelector", this, &BossBattleListButtonUi::RecordBtnSelector);
  layout.Handle("EnterBtnSelector", this, &BossBattleListButtonUi::EnterBtnSelector);
}

void BossBattleListButtonUi::SetBattleData(int bossNo, const std::string& finderId,
                                           const BossBattleData& data) {
  bossNo_ = bossNo;
  finderId_ = finderId;
  occurTime_ = data.occurTime;

  const auto read = [&data](const char* field) { return ClientDb::GetDBAttribute("boss", data.idx, field); };
  const Util::BattleState state = Util::CalcBattleState(data.hp, occurTime_);
  // Chosen only here, not in SetState. That is enough for the change made by Update, since an
  // active and an escaping boss share one picture.
  ShowPicture(bossImage_, read(GetLook(state).bossPicture).ToString());
  finder_->SetCaption(Util::FormatText(ClientDb::GetCaption("rift_create_user_nick_deco"),
                                       {LobbyContext::GetUserData(finderId_)->GetNickName()}));
  level_->SetCaption(Util::Int2Str(read("level").ToInt()));
  SetHp(data.hp, read("max_hp").ToInt());
  // Undoes an earlier HideRecordBtn when the row is filled again.
  SetUsable(recordButton_, true);
  SetState(state);
  // Has to follow SetState, because the timer starts only if state_ is active.
  StartSchedule();
}

// Only an active battle offers the enter button and the remaining time; otherwise the record
// button moves to the place for standing alone.
void BossBattleListButtonUi::SetState(Util::BattleState state) {
  state_ = state;
  const bool isActive = state == Util::kBattleActive;
  ShowPicture(stateImage_, GetBadge(state));
  clearMark_->SetVisible(state == Util::kNoBattle);
  recordButton_->SetPosition((isActive ? besideEnter_ : alone_)->GetPosition());
  SetUsable(enterButton_, isActive);
  remainTime_->SetVisible(isActive);
}

void BossBattleListButtonUi::SetHp(int hp, int maxHp) {
  // A maximum of 0 gives an empty bar instead of a division by zero. The percentage is cut, not
  // rounded: 2 of 3 shows 66%, and less than one hundredth shows 0%.
  const float part = maxHp > 0 ? std::clamp(static_cast<float>(hp) / maxHp, 0.0f, 1.0f) : 0;
  hpBar_->SetScaleX(part);
  hp_->SetCaption(Util::FormatText("%d%%", {static_cast<int>(part * 100)}));
}

void BossBattleListButtonUi::SetParentScrollView(engine::ScrollView* view) {
  recordButton_->SetScrollView(view);
  enterButton_->SetScrollView(view);
}

void BossBattleListButtonUi::SetTouchEnabled(bool enabled) {
  for (const auto& button : {recordButton_, enterButton_}) {
    // A hidden button stays without touch, so enabling the whole list does not bring back an enter
    // button that SetState took away.
    button->SetTouchEnabled(enabled && button->IsVisible());
  }
}

void BossBattleListButtonUi::HideRecordBtn() {
  SetUsable(recordButton_, false);
}

// -- The time that is left

int BossBattleListButtonUi::GetRemainTime() const {
  // In seconds, and negative once the time is over. Appeared at 1000, with a duration of 3600 and
  // now 1600, he has 3000 left, shown as 50 minutes.
  return SharedConfig::Get().boss_active_duration + occurTime_ - LobbyContext::GetCurTime();
}

void BossBattleListButtonUi::MakeRemainTimeString() {
  const int minutes = std::max(0, GetRemainTime()) / 60;
  remainTime_->SetCaption(Util::FormatText(ClientDb::GetCaption("boss_battle_gen_time"), {minutes}));
}

void BossBattleListButtonUi::StartSchedule() {
  // SetBattleData and the list can both start the timer, so a running one is removed first.
  StopSchedule();
  if (state_ != Util::kBattleActive) return;
  sinceRefresh_ = 0;
  // Update would leave the old text standing for up to 30 seconds.
  MakeRemainTimeString();
  Schedule(&BossBattleListButtonUi::Update);
}

void BossBattleListButtonUi::StopSchedule() {
  Unschedule(&BossBattleListButtonUi::Update);
}

void BossBattleListButtonUi::Update(float dt) {
  sinceRefresh_ += dt;
  const int remaining = GetRemainTime();
  // Half a minute is fine enough for a text in minutes; the last minute is checked each second so
  // that the end is noticed in time.
  const float period = remaining > 60 ? 30 : 1;
  if (sinceRefresh_ <= period) return;
  if (remaining < 1) {
    StopSchedule();
    SetState(Util::kBattleEscaping);
    return;
  }
  // Subtracting keeps the surplus, so the rhythm does not drift. After the change from 30 seconds
  // to 1, a larger surplus is worked off one second per frame.
  sinceRefresh_ -= period;
  MakeRemainTimeString();
}

// -- Presses

void BossBattleListButtonUi::RecordBtnSelector() {
  // Calling an empty std::function would throw.
  if (showRecord_) showRecord_(this, bossNo_, finderId_);
}

void BossBattleListButtonUi::EnterBtnSelector() {
  if (enter_) enter_(this, bossNo_);
}
