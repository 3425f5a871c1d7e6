/*
 * Builds layout instances on demand and keeps the returned ones in a queue per key. Acquiring
 * takes the one that has waited longest or builds another, and releasing puts it at the back; the
 * pool keeps no record of instances that are out. Only handles with a node enter the queues, and
 * Destroy relies on that.
 */
#include "game/ui/ccb_pool.h"

#include <tuple>
#include <utility>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"
#include "game/app/common_context.h"
#include "game/ui/command_tree.h"

namespace {

CCBPool::Handle Build(const CCBPool::Key& key) {
  CCBPool::Handle handle;
  engine::LayoutOptions options;
  options.parentSize = key.parentSize;
  options.speed = key.speed;
  if (key.withTimeline) options.manager = &handle.timeline;

  engine::Director& director = engine::Director::Get();
  const int selection = director.GetUpdateSelection();
  // The nodes get their clock from the director's selection while they are read, so it is switched
  // just for that and then put back for whatever is built next.
  director.SetUpdateSelection(key.updateSelection);
  handle.node = engine::ReadLayout(key.file, options);
  director.SetUpdateSelection(selection);
  if (!handle.node) handle.timeline.Reset();
  return handle;
}

void Destroy(const CCBPool::Handle& handle) {
  handle.node->DetachFromParent(false);
  handle.node->Cleanup();
}

}  // namespace

CCBPool::Key::Key() : Key("") {}

CCBPool::Key::Key(const std::string& file) : Key(file, engine::GetWindowSize()) {}

CCBPool::Key::Key(const std::string& file, engine::Size parentSize, bool withTimeline, float speed,
                  int updateSelection, bool keep)
    : file(file),
      parentSize(parentSize),
      withTimeline(withTimeline),
      speed(speed),
      updateSelection(updateSelection),
      keep(keep) {}

bool operator<(const CCBPool::Key& a, const CCBPool::Key& b) {
  const auto fields = [](const CCBPool::Key& key) {
    return std::tie(key.file, key.parentSize.width, key.parentSize.height, key.withTimeline, key.speed,
                    key.updateSelection);
  };
  return fields(a) < fields(b);
}

CCBPool* CCBPool::Get() {
  return CommonContext::GetCCBPool();
}

CCBPool::Handle CCBPool::AcquireCCBWithAniMgr(const Key& key) {
  const auto found = free_.find(key);
  // A queue that has been emptied stays in the map, so finding the key is not enough.
  if (found == free_.end() || found->second.empty()) return Build(key);
  Handle handle = std::move(found->second.front());
  found->second.pop_front();
  return handle;
}

Ref<engine::Node> CCBPool::AcquireCCB(const Key& key) {
  return AcquireCCBWithAniMgr(key).node;
}

void CCBPool::ReleaseCCB(const Key& key, Handle handle) {
  if (!handle.node) return;
  if (CCBPool* pool = Get()) {
    // An unloading screen may have silenced the row; without this it would hear no commands in its
    // next place.
    RegainCommandsBelow(handle.node.get());
    pool->free_[key].push_back(std::move(handle));
  } else {
    Destroy(handle);
  }
}

void CCBPool::ReleaseCCB(const Key& key, engine::Node* node) {
  ReleaseCCB(key, Handle{node, nullptr});
}

void CCBPool::Precache(const Key& key, int) {
  std::deque<Handle>& handles = free_[key];
  if (!handles.empty()) return;
  Handle handle = Build(key);
  // After a failed build the queue stays empty, so the next call tries again.
  if (handle.node) handles.push_back(std::move(handle));
}

void CCBPool::ClearAllFreeCCB(bool force) {
  for (auto entry = free_.begin(); entry != free_.end();) {
    // Keys that differ only in `keep` share an entry, and the key that opened it decides here. A
    // later one with another `keep` joins the queue without changing that.
    if (entry->first.keep && !force) {
      ++entry;
      continue;
    }
    for (const Handle& handle : entry->second) Destroy(handle);
    entry = free_.erase(entry);
  }
}
