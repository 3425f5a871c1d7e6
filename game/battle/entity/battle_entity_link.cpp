/*
 * Changes both ends of a tie together, so that no link points to one that has ended. The children
 * of a link without a parent become roots.
 */
#include "game/battle/entity/battle_entity_link.h"

BattleEntityLink::~BattleEntityLink() {
  if (parent_) std::erase(parent_->children_, this);
  for (BattleEntityLink* child : children_) {
    child->parent_ = parent_;
    if (parent_) parent_->children_.push_back(child);
  }
}

void BattleEntityLink::SetParent(BattleEntityLink* parent) {
  if (parent_) std::erase(parent_->children_, this);
  parent_ = parent;
  if (parent_) parent_->children_.push_back(this);
}

BattleEntity* BattleEntityLink::GetRoot() {
  BattleEntityLink* link = this;
  while (link->parent_) link = link->parent_;
  return link->owner_;
}
