/*
 * Handlers and lists hold each other's addresses, one entry on either side per registration, so
 * whichever ends first strikes itself from the other. During a delivery a leaver's entry is
 * emptied instead of erased, which keeps the indices of the running loops valid.
 */
#include "game/battle/entity/battle_event_handler.h"

#include <algorithm>
#include <utility>

void BattleEntityEventHandler::StopListening() {
  for (BattleEventHandlerList* list : std::exchange(lists_, {})) list->LeaveGap(this);
}

BattleEventHandlerList::~BattleEventHandlerList() {
  for (BattleEntityEventHandler* handler : handlers_) {
    if (handler) std::erase(handler->lists_, this);
  }
}

void BattleEventHandlerList::Add(BattleEntityEventHandler* handler) {
  handlers_.push_back(handler);
  handler->lists_.push_back(this);
}

// Whoever is not registered is passed over. Of two registrations one call ends one.
void BattleEventHandlerList::Remove(BattleEntityEventHandler* handler) {
  const auto place = std::find(handler->lists_.begin(), handler->lists_.end(), this);
  if (place == handler->lists_.end()) return;
  handler->lists_.erase(place);
  LeaveGap(handler);
}

void BattleEventHandlerList::LeaveGap(BattleEntityEventHandler* handler) {
  const auto place = std::find(handlers_.begin(), handlers_.end(), handler);
  if (deliveries_ == 0) {
    handlers_.erase(place);
  } else {
    *place = nullptr;
    hasGaps_ = true;
  }
}

void BattleEventHandlerList::Deliver(BattleEntity* sender, const BattleEntityEventData& event) {
  const size_t count = handlers_.size();
  ++deliveries_;
  for (size_t i = 0; i < count; ++i) {
    if (BattleEntityEventHandler* handler = handlers_[i]) handler->HandleBattleEntityEvent(sender, event);
  }
  // Deliveries may nest. Only the outermost closes the gaps, as the loops around an inner one
  // still count on their indices.
  if (--deliveries_ == 0 && hasGaps_) {
    std::erase(handlers_, nullptr);
    hasGaps_ = false;
  }
}
