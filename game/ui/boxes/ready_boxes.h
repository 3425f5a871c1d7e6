#pragma once

#include <rapidjson/document.h>

#include <string>
#include <vector>

#include "game/data/data_records.h"
#include "game/data/game_types.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

// Message boxes with fixed wording, the same wherever they come from. `reply` is posted when the button is
// pressed. Forced ones appear even while a scene builds its screens, or as soon as it has them.

void ShowNetworkErrorMessageBox(UiCommandType reply);  // forced
void ShowRetryRequestMessageBox(UiCommandType reply);
void ShowTextNoticeErrorMessageBox();
void ShowReviewRewardMesssageBox();  // with what the present reply gave
void ShowGuestWarningBox();
void ShowNotExistTodayBattleMessageBox();
void ShowGetConfigErrorMessageBox(int code, UiCommandType reply);
void ShowDoNotSupportMessageBox();
void ShowKakaoErrorMessage(int code);
// For a server reply that reports an error; forced.
void ShowUnknownErrorMessageBox(const rapidjson::Value& document, UiCommandType reply);
void ShowPurchaseSuccessBox();  // likewise; forced

// What the player wants to buy costs more than he has: "yes" leads to the shop.
// Price::CheckOwned shows the right one.
void ShowNotEnoughGoldBox();
void ShowNotEnoughSpiritStoneBox(UiCommandType yes = UiCommandType::kOpenSpiritStoneShop);

// One button below the given texts; forced.
void ShowForcedMessageBox(const std::string& title, const std::string& content, UiCommandType reply);

// One button below the given texts and what the player gets, so many things at most.
inline constexpr size_t kMostGainsInBox = 5;
void ShowGainMessageBox(const std::string& title, const std::string& content, const std::vector<Asset>& gains,
                        UiCommandType reply = UiCommandType::kCloseOnly);

// Any other box, with captions by their ids.
void ShowOneButtonMessageBox(const std::string& titleCaptionId, const std::string& contentCaptionId,
                             UiCommandType reply = UiCommandType::kCloseOnly,
                             MessageBoxBtnType button = MessageBoxBtnType::kConfirm);
void ShowTwoButtonMessageBox(const std::string& titleCaptionId, const std::string& contentCaptionId,
                             UiCommandType reply1, MessageBoxBtnType button1, UiCommandType reply2,
                             MessageBoxBtnType button2);
