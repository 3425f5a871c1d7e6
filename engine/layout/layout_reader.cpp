/*
 * Builds a tree of nodes from a parsed layout, going depth first through its elements. A file
 * comes from the file cache or is parsed here; one LayoutReader then walks it and the files it
 * places, with a Scope for each, so that members, handlers and keyed nodes reach the right root
 * and manager. A node gets its properties, is attached and connected, then its children follow,
 * and a client is told last. Sequences that start by themselves run once the whole tree stands.
 */
#include "engine/layout/layout_reader.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "engine/layout/layout_client.h"
#include "engine/layout/layout_parser.h"
#include "engine/layout/node_properties.h"
#include "engine/storage/file_cache.h"

namespace engine {
namespace {

// Both limits hold for the whole tree, nested files included, since one reader counts through them
// all. A node at level 256 is still made, its children are left out.
constexpr int kDeepestNode = 256, kMostNodes = 20000;

std::shared_ptr<const LayoutFile> Parse(const std::string& bytes, const char* name) {
  std::vector<std::string> mistakes;
  std::shared_ptr<const LayoutFile> file = ParseLayout(bytes, mistakes);
  for (const std::string& mistake : mistakes) LogProblem("%s, %s", name, mistake.c_str());
  return file;
}

// A file that fails to parse isn't cached and is parsed again at the next try. While the cache
// keeps a result, each load of the path gives the same object, which ReadNestedFile relies on when
// it compares pointers.
std::shared_ptr<const LayoutFile> LoadLayoutFile(const std::string& path) {
  FileCache& cache = FileCache::Get();
  // The cast checks nothing: what is kept as parsed under a layout's path must be a LayoutFile.
  if (auto parsed = std::static_pointer_cast<const LayoutFile>(cache.GetParsed(path))) return parsed;
  std::shared_ptr<const std::string> bytes = cache.Load(path);
  if (!bytes) return nullptr;
  std::shared_ptr<const LayoutFile> file = Parse(*bytes, path.c_str());
  if (file) cache.SetParsed(path, std::const_pointer_cast<LayoutFile>(file));
  return file;
}

}  // namespace

// Makes the nodes of a layout and of those nested in it.
class LayoutReader {
 public:
  explicit LayoutReader(const LayoutOptions& options) : options_(options) {}
  Ref<Node> Read(std::shared_ptr<const LayoutFile> file);

 private:
  // One file while it is being read. Its names belong to its root.
  struct Scope {
    std::shared_ptr<const LayoutFile> file;
    // Points to a Scope on the caller's stack, which outlives the reading of the placed file.
    const Scope* outer = nullptr;
    const LayoutElement* placing = nullptr;  // the outer file's element, which is laid over the root
    Ref<TimelineManager> manager;
    // Null until the file's first node is made; ReadNode knows the root by that.
    Ref<Node> root;
    LayoutClient* client = nullptr;  // the root, if it takes part
  };

  Ref<Node> ReadNode(Scope& scope, const LayoutElement& element, Node* parent, Size parentSize);
  void ReadNestedFile(const Scope& outer, const LayoutElement& placing, Node& parent);
  Ref<TimelineManager> MakeManager(const Scope& scope) const;
  void TakeRoot(Scope& scope, Node& root);
  void Connect(const Scope& scope, const LayoutElement& element, Node& node, Size parentSize);

  // Held by reference, so the options must outlive the reader.
  const LayoutOptions& options_;
  std::vector<Ref<TimelineManager>> selfStarting_;
  int depth_ = 0, nodeCount_ = 0;
};

namespace {

// When the class is unknown or its loader makes nothing, both node and loader fall back to "Node",
// so that the properties go to the loader of the node really made.
Ref<Node> MakeNode(const LayoutElement& element, NodeLoader*& loader) {
  loader = NodeLoaderLibrary::Get().Find(element.className);
  Ref<Node> node = loader ? loader->CreateNode() : nullptr;
  if (node) return node;
  LogProblem("A layout can't make a <%s>", element.className.c_str());
  loader = NodeLoaderLibrary::Get().Find("Node");
  return loader->CreateNode();
}

bool HandleCustomProperty(Node& node, NodeLoader& loader, const CustomProperty& property) {
  const LayoutValue& value = property.value;
  switch (property.type) {
    case CustomProperty::Type::kFloat:
      return loader.HandleFloatProperty(&node, property.name, value.GetNumber());
    case CustomProperty::Type::kInt:
      return loader.HandleIntProperty(&node, property.name, value.GetInteger());
    case CustomProperty::Type::kBool: return loader.HandleBoolProperty(&node, property.name, value.IsTrue());
    case CustomProperty::Type::kString: break;
  }
  // The loader is asked first; only a text that it refuses is tried as a button title.
  if (loader.HandleStringProperty(&node, property.name, value.text)) return true;
  constexpr std::string_view kTitle = "title|";
  auto* button = dynamic_cast<ControlButton*>(&node);
  if (!button || !property.name.starts_with(kTitle)) return false;
  // "title|1" gives state 0, "title|2" state 1. In a bare "title|" the index meets the closing
  // null character, which gives -49 and is refused.
  const int state = property.name[kTitle.size()] - '1';
  if (state < 0 || state > static_cast<int>(ControlState::kDisabled)) return false;
  button->SetTitle(static_cast<ControlState>(state), value.text);
  return true;
}

void SetProperties(Node& node, NodeLoader& loader, const LayoutElement& element, Size parentSize) {
  SetNodeProperties(node, element, parentSize);
  for (const CustomProperty& property : element.custom) {
    if (HandleCustomProperty(node, loader, property)) continue;
    LogProblem("Nobody takes the custom property '%s' of a layout", property.name.c_str());
  }
}

// The first child of a scroll view without a container becomes the container, later ones are
// appended as usual. For a nested file the element is the placing one, so a position in the file's
// own root doesn't count here.
void Attach(Node& node, Node& parent, const LayoutElement& element) {
  auto* view = dynamic_cast<ScrollView*>(&parent);
  if (!view || view->GetContainer()) return parent.AppendChild(&node);
  view->SetContainer(&node);
  bool isPlaced = std::any_of(element.properties.begin(), element.properties.end(),
                              [](const LayoutProperty& each) { return each.id == PropertyId::kPosition; });
  if (!isPlaced) view->SetContentOffset({0, view->GetMinimumOffset().y});  // the top is in view
}

}  // namespace

Ref<Node> LayoutReader::Read(std::shared_ptr<const LayoutFile> file) {
  Scope scope{std::move(file)};
  // TakeRoot keeps a manager made here, so the caller and the root share the same one.
  if (options_.manager) *options_.manager = scope.manager = MakeManager(scope);
  Size parentSize = options_.parentSize.value_or(GetWindowSize());
  Ref<Node> root = ReadNode(scope, scope.file->root, nullptr, parentSize);
  // The nodes are bound by now, those of nested files too. A manager with a running sequence,
  // perhaps begun by a client in OnLayoutLoaded, is left alone.
  for (const Ref<TimelineManager>& manager : selfStarting_) {
    if (manager->GetRunningSequence().empty()) manager->RunSequence(manager->GetAutoPlaySequence());
  }
  return root;
}

Ref<Node> LayoutReader::ReadNode(Scope& scope, const LayoutElement& element, Node* parent, Size parentSize) {
  if (depth_ >= kDeepestNode || nodeCount_ >= kMostNodes) {
    LogProblem("A layout nests too much in <%s>", scope.file->root.className.c_str());
    return nullptr;
  }
  ++depth_, ++nodeCount_;
  NodeLoader* loader = nullptr;
  Ref<Node> node = MakeNode(element, loader);
  bool isRoot = !scope.root;
  // Comes before Connect, which needs the client and the manager that are set here.
  if (isRoot) TakeRoot(scope, *node);
  const LayoutElement* placing = isRoot ? scope.placing : nullptr;

  SetProperties(*node, *loader, element, parentSize);
  // The placing element is applied second and wins: of two positions, the outer file's stays.
  if (placing) SetProperties(*node, *loader, *placing, parentSize);
  if (parent) Attach(*node, *parent, placing ? *placing : element);
  Connect(scope, element, *node, parentSize);
  // The placing element's member and selector belong to the outer file, so its root is told of
  // them; its name also replaces the one set just before.
  if (placing) Connect(*scope.outer, *placing, *node, parentSize);

  for (const LayoutElement& child : element.children) {
    if (child.source.empty()) {
      // The size is taken after the node's own properties are set: in a node 400 wide, a child of
      // 50% gets 200.
      ReadNode(scope, child, node.get(), node->GetContentSize());
    } else {
      ReadNestedFile(scope, child, *node);
    }
  }

  // Runs after the children, so a root client already has its members, and a nested root hears
  // before the outer one. A client that is no file's root gets no manager here.
  LayoutClient* client = isRoot ? scope.client : dynamic_cast<LayoutClient*>(node.get());
  if (client && isRoot) client->SetAnimationManager(scope.manager.get());
  if (client) client->OnLayoutLoaded(node.get(), loader);
  --depth_;
  return node;
}

void LayoutReader::ReadNestedFile(const Scope& outer, const LayoutElement& placing, Node& parent) {
  Scope scope{LoadLayoutFile(placing.source), &outer, &placing};
  if (!scope.file) return;
  // Only the files around this one are compared: a file may be placed twice side by side, but when
  // A places B and B places A, the second A stops here.
  for (const Scope* each = &outer; each; each = each->outer) {
    if (each->file == scope.file) return LogProblem("%s contains itself", placing.source.c_str());
  }
  ReadNode(scope, scope.file->root, &parent, parent.GetContentSize());
}

Ref<TimelineManager> LayoutReader::MakeManager(const Scope& scope) const {
  Ref<TimelineManager> manager = MakeRef<TimelineManager>();
  manager->SetFile(scope.file, options_.speed);
  return manager;
}

void LayoutReader::TakeRoot(Scope& scope, Node& root) {
  scope.root = &root;
  scope.client = dynamic_cast<LayoutClient*>(&root);
  bool moves = !scope.file->sequences.empty();
  if (!scope.manager && (moves || scope.client)) scope.manager = MakeManager(scope);
  if (scope.manager) scope.manager->SetRootNode(&root);
  if (moves) root.SetTimeline(scope.manager.get());  // decorations move although nobody else holds it
  // With a negative autoPlay nothing starts by itself; the others wait in the list until Read has
  // the whole tree.
  if (scope.file->autoPlay >= 0) selfStarting_.push_back(scope.manager);
}

// Tells the file's root by which names it knows the node.
void LayoutReader::Connect(const Scope& scope, const LayoutElement& element, Node& node, Size parentSize) {
  for (int keyed : element.keyed) scope.manager->BindNode(keyed, &node, parentSize);
  // The member goes before the selector as the node's name.
  const std::string& name = element.member.empty() ? element.selector : element.member;
  if (!name.empty()) node.SetName(name);
  if (!element.member.empty() && scope.client) {
    scope.client->AssignMember(scope.root.get(), element.member, &node);
  }
  if (element.selector.empty() || !scope.client) return;
  // The handler comes from the client at the file's root, however deep the button lies; an empty
  // one isn't added.
  ControlHandler handler = scope.client->ResolveControlHandler(scope.root.get(), element.selector);
  auto* button = dynamic_cast<ControlButton*>(&node);
  if (button && handler) button->AddHandler(std::move(handler), element.events);
}

Ref<Node> ReadLayout(const std::string& path, const LayoutOptions& options) {
  std::shared_ptr<const LayoutFile> file = LoadLayoutFile(path);
  return file ? LayoutReader(options).Read(std::move(file)) : nullptr;
}

// Without a path the result can't be cached, so each call parses anew; files nested in it still go
// through the cache.
Ref<Node> ReadLayoutFromBytes(const std::string& bytes, const LayoutOptions& options) {
  std::shared_ptr<const LayoutFile> file = Parse(bytes, "A layout");
  return file ? LayoutReader(options).Read(std::move(file)) : nullptr;
}

}  // namespace engine
