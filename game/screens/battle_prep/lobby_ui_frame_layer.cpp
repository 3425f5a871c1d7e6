/*
 * Ties the buttons, labels and phase field of the test battle screen to choices_, which holds the
 * settings. A press changes choices_, and OnChanged then saves them and redraws the labels, so the
 * handlers need not touch a label themselves. Buttons that also react to a hold pass their events
 * to holdPress_, which answers with OnTapped or OnHeld. Prepare loads the saved settings, while
 * Show can overwrite them from the configuration and go straight on to a battle.
 */
#include "game/screens/battle_prep/lobby_ui_frame_layer.h"

#include <utility>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/scene/scene.h"
#include "game/app/common_vars.h"
#include "game/app/config.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"

namespace {

// The index is shared with kMembers, the label arrays and choices_, so the order must stay the
// same in all of them. The words serve both as the start of selector names and as text on the
// labels.
constexpr const char* kSkills[] = {"Fire", "Water", "Light", "Friend"};
constexpr const char* kMembers[] = {"fire", "water", "light", "friend"};
// First the start of the label's name in the layout, then that of the selector. The index is the
// overlay's number in choices_.
constexpr std::pair<const char*, const char*> kOverlays[] = {
    {"show_collision_area", "ShowCollisionArea"},
    {"show_damage_statistics", "ShowDamageStatistics"},
    {"show_entity_count", "ShowEntityCount"},
    {"show_phase_progress", "ShowPhaseProgress"}};
// The buttons with a title in the player's language
constexpr std::pair<const char*, const char*> kTitles[] = {
    {"phase_up_btn_conn", "phase_up"},
    {"phase_down_btn_conn", "phase_down"},
    {"item1_btn_conn", "test_scene_item1_btn"},
    {"item2_btn_conn", "test_scene_item2_btn"},
    {"item3_btn_conn", "test_scene_item3_btn"},
    {"start_btn_conn", "start_game"},
    {"show_collision_area_btn_conn", "show_collision_area"},
    {"show_damage_statistics_btn_conn", "show_damage_statistics"},
    {"show_entity_count_btn_conn", "show_entity_count"},
    {"show_phase_progress_btn_conn", "show_phase_progress"},
};
constexpr engine::Size kFieldSize{500, 50};

// "12. Name of the row"
std::string GetTitle(const char* table, int no, const char* captionColumn) {
  // The column holds a caption's id and not the text, hence the second lookup.
  const std::string caption = ClientDb::GetDBAttribute(table, no, captionColumn).ToString();
  return Util::Int2Str(no) + ". " + ClientDb::GetCaption(caption);
}

}  // namespace

// A number typed over the phase.
class LobbyUiFrameLayer::PhaseEditBoxDelegate : public engine::EditBoxDelegate {
 public:
  // Hangs the box on phaseLabel_, so it can be created only once the layout's nodes are bound, as
  // OnNodesLoaded does.
  explicit PhaseEditBoxDelegate(LobbyUiFrameLayer* owner) : owner_(owner) {
    const Ref<engine::NineSliceSprite> background = engine::NineSliceSprite::create(
        "Graphics/Lobby/UI/Image/common/clear_img.png", {0, 0, kFieldSize.width, kFieldSize.height});
    box_ = engine::EditBox::create(kFieldSize * engine::GetUiScale(), background.get());
    box_->SetInputMode(engine::EditBoxMode::kSingleLine);
    box_->SetInputFlag(engine::EditBoxFlag::kSensitive);
    box_->SetEditDelegate(this);
    box_->SetPosition(0, 20);
    owner->phaseLabel_->AppendChild(box_.get());
  }
  // The label can keep the box alive as its child after this object is gone, so the box must
  // forget its delegate.
  ~PhaseEditBoxDelegate() override { box_->SetEditDelegate(nullptr); }

  void OnEditingBegan(engine::EditBox* box) override { box->SetCaption(""); }
  void OnReturn(engine::EditBox* box) override {
    owner_->choices_.SetPhase(Util::Str2Int(box->GetCaption()));
    // The phase is shown by the label that carries the box, so the typed text is cleared or both
    // would be seen at once.
    box->SetCaption("");
    owner_->OnChanged();
  }

 private:
  LobbyUiFrameLayer* owner_;
  Ref<engine::EditBox> box_;
};

// Constructor and destructor are defined here because phaseTyping_ is a unique_ptr to a class that
// the header merely declares, and deleting it needs the complete type.
LobbyUiFrameLayer::LobbyUiFrameLayer() : BaseUi(UiId::kLobbyUiFrameLayer) {}
LobbyUiFrameLayer::~LobbyUiFrameLayer() = default;

void LobbyUiFrameLayer::Bind(LayoutBinder& layout) {
  // For plain presses. The change is copied into the handler, since the handler runs long after
  // Bind has returned.
  const auto press = [&](const std::string& name, auto change) {
    layout.Handle(name + "Selector", [this, change](engine::Object*, unsigned) {
      change();
      OnChanged();
    });
  };
  // The handler doesn't say which button it serves. OnTapped and OnHeld find that out by comparing
  // pointers, so a button registered this way needs a branch in both.
  const auto pressOrHold = [&](const std::string& name) {
    layout.Handle(name + "Selector", [this](engine::Object* sender, unsigned event) {
      holdPress_.OnTouch(static_cast<Button*>(sender), event);
    });
  };
  for (int i = 0; i < 4; ++i) {
    const std::string skill = kSkills[i], member = kMembers[i], number = Util::Int2Str(i + 1);
    layout.Bind(member + "_skill_label_conn", skillLabels_[i]);
    layout.Bind(member + "_skill_ms_label_conn", abilityLabels_[i]);
    // The friend's button is registered further down with pressOrHold instead, because holding it
    // clears the friend.
    if (i != BattleTestChoices::kFriend) press(skill + "Btn", [this, i] { choices_.NextSkill(i); });
    press(skill + "MsBtn", [this, i] { choices_.NextAbility(i); });
    layout.Bind("cc" + number + "_btn_conn", combinations_[i]);
    layout.Bind("cc" + number + "_label_conn", combinationLabels_[i]);
    pressOrHold("CardCombination" + number + "Btn");
    layout.Bind(std::string(kOverlays[i].first) + "_label_conn", overlayLabels_[i]);
    press(std::string(kOverlays[i].second) + "Btn", [this, i] { choices_.SwitchOverlay(i); });
  }
  for (int item = 0; item < 3; ++item) {
    press("Item" + Util::Int2Str(item + 1) + "Btn", [this, item] { choices_.SwitchItem(item); });
  }
  layout.Bind("friend_btn_conn", friend_);
  // titled_ runs in step with kTitles. Phase up and phase down must stay the first two entries, as
  // kPhaseUp and kPhaseDown index this array.
  for (size_t i = 0; i < titled_.size(); ++i) layout.Bind(kTitles[i].first, titled_[i]);
  for (const char* name : {"FriendBtn", "PhaseUpBtn", "PhaseDownBtn"}) pressOrHold(name);
  press("LevelBtn", [this] { choices_.NextLevel(); });
  press("GradeBtn", [this] { choices_.NextGrade(); });
  press("CharBtn", [this] { choices_.NextCharacter(); });
  press("BasicWeaponBtn", [this] { choices_.NextWeapon(); });
  layout.Handle("StartBtnSelector", this, &LobbyUiFrameLayer::StartBtnSelector);

  layout.Bind("phase_label_conn", phaseLabel_);
  layout.Bind("level_label_conn", levelLabel_);
  layout.Bind("grade_label_conn", gradeLabel_);
  layout.Bind("item_label_conn", itemLabel_);
  layout.Bind("character_label_conn", characterLabel_);
  layout.Bind("basic_weapon_label_conn", weaponLabel_);
}

void LobbyUiFrameLayer::OnNodesLoaded() {
  for (size_t i = 0; i < titled_.size(); ++i) {
    titled_[i]->SetTitle(engine::ControlState::kNormal, ClientDb::GetCaption(kTitles[i].second));
  }
  phaseTyping_ = std::make_unique<PhaseEditBoxDelegate>(this);
  Hide();
}

void LobbyUiFrameLayer::Prepare() {
  choices_.Load();
  ShowChoices();
}

void LobbyUiFrameLayer::Show() {
  BaseUi::Show();
  // Taking the text out of the configuration is what keeps a later Show from starting the battle
  // again.
  const std::string words = std::exchange(Config::Get().battle_test_values, "");
  if (words.empty()) return;
  choices_.Apply(words);
  // Saves as well, so the values from the configuration replace the stored choices.
  OnChanged();
  // Takes the same way as a press of the button, with the same conditions.
  StartBtnSelector();
}

void LobbyUiFrameLayer::StartBtnSelector() {
  const engine::Node* scene = engine::Director::Get().GetRunningScene();
  // Does nothing unless this layer sits directly on the running scene, nor while a battle is
  // marked as running.
  if (GetParent() == scene && !CommonVars::GetBool(CommonVars::kBattleRuns)) choices_.StartBattle();
}

// The branches compare against different buttons, so one tap makes one change at most.
void LobbyUiFrameLayer::OnTapped(Button* button) {
  if (button == friend_.get()) choices_.NextSkill(BattleTestChoices::kFriend);
  if (button == titled_[kPhaseUp].get()) choices_.NextPhase();
  if (button == titled_[kPhaseDown].get()) choices_.PreviousPhase();
  for (int slot = 0; slot < 4; ++slot) {
    if (button == combinations_[slot].get()) choices_.NextCombination(slot);
  }
  OnChanged();
}

// Holding resets what tapping steps through: the friend and a combination become none, and either
// phase button sets the phase back to 0.
void LobbyUiFrameLayer::OnHeld(Button* button) {
  if (button == friend_.get()) choices_.ClearFriend();
  if (button == titled_[kPhaseUp].get() || button == titled_[kPhaseDown].get()) choices_.SetPhase(0);
  for (int slot = 0; slot < 4; ++slot) {
    if (button == combinations_[slot].get()) choices_.ClearCombination(slot);
  }
  OnChanged();
}

void LobbyUiFrameLayer::OnChanged() {
  choices_.Save();
  ShowChoices();
}

void LobbyUiFrameLayer::ShowChoices() {
  const BattleTestConfig& config = choices_.Get();
  for (int i = 0; i < 4; ++i) {
    // Negative means that nothing is chosen. A missing card reads "Fire : None", a missing ability
    // leaves its label blank.
    const int card = choices_.GetCard(i), ability = choices_.GetAbility(i);
    skillLabels_[i]->SetCaption(std::string(kSkills[i]) + " : " +
                                (card < 0 ? "None" : GetTitle("card", card, "card_name_caption")));
    abilityLabels_[i]->SetCaption(
        ability < 0 ? ""
                    : std::string(kSkills[i]) +
                          " MS : " + GetTitle("magic_stone_ability", ability, "sub_name_caption"));
    // Here 0, not a negative number, means none.
    const int no = config.combinationNos[i];
    combinationLabels_[i]->SetCaption("CC " + Util::Int2Str(i + 1) + " : " +
                                      (no == 0 ? "None" : GetTitle("card_combination", no, "title_capt_id")));
    overlayLabels_[i]->SetCaption(config.overlays[i] ? "O" : "X");
  }
  // With the first and third item switched on the label reads "Item : O - X - O".
  const auto mark = [&config](int item) { return config.items[item] ? "O" : "X"; };
  itemLabel_->SetCaption(Util::FormatText("Item : %s - %s - %s", {mark(0), mark(1), mark(2)}));
  phaseLabel_->SetCaption("Phase : " + Util::Int2Str(config.phase));
  levelLabel_->SetCaption(
      Util::FormatText("Level : %d / %d", {config.levelUp, BattleTestChoices::kHighestLevel}));
  gradeLabel_->SetCaption("Card Grade : " + Util::Int2Str(config.cardGrade));
  characterLabel_->SetCaption("Character : " + GetTitle("character", config.characterNo, "name_capt_id"));
  weaponLabel_->SetCaption("BasicWeapon : " + GetTitle("character", config.basicWeaponNo, "name_capt_id"));
}
