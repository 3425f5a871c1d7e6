#include "game/platform/device_services.h"

void AdjustWrapper::TrackEvent(const std::string&) {}

bool WebView::init() {
  return true;
}
void WebView::showWebView(const std::string&, float, float, float, float) {}
void WebView::updateURL(const std::string&) {}
void WebView::removeWebView() {}
void WebView::externalBrowserOpenURL(const std::string&) {}

void Alarm::SetEnable(bool) {}
void Alarm::Register(const std::string&, const std::string&, const std::string&, int) {}
void Alarm::Unregister(const std::string&) {}
void Alarm::SetImagePath(const std::string&) {}
