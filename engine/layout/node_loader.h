#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/node.h"

namespace engine {

// Makes the nodes of one class from a layout, and takes their custom properties.
class NodeLoader {
 public:
  virtual ~NodeLoader() = default;
  virtual Ref<Node> CreateNode();

  // Custom properties. False passes the property on: the engine takes a button's titles ("title|1" to
  // "title|3": normal, highlighted, disabled), and an unknown one is logged.
  virtual bool HandleFloatProperty(Node*, const std::string&, float) { return false; }
  virtual bool HandleIntProperty(Node*, const std::string&, int) { return false; }
  virtual bool HandleStringProperty(Node*, const std::string&, const std::string&) { return false; }
  virtual bool HandleBoolProperty(Node*, const std::string&, bool) { return false; }
};

// The loader of a game class: `init`, then whatever properties the class adds in a subclass of this.
template <class T>
class LoaderOf : public NodeLoader {
 public:
  Ref<Node> CreateNode() override { return MakeInitialised<T>(); }
};

// All loaders by the class name that layouts use.
class NodeLoaderLibrary {
 public:
  static NodeLoaderLibrary& Get();

  void Register(const std::string& className, std::unique_ptr<NodeLoader> loader);
  template <class T>
  void Register(const std::string& className) {
    Register(className, std::make_unique<LoaderOf<T>>());
  }
  NodeLoader* Find(const std::string& className) const;
  void Purge();  // at the game's end: only the engine's own classes stay

 private:
  NodeLoaderLibrary();
  void RegisterEngineClasses();

  std::unordered_map<std::string, std::unique_ptr<NodeLoader>> loaders_;
  std::vector<std::unique_ptr<NodeLoader>> replaced_;  // a layout that is being read may still use them
};

}  // namespace engine
