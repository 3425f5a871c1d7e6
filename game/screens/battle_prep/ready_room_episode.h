#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/battle_prep/battle_choice.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// An episode in the ready room: its two leagues where the player chooses his battle, and for each league the
// panel that starts it. The general one may also begin at a later phase, for a ticket or gold.
class ReadyRoomEpisode {
 public:
  ReadyRoomEpisode(NormalBattleType type, BattleChoice& choice) : type_(type), choice_(choice) {}
  void Bind(LayoutBinder& layout);
  void OnNodesLoaded();

  void ShowLeagues();  // their records, or what opens them
  void ShowPanel();    // that of the chosen league, none while another battle is chosen
  void ShowPhases();   // which later ones are open, and what they cost

 private:
  struct League {
    Ref<ZoomControlButtonUi> enter;
    Ref<engine::TextLabel> weekRecord, bestRecord, lockText;
    Ref<engine::Node> lock, panel;
  };
  struct LaterPhase {
    Ref<ZoomControlButtonUi> start;
    Ref<engine::Node> ticketRow, goldRow;
    Ref<engine::TextLabel> ticketCount, ticketText, goldText, bestScore;
    Ref<engine::Sprite> currency, lockCover;
  };

  static void ShowLeague(const League& league, bool isOpen, int weekRecord, int bestRecord);
  bool IsOpen() const;
  int GetArchivedScore(int index) const;  // at the beginning of a later phase; 3 is the episode's end
  void StartFirstPhase();
  void StartLaterPhase(int index);
  void StartInsane();

  const NormalBattleType type_;
  BattleChoice& choice_;
  League general_, insane_;
  std::array<LaterPhase, 3> laterPhases_;
};
