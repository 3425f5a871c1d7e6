/*
 * Plays one entity template at a time in a real battle without waves and writes what happens to it
 * on the page. Buttons change the chosen template, ability or emblem, and each such change ends in
 * Begin, which builds the battle anew from these fields. Begin then either finds the subject among
 * the ship's weapons or spawns it with what it needs around it. Events pass a filter that keeps
 * those of the subject and of what descends from it through its makers.
 */
#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/nearest_enemy.h"
#include "game/battle/entity/util_battle.h"
#include "game/data/client_db.h"
#include "tests/battle/battle_diary.h"
#include "tests/gallery/battle_ground.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;
using namespace std::literals;
using Category = BattleEntityData::Category;

// One entity in a real battle without waves: a monster before the ship, a weapon or a skill before targets.
class Arena : public BattleGround, public BattleEntityEventHandler {
 public:
  Arena(GalleryPage* page, const std::string& templateId) : page_(page), templateId_(templateId) {}

  void OnEnter() override {
    BattleGround::OnEnter();
    CommonVars::SetBool(CommonVars::kShowCollisionAreas, false);
    if (templateId_.empty()) subjects_ = FindExamples();
    page_->On("Next", [this](Object*) { ShowNext(); });
    page_->On("Again", [this](Object*) { Begin(); });
    // Begin sets this switch anew, so what is toggled here lasts until the next battle; it leaves
    // the one for the shapes alone.
    page_->On("Weapon", [this](Object*) { Toggle(CommonVars::GetBoolRef(CommonVars::kBasicWeaponOn)); });
    page_->On("Shapes", [this](Object*) { Toggle(CommonVars::GetBoolRef(CommonVars::kShowCollisionAreas)); });
    page_->On("Hurt", [](Object*) {
      if (BattleEntity* ship = BattlePlayground::Get()->GetPlayerEntity())
        ship->BroadCastEvent(Damaged{1, false, EntityRef::kNoId});
    });
    page_->On("Drop", [this](Object*) { Drop(); });
    page_->On("Ability", [this](Object*) { PutOnNextAbility(); });
    page_->On("Emblem", [this](Object*) { PutOnNextEmblem(); });
    ShowNext();
  }

  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    if (!IsSubjects(sender)) return;
    const std::string line = sender->GetData().template_id + ": " + Describe(event);
    // The time is left out of the comparison, so equal events in a row give one line; after a
    // different one the same text is written again.
    if (line == lastLine_) return;
    lastLine_ = line;
    char time[16];
    std::snprintf(time, sizeof time, "%5.2f  ", CommonVars::GetFloat(CommonVars::kBattleTime));
    page_->Tell(time + line);
  }

 private:
  static void Toggle(bool& value) { value = !value; }

  // The stock of behaviours has one template for each control class, called like it.
  static std::vector<std::string> FindExamples() {
    EntityTemplates stock;
    for (const char* file : {"behaviours", "battle_basics"}) stock.Load(file);
    std::vector<std::string> ids = stock.GetIds();
    std::erase_if(ids, [](const std::string& id) { return !BattleEntityControlFactory::Get().Knows(id); });
    return ids;
  }

  void ShowNext() {
    // The counter steps after use and the remainder wraps it: with three subjects the calls give
    // 0, 1, 2, 0. With a template given the list is empty and that one stays.
    if (!subjects_.empty()) templateId_ = subjects_[next_++ % subjects_.size()];
    ability_ = emblem_ = 0;
    Begin();
  }

  // The same seed each time, and nobody but the ship.
  void Begin() {
    lastLine_.clear();
    subject_ = EntityRef();
    drops_ = GetSkillType();  // its own element first
    BattleInitData data;
    data.seed = 7;
    data.phase_set_no = data.start_phase = 1;
    const int pilot = FindPilot();
    // For nobody's weapon pilot is 0 and character 1 flies; pilot itself stays 0 and decides
    // further down who becomes the subject.
    data.character_no = data.weapon_character_no = std::max(pilot, 1);
    if (ability_ > 0) {
      data.card_skills[0].skill_type = GetSkillType();
      data.card_skills[0].abilities = {{ability_, 100, 2, GetSkillType()}};
    }
    if (emblem_ > 0) data.card_combination_nos = {emblem_};
    StartBattle(data);
    CommonVars::SetBool(CommonVars::kMonsterGeneratorOn, false);
    CommonVars::SetBool(CommonVars::kPlayGaugeFrozen, true);
    CommonVars::SetBool(CommonVars::kBasicWeaponOn, pilot > 0);
    // Done for each battle, after StartBattle and before a subject is spawned, so that its first
    // events are heard.
    BattleCoordinator::Get()->RegisterEntityEventHandler(this);

    std::string title = templateId_;
    if (ability_ > 0) title += ", ability " + std::to_string(ability_);
    if (emblem_ > 0) title += ", emblem " + std::to_string(emblem_);
    page_->Find<TextLabel>("title")->SetCaption(title);
    page_->Tell("-- " + title);
    if (pilot > 0) {
      ShowPilot();
    } else {
      SpawnSubject();
    }
  }

  // Who flies has the weapon already.
  void ShowPilot() {
    // Spawning the weapon would give the ship a second one, so it is looked up by template. If
    // none matches, subject_ stays empty and no event is written.
    for (BattleEntity* entity : BattlePlayground::Get()->GetEntityList(Category::kAttackController)) {
      if (entity->GetData().template_id == templateId_) subject_ = entity;
    }
    SpawnTargets();
  }

  // Whose weapon it is; 0 for nobody's.
  int FindPilot() const {
    return ClientDb::GetNo("character", "basic_weapon_entity_template_id", templateId_, "on_sale", 1);
  }

  // A spirit's skill is named after its element.
  BattleSkillType::Define GetSkillType() const {
    // The underscores belong to the search: a name with _water_1 in it matches, one ending in
    // _water does not. Names with neither element, even those without any, give fire.
    return templateId_.find("_water_") != std::string::npos   ? BattleSkillType::kWaterCard
           : templateId_.find("_light_") != std::string::npos ? BattleSkillType::kLightCard
                                                              : BattleSkillType::kFireCard;
  }

  void SpawnSubject() {
    BattleEntityData data;
    if (!data.Load(templateId_)) return LogProblem("There is no entity template %s", templateId_.c_str());
    const Size window = GetWindowSize();
    BattleEntity* ship = BattlePlayground::Get()->GetPlayerEntity();
    EntityBirth birth{.templateId = templateId_, .position = Vec2{window.width / 2, window.height * 0.75f}};
    switch (data.category) {
      case Category::kPlayer: return;  // there can be one only
      case Category::kAttackController:
      case Category::kPlayerBuff:
        birth.position.reset();  // it goes with the ship
        birth.master = ship;
        birth.listenToMaster = true;
        birth.skillType = GetSkillType();
        // Targets have to stand before the subject is spawned, or the search for the nearest enemy
        // below finds none of them.
        SpawnTargets();
        break;
      case Category::kPlayerAttack:
      case Category::kMonsterDestroyer:
        birth.maker = ship;
        if (ship) birth.position = ship->GetPosition() + Vec2{0, 60};
        birth.skillType = GetSkillType();
        SpawnTargets();
        break;
      case Category::kMonsterAttack: birth.rotation = GetHeading(data); break;
      case Category::kMonster:
        birth.rotation = GetHeading(data);
        // Most sweep to the mirrored place: from the middle they would go nowhere.
        if (ComesIn(data)) birth.position = {window.width * 0.34f, Util::GetTopEntryPosY(200 * GetUiScale())};
        break;
      default: break;
    }
    // Those that it makes meanwhile are heard, too.
    birth.beforeEntering = [this](BattleEntity* entity) {
      // Set before the entity enters: the result of SpawnEntity would come too late for events
      // sent while it is being spawned.
      subject_ = entity;
      if (entity->GetMaster()) entity->RegisterEventHandler(this);
    };
    BattleEntity* subject = SpawnEntity(birth);
    // Single bolts wait for somebody who aims them.
    if (!subject || data.category == Category::kMonster) return;
    const BattleEntity* enemy = Util::FindNearestEnemy(subject, {});
    if (enemy) subject->BroadCastEvent(AimAtTarget{enemy->GetTag(), true, EntityRef(ship).GetId()});
  }

  static bool ComesIn(const BattleEntityData& data) {
    // Searches the whole tree below the node, so the module may sit at any depth; no match gives
    // an empty node, which counts as false. The sv makes this a comparison of characters, not of
    // pointers.
    return data.node.find_node([](pugi::xml_node node) { return node.name() == "entrance_module"sv; });
  }

  // Where those fly at first who fly where they face.
  static float GetHeading(const BattleEntityData& data) {
    const std::string control = data.GetTemplate().Text("control_class");
    // Rotations are in degrees: 180 faces down to the ship from the upper part of the window, 140
    // goes aslant. Controls not named here keep 0.
    if (control == "bouncing_circle") return 140;
    const bool facesTheShip = control.ends_with("projectile") || control == "spector" ||
                              control == "phoenix" || control == "dragon_chain_lightning";
    return facesTheShip ? 180 : 0;
  }

  static void SpawnTargets() {
    const Size window = GetWindowSize();
    for (const float x : {0.2f, 0.5f, 0.8f}) {
      SpawnEntity(
          {.templateId = "gallery_target", .position = Vec2{window.width * x, window.height * 0.75f}});
    }
  }

  bool IsSubjects(const BattleEntity* entity) const {
    // Climbs from maker to maker: a shot fired by a shot of the subject is found at the third
    // look. A null entity skips the loop and belongs to nobody.
    for (; entity; entity = entity->GetMaker()) {
      if (subject_ == EntityRef(entity)) return true;
    }
    return false;
  }

  // One item after the other, pilots begin with power-ups: the ship catches it at once, unless a monster may
  // want it.
  void Drop() {
    constexpr const char* kItems[] = {"fire", "water", "light", "friend", "power_up"};
    const BattleEntity* ship = BattlePlayground::Get()->GetPlayerEntity();
    if (!ship) return;
    const BattleEntity* subject = subject_.Get();
    const bool isMonster = subject && subject->GetData().category == Category::kMonster;
    // With drops_ at 0 a pilot gets index 4, the power-up, and then (1 + 4) % 5 = 0, fire; the
    // others start at drops_ itself. A subject that is gone counts as no monster, so the item
    // appears on the ship.
    SpawnEntity({.templateId = std::string("drop_item_") + kItems[(drops_++ + (FindPilot() > 0 ? 4 : 0)) % 5],
                 .position = ship->GetPosition() + Vec2{0, isMonster ? 300 * GetUiScale() : 0}});
  }

  // Each that the template knows, then none.
  void PutOnNextAbility() {
    // The leading 0 stands for no ability. With the indices 3 and 5 the list is 0, 3, 5, and the
    // presses lead to 3, 5 and back to 0.
    std::vector<int> known = {0};
    const TemplateReader data(BattleContext::GetEntityTemplate(templateId_));
    for (const TemplateReader& entry : data.Child("ability_list").Children("ability")) {
      known.push_back(entry.Integer("index"));
    }
    const auto current = std::find(known.begin(), known.end(), ability_);
    // The first test must stay in front: current + 1 may not be formed from end().
    ability_ = current == known.end() || current + 1 == known.end() ? 0 : *(current + 1);
    Begin();
  }

  void PutOnNextEmblem() {
    // Numbers are tried one by one, so the first that the table lacks ends the round and takes the
    // emblem off.
    emblem_ = ClientDb::VerifyNo("card_combination", emblem_ + 1) ? emblem_ + 1 : 0;
    Begin();
  }

  GalleryPage* page_;
  std::string templateId_;
  std::vector<std::string> subjects_;
  size_t next_ = 0, drops_ = 0;
  int ability_ = 0, emblem_ = 0;  // numbers, 0 for none
  // A reference and not a pointer, as the subject may leave the field during play; Get has to be
  // checked for null, as in Drop.
  EntityRef subject_;
  std::string lastLine_;
};

}  // namespace

void BuildBattle(Scene* scene, const std::string& templateId) {
  Ref<GalleryPage> page = GalleryPage::Open(scene, "battle.ccbi");
  if (page) page->Find("ground")->AppendChild(MakeRef<Arena>(page.get(), templateId).get());
}

}  // namespace gallery
