#pragma once

#include <string>

#include "engine/base/object.h"

// Events that the publisher counts.
class AdjustWrapper {
 public:
  enum AdjustEventType : int {
    kFirstUpdate = 0,
    kFirstJoin = 1,
    kNickname = 2,
    kFirstFlight = 3,
    kTutorialGrade5 = 4,
    kRank5 = 5,
    kRank10 = 6,
    kFirstPayment = 7,
    kPaymentsAbove18 = 8,
    kPaymentsAbove98 = 9,
  };
  static void TrackEvent(const std::string& token);  // an empty one sends nothing
};

// Web pages, in the game's own view or in the phone's browser.
class WebView : public engine::Object {
 public:
  bool init();
  void showWebView(const std::string& url, float x, float y, float width, float height);
  void updateURL(const std::string& url);
  void removeWebView();
  void externalBrowserOpenURL(const std::string& url);
};

// Notifications that the phone shows at a later time.
class Alarm {
 public:
  static void SetEnable(bool on);
  static void Register(const std::string& key, const std::string& title, const std::string& message,
                       int seconds);
  static void Unregister(const std::string& key);
  static void SetImagePath(const std::string& path);
};
