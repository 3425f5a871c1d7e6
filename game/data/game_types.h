#pragma once

// Enumerations that several areas share. Values are fixed: they travel in commands, tables and server data.

// The battle mode chosen on the home page.
enum class BattleMode : int { kNormal = 0, kBoss = 1, kDungeon = 2 };

enum class FriendshipRequestType : int { kNone = 0, kAccept = 1, kReject = 2 };

enum class ShopType : int { kSpirit = 0, kGold = 1 };

// The picture on a message box's button.
enum class MessageBoxBtnType : int {
  kYes = 0,
  kNo = 1,
  kConfirm = 2,
  kReselect = 3,
  kClose = 4,
  kDetail = 5
};

enum class LanguageOption : int { kEnglish = 1, kKorean = 2, kJapanese = 3, kChinese = 4 };

// How one start-up run logs in.
enum class LoginWay : int { kPlatform = 0, kTestAccount = 1, kPlatformChosen = 2, kLanguageChange = 4 };
