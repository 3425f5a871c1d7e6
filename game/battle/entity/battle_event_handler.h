#pragma once

#include <vector>

class BattleEntity;
class BattleEntityEventData;
class BattleEventHandlerList;

// Whoever hears the events of entities. Its registrations end with it.
class BattleEntityEventHandler {
 public:
  BattleEntityEventHandler() = default;
  BattleEntityEventHandler(const BattleEntityEventHandler&) = delete;
  BattleEntityEventHandler& operator=(const BattleEntityEventHandler&) = delete;

  virtual void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) = 0;

 protected:
  ~BattleEntityEventHandler() { StopListening(); }
  void StopListening();

 private:
  friend class BattleEventHandlerList;
  std::vector<BattleEventHandlerList*> lists_;
};

// Those who hear one entity, or the whole battle, in the order of their registration. During a delivery they
// may come, go, and send further events: who comes hears the next event, who goes hears nothing any more.
class BattleEventHandlerList {
 public:
  BattleEventHandlerList() = default;
  BattleEventHandlerList(const BattleEventHandlerList&) = delete;
  BattleEventHandlerList& operator=(const BattleEventHandlerList&) = delete;
  ~BattleEventHandlerList();

  void Add(BattleEntityEventHandler* handler);
  void Remove(BattleEntityEventHandler* handler);
  void Deliver(BattleEntity* sender, const BattleEntityEventData& event);

 private:
  friend class BattleEntityEventHandler;
  void LeaveGap(BattleEntityEventHandler* handler);

  std::vector<BattleEntityEventHandler*> handlers_;  // none where one left during a delivery
  int deliveries_ = 0;
  bool hasGaps_ = false;
};
