package com.morvane.common;

/** The app's activity: the game library asks it for the phone's services. */
public final class Game {
  private static final Game ACTIVITY = new Game();

  private Game() {}

  /** The object whose instance methods the game library calls. */
  public static Object getJavaActivity() {
    return ACTIVITY;
  }
}
