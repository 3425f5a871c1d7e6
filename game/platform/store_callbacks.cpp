#include "game/platform/store_callbacks.h"

#include <vector>

#include "engine/java/java.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

std::vector<std::function<void()>> held;

// The number of the first row that sells this product: 0 when that row has none, -1 when there is no such
// row.
int FindShopRow(const char* table, const char* productField, const std::string& productId) {
  for (const DBRow& row : ClientDb::GetRows(table)) {
    if (productId == row[productField].ToString()) return row.GetNo();
  }
  return -1;
}

}  // namespace

void RunStoreCallback(std::function<void()> callback) {
  engine::Java::RunOnMainThread([callback = std::move(callback)] {
    if (LobbyContext::GetSessionId().empty()) {
      held.push_back(callback);
    } else {
      callback();
    }
  });
}

void RunHeldStoreCallbacks() {
  std::vector<std::function<void()>> callbacks;
  callbacks.swap(held);
  for (auto& callback : callbacks) callback();
}

void ShowPaymentMessageBox(const std::string& content) {
  ShowForcedMessageBox(ClientDb::GetCaption("error_from_server_title"), content, UiCommandType::kCloseOnly);
}

void SendReceiptToGameServer(const char* productField, const std::string& productId,
                             const std::string& receipt) {
  if (int no = FindShopRow("spirit_stone_shop_item", productField, productId); no > 0) {
    ServerCommunicator::Get()->RequestBuySpiritStoneStep2_android(no, receipt);
  } else if (no = FindShopRow("package_shop_item", productField, productId); no > 0) {
    ServerCommunicator::Get()->RequestBuyPackageStep2_android(no, receipt);
  }
}
