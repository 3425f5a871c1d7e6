/*
 * Asks the services around the engine for a sign of life and writes each answer to the diary.
 * Files, settings and the Java version are tried as soon as the page opens; sound and server wait
 * for their buttons. The server's answer comes later, through a callback.
 */
#include "engine/java/java.h"
#include "engine/net/http_client.h"
#include "engine/sound/sound_engine.h"
#include "engine/storage/files.h"
#include "engine/storage/user_defaults.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

constexpr const char* kSound = "Sound/android/click.wav";

// The signature says that the Java method takes one String and returns a String.
std::string AskJava(const char* property) {
  return Java::CallString("java/lang/System", "getProperty", "(Ljava/lang/String;)Ljava/lang/String;",
                          {property});
}

void TellFiles(GalleryPage& page) {
  const std::optional<std::string> config = ReadFile("config.xml");
  page.Tell(config ? "config.xml has " + std::to_string(config->size()) + " bytes"
                   : "There is no config.xml");
  UserDefaults& settings = UserDefaults::Get();
  // The new count is set before the flush, so after 4 visits the line says 5; if the flush fails,
  // the diary says so instead.
  settings.SetInt("gallery_visits", settings.GetInt("gallery_visits") + 1);
  page.Tell(settings.Flush() ? "Visit " + std::to_string(settings.GetInt("gallery_visits")) + " was noted"
                             : "The settings can't be written");
}

void AskServer(GalleryPage* page) {
  auto request = MakeRef<HttpRequest>();
  // The server's address comes from a Java property, and the path is appended as it is.
  request->url = AskJava("vantor.server") + "/redirect";
  request->replyTarget = page;
  // Runs when the reply is there, long after this function may have returned, so it captures the
  // page and nothing local.
  request->onReply = [page](const HttpReply& reply) {
    page->Tell(reply.succeeded ? "The server answers with " + std::to_string(reply.body.size()) + " bytes"
                               : "The server does not answer: " + reply.error);
  };
  HttpClient::Get().Send(request.get());
}

}  // namespace

// What lies outside the engine, and whether it answers: files, settings, Java, sound, the game server.
void BuildOutside(Scene* scene) {
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "outside.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  TellFiles(*page);
  page->Tell("Java is version " + AskJava("java.version"));
  page->On("PlaySound", [=](Object*) {
    SoundEngine::Get().PlayEffect(kSound);
    // The duration is turned from seconds into milliseconds and cut, not rounded: 0.0456 becomes
    // 45.
    const int milliseconds = static_cast<int>(SoundEngine::Get().GetEffectDuration(kSound) * 1000);
    page->Tell("A click of " + std::to_string(milliseconds) + " ms");
  });
  page->On("AskServer", [=](Object*) { AskServer(page); });
}

}  // namespace gallery
