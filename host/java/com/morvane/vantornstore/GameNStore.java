package com.morvane.vantornstore;

import com.morvane.VANTORGL.Json;
import com.morvane.common.DeviceStore;
import java.util.UUID;

/** The second store to test with. */
public final class GameNStore {
  private GameNStore() {}

  public static void initializeInNStore() {}

  public static void requestPaymentInNStore(String product, int price, String payload) {
    if (DeviceStore.declinesPayments()) {
      nstorePaymentCancledCallback();
      return;
    }
    // No two receipts are alike: the game server gives goods once for each.
    String receipt =
        "{\"receipt\":{\"environment\":\"TEST\",\"paymentSeq\":\""
            + UUID.randomUUID()
            + "\",\"paymentTime\":0,\"productCode\":"
            + Json.quote(product)
            + ",\"extra\":"
            + Json.quote(payload)
            + "}}";
    nstorePaymentCompletedCallback(receipt, "{\"signature\":\"\"}");
  }

  public static void requestReceiptInNStore(String text) {
    nstoreReceivedReceiptCallback(text, "");
  }

  // The payment is over before the game's surface could come back.
  public static void ResumeCompleteForNIAPResult() {}

  private static native void nstoreReceivedPaymentSeqCallback(String paymentSeq);

  private static native void nstoreFinishBillingWithoutCallback();

  private static native void nstorePaymentCancledCallback();

  private static native void nstorePaymentCompletedCallback(String receipt, String signature);

  private static native void nstoreReceivedReceiptCallback(String receipt, String signature);

  private static native void nstoreBillingErrorCallback(String text, String error);
}
