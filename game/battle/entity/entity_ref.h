#pragma once

class BattleEntity;

// Remembers an entity for later frames. It is looked up at each use, because entities leave at any time.
class EntityRef {
 public:
  static constexpr int kNoId = -1;

  EntityRef() = default;
  EntityRef(const BattleEntity* entity);  // also none
  explicit EntityRef(int id) : id_(id) {}

  int GetId() const { return id_; }
  BattleEntity* Get() const;  // none once its removal was asked for
  explicit operator bool() const { return Get() != nullptr; }

  friend bool operator==(const EntityRef&, const EntityRef&) = default;

 private:
  int id_ = kNoId;
};
