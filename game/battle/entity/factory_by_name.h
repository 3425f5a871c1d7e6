#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

// Makes objects by the names that battle data calls them. Names are compared whole and exactly.
template <class Base, class... Arguments>
class FactoryByName {
 public:
  using Maker = std::function<std::unique_ptr<Base>(Arguments...)>;

  template <class T>
  void Add(const std::string& name) {
    makers_[name] = [](Arguments... arguments) -> std::unique_ptr<Base> {
      return std::make_unique<T>(arguments...);
    };
  }
  // One class for several names: the maker says what differs.
  void Add(const std::string& name, Maker maker) { makers_[name] = std::move(maker); }

  // None for a name that nobody added.
  std::unique_ptr<Base> Create(std::string_view name, Arguments... arguments) const {
    const auto found = makers_.find(name);
    return found == makers_.end() ? nullptr : found->second(arguments...);
  }
  bool Knows(std::string_view name) const { return makers_.contains(name); }
  const std::map<std::string, Maker, std::less<>>& GetMakers() const { return makers_; }

 private:
  std::map<std::string, Maker, std::less<>> makers_;
};
