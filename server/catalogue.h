#pragma once

#include <span>
#include <string_view>

#include "server/call.h"

namespace loopback {

// Whether a request is answered before the player has logged in.
enum class Access { kPlayer, kAnyone };

struct Route {
  std::string_view path;
  Handler handler;
  Access access = Access::kPlayer;
};

// Every request of the game by its path, or null.
const Route* FindRoute(std::string_view path);

// The areas; each is a file of requests/.
std::span<const Route> LoginRoutes();
std::span<const Route> BattleRoutes();
std::span<const Route> CardRoutes();
std::span<const Route> SynthesisRoutes();
std::span<const Route> ShopRoutes();
std::span<const Route> ItemRoutes();
std::span<const Route> SummonRoutes();
std::span<const Route> BlackMarketRoutes();
std::span<const Route> MagicStoneRoutes();
std::span<const Route> MailRoutes();
std::span<const Route> FriendRoutes();
std::span<const Route> ModeRoutes();
std::span<const Route> AccountRoutes();

}  // namespace loopback
