#include "engine/layout/timeline_manager.h"

namespace engine {

struct TimelineManager::State {};

TimelineManager::TimelineManager() = default;
TimelineManager::~TimelineManager() = default;
void TimelineManager::StopSequence() {}
Node* TimelineManager::GetRootNode() const {
  return nullptr;
}
void TimelineManager::Tick(float) {}

}  // namespace engine
