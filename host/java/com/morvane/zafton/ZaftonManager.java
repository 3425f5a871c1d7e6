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
 * A platform to test with: one player who is always let in, with friends of the neighbourhood. It answers like the
 * real one, from a thread of its own.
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
            HttpResponse<String> response = ask(address);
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
    answerFromServer(requestCode, "profile");
  }

  public static void requestFriends(int requestCode) {
    answerFromServer(requestCode, "friends");
  }

  /** The game server of this computer knows who lives in the neighbourhood; without it the player is alone. */
  private static void answerFromServer(int requestCode, String question) {
    int failure = takeFailure(question);
    answer(
        () -> {
          String answer = "{}";
          try {
            answer = ask(System.getProperty("vantor.server", "") + "/platform/" + question).body();
          } catch (java.io.IOException | InterruptedException | IllegalArgumentException e) {
            System.err.println("The platform's friends are out of reach: " + e.getMessage());
          }
          handleResponseFromZafton(requestCode, "", answer, failure, "", 0, "");
        });
  }

  private static HttpResponse<String> ask(String address)
      throws java.io.IOException, InterruptedException {
    HttpRequest request =
        HttpRequest.newBuilder(URI.create(address)).timeout(Duration.ofSeconds(30)).build();
    return HttpClient.newHttpClient().send(request, HttpResponse.BodyHandlers.ofString());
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
