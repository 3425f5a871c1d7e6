#pragma once

#include <set>

#include "game/screens/social/player_list_ui.h"
#include "game/ui/base_ui.h"

// Players whom the server proposes as friends. Each can be asked once.
class CandidateFriendListPageUi : public BaseUi {
 public:
  CandidateFriendListPageUi() : BaseUi(UiId::kFriendFindFriendPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void RequestCandidates();
  void OnCandidatesReceived(const DataStream& ids);
  void OnRequestSent();
  void OnRequestFailed() { target_.clear(); }
  void RequestFriendBtnSelector(const std::string& userId);
  void ExitBtnSelector();

  std::string target_;           // who is being asked
  std::set<std::string> asked_;  // since this list came
  Ref<engine::ScrollView> view_;
  Ref<PlayerListUi> list_;
};
