package com.morvane.VANTORGL;

import com.morvane.billing.AndroidBilling;
import com.morvane.common.DeviceStore;
import java.util.ArrayList;
import java.util.List;
import java.util.UUID;

/** A store to test with: every payment succeeds, and a purchase stays until the game consumes it. */
public final class GameGooglePlay {
  private static final String UNCONSUMED = "unconsumed_purchase"; // one a line

  private static boolean initialised;

  /** The purchase with which the game is dealing. */
  private static String current = "";

  private GameGooglePlay() {}

  public static void initBilling() {
    initialised = true;
    AndroidBilling.initCallback(1, 0);
  }

  public static boolean getInitCompleted() {
    return initialised;
  }

  public static int getUnconsumedPurchasesCount() {
    return getUnconsumed().size();
  }

  public static void aimUnconsumedPurchase() {
    current = getUnconsumed().get(0);
    AndroidBilling.aimUnconsumedCallback(current, 0);
  }

  public static void requestInAppBilling(String productId, String payload) {
    if (DeviceStore.declinesPayments()) {
      AndroidBilling.requestCallback("{\"status\":-1005,\"message\":\"\"}");
      return;
    }
    // No two receipts are alike: the game server gives goods once for each.
    current =
        "{\"orderId\":\""
            + UUID.randomUUID()
            + "\",\"productId\":"
            + Json.quote(productId)
            + ",\"developerPayload\":"
            + Json.quote(payload)
            + "}";
    List<String> purchases = getUnconsumed();
    purchases.add(current);
    DeviceStore.set(UNCONSUMED, String.join("\n", purchases));
    AndroidBilling.requestCallback("{\"status\":0,\"message\":" + Json.quote(current) + "}");
  }

  public static void consumePurchase() {
    List<String> purchases = getUnconsumed();
    purchases.remove(current);
    DeviceStore.set(UNCONSUMED, String.join("\n", purchases));
    AndroidBilling.consumeCallback("{\"status\":0}", 0);
  }

  private static List<String> getUnconsumed() {
    String lines = DeviceStore.get(UNCONSUMED);
    return new ArrayList<>(lines.isEmpty() ? List.of() : List.of(lines.split("\n")));
  }
}
