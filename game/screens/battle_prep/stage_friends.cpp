/*
 * Gives the friends recorded for a stage to the three places in list order and hides the places
 * left over.
 */
#include "game/screens/battle_prep/stage_friends.h"

#include "game/data/lobby_context.h"
#include "game/screens/social/profile_picture.h"

void ShowStageFriends(int stageNo, const std::array<Ref<engine::Node>, 3>& places,
                      const std::array<Ref<engine::Sprite>, 3>& pictures) {
  const auto* friends = LobbyContext::GetZaftonFriendStageInfo().GetZaftonFriendUserIDList(stageNo);
  for (size_t i = 0; i < places.size(); ++i) {
    // A null list counts as empty. With two friends, places 0 and 1 show pictures and place 2 is
    // hidden.
    const bool isThere = friends && i < friends->size();
    places[i]->SetVisible(isThere);
    if (isThere) ShowProfilePicture(pictures[i], friends->at(i));
  }
}
