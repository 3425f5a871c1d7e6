/*
 * Flattens the running scene into a list of parts in drawing order and answers from it what can be
 * read, found or touched. The constructor walks the node tree with Collect, which notes for each
 * shown node its box in the window and the clip that scroll views leave it. The queries then rely
 * on the order alone: a later part lies above an earlier one. Texts point into the list and parts
 * point at live nodes, so results are of use only as long as the view and the scene's nodes exist.
 */
#include "tests/play/screen_view.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <sstream>
#include <typeindex>
#include <unordered_map>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/input/control_button.h"
#include "engine/input/hit_test.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"

namespace play {
namespace {

using namespace engine;

constexpr uint8_t kOpaque = 200;  // from here on a picture hides what lies below it

bool IsEmpty(const Rect& rect) {
  return rect.width <= 0 || rect.height <= 0;
}

bool IsWithin(const Rect& inner, const Rect& outer, float tolerance) {
  return inner.x >= outer.x - tolerance && inner.y >= outer.y - tolerance &&
         inner.MaxX() <= outer.MaxX() + tolerance && inner.MaxY() <= outer.MaxY() + tolerance;
}

Rect GetWindow() {
  Size size = engine::GetWindowSize();
  return {0, 0, size.width, size.height};
}

Rect ToWindowBox(const Node& node, const Rect& box) {
  // The node may be turned or scaled, so all four corners are converted and the upright box around
  // them is taken. The start values lie far beyond any window, so the first corner replaces them.
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (Vec2 corner :
       {Vec2{box.x, box.y}, Vec2{box.MaxX(), box.y}, Vec2{box.x, box.MaxY()}, Vec2{box.MaxX(), box.MaxY()}}) {
    Vec2 point = node.ToWindow(corner);
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool IsNamed(const Node& node, const std::string& name) {
  return node.GetName() == name || GetClassName(node) == name;
}

// The last name is the node's own, those before it belong to nodes above it.
bool MatchesPath(const Node& node, const std::vector<std::string>& path) {
  // The path must not be empty; Find makes sure of that.
  if (!IsNamed(node, path.back())) return false;
  size_t left = path.size() - 1;
  // Nodes that match nothing are skipped, so "box/ok_btn" also fits a button several levels below
  // the box. Taking the nearest match each time leaves the most nodes for the names still to come.
  for (const Node* above = node.GetParent(); above && left > 0; above = above->GetParent())
    if (IsNamed(*above, path[left - 1])) --left;
  return left == 0;
}

bool HidesWhatIsBelow(const Node& node) {
  if (node.GetOpacity() < kOpaque) return false;
  // The gaps between letters let the background through, however opaque the label is.
  if (node.IsKind(Kind::kTextLabel)) return false;
  // A sprite without a texture draws nothing and so hides nothing.
  if (node.IsKind(Kind::kSprite)) return static_cast<const Sprite&>(node).GetTexture();
  return dynamic_cast<const NineSliceSprite*>(&node) || dynamic_cast<const ColorLayer*>(&node);
}

bool MayBeTouched(const Node& node) {
  if (node.GetTouchRole() != TouchRole::kControl || !node.IsTouchEnabled()) return false;
  return !node.IsKind(Kind::kControlButton) || static_cast<const ControlButton&>(node).IsEnabled();
}

// A shadow repeats its text a little beside it.
bool IsShadow(const ScreenView::Text& a, const ScreenView::Text& b) {
  return a.words == b.words && std::abs(a.box.x - b.box.x) < 6 && std::abs(a.box.y - b.box.y) < 6;
}

std::string Describe(const ScreenView::Text& text) {
  std::ostringstream line;
  line << '"' << text.words << "\" (" << GetPath(*text.part->node) << " at " << int(text.box.x) << " "
       << int(text.box.y) << ")";
  return line.str();
}

// Lines of text stand close; only what covers letters counts.
Rect GetLetters(const Rect& box) {
  // A box 30 high loses 6 at the top and at the bottom and keeps 18; from a height of 40 on the
  // cut stays at 8. Tiny boxes end at size zero, which IsEmpty sorts out.
  float edge = std::min(box.height * 0.2f, 8.0f);
  return {box.x + 2, box.y + edge, std::max(0.0f, box.width - 4), std::max(0.0f, box.height - 2 * edge)};
}

}  // namespace

ScreenView::ScreenView() {
  Rect window = GetWindow();
  if (Scene* scene = Director::Get().GetRunningScene()) {
    parts_.push_back({scene, scene, window, window});
    // Each child of the scene is its own screen, and FindBadTexts compares only texts of the same
    // one.
    for (const Ref<Node>& screen : scene->GetChildren()) Collect(screen.get(), screen.get(), window);
  }
  // Collected last, so it counts as lying above the whole scene.
  if (Node* node = Director::Get().GetNotificationNode()) Collect(node, node, window);
}

void ScreenView::Collect(Node* node, Node* screen, Rect clip) {
  // This leaves out the whole subtree, even children that are visible themselves.
  if (!node->IsVisible()) return;
  const auto& children = node->GetChildren();
  auto child = children.begin();
  auto* view = dynamic_cast<ScrollView*>(node);
  Rect box = view ? view->GetViewBoxInWindow() : node->GetBoxInWindow();
  // Only the children are cut by the scroll view; the view itself keeps the outer clip. Nested
  // views narrow it further.
  Rect inner = view ? Intersect(clip, box) : clip;
  // Children with a negative z-order lie behind their parent and must enter the list before it.
  // The loop stops at the first other child, so it relies on the children being sorted by z-order.
  for (; child != children.end() && (*child)->GetZOrder() < 0; ++child) Collect(child->get(), screen, inner);
  parts_.push_back({node, screen, box, clip});
  for (; child != children.end(); ++child) Collect(child->get(), screen, inner);
}

const ScreenView::Part* ScreenView::Find(const std::string& name) const {
  if (name.starts_with('"')) {
    std::string words = name.substr(1, name.size() - 2);
    for (const Text& text : GetTexts())
      if (text.words.find(words) != std::string::npos) return text.part;
    return nullptr;
  }
  // "ok_btn#2" gives the path "ok_btn" and a count of 2, which each match lowers until it reaches
  // 0. Without a mark the first match wins; "#0" finds nothing.
  size_t mark = name.find('#');
  int left = mark == std::string::npos ? 1 : std::atoi(name.c_str() + mark + 1);
  std::vector<std::string> path;
  std::istringstream names(name.substr(0, mark));
  for (std::string each; std::getline(names, each, '/');) path.push_back(each);
  if (path.empty()) return nullptr;
  for (const Part& part : parts_)
    if (MatchesPath(*part.node, path) && --left == 0) return &part;
  return nullptr;
}

std::vector<ScreenView::Text> ScreenView::GetTexts() const {
  std::vector<Text> texts;
  for (const Part& part : parts_) {
    auto* label = dynamic_cast<TextInterface*>(part.node);
    if (!label || part.node->GetOpacity() == 0) continue;
    std::string words = label->GetCaption();
    Rect box = ToWindowBox(*part.node, label->GetTextBox());
    bool isBlank = words.find_first_not_of(" \n") == std::string::npos;
    // The clip is never larger than the window, so a text parked wholly outside is dropped here
    // and can't be reported as leaving it.
    if (!isBlank && !IsEmpty(Intersect(box, part.clip))) texts.push_back({words, box, &part});
  }
  return texts;
}

const ScreenView::Part* ScreenView::FindTouched(Vec2 point) const {
  // From front to back, so the topmost control wins. The clip is asked too, because a button
  // scrolled out of its view keeps its box.
  for (auto part = parts_.rbegin(); part != parts_.rend(); ++part)
    if (MayBeTouched(*part->node) && part->clip.Contains(point) && part->box.Contains(point)) return &*part;
  return nullptr;
}

bool ScreenView::IsCovered(const Rect& box, const Part* below, const Part* above) const {
  // Looks strictly between the two parts. One of them must hide the whole box alone; two that hide
  // half each don't count.
  return std::any_of(below + 1, above, [&](const Part& between) {
    return HidesWhatIsBelow(*between.node) && IsWithin(box, between.box, 1);
  });
}

std::vector<std::string> ScreenView::FindBadTexts() const {
  std::vector<std::string> lines;
  std::vector<Text> texts = GetTexts();
  const Part* end = parts_.data() + parts_.size();
  Rect window = GetWindow();
  for (size_t i = 0; i < texts.size(); ++i) {
    const Text& text = texts[i];
    Rect letters = GetLetters(text.box);
    Rect seen = Intersect(letters, text.part->clip);
    if (IsEmpty(seen) || IsCovered(seen, text.part, end)) continue;
    // What a scroll view cuts can be scrolled into view.
    if (text.part->clip == window && !IsWithin(letters, window, 1))
      lines.push_back(Describe(text) + " leaves the window");
    // Starting after i reports each pair once and keeps text.part below other.part, as IsCovered
    // needs.
    for (size_t j = i + 1; j < texts.size(); ++j) {
      const Text& other = texts[j];
      if (other.part->screen != text.part->screen || IsShadow(text, other)) continue;
      Rect shared = Intersect(seen, Intersect(GetLetters(other.box), other.part->clip));
      if (IsEmpty(shared) || IsCovered(shared, text.part, other.part)) continue;
      lines.push_back(Describe(text) + " and " + Describe(other) + " overlap");
    }
  }
  return lines;
}

const std::string& GetClassName(const Node& node) {
  static std::unordered_map<std::type_index, std::string> names;
  // A new type gets an empty entry that is filled at the end. References into an unordered_map
  // outlive rehashing, so the returned name stays valid.
  const auto [known, isNew] = names.try_emplace(typeid(node));
  if (!isNew) return known->second;
  const char* mangled = typeid(node).name();
  // The demangled name comes from malloc, hence std::free; if demangling fails, the mangled name
  // serves.
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr),
                                              std::free);
  std::string text = name ? name.get() : mangled;
  size_t scope = text.rfind("::");
  return known->second = scope == std::string::npos ? text : text.substr(scope + 2);
}

std::string GetPath(const Node& node) {
  // Nameless nodes between the screen and this one say nothing.
  std::string path = node.GetName().empty() ? GetClassName(node) : node.GetName();
  // Stops below the root, so the scene is never part of the path. The screen is always told, by
  // its class if it has no name, as in "Layer/box/ok_btn".
  for (const Node* above = node.GetParent(); above && above->GetParent(); above = above->GetParent()) {
    bool isScreen = !above->GetParent()->GetParent();
    if (!above->GetName().empty())
      path = above->GetName() + "/" + path;
    else if (isScreen)
      path = GetClassName(*above) + "/" + path;
  }
  return path;
}

}  // namespace play
