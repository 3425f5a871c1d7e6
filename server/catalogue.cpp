/*
 * Joins the route lists of all areas into one index by path and looks requests up in it. The index
 * is built at the first lookup and then kept.
 */
#include "server/catalogue.h"

#include <map>

namespace loopback {
namespace {

std::map<std::string_view, const Route*> MakeIndex() {
  std::map<std::string_view, const Route*> index;
  for (auto routes : {LoginRoutes(), BattleRoutes(), CardRoutes(), SynthesisRoutes(), ShopRoutes(),
                      ItemRoutes(), SummonRoutes(), BlackMarketRoutes(), MagicStoneRoutes(), MailRoutes(),
                      FriendRoutes(), ModeRoutes(), AccountRoutes()}) {
    // The index points into the areas' own arrays, which must therefore outlive it.
    for (const Route& route : routes) index.emplace(route.path, &route);
  }
  return index;
}

}  // namespace

const Route* FindRoute(std::string_view path) {
  static const std::map<std::string_view, const Route*> kIndex = MakeIndex();
  auto found = kIndex.find(path);
  return found == kIndex.end() ? nullptr : found->second;
}

}  // namespace loopback
