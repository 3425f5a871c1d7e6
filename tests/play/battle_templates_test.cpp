/*
 * Runs the entity templates of the sample game in a bare battle and collects complaints about
 * them. The constructor sets up the playground that the plays share and a listener that gathers
 * problems in a set. Play spawns a template, lets it live and clears the field again; FindProblems
 * wraps it to learn which attributes and children were asked for, and FindUnread reports the rest.
 * One test wants no problems and equal repeated runs, another compares changed skills with the
 * usual ones, and the last looks up the templates that the pilots' rows name.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/data/client_db.h"
#include "host/options.h"
#include "tests/play/sample_battle.h"
#include "tests/support/temporary_folder.h"

namespace {

using namespace std::literals;

// The sample game's whole battle data: everything lives for a moment, and whatever is missing, misspelt or of
// no use to anybody is told with its template.
class BattleTemplates : public testing::Test {
 protected:
  BattleTemplates() {
    ReadSampleBattles(folder_.GetPath());
    Ref<engine::Scene> scene = engine::Scene::create();
    scene->AppendChild(BattlePlayground::Get());
    engine::Director::Get().RunScene(scene.get());
    engine::Director::Get().Frame(0);
    // A magic stone with every ability.
    BattleCardSkillData card;
    card.skill_type = BattleSkillType::kFireCard;
    for (int ability = 1; ability <= 27; ++ability)
      card.abilities.push_back({ability, 50, 2, card.skill_type});
    BattlePlayground::Get()->SetAbilityList(card);
    // Set last, so that what the setup itself might report is not blamed on a template.
    engine::SetProblemListener([this](const std::string& problem) { problems_.insert(problem); });
  }

  static std::vector<std::string> FindTemplates() {
    std::vector<std::string> ids;
    for (const auto& file : std::filesystem::directory_iterator(content_ + "/GameRes")) {
      pugi::xml_document document;
      // Another kind of file leaves the document empty, and in pugixml a missing node simply has
      // no children, so the loop below runs zero times.
      if (file.path().extension() == ".xml") document.load_file(file.path().c_str());
      for (const pugi::xml_node element : document.child("root").child("entity_template_list")) {
        ids.push_back(element.attribute("id").value());
      }
    }
    return ids;
  }

  // Four seconds of it, beside a ship and a monster. Tells who is there at the end, and where.
  static std::string Play(const std::string& templateId) {
    BattlePlayground* playground = BattlePlayground::Get();
    // Variables and random numbers start from the same point in each run; without this, one Play
    // could influence the next and two runs could not be compared.
    playground->GetVariables() = {};
    srand48(7);
    SpawnEntity({.templateId = "ellie_ship"});
    BattleEntity* maker = SpawnEntity({.templateId = "gallery_target", .position = engine::Vec2{320, 800}});
    SpawnEntity({.templateId = templateId,
                 .maker = maker,
                 .position = engine::Vec2{320, 700},
                 .skillType = BattleSkillType::kFireCard});
    for (int frame = 0; frame < 60; ++frame) playground->Update(1 / 15.f);

    std::ostringstream end;
    std::vector<BattleEntity*> all;
    // Gathered first and removed afterwards, so the entities are not changed while they are being
    // walked through.
    playground->InquireEntity([&](BattleEntity* entity) { return all.push_back(entity), true; });
    for (BattleEntity* entity : all) {
      end << entity->GetData().template_id << ' ' << entity->GetPositionX() << ' ' << entity->GetPositionY()
          << '\n';
      entity->BroadCastEvent(Remove{});
    }
    // An update without time lets the removals take effect, so the next Play starts on an empty
    // field.
    playground->Update(0);
    return end.str();
  }

  std::set<std::string> FindProblems(const std::string& templateId) {
    problems_.clear();
    TemplateReader::Questions questions;
    TemplateReader::NoteQuestions(&questions);
    Play(templateId);
    // The reader was given a pointer to a local, so it must be taken back before the method
    // returns.
    TemplateReader::NoteQuestions(nullptr);
    FindUnread(BattleContext::GetEntityTemplate(templateId), questions);
    return problems_;
  }

 private:
  void FindUnread(pugi::xml_node element, const TemplateReader::Questions& questions) {
    const auto check = [&](const std::string& name) {
      // The path holds element names without positions, so of two siblings with the same name it
      // is enough that one is asked for an attribute.
      if (questions.contains({element.path(), name}) || name == "id" || name == "src_id") return;
      if (name == "amount" && element.name() == "effect"s) return;  // read for one character only
      problems_.insert("nobody reads " + name + " in " + element.name());
    };
    for (const pugi::xml_attribute attribute : element.attributes()) check(attribute.name());
    for (const pugi::xml_node child : element.children()) {
      if (child.type() != pugi::node_element) continue;
      check(child.name());
      FindUnread(child, questions);
    }
  }

  const TemporaryFolder folder_;
  inline static const std::string content_ = host::GetProgramFolder() + "../content";
  std::set<std::string> problems_;
};

TEST_F(BattleTemplates, MakeSenseAndRepeatThemselves) {
  for (const std::string& id : FindTemplates()) {
    EXPECT_THAT(FindProblems(id), testing::IsEmpty()) << id;
    EXPECT_EQ(Play(id), Play(id));
  }
}

// Otherwise the magic stone that does it is worn for nothing.
TEST_F(BattleTemplates, AChangedSkillDoesNotDoTheUsual) {
  for (const std::string& id : FindTemplates()) {
    const pugi::xml_node skill = BattleContext::GetEntityTemplate(id);
    const pugi::xml_node change =
        skill.child("ability_list").find_child_by_attribute("type", "simple_skill_spawn_data_change");
    if (!change) continue;
    // A missing attribute reads as empty text in pugixml, so two missing lists count as equal and
    // fail.
    const pugi::xml_node usual = skill.child("simple_card_skill_control_data");
    EXPECT_STRNE(change.attribute("normal_indices").value(),
                 usual.attribute("normal_spawner_indices").value())
        << id;
  }
}

TEST_F(BattleTemplates, EveryPilotHasAShipAndTwoWeapons) {
  for (const DBRow& pilot : ClientDb::GetRows("character")) {
    for (const char* field : {"player_entity_template_id", "basic_weapon_entity_template_id",
                              "power_up_weapon_entity_template_id"}) {
      const std::string id = pilot[field].ToString();
      EXPECT_TRUE(BattleContext::GetEntityTemplate(id)) << pilot.GetId() << ": " << id;
    }
  }
}

}  // namespace
