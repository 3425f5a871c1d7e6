package com.morvane.VANTORGL;

/** The phone's renderer: it loads the game library and tells it of the surface on which it draws. */
public final class GameRenderer {
  static {
    System.loadLibrary("vantor");
  }

  private GameRenderer() {}

  public static void onSurfaceCreated(int width, int height) {
    nativeSurfaceCreated(width, height);
  }

  public static void onSurfaceChanged() {
    nativeSurfaceChanged();
  }

  private static native void nativeSurfaceCreated(int width, int height);

  private static native void nativeSurfaceChanged();
}
