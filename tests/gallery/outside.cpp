#include "engine/base/director.h"
#include "engine/draw/label.h"
#include "engine/java/java.h"
#include "engine/net/http_client.h"
#include "engine/scene/layer.h"
#include "engine/sound/sound_engine.h"
#include "engine/storage/files.h"
#include "engine/storage/user_defaults.h"
#include "tests/gallery/gallery.h"

namespace gallery {
namespace {

using namespace engine;

constexpr const char* kFont = "Fonts/round.ttf";
constexpr Color kPaper{247, 240, 226}, kInk{74, 59, 42}, kGood{62, 142, 98}, kBad{196, 78, 66};

// What lies outside the engine, and whether it answers: files, settings, Java, sound, the game server.
class OutsidePage : public ColorLayer {
 public:
  bool init() override {
    SetColor(kPaper);
    scale_ = Director::Get().GetUiScale();
    top_ = GetContentSize().height - 90 * scale_;
    AddLine("What lies outside", 44, kInk);
    top_ -= 30 * scale_;

    auto config = ReadFile("config.xml");
    AddRow("Files", config ? "config.xml, " + std::to_string(config->size()) + " bytes" : "",
           config.has_value());
    int visits = UserDefaults::Get().GetInt("gallery_visits") + 1;
    UserDefaults::Get().SetInt("gallery_visits", visits);
    AddRow("Settings", "visit " + std::to_string(visits), UserDefaults::Get().Flush());
    std::string java = AskJava("java.version");
    AddRow("Java", "version " + java, !java.empty());
    float seconds = SoundEngine::Get().GetEffectDuration(kSound);
    SoundEngine::Get().PlayEffect(kSound);
    AddRow("Sound", std::to_string(int(seconds * 1000)) + " ms", seconds > 0);
    AskServer();
    return true;
  }

 private:
  static constexpr const char* kSound = "Sound/android/click.wav";

  static std::string AskJava(const char* property) {
    return Java::CallString("java/lang/System", "getProperty", "(Ljava/lang/String;)Ljava/lang/String;",
                            {property});
  }

  void AskServer() {
    auto request = MakeRef<HttpRequest>();
    request->url = AskJava("vantor.server") + "/";
    request->replyTarget = this;
    request->onReply = [this](const HttpReply& reply) {
      bool answered = reply.status > 0;
      AddRow("Server", answered ? "status " + std::to_string(reply.status) : reply.error, answered);
    };
    HttpClient::Get().Send(request.get());
  }

  void AddRow(const std::string& name, const std::string& answer, bool isGood) {
    AddLine(name + ": " + (answer.empty() ? "no answer" : answer), 30, isGood ? kGood : kBad);
  }

  void AddLine(const std::string& text, float size, Color color) {
    auto label = TextLabel::create(text, kFont, size * scale_);
    label->SetAnchor({0, 0.5f});
    label->SetPosition(50 * scale_, top_);
    label->SetColor(color);
    AppendChild(label.get());
    top_ -= 60 * scale_;
  }

  float scale_ = 1, top_ = 0;
};

}  // namespace

void BuildOutside(Scene* scene) {
  scene->AppendChild(MakeInitialised<OutsidePage>().get());
}

}  // namespace gallery
