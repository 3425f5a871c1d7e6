/*
 * Keeps one planned fault per path and hands it to matching requests, all under one mutex.
 */
#include "server/faults.h"

namespace loopback {

void Faults::Fail(const std::string& path, Fault fault, FaultDetails details) {
  std::lock_guard lock(mutex_);
  plans_.insert_or_assign(path, Plan{fault, std::move(details)});
}

void Faults::Clear() {
  std::lock_guard lock(mutex_);
  plans_.clear();
}

std::optional<Faults::Plan> Faults::Take(const std::string& path) {
  std::lock_guard lock(mutex_);
  auto found = plans_.find(path);
  if (found == plans_.end()) found = plans_.find("*");
  // With every = 10, requests 10 and 20 meet the fault.
  if (found == plans_.end() || ++found->second.requests % found->second.details.every != 0)
    return std::nullopt;
  Plan plan = found->second;
  // A negative count is never reduced, so that plan stays.
  if (found->second.details.times > 0 && --found->second.details.times == 0) plans_.erase(found);
  return plan;
}

}  // namespace loopback
