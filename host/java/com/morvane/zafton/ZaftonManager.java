package com.morvane.zafton;

import java.net.URI;
import java.net.http.HttpClient;
import java.net.http.HttpRequest;
import java.net.http.HttpResponse;
import java.time.Duration;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.atomic.AtomicInteger;

/**
 * A platform to test with: one player who is always let in, with a few friends. It answers like the real one, from
 * a thread of its own.
 */
public final class ZaftonManager {
  private static final int SESSION_FAILED = 1;
  private static final int SESSION_OPEN = 2;
  private static final int SESSION_CLOSED = 4;
  private static final int NO_ANSWER = -1;

  private static final ExecutorService ANSWERS =
      Executors.newSingleThreadExecutor(
          work -> {
            Thread thread = new Thread(work, "platform");
            thread.setDaemon(true);
            return thread;
          });

  private static final AtomicInteger WAITING = new AtomicInteger();

  /** What fails at its next request, with its error code. */
  private static final Map<String, Integer> FAILURES = new ConcurrentHashMap<>();

  private ZaftonManager() {}

  /** Whether an answer is still on its way; the play tests let no time pass meanwhile. */
  public static boolean isAnswering() {
    return WAITING.get() > 0;
  }

  /** For tests: the next "zone", "login", "profile" or "friends" fails. */
  public static void failNext(String request, int errorCode) {
    FAILURES.put(request, errorCode);
  }

  private static int takeFailure(String request) {
    Integer errorCode = FAILURES.remove(request);
    return errorCode == null ? 0 : errorCode;
  }

  private static void answer(Runnable work) {
    WAITING.incrementAndGet();
    ANSWERS.execute(
        () -> {
          try {
            work.run();
          } finally {
            WAITING.decrementAndGet();
          }
        });
  }

  /** Asks the publisher's server in which zone the player is at home. */
  public static void requestBranchZone(int requestCode, String address) {
    int failure = takeFailure("zone");
    if (failure != 0) {
      answer(() -> handleResponseFromBranch(requestCode, "", "", failure, "no zone"));
      return;
    }
    answer(
        () -> {
          try {
            HttpRequest request =
                HttpRequest.newBuilder(URI.create(address)).timeout(Duration.ofSeconds(10)).build();
            HttpResponse<String> response =
                HttpClient.newHttpClient().send(request, HttpResponse.BodyHandlers.ofString());
            int error = response.statusCode() == 200 ? 0 : response.statusCode();
            handleResponseFromBranch(requestCode, "", response.body(), error, "");
          } catch (java.io.IOException | InterruptedException | IllegalArgumentException e) {
            handleResponseFromBranch(requestCode, "", "", NO_ANSWER, "no answer");
          }
        });
  }

  public static void login() {
    int failure = takeFailure("login");
    int state = failure == 0 ? SESSION_OPEN : SESSION_FAILED;
    answer(() -> handleSessionCallBack(state, "", "", failure, "", failure == 0 ? "" : "no login"));
  }

  public static void logout() {
    answer(() -> handleSessionCallBack(SESSION_CLOSED, "", "", 0, "", ""));
  }

  public static void requestProfile(int requestCode) {
    int failure = takeFailure("profile");
    String profile =
        "{\"user_info\":{\"userkey\":1001,\"nickname\":\"Pilot\",\"profile_img\":\"\","
            + "\"profile_thumb_img\":\"\"}}";
    answer(() -> handleResponseFromZafton(requestCode, "", profile, failure, "", 0, ""));
  }

  public static void requestFriends(int requestCode) {
    int failure = takeFailure("friends");
    StringBuilder friends = new StringBuilder("{\"friends_game\":[");
    String[] names = {"Hana", "Milo", "Suni"};
    for (int i = 0; i < names.length; i++) {
      friends
          .append(i == 0 ? "" : ",")
          .append("{\"idx\":")
          .append(i + 1)
          .append(",\"f_userkey\":")
          .append(2001 + i)
          .append(",\"f_type\":1,\"nickname\":\"")
          .append(names[i])
          .append("\",\"profile_img\":\"\",\"regdate\":0}");
    }
    String answer = friends.append("]}").toString();
    answer(() -> handleResponseFromZafton(requestCode, "", answer, failure, "", 0, ""));
  }

  private static native void handleSessionCallBack(
      int state, String text1, String text2, int errorCode, String text3, String errorMessage);

  private static native void handleResponseFromBranch(
      int requestCode, String text1, String responseJson, int errorCode, String errorMessage);

  private static native void handleResponseFromZafton(
      int requestCode,
      String text1,
      String responseJson,
      int errorCode,
      String text2,
      int number,
      String text3);
}
