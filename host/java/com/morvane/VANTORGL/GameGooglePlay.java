package com.morvane.VANTORGL;

import com.morvane.billing.AndroidBilling;
import com.morvane.common.DeviceStore;
import java.util.UUID;

/** A store to test with: every payment succeeds, and a purchase stays until the game consumes it. */
public final class GameGooglePlay {
  private static final String UNCONSUMED = "unconsumed_purchase";

  private GameGooglePlay() {}

  public static void initBilling() {
    AndroidBilling.initCallback(1, 0);
  }

  public static boolean getInitCompleted() {
    return true;
  }

  public static int getUnconsumedPurchasesCount() {
    return DeviceStore.get(UNCONSUMED).isEmpty() ? 0 : 1;
  }

  public static void aimUnconsumedPurchase() {
    AndroidBilling.aimUnconsumedCallback(DeviceStore.get(UNCONSUMED), 0);
  }

  public static void requestInAppBilling(String productId, String payload) {
    // No two receipts are alike: the game server gives goods once for each.
    String purchase =
        "{\"orderId\":\""
            + UUID.randomUUID()
            + "\",\"productId\":"
            + Json.quote(productId)
            + ",\"developerPayload\":"
            + Json.quote(payload)
            + "}";
    DeviceStore.set(UNCONSUMED, purchase);
    AndroidBilling.requestCallback("{\"status\":0,\"message\":" + Json.quote(purchase) + "}");
  }

  public static void consumePurchase() {
    DeviceStore.set(UNCONSUMED, "");
    AndroidBilling.consumeCallback("{\"status\":0}", 0);
  }
}
