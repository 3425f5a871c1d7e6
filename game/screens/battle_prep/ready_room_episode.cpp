/*
 * Serves either of two episodes with one class: type_ selects the layout's names, the scores and
 * the conditions for opening. Bind connects nodes and start buttons, and OnNodesLoaded writes
 * prices and lock texts. ShowLeagues, ShowPanel and ShowPhases then bring the screen up to date
 * with the player's data and choice_. The start methods put the ticket into choice_ and request
 * the battle; for the later phases and the insane league they first check the archived score.
 */
#include "game/screens/battle_prep/ready_room_episode.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_start.h"
#include "game/ui/price.h"
#include "game/ui/widget_parts.h"

namespace {

// The position in this array also selects the ticket and the archived score: phase 11 is index 1
// and goes with free_ticket_2 and GetArchivedScore(1).
constexpr int kLaterPhases[] = {6, 11, 16};
constexpr const char* kTickets[] = {"free_ticket_1", "free_ticket_2", "free_ticket_3"};

// What the layout calls the things of each episode. %d is a phase.
struct Names {
  // lock and lockText are null together where a league has no lock in the layout.
  struct League {
    const char *enter, *weekRecord, *bestRecord, *lock, *lockText, *panel;
  };
  struct Phase {
    const char *ticketRow, *goldRow, *ticketCount, *ticketText, *currency, *goldText, *bestScore, *lockCover;
  };
  League general, insane;
  const char *start, *startSelector;
  Phase later;
};
// Filled by position, so the strings must follow the order of the members; two swapped names would
// still compile. The general league has no lock here, as IsOpen is true for episode 1 at any rank.
constexpr Names kEpisode1 = {
    {"btn_enter_episode_one", "label_record_this_week_episode_one", "label_best_record_episode_one", nullptr,
     nullptr, "normal_game_wrapper"},
    {"btn_enter_episode_one_insane", "label_record_this_week_episode_one_insane",
     "label_best_record_episode_one_insane", "node_lock_ep_1_insane_league_ui",
     "label_lock_ep_1_insane_league", "normal_game_insane_wrapper"},
    "game_start_phase%d_btn_conn",
    "GameStartBtnSelectorPhase%d",
    {"phase_%d_use_ticket_info_wrapper", "phase_%d_use_gold_info_wrapper", "phase_%d_ticket_count_label",
     "phase_%d_use_ticket_info_label", "phase_%d_price_kind_image", "phase_%d_use_gold_info_label",
     "phase_%d_best_score_label", "phase_%d_lock_cover_image"}};
constexpr Names kEpisode2 = {
    {"btn_enter_episode_two", "label_record_this_week_episode_two", "label_best_record_episode_two",
     "node_lock_ep_2_general_league_ui", "label_lock_ep_2_general_league", "normal_game_episode_2_wrapper"},
    {"btn_enter_episode_two_insane", "label_record_this_week_episode_two_insane",
     "label_best_record_episode_two_insane", "node_lock_ep_2_insane_league_ui",
     "label_lock_ep_2_insane_league", "normal_game_insane_episode_2_wrapper"},
    "btn_game_start_phase_%d_episode_2",
    "GameStartBtnSelectorPhase%dEpisode2",
    {"node_ticket_info_wrapper_phase_%d_episode_2", "node_gold_info_wrapper_phase_%d_episode_2",
     "label_ticket_count_phase_%d_episode_2", "label_use_ticket_info_phase_%d_episode_2",
     "sprite_price_kind_phase_%d_episode_2", "label_use_gold_info_phase_%d_episode_2",
     "label_best_score_phase_%d_episode_2", "sprite_lock_cover_phase_%d_episode_2"}};

const Names& GetNames(NormalBattleType type) {
  return type == NormalBattleType::kEpisode1 ? kEpisode1 : kEpisode2;
}

}  // namespace

void ReadyRoomEpisode::Bind(LayoutBinder& layout) {
  const Names& names = GetNames(type_);
  const auto bindLeague = [&layout](League& league, const Names::League& of) {
    layout.Bind(of.enter, league.enter);
    layout.Bind(of.weekRecord, league.weekRecord);
    layout.Bind(of.bestRecord, league.bestRecord);
    layout.Bind(of.panel, league.panel);
    // The league's lock stays null then, which ShowLeague tests before it uses it.
    if (!of.lock) return;
    layout.Bind(of.lock, league.lock);
    layout.Bind(of.lockText, league.lockText);
  };
  bindLeague(general_, names.general);
  bindLeague(insane_, names.insane);

  const auto handleStart = [&](int phase, std::function<void()> start) {
    // Phase 6 gives GameStartBtnSelectorPhase6 in episode 1 and GameStartBtnSelectorPhase6Episode2
    // in episode 2.
    layout.Handle(Util::FormatText(names.startSelector, {phase}), std::move(start));
  };
  handleStart(1, [this] { StartFirstPhase(); });
  // In the selector names the insane league's start goes by 21. It has no ticket or price row, so
  // it stays out of the loop below.
  handleStart(21, [this] { StartInsane(); });
  for (int i = 0; i < 3; ++i) {
    LaterPhase& phase = laterPhases_[i];
    const auto bind = [&](const char* name, auto& member) {
      layout.Bind(Util::FormatText(name, {kLaterPhases[i]}), member);
    };
    bind(names.start, phase.start);
    bind(names.later.ticketRow, phase.ticketRow);
    bind(names.later.goldRow, phase.goldRow);
    bind(names.later.ticketCount, phase.ticketCount);
    bind(names.later.ticketText, phase.ticketText);
    bind(names.later.currency, phase.currency);
    bind(names.later.goldText, phase.goldText);
    bind(names.later.bestScore, phase.bestScore);
    bind(names.later.lockCover, phase.lockCover);
    // The index is captured by value, since the handler runs after the loop variable is gone.
    handleStart(kLaterPhases[i], [this, i] { StartLaterPhase(i); });
  }
}

void ReadyRoomEpisode::OnNodesLoaded() {
  for (int i = 0; i < 3; ++i) {
    // The price of the ticket item is what ShowPhases offers to a player without such a ticket.
    const Price price = Price::OfItem(ClientDb::ToNo("item", kTickets[i]));
    ShowPicture(laterPhases_[i].currency, price.GetPicture());
    // Any currency other than gold gets the spirit stone text.
    laterPhases_[i].goldText->SetCaption(Util::FormatText(
        ClientDb::GetCaption(price.currency == AssetType::kGold ? "use_gold_info_for_battle"
                                                                : "use_spirit_stone_info_for_battle"),
        {price.amount}));
    laterPhases_[i].ticketText->SetCaption(ClientDb::GetCaption("use_ticket_info_for_battle"));
  }
  // In episode 1 the general league's lockText was never bound, so it must not be touched in this
  // branch.
  if (type_ == NormalBattleType::kEpisode1) {
    insane_.lockText->SetCaption(ClientDb::GetCaption("ep_1_insane_open_condition"));
  } else {
    general_.lockText->SetCaption(
        Util::FormatText(ClientDb::GetCaption("content_rank_info"),
                         {LobbyConst::Get().open_normal_battle_episode_2_min_rank}));
    insane_.lockText->SetCaption(ClientDb::GetCaption("ep_2_insane_open_condition"));
  }
}

// -- Where the battle is chosen

bool ReadyRoomEpisode::IsOpen() const {
  return type_ == NormalBattleType::kEpisode1 ||
         Me().GetRank() >= LobbyConst::Get().open_normal_battle_episode_2_min_rank;
}

int ReadyRoomEpisode::GetArchivedScore(int index) const {
  // Episode 1 uses the entries 1 to 4 and episode 2 the entries 11 to 14. Index 0 to 2 are the
  // later phases and 3 is the insane league, so index 2 of episode 2 reads entry 13.
  return Me().GetScoreAchiveTotalScore((type_ == NormalBattleType::kEpisode1 ? 1 : 11) + index);
}

void ReadyRoomEpisode::ShowLeagues() {
  const int kind = static_cast<int>(type_);
  ShowLeague(general_, IsOpen(), Me().GetCurrentWeekScore(kind), Me().GetBestScore(kind));
  // Null if there is no record for this episode; both scores are then shown as 0.
  const WeeklyScoreInsaneData* insane = Me().GetWeeklyInsaneData(type_);
  // The insane league needs two things: the episode itself is open, and the archived score at
  // index 3 is above 0.
  ShowLeague(insane_, IsOpen() && GetArchivedScore(3) > 0, insane ? insane->score : 0,
             insane ? insane->bestScore : 0);
}

void ReadyRoomEpisode::ShowLeague(const League& league, bool isOpen, int weekRecord, int bestRecord) {
  // The button and the lock get opposite states, so a locked league can't be entered by touch.
  league.enter->SetTouchEnabled(isOpen);
  if (league.lock) {
    league.lock->SetVisible(!isOpen);
    league.lockText->SetVisible(!isOpen);
  }
  league.weekRecord->SetCaption(Util::Int2IncludeCommasString(weekRecord));
  league.bestRecord->SetCaption(Util::Int2IncludeCommasString(bestRecord));
}

// -- Where it starts

void ReadyRoomEpisode::ShowPanel() {
  // Of the two panels one at most is visible, and none while another episode is chosen.
  const bool isChosen = choice_.IsEpisode(type_);
  general_.panel->SetVisible(isChosen && choice_.league_type == BattleLeague::kGeneral);
  insane_.panel->SetVisible(isChosen && choice_.league_type == BattleLeague::kInsane);
}

void ReadyRoomEpisode::ShowPhases() {
  for (int i = 0; i < 3; ++i) {
    const LaterPhase& phase = laterPhases_[i];
    const int score = GetArchivedScore(i), tickets = Me().GetItemQuantity(kTickets[i]);
    phase.bestScore->SetCaption(Util::Int2IncludeCommasString(score));
    // A phase opens with an archived score of at least 1. The cover and the button's touch follow
    // the same limit and must change together.
    phase.lockCover->SetVisible(score < 1);
    phase.start->SetTouchEnabled(score >= 1);
    phase.ticketCount->SetCaption("x " + Util::Int2Str(tickets));
    // Exactly one of the two rows is seen: the ticket row from one ticket on, the price row
    // without any.
    phase.ticketRow->SetVisible(tickets >= 1);
    phase.goldRow->SetVisible(tickets < 1);
  }
}

void ReadyRoomEpisode::StartFirstPhase() {
  // Wipes out a ticket that an earlier try at a later phase may have left in choice_.
  choice_.ticket_idx = choice_.today_battle_idx = 0;
  TryRequestStartPlay(choice_);
}

void ReadyRoomEpisode::StartLaterPhase(int index) {
  // The same limit as in ShowPhases, tested again so that the start doesn't depend on how fresh
  // the button's state is.
  if (GetArchivedScore(index) < 1) return;
  choice_.ticket_idx = ClientDb::ToNo("item", kTickets[index]);
  choice_.today_battle_idx = 0;
  // If CheckTicket returns false no request goes out, but choice_ keeps the ticket's number until
  // the next start sets it anew.
  if (CheckTicket(choice_.ticket_idx)) TryRequestStartPlay(choice_);
}

void ReadyRoomEpisode::StartInsane() {
  // Tests the score that also opens the league in ShowLeagues, though not the rank.
  if (GetArchivedScore(3) < 1) return;
  choice_.ticket_idx = choice_.today_battle_idx = 0;
  TryRequestStartPlayInsane(choice_);
}
