/*
 * Leads from a template's "control_class" to the maker of the control and to the element with its
 * data; Add enters both together, so a class is known to both maps or to neither.
 */
#include "game/battle/entity/entity_control.h"

#include "game/battle/entity/battle_entity.h"

TemplateReader BattleEntityControl::ReadData() const {
  const TemplateReader data = GetEntity()->GetTemplate();
  const std::string& element = BattleEntityControlFactory::Get().GetDataElement(data.Text("control_class"));
  return data.Child(element.c_str());
}

BattleEntityControlFactory& BattleEntityControlFactory::Get() {
  // Built at the first call, so rooms can add their classes without caring about start-up order.
  static BattleEntityControlFactory factory;
  return factory;
}

std::unique_ptr<BattleEntityControl> BattleEntityControlFactory::Create(BattleEntity* entity) {
  return Get().factory_.Create(entity->GetTemplate().Text("control_class"), entity);
}

std::vector<std::string> BattleEntityControlFactory::GetNames() const {
  std::vector<std::string> names;
  for (const auto& [name, maker] : factory_.GetMakers()) names.push_back(name);
  return names;
}

const std::string& BattleEntityControlFactory::GetDataElement(std::string_view controlClass) const {
  // The caller gets a reference, so this answer has to outlive the call.
  static const std::string nothing;
  const auto found = dataElements_.find(controlClass);
  return found == dataElements_.end() ? nothing : found->second;
}

void BattleEntityControlFactory::AddDataElement(const std::string& controlClass,
                                                const std::string& dataElement) {
  // The ending depends on the name so that "_control" is not doubled.
  const char* ending = controlClass.ends_with("_control") ? "_data" : "_control_data";
  dataElements_[controlClass] = dataElement.empty() ? controlClass + ending : dataElement;
}
