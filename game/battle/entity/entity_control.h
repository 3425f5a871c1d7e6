#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/battle/entity/template_reader.h"

// What an entity is: the ship, a weapon, a shot, a monster. Its template names it by "control_class". To end
// itself it broadcasts Destroyed or Remove on its entity.
class BattleEntityControl : public BattleObject {
 public:
  using BattleObject::BattleObject;
  virtual void Prepare() = 0;
  virtual void Finalize() {}
  virtual void UpdateControl(float dt) = 0;

 protected:
  // The element of the template that holds this control's data.
  TemplateReader ReadData() const;
};

// Every "control_class" of the battle. Each room adds its own:
//   controls.Add<BattleAssaultBee>("assault_bee");                   // reads "assault_bee_control_data"
//   controls.Add<BattlePlaceControl>("place_control");               // reads "place_control_data"
//   controls.Add<BattleMiniGolem>("mini_golem", "mini_golem_data");  // an exception
class BattleEntityControlFactory {
 public:
  static BattleEntityControlFactory& Get();

  template <class T>
  void Add(const std::string& controlClass, const std::string& dataElement = "") {
    factory_.Add<T>(controlClass);
    AddDataElement(controlClass, dataElement);
  }

  // The control that the entity's template names; none for an unknown class.
  static std::unique_ptr<BattleEntityControl> Create(BattleEntity* entity);

  bool Knows(const std::string& controlClass) const { return factory_.Knows(controlClass); }
  std::vector<std::string> GetNames() const;
  // "" for an unknown class.
  const std::string& GetDataElement(std::string_view controlClass) const;

 private:
  void AddDataElement(const std::string& controlClass, const std::string& dataElement);

  FactoryByName<BattleEntityControl, BattleEntity*> factory_;
  std::map<std::string, std::string, std::less<>> dataElements_;
};
