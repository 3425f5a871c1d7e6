/*
 * Puts each registered control into battle with missing, zero and negative data, with and without
 * a ship, and plays about a minute of it. Describe finds out what to fill in by spawning the
 * template while TemplateReader notes which values are asked for, and adds those for the next
 * round. PlayAMinute then steps, hurts both sides and checks that places, rotations and scales
 * stay finite. Clear empties the playground between runs, since they share one battle.
 */
#include <cmath>

#include "game/battle/content/movement/move_component.h"
#include "game/battle/entity/entity_control.h"
#include "tests/battle/battle_stage.h"

namespace {

// Everything that can be in a battle has to bear careless data: none at all, zeros, negative numbers.
class Behaviours : public BattleStage {
 protected:
  // The template of a control with all that it asks for, each with this value.
  pugi::xml_document Describe(const std::string& controlClass, const char* value) {
    pugi::xml_document document;
    pugi::xml_node entity = document.append_child("entity_template");
    entity.append_attribute("id") = "tested";
    entity.append_attribute("category") = "monster";
    entity.append_attribute("control_class") = controlClass.c_str();
    // The hits of PlayAMinute, 45 of 1 each, cannot use this up, so the entity is not killed by
    // them before its time.
    entity.append_child("attackee").append_attribute("hp") = 1000;
    entity.append_child(BattleEntityControlFactory::Get().GetDataElement(controlClass).c_str());
    if (controlClass == "empty_control") {  // it stands for all that moves beside a control
      pugi::xml_node move = entity.append_child("move");
      for (const auto& [name, maker] : GetMoveControlFactory().GetMakers()) move.append_child(name.c_str());
    }
    // An empty value means the bare elements, without attributes.
    if (!*value) return document;

    // Elements that it finds make it ask further.
    for (int depth = 0; depth < 4; ++depth) {
      TemplateReader::Questions questions;
      TemplateReader::NoteQuestions(&questions);
      // The spawned entity stays in the playground beside the one that is tested later, until
      // Clear.
      Try(document);
      // The reader holds a pointer to the local list and has to let go of it before the round
      // ends.
      TemplateReader::NoteQuestions(nullptr);
      for (const auto& [path, name] : questions) FillIn(document, path, name, value);
    }
    return document;
  }

  BattleEntity* Try(const pugi::xml_document& entityTemplate) {
    std::ostringstream text;
    entityTemplate.print(text);
    return Spawn(text.str(), {100, 700});
  }

  void Clear() {
    // Entities are gathered first and removed afterwards, so the playground's list is not changed
    // while it is being walked.
    std::vector<BattleEntity*> all;
    GetPlayground()->InquireEntity([&](BattleEntity* entity) { return all.push_back(entity), true; });
    for (BattleEntity* entity : all) entity->BroadCastEvent(Remove{});
    Step();
  }

  void PlayAMinute(BattleEntity* entity, BattleEntity* ship) {
    // Either one can leave the battle during the run, and the ship may be null from the start.
    const EntityRef tested = entity, player = ship;
    for (int frame = 0; frame < 900; ++frame) {
      // Every 50th frame has no length, which brings out divisions by the time passed. The other
      // 882 make 58.8 seconds.
      Step(1, frame % 50 == 0 ? 0 : 1 / 15.f);
      if (frame % 20 == 0) Hurt(tested), Hurt(player);
      GetPlayground()->InquireEntity([&](BattleEntity* other) {
        // One sum is enough: a single NaN or infinity makes it not finite.
        EXPECT_TRUE(std::isfinite(other->GetPositionX() + other->GetPositionY() + other->GetRotation() +
                                  other->GetScaleX() + other->GetScaleY()));
        // The walk stops at the first failure, or the remaining entities would repeat it.
        return !HasFailure();
      });
      if (!tested || HasFailure()) return;
    }
  }

 private:
  static void Hurt(const EntityRef& entity) {
    if (entity) entity.Get()->BroadCastEvent(Damaged{1, false, EntityRef::kNoId});
  }

  static void FillIn(pugi::xml_document& document, const std::string& path, const std::string& name,
                     const char* value) {
    // Questions carry the path within the file that Define writes. Without this beginning the path
    // fits the document here, which starts at entity_template.
    constexpr std::string_view kTemplates = "/root/entity_template_list";
    if (!path.starts_with(kTemplates)) return;
    pugi::xml_node element = document.first_element_by_path(path.substr(kTemplates.size()).c_str());
    // The template's own attributes, such as its category, and values already set, such as the hit
    // points, are kept. Otherwise the entity might no longer be a valid one.
    if (!element || element == document.document_element() || element.attribute(name.c_str())) return;
    element.append_attribute(name.c_str()) = value;
    // A question does not tell whether an attribute or an element was meant, so both are added.
    // The new element can lead to further questions in the next round.
    element.append_child(name.c_str());
  }
};

TEST_F(Behaviours, BearCarelessData) {
  Begin();
  for (const std::string& controlClass : BattleEntityControlFactory::Get().GetNames()) {
    for (const char* value : {"", "0", "-1"}) {
      for (const bool withShip : {true, false}) {
        SCOPED_TRACE(controlClass + " with " + (*value ? value : "nothing"));
        BattleEntity* ship =
            withShip ? Spawn("<entity_template id='ship' category='player' control_class='empty_control'/>",
                             {320, 100})
                     : nullptr;
        // Described after the ship is there, so questions asked only in the presence of a player
        // are noted too.
        const pugi::xml_document entityTemplate = Describe(controlClass, value);
        PlayAMinute(Try(entityTemplate), ship);
        if (HasFailure()) {
          entityTemplate.print(std::cerr);
          // The battle may be damaged now, so later controls would fail for reasons that are not
          // theirs.
          return;
        }
        Clear();
        TakeProblems();  // templates called "-1" are missing
      }
    }
  }
}

}  // namespace
