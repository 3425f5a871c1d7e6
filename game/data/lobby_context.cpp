#include "game/data/lobby_context.h"

#include "game/data/shared_config.h"

const SharedConfig& LobbyContext::GetSharedConfig() {
  static const SharedConfig none;
  return none;
}
