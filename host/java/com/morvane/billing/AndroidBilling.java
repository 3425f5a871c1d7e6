package com.morvane.billing;

/** Through this class the store's answers reach the game library. */
public final class AndroidBilling {
  private AndroidBilling() {}

  public static native void initCallback(int result, int code);

  public static native void requestCallback(String json);

  public static native void aimUnconsumedCallback(String json, int code);

  public static native void consumeCallback(String json, int code);
}
