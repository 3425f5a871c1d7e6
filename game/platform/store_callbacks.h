#pragma once

#include <functional>

#include "game/ui/ui_command.h"

// A store may answer when nobody is logged in (a paid purchase after a restart). Such an answer waits for the
// next login, because without the shop tables and the player's id the payment would be lost.
void RunStoreCallback(std::function<void()> callback);
void RunHeldStoreCallbacks();  // after a login

// Tells the player how a payment went wrong.
void ShowPaymentMessageBox(const std::string& content);

// Finds the shop row of a store's product and sends its receipt to the game server.
// `productField` names the row's field that holds this store's product ids.
void SendReceiptToGameServer(const char* productField, const std::string& productId,
                             const std::string& receipt);
