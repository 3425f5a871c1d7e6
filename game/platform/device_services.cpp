#include "game/platform/device_services.h"

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/java/java.h"

namespace {
constexpr const char* kGame = engine::Java::kGameClass;
constexpr auto kQuiet = engine::Java::Missing::kQuiet;
}  // namespace

void AdjustWrapper::TrackEvent(const std::string& token) {
  engine::Log("AdjustWrapper::TrackEvent() = %s", token.c_str());
  if (!token.empty())
    engine::Java::CallVoid(kGame, "AdjustCPICustomeEvent", "(Ljava/lang/String;)V", {token});
}

bool WebView::init() {
  engine::Log("Test : WebView::init()");
  return true;
}

void WebView::showWebView(const std::string& url, float x, float y, float width, float height) {
  // Place and size lose their fraction, so 10.9 becomes 10, while the UI scale stays a float. The
  // view is opened without an address, which follows in a call of its own.
  engine::Java::CallActivityVoid("displayWebView", "(IIIIF)V",
                                 {static_cast<int>(x), static_cast<int>(y), static_cast<int>(width),
                                  static_cast<int>(height), engine::GetUiScale()});
  updateURL(url);
}

void WebView::updateURL(const std::string& url) {
  engine::Java::CallActivityVoid("updateURL", "(Ljava/lang/String;)V", {url});
}

void WebView::removeWebView() {
  engine::Java::CallActivityVoid("removeWebView", "()V");
}

void WebView::externalBrowserOpenURL(const std::string& url) {
  // Java methods are found by their text, so extenalBrowserOpenURL must keep this spelling for as
  // long as Java does.
  engine::Java::CallVoid(kGame, "extenalBrowserOpenURL", "(Ljava/lang/String;)V", {url}, kQuiet);
}

void Alarm::SetEnable(bool on) {
  engine::Java::CallVoid(kGame, "SetGameAlarmState", "(Z)V", {on}, kQuiet);
}

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message,
                     int seconds) {
  engine::Java::CallVoid(kGame, "RegisterAlarm", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
                         {key, title, message, seconds}, kQuiet);
}

void Alarm::Unregister(const std::string& key) {
  // Takes the key that Register was given.
  engine::Java::CallVoid(kGame, "UnregisterAlarm", "(Ljava/lang/String;)V", {key}, kQuiet);
}

void Alarm::SetImagePath(const std::string& path) {
  engine::Java::CallVoid(kGame, "SetGameAlarmNotificationImagePath", "(Ljava/lang/String;)V", {path}, kQuiet);
}
