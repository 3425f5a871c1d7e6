/*
 * Connects a class with the nodes and buttons of its layout while that is being read. The first
 * question for a name makes the binder and has the class fill it through Bind; AssignMember and
 * ResolveControlHandler then look names up in it. At the end FinishLoading fills the gaps,
 * registers the commands and calls OnNodesLoaded, which can therefore use every required member.
 */
#include "game/ui/layout_binder.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

#include "engine/base/log.h"

namespace {

std::string GetClassName(const BoundLayout& object) {
  char* name = abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, nullptr);
  std::string result = name ? name : typeid(object).name();
  // The demangled name is allocated with malloc and is null on failure, which free accepts.
  std::free(name);
  return result;
}

}  // namespace

void LayoutBinder::FillMembers() const {
  for (const Member& member : members_) {
    if (!member.optional && !member.isBound()) member.fill();
  }
}

LayoutBinder& BoundLayout::GetBinder() {
  if (!binder_) {
    binder_ = std::make_unique<LayoutBinder>();
    Bind(*binder_);
  }
  return *binder_;
}

bool BoundLayout::AssignMember(engine::Object*, const std::string& name, engine::Node* node) {
  for (const LayoutBinder::Member& member : GetBinder().GetMembers()) {
    // Members can share a name and differ by tag: a node with tag 2 passes over the entry for tag
    // 1 and goes to its own.
    if (member.name != name || (member.tag != 0 && member.tag != node->GetTag())) continue;
    if (member.assign(node)) return true;
    engine::LogProblem("%s: the layout's member \"%s\" is a node of another kind",
                       GetClassName(*this).c_str(), name.c_str());
    return false;
  }
  return false;
}

engine::ControlHandler BoundLayout::ResolveControlHandler(engine::Object*, const std::string& selector) {
  for (const LayoutBinder::Handler& handler : GetBinder().GetHandlers()) {
    if (handler.name == selector) return handler.call;
  }
  return nullptr;
}

void BoundLayout::SetAnimationManager(engine::TimelineManager* manager) {
  if (auto* node = dynamic_cast<engine::Node*>(this)) node->SetTimeline(manager);
}

void BoundLayout::OnLayoutLoaded(engine::Node*, engine::NodeLoader*) {
  for (const LayoutBinder::Member& member : GetBinder().GetMembers()) {
    if (member.optional || member.isBound()) continue;
    engine::LogProblem("%s: the layout has no member \"%s\"", GetClassName(*this).c_str(),
                       member.name.c_str());
  }
  FinishLoading();
}

void BoundLayout::LoadWithoutLayout() {
  SetAnimationManager(MakeRef<engine::TimelineManager>().get());
  FinishLoading();
}

void BoundLayout::FinishLoading() {
  // GetBinder comes first because a layout that asked for no name has made no binder yet, and the
  // next line needs one. Moving it out frees the table when loading ends, so a later load would
  // call Bind anew.
  const std::unique_ptr<LayoutBinder> binder = (GetBinder(), std::move(binder_));
  binder->FillMembers();
  if (auto* handler = dynamic_cast<UiCommandHandler*>(this)) {
    for (const LayoutBinder::Command& command : binder->GetCommands())
      handler->Hear(command.type, command.call);
  }
  OnNodesLoaded();
}
