/*
 * Checks the way of an entity template from XML to the code that uses it. Define and
 * LoadEntityTemplateDoc fill the templates held by BattleContext, where src_id lets one take over
 * from another. BattleEntityData then loads the head of a template by id, TemplateReader answers
 * questions about its elements, and a control gets a reader for the element that belongs to its
 * class. That store outlives single calls, so later definitions can build on earlier ones.
 */
#include "game/battle/entity/entity_template.h"

#include <sstream>

#include "game/battle/battle_context.h"
#include "game/battle/entity/entity_control.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;

// Raw format adds no indents or line breaks, so a merged template can be compared with one string.
// The order of attributes counts in that comparison.
std::string Print(const pugi::xml_node& element) {
  std::ostringstream text;
  element.print(text, "", pugi::format_raw);
  return text.str();
}

TEST_F(BattleStage, ATemplateTakesOverWhatItLacks) {
  Define(R"(<entity_template id="base" category="monster" grade="1">
      <attackee hp="50" is_stealth="true"/>
      <spawner_list auto_spawn="true"><spawner repeat_count="1"/><spawner repeat_count="2"/></spawner_list>
      <trigger_list><trigger repeated="true"/><trigger initial_off="true"/></trigger_list></entity_template>)");
  // In a later file: a list without spawners of its own gets them all, into a trigger of its own all melt.
  Define(
      R"(<entity_template id="child" src_id="base" grade="2"><attackee hp="70"/><spawner_list auto_spawn="false"/>
      <trigger_list><trigger repeated="false"/></trigger_list><move/></entity_template>
      <entity_template id="grandchild" src_id="child" species="x"/>
      <entity_template id="orphan" src_id="nobody" grade="3"/>)");
  // What the child has itself wins and keeps its place: grade 2 and hp 70. What it lacks is added
  // behind, hence category at the end. Its one trigger keeps repeated="false" and gains
  // initial_off from the second trigger of the base.
  EXPECT_EQ(
      Print(BattleContext::GetEntityTemplate("child")),
      R"(<entity_template id="child" src_id="base" grade="2" category="monster">)"
      R"(<attackee hp="70" is_stealth="true"/>)"
      R"(<spawner_list auto_spawn="false"><spawner repeat_count="1"/><spawner repeat_count="2"/></spawner_list>)"
      R"(<trigger_list><trigger repeated="false" initial_off="true"/></trigger_list><move/></entity_template>)");
  // The value comes from the nearest ancestor, 70 from child and not 50 from base.
  EXPECT_EQ(BattleContext::GetEntityTemplate("grandchild").child("attackee").attribute("hp").as_int(), 70);
  // An unknown src_id costs a template nothing of its own.
  EXPECT_EQ(BattleContext::GetEntityTemplate("orphan").attribute("grade").as_int(), 3);

  // A file that is read anew replaces what it had.
  WriteResource("GameRes/again.xml",
                "<root><entity_template_list><entity_template id='a'/><entity_template id='b'/>"
                "</entity_template_list></root>");
  BattleContext::LoadEntityTemplateDoc("again");
  EXPECT_TRUE(BattleContext::GetEntityTemplate("a"));
  BattleContext::LoadEntityTemplateDoc("again");
  EXPECT_TRUE(BattleContext::GetEntityTemplate("b"));
  // Unloading also drops templates from files, so the lookup yields an empty node.
  BattleContext::UnloadEntityTemplateXml();
  EXPECT_FALSE(BattleContext::GetEntityTemplate("b"));
}

TEST_F(BattleStage, ReadsTheHeadOfATemplate) {
  Define(R"(<entity_template id="shot" category="player_attack" attack_type="basic" z_order="-3" score="7"/>
      <entity_template id="Shot" category="player_attack" attack_type="Basic"/>
      <entity_template id="bee" category="monster" attack_type="basic"/>
      <entity_template id="buff" category="player_buff" player_buff_type="power_up"/>
      <entity_template id="odd" category="Monster"/>)");
  BattleEntityData data;
  EXPECT_TRUE(data.Load("shot"));
  EXPECT_EQ(data.category, BattleEntityData::kPlayerAttack);
  EXPECT_EQ(data.attack_type, BattleEntityData::kBasic);
  EXPECT_EQ(data.z_order, -3);
  EXPECT_EQ(data.score, 7);
  EXPECT_EQ(data.player_buff_type, BattleEntityData::kNoBuff);
  const auto read = [](const char* id) {
    BattleEntityData other;
    EXPECT_TRUE(other.Load(id));
    return other;
  };
  // Values are compared with their case, so "Basic" is not basic.
  EXPECT_EQ(read("Shot").attack_type, BattleEntityData::kOtherAttack);
  // The attack type is not taken from a monster, even when spelled correctly.
  EXPECT_EQ(read("bee").attack_type, BattleEntityData::kOtherAttack);
  EXPECT_EQ(read("buff").player_buff_type, BattleEntityData::kPowerUp);
  // An unknown category still loads, as a decoration.
  EXPECT_EQ(read("odd").category, BattleEntityData::kDecoration);
  EXPECT_FALSE(data.Load("nobody"));
  // The one problem is the missing id; odd spellings above are not reported.
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST(TemplateReader, ReadsWhatIsThereAndNotesWhatWasAsked) {
  pugi::xml_document document;
  document.load_string("<a x='3' far='1.5' on='true' broken='x'><b/><c n='1'/><c n='2'/></a>");
  TemplateReader::Questions questions;
  // The reader keeps this pointer for all readers, so it must be cleared again before the local
  // set dies.
  TemplateReader::NoteQuestions(&questions);
  const TemplateReader data(document.child("a"));
  EXPECT_EQ(data.Integer("x", 8), 3);
  EXPECT_EQ(data.Integer("y", 8), 8);
  // The fallback is for absent attributes. One that is there but holds no number gives 0, not 8.
  EXPECT_EQ(data.Integer("broken", 8), 0);
  EXPECT_EQ(data.Length("far"), 1.5f);
  EXPECT_TRUE(data.Flag("on"));
  EXPECT_EQ(data.Text("y", "none"), "none");
  EXPECT_EQ(data.Children("c").back().Integer("n"), 2);
  EXPECT_EQ(data.Children().size(), 3u);
  // A missing child is an empty reader that can be asked further and answers with fallbacks.
  EXPECT_FALSE(data.Child("d").Child("e"));
  EXPECT_EQ(data.Child("d").Number("z", 2), 2);
  TemplateReader::NoteQuestions(nullptr);
  EXPECT_TRUE(questions.contains({"/a", "x"}) && questions.contains({"/a/c", "n"}));
  // Questions to elements that are not there leave no note.
  EXPECT_FALSE(questions.contains({"/a/d", "e"}));
}

// Keeps what it reads.
struct Reader : BattleEntityControl {
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override { from.push_back(ReadData().Text("from")); }
  void UpdateControl(float) override {}
  // Static because the factory makes the controls and the test never holds one. It is not emptied
  // between spawns, so it shows their order.
  static inline std::vector<std::string> from;
};

TEST_F(BattleStage, AControlReadsItsOwnElement) {
  auto& controls = BattleEntityControlFactory::Get();
  // The element is the class name plus "_control_data", or plus "_data" if the name already ends
  // in "_control". A second argument to Add replaces that rule, as for the golem.
  controls.Add<Reader>("bee");
  controls.Add<Reader>("nest_control");
  controls.Add<Reader>("golem", "golem_data");
  const std::string data =
      R"( category="data"><bee_control_data from="rule"/><nest_control_data from="short"/>
      <golem_data from="exception"/></entity_template>)";
  // "Bee" differs in case from the registered name, so it is reported and reads nothing.
  for (const char* name : {"bee", "nest_control", "golem", "Bee"}) {
    Spawn(std::string("<entity_template id='reader' control_class='") + name + "'" + data);
  }
  EXPECT_THAT(Reader::from, ElementsAre("rule", "short", "exception"));
  EXPECT_THAT(TakeProblems(), ElementsAre("Entity template reader has the unknown control class \"Bee\""));
}

}  // namespace
