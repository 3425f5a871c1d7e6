#pragma once

#include <map>

#include "game/data/data_records.h"

// What the player wears in his three places for emblems, and what he makes of it before the server hears.
class WornEmblems {
 public:
  static constexpr int kPlaces = 3;

  static WornEmblems Load();  // as the server has them
  bool AreSaved() const { return *this == Load(); }
  bool operator==(const WornEmblems&) const = default;
  void LoadLocks();  // the places that are open; what lies in them stays

  bool IsOpen(int place) const { return Get(place).unlocked; }
  int GetEmblem(int place) const { return Get(place).combinationNo; }  // 0 is none
  bool IsWorn(int emblem) const;
  int GetFreePlace() const;  // the first one that is open and empty, or else the first of all

  // An emblem of the same family in another place, with which this one can't be worn here; 0 is none.
  int FindRival(int place, int emblem) const;
  // From another place it changes with what lies here.
  void PutOn(int place, int emblem);
  void TakeAllOff();

 private:
  SpiritCombinationSlotData Get(int place) const;

  std::map<int, SpiritCombinationSlotData> places_;  // from 1 on
};
