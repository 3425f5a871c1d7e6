/*
 * Holds what the folders register: the id for each name and the maker of a proxy for each id,
 * while node loaders go on to the engine's library. Registering a name or id again replaces its
 * entry here.
 */
#include "game/ui/ui_registry.h"

#include "game/ui/ui_proxy.h"

UiRegistry& UiRegistry::Get() {
  static UiRegistry registry;
  return registry;
}

void UiRegistry::AddScreen(const std::string& name, UiId id, std::unique_ptr<engine::NodeLoader> loader) {
  ids_[name] = id;
  engine::NodeLoaderLibrary::Get().Register(name, std::move(loader));
}

void UiRegistry::AddProxy(UiId id, std::function<std::unique_ptr<UiProxy>()> make) {
  proxies_[id] = std::move(make);
}

void UiRegistry::AddProxy(UiId id, std::vector<UiCommandType> show, std::vector<UiCommandType> hide,
                          std::vector<UiCommandType> kept) {
  // The lists are copied into the maker, so it can build a proxy whenever MakeProxy asks.
  AddProxy(id, [=] { return std::make_unique<CommandListProxy>(id, show, hide, kept); });
}

UiId UiRegistry::FindId(const std::string& name) const {
  const auto found = ids_.find(name);
  return found == ids_.end() ? UiId::kNone : found->second;
}

std::unique_ptr<UiProxy> UiRegistry::MakeProxy(UiId id) const {
  const auto found = proxies_.find(id);
  return found == proxies_.end() ? nullptr : found->second();
}
