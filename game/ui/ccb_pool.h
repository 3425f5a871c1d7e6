#pragma once

#include <deque>
#include <map>
#include <string>

#include "engine/base/geometry.h"
#include "engine/layout/timeline_manager.h"
#include "engine/scene/node.h"

// Free instances of small layouts (list rows, badges, battle effects), handed out again instead of being
// built anew. They come back unchanged: whoever tinted or renamed something restores it.
class CCBPool {
 public:
  // Which layout, and how it is built. `keep` takes no part in the comparison.
  struct Key {
    Key();  // for the window's size
    explicit Key(const std::string& file);
    Key(const std::string& file, engine::Size parentSize, bool withTimeline = false, float speed = 1,
        int updateSelection = 0, bool keep = false);
    friend bool operator<(const Key& a, const Key& b);

    std::string file;
    engine::Size parentSize;  // what the layout's relative values refer to
    bool withTimeline = false;
    float speed = 1;
    int updateSelection = 0;  // the clock on which its nodes live
    bool keep = false;        // free instances survive the clean-up between scenes
  };
  struct Handle {
    Ref<engine::Node> node;  // none when the layout can't be read
    Ref<engine::TimelineManager> timeline;
  };

  static CCBPool* Get();  // none outside a run

  void Init() {}
  void Uninit() { ClearAllFreeCCB(true); }

  Handle AcquireCCBWithAniMgr(const Key& key);
  Ref<engine::Node> AcquireCCB(const Key& key);
  // Gives an instance back under the key it was taken with, after it was taken off its parent without
  // cleanup. Without a pool it just ends.
  static void ReleaseCCB(const Key& key, Handle handle);
  static void ReleaseCCB(const Key& key, engine::Node* node);
  // Makes sure that one free instance waits.
  void Precache(const Key& key, int count);
  void ClearAllFreeCCB(bool force);

 private:
  std::map<Key, std::deque<Handle>> free_;
};
