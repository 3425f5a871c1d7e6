/*
 * Owns the single shared context and brings its services up and down in a fixed order. Init
 * publishes the instance first, then fills the constants, then builds the services one by one;
 * Uninit goes the opposite way. The getters return null before a service exists and after it is
 * gone, so callers have to check.
 */
#include "game/app/common_context.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include "engine/storage/user_defaults.h"
#include "game/app/audio_manager.h"
#include "game/data/user_local_data.h"
#include "game/ui/ccb_pool.h"

namespace {

std::unique_ptr<CommonContext> instance;

// This device's id: made once, kept for good.
std::string LoadInstallId() {
  engine::UserDefaults& defaults = engine::UserDefaults::Get();
  std::string id = defaults.GetString("install_id");
  if (id.empty()) {
    id = boost::uuids::to_string(boost::uuids::random_generator()());
    defaults.SetString("install_id", id);
    // Written out at once, because the next start must find this same id.
    defaults.Flush();
  }
  return id;
}

}  // namespace

// Constructor and destructor stand here because the unique_ptr members need the complete service
// types, which the header only forward-declares.
CommonContext::CommonContext() = default;
CommonContext::~CommonContext() = default;

void CommonContext::Init() {
  // The services look for the constants here while they start.
  instance.reset(new CommonContext);
  instance->constants_.Load(LoadInstallId());
  instance->layoutPool_ = std::make_unique<CCBPool>();
  instance->layoutPool_->Init();
  instance->audioManager_ = std::make_unique<AudioManager>();
  instance->audioManager_->Init();
  instance->localData_ = std::make_unique<UserLocalData>();
}

void CommonContext::Uninit() {
  if (!instance) return;
  instance->localData_.reset();
  // The manager is still reachable through GetAudioManager while it shuts down; only the reset
  // takes it away.
  instance->audioManager_->Uninit();
  instance->audioManager_.reset();
  instance->layoutPool_->Uninit();
  instance->layoutPool_.reset();
  instance.reset();
}

CommonContext* CommonContext::Get() {
  return instance.get();
}

const CommonConst* CommonContext::GetConst() {
  return instance ? &instance->constants_ : nullptr;
}

CCBPool* CommonContext::GetCCBPool() {
  return instance ? instance->layoutPool_.get() : nullptr;
}

AudioManager* CommonContext::GetAudioManager() {
  return instance ? instance->audioManager_.get() : nullptr;
}

UserLocalData* CommonContext::GetUserLocalData() {
  return instance ? instance->localData_.get() : nullptr;
}
