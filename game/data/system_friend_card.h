#pragma once

#include <string>
#include <vector>

// The card that the built-in friend lends. It is remembered on the device alone.
class SystemFriendCard {
 public:
  static const char* GetDataKey() { return "system_friend_vantor_card_data"; }

  void Init();
  bool IsEnableSystemFirendCard() const;
  void LoadSystemFriendData();  // after every login
  void LoadSystemFriendCardData();
  void SaveSystemFriendCardData() const;
  void GetSystemFriendCardList(std::vector<int>& list) const;  // the cards that may be lent
  bool ResetSystemFriendCardData();  // another card; false when there is none to lend

  std::string userId;
  int rank = 100;
  int cardNo = -1;
  int cardLevel = 70;
  int cardGrade = 4;
  int cardAttackPower = 0;
  int lastHireTime = 0;
};
