package com.morvane.common;

import com.morvane.zafton.ZaftonManager;
import java.util.Locale;
import java.util.TreeMap;

/** The app's activity: the game library asks it for the phone's services. */
public final class Game {
  private static final Game ACTIVITY = new Game();
  private static volatile boolean onMobileNetwork;

  private final TreeMap<String, Integer> scores = new TreeMap<>();
  private boolean signedIn = true; // by itself, as phones do

  private Game() {}

  /** The object whose instance methods the game library calls. */
  public static Object getJavaActivity() {
    return ACTIVITY;
  }

  // -- The platform

  public static String ZaftonGetGameCode() {
    return "vantor";
  }

  public static String ZaftonGetDeviceID() {
    return "desktop";
  }

  public static String ZaftonGetMCC() {
    return "450";
  }

  public static String ZaftonGetLanguage() {
    return Locale.getDefault().toString();
  }

  public static String ZaftonGetCountryISO() {
    return System.getProperty("vantor.language", Locale.getDefault().getLanguage());
  }

  public static String ZaftonGetAccessToken() {
    return "test-token";
  }

  public static boolean ZaftonIsBeforeSuccessfulLogin() {
    return !DeviceStore.get("platform_login").isEmpty();
  }

  public static void ShowMorvaneMainUI() {
    say("the platform's main screen");
  }

  public static void ZaftonRequestBranchGetZone(int requestCode, String address) {
    ZaftonManager.requestBranchZone(requestCode, address);
  }

  public static void ZaftonLogin() {
    DeviceStore.set("platform_login", "done");
    ZaftonManager.login();
  }

  public static void ZaftonLogout() {
    ZaftonManager.logout();
  }

  public static void ZaftonWithDraw() {
    ZaftonManager.logout();
  }

  public static void ZaftonRequestProfile(int requestCode) {
    ZaftonManager.requestProfile(requestCode);
  }

  public static void ZaftonRequestFriends(int requestCode) {
    ZaftonManager.requestFriends(requestCode);
  }

  // -- The device

  public static String GetVersionName() {
    return "1.0";
  }

  public static String GetServicePlatformName() {
    return System.getProperty("vantor.store", "google_play");
  }

  public static String DeviceModel() {
    return "Desktop";
  }

  public static String DeviceOSVersion() {
    return System.getProperty("os.version");
  }

  public static boolean IsWifiConnected() {
    return !onMobileNetwork;
  }

  public static boolean IsMobileConnected() {
    return onMobileNetwork;
  }

  /** For tests. */
  public static void setOnMobileNetwork(boolean mobile) {
    onMobileNetwork = mobile;
  }

  public static String GetGCMToken() {
    return DeviceStore.get("push").isEmpty() ? "" : "desktop-push-token";
  }

  public static void registPush() {
    DeviceStore.set("push", "on");
  }

  public static void unregistPush() {
    DeviceStore.set("push", "");
  }

  public static void CopyToClipBoard(String text) {
    say("copied: " + text);
  }

  public static void AdjustCPICustomeEvent(String token) {
    say("counted: " + token);
  }

  public static void extenalBrowserOpenURL(String url) {
    if (System.getenv("DISPLAY") == null) {
      say("a web page: " + url);
      return;
    }
    try {
      new ProcessBuilder("xdg-open", url).start(); // the address is one argument, never a command line
    } catch (java.io.IOException e) {
      say("no browser for " + url);
    }
  }

  // -- Alarms

  public static void SetGameAlarmState(boolean on) {
    DeviceStore.set("alarms", on ? "on" : "off");
  }

  public static void RegisterAlarm(String key, String title, String message, int seconds) {
    DeviceStore.set("alarm." + key, seconds + " s: " + title + " - " + message);
  }

  public static void UnregisterAlarm(String key) {
    DeviceStore.set("alarm." + key, "");
  }

  public static void SetGameAlarmNotificationImagePath(String path) {}

  // -- The web view

  public void displayWebView(int x, int y, int width, int height, float scale) {
    say("a web view of " + width + " x " + height);
  }

  public void updateURL(String url) {
    say("the web view shows " + url);
  }

  public void removeWebView() {
    say("the web view is gone");
  }

  // -- Game services

  public boolean PGSIsSignedIn() {
    return signedIn;
  }

  public void PGSConnect() {
    signedIn = true;
  }

  public void PGSDisconnect() {
    signedIn = false;
  }

  public void ShowAchievement() {
    say("achievements: " + DeviceStore.get("achievements"));
  }

  public void ShowLeaderboard() {
    say("leaderboards: " + scores);
  }

  public void AchievementUnlock(String id) {
    String unlocked = DeviceStore.get("achievements");
    if (!unlocked.contains(id + ";")) {
      DeviceStore.set("achievements", unlocked + id + ";");
    }
  }

  public void SubmitScore(String leaderboardId, int score) {
    scores.merge(leaderboardId, score, Math::max);
  }

  private static void say(String what) {
    System.out.println("phone: " + what);
  }
}
