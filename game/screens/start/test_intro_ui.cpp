/*
 * Lets somebody enter with a typed id and password, with the platform's login, or go straight to a
 * test battle. OnNodesLoaded builds both fields from what the device remembers and leaves the
 * screen hidden until Show. A press for the test account checks both texts, stores them and then
 * replaces the running scene with the initial scene, which gets the login way and, for the test
 * account, the credentials. Show and Hide use the fields unchecked, so they need OnNodesLoaded to
 * have run.
 */
#include "game/screens/start/test_intro_ui.h"

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/user_defaults.h"
#include "game/app/scene_factory.h"
#include "game/app/util_text.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/start/open_battle_test.h"
#include "game/screens/start/protected_text.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kIdKey = "nickname";
constexpr const char* kPasswordKey = "password";
constexpr const char* kFieldPicture = "Graphics/InitScene/Image/login_id_pw.png";
constexpr engine::Size kFieldSize{373, 58};
constexpr float kFontSize = 26;
constexpr int kLongestId = 8, kLongestPassword = 15;

// A text is too long if cutting it to the limit changes it: an id of 8 characters comes back the
// same and passes, one of 9 does not.
bool IsLongerThan(const std::string& text, int characters) {
  return Util::CutUTF8String(text, characters) != text;
}

// A password found unprotected is written back protected, so the conversion happens once. This
// counts on UnprotectText handing such a text back unchanged.
std::string LoadPassword() {
  engine::UserDefaults& device = engine::UserDefaults::Get();
  std::string stored = device.GetString(kPasswordKey);
  if (stored.empty()) return "";
  std::string password = UnprotectText(stored);
  if (!IsProtectedText(stored)) {  // kept in the clear by an older version
    device.SetString(kPasswordKey, ProtectText(password));
    device.Flush();
  }
  return password;
}

}  // namespace

// A field that empties itself for typing, and gets its placeholder back when nothing was typed.
class TestIntroUi::Field : public engine::EditBoxDelegate {
 public:
  Field(engine::Node* place, const std::string& placeholder, const std::string& text,
        engine::EditBoxFlag flag)
      : placeholder_(placeholder) {
    Ref<engine::NineSliceSprite> background =
        engine::NineSliceSprite::create(kFieldPicture, {0, 0, kFieldSize.width, kFieldSize.height});
    engine::Director& director = engine::Director::Get();
    const engine::Size size = kFieldSize * engine::GetUiScale();
    box_ = engine::EditBox::create(size, background.get());
    box_->SetFont(director.GetResourceConfigData().GetLanguageFontPath(), kFontSize * engine::GetUiScale());
    box_->GetLabel()->SetDimensions(size);
    box_->GetLabel()->SetAlignment(engine::TextAlign::kCenter);
    box_->SetInputMode(engine::EditBoxMode::kSingleLine);
    box_->SetInputFlag(flag);
    // The placeholder is an ordinary caption, not a separate state of the box, which is why
    // IsFilled has to compare against it.
    box_->SetCaption(text.empty() ? placeholder : text);
    box_->SetEditDelegate(this);
    if (place) place->AppendChild(box_.get());
  }
  // The box may live on in the node tree after the field is gone, so it must not keep a pointer to
  // it.
  ~Field() override { box_->SetEditDelegate(nullptr); }

  // A remembered text goes too: whoever taps the field has to type it anew.
  void OnEditingBegan(engine::EditBox* box) override { box->SetCaption(""); }
  void OnReturn(engine::EditBox* box) override {
    if (box->GetCaption().empty()) box->SetCaption(placeholder_);
  }

  // Someone who types exactly the placeholder, such as "id", counts as having typed nothing.
  bool IsFilled() const { return !GetText().empty() && GetText() != placeholder_; }
  std::string GetText() const { return box_->GetCaption(); }
  void Clear() { box_->SetCaption(""); }
  void SetVisible(bool visible) { box_->SetVisible(visible); }

 private:
  std::string placeholder_;
  Ref<engine::EditBox> box_;
};

TestIntroUi::TestIntroUi() : BaseUi(UiId::kTestIntroUi) {}
// Defined here because the unique_ptr members need the complete Field to delete it, and the header
// only declares it.
TestIntroUi::~TestIntroUi() = default;

void TestIntroUi::Bind(LayoutBinder& layout) {
  layout.Bind("id_pos_conn", idPlace_);
  layout.Bind("password_pos_conn", passwordPlace_);
  layout.Handle("LobbyBtnSelector", this, &TestIntroUi::LobbyBtnSelector);
  // The string is the layout's key for the handler and need not match the method's name.
  layout.Handle("KakaoBtnSelector", this, &TestIntroUi::ZaftonBtnSelector);
  layout.Handle("BattleTestBtnSelector", this, &TestIntroUi::BattleTestBtnSelector);
}

void TestIntroUi::OnNodesLoaded() {
  id_ = std::make_unique<Field>(idPlace_.get(), "id", engine::UserDefaults::Get().GetString(kIdKey),
                                engine::EditBoxFlag::kSensitive);
  password_ = std::make_unique<Field>(passwordPlace_.get(), "password", LoadPassword(),
                                      engine::EditBoxFlag::kPassword);
  Hide();
}

void TestIntroUi::Show() {
  SetPosition(0, 0);
  SetVisible(true);
  id_->SetVisible(true);
  password_->SetVisible(true);
}

void TestIntroUi::Hide() {
  SetVisible(false);
  // Besides being invisible, the screen is moved far outside the window; Show has to undo both.
  SetPosition(10000, 10000);
  id_->SetVisible(false);
  password_->SetVisible(false);
}

void TestIntroUi::LobbyBtnSelector() {
  if (ServerCommunicator::Get()->IsWaitingResponse()) return;
  const std::string id = id_->GetText(), password = password_->GetText();
  // The first failing test gives the reason, the password before the id; nullptr means that both
  // passed. Any refusal empties both fields, and only the reason is logged.
  const char* reason = !password_->IsFilled()                     ? "no password"
                       : IsLongerThan(password, kLongestPassword) ? "password too long"
                       : !id_->IsFilled()                         ? "no id"
                       : IsLongerThan(id, kLongestId)             ? "id too long"
                                                                  : nullptr;
  if (reason) {
    engine::Log("Test login refused: %s", reason);
    id_->Clear();
    password_->Clear();
    return;
  }
  engine::UserDefaults& device = engine::UserDefaults::Get();
  device.SetString(kIdKey, id);
  device.SetString(kPasswordKey, ProtectText(password));
  // Stored before the scene changes, so that the next start can fill the fields in again.
  device.Flush();
  engine::Director::Get().ReplaceScene(
      SceneFactory::CreateInitialScene(LoginWay::kTestAccount, id, password).get());
}

void TestIntroUi::ZaftonBtnSelector() {
  // The temporary Ref keeps the new scene alive until ReplaceScene has returned.
  engine::Director::Get().ReplaceScene(SceneFactory::CreateInitialScene(LoginWay::kPlatformChosen).get());
}

void TestIntroUi::BattleTestBtnSelector() {
  OpenBattleTest();
}
