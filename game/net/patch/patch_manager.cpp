#include "game/net/patch/patch_manager.h"

struct PatchManager::State {};

PatchManager::PatchManager() = default;
PatchManager::~PatchManager() = default;
PatchManager& PatchManager::Get() {
  static PatchManager manager;
  return manager;
}
bool PatchManager::TryUpdateResourceFile(std::function<void(FileUpdateState)>, std::function<void(float)>,
                                         std::function<void(const std::string&)>, std::function<void(float)>,
                                         std::function<void(ResourceUpdateResultType)> onResult) {
  if (onResult) onResult(ResourceUpdateResultType::kPacksOff);
  return true;
}
void PatchManager::TryMultiUpdateResourceFile() {}
int PatchManager::GetMinorVersion() const {
  return 0;
}
int PatchManager::GetMajorVersion() const {
  return 0;
}
std::string PatchManager::GetPakFileName(const std::string&, int, int) {
  return "";
}
