/*
 * Shows the looks of battle entities in a grid, page after page, and reports what their
 * descriptions contain but nobody read. A tap anywhere alternates between two states: first the
 * shown entities are told that they are destroyed, then the next page replaces them. While a look
 * is made, the questions put to its template are noted, and FindUnread compares them with the XML
 * afterwards.
 */
#include <pugixml.hpp>

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "tests/gallery/battle_ground.h"
#include "tests/gallery/gallery.h"

namespace gallery {
namespace {

using namespace engine;

// Tells of attributes and elements that nobody asked for while the look was made.
void FindUnread(pugi::xml_node element, const TemplateReader::Questions& questions) {
  // A question is a pair of path and name. The path has no index, so siblings of the same name
  // share it, and a question to one covers the others.
  const auto check = [&](const char* name) {
    if (!questions.contains({element.path(), name}))
      LogProblem("Nobody reads %s in %s", name, element.path().c_str());
  };
  for (const pugi::xml_attribute attribute : element.attributes()) check(attribute.name());
  for (const pugi::xml_node child : element.children()) {
    check(child.name());
    FindUnread(child, questions);
  }
}

// All looks side by side, page after page; each turn first shows how those that are there end.
class Looks : public BattleGround {
 public:
  void OnEnter() override {
    BattleGround::OnEnter();
    ShowPlayground();
    names_ = Node::create();
    AppendChild(names_.get());
    Ref<ControlButton> next = ControlButton::create();
    next->SetContentSize(GetWindowSize());
    next->SetAnchor({0, 0});
    next->AddHandler([this](Object*, unsigned) { Turn(); });
    AppendChild(next.get());
    ShowPage();
  }

 private:
  static constexpr int kColumns = 5, kRows = 7;

  void Turn() {
    if (isEnding_) {
      ShowPage();
    } else {
      End();
    }
  }

  void End() {
    isEnding_ = true;
    for (const EntityRef& entity : shown_) {
      // An entity may be gone before the tap, so each reference is tested first.
      if (entity) entity.Get()->BroadCastEvent(Destroyed{});
    }
  }

  void ShowPage() {
    isEnding_ = false;
    shown_.clear();
    names_->DetachAllChildren();
    const std::vector<std::string> looks = GetLooks();
    const Size window = GetWindowSize();
    for (int place = 0; place < kColumns * kRows && next_ < looks.size(); ++place) {
      const std::string& look = looks[next_++];
      // Place 7 is column 7 % 5 = 2 and row 7 / 5 = 1, both counted from 0: the middle of the
      // width, in the second row from the top.
      const Vec2 middle{window.width * (place % kColumns + 0.5f) / kColumns,
                        window.height * (1 - (place / kColumns + 0.5f) / kRows)};
      TemplateReader::Questions questions;
      TemplateReader::NoteQuestions(&questions);
      BattleEntity* entity = ShowLook(look, middle);
      // The notes go to a local set, so noting must end before the set does, and before anything
      // else is read.
      TemplateReader::NoteQuestions(nullptr);
      // The size is that of the largest part; around it is more.
      const Size size = entity->GetBoundingBoxSize();
      // At least 1, so that a look without size causes no division by zero. In a window 640 wide a
      // column has 128, of which 96 are used: a look of 192 is halved, one of 50 keeps its size.
      const float largest = std::max({size.width, size.height, 1.f});
      entity->SetScale(std::min(1.f, window.width / kColumns * 0.75f / largest));
      shown_.push_back(entity);
      FindUnread(BattleContext::GetVisualizerData(look).child("element_list"), questions);
      auto name = TextLabel::create(look, "Fonts/round.ttf", 16 * GetUiScale());
      name->SetOutline(Color{39, 51, 92});
      name->SetPosition(middle - Vec2{0, window.height / kRows * 0.42f});
      names_->AppendChild(name.get());
    }
    // After the last page next_ equals the number of looks and returns to 0; with 80 looks the
    // pages begin at 0, 35 and 70.
    next_ %= looks.size();
  }

  Ref<Node> names_;
  std::vector<EntityRef> shown_;
  size_t next_ = 0;
  bool isEnding_ = false;
};

}  // namespace

void BuildBattleLooks(Scene* scene) {
  scene->AppendChild(MakeRef<Looks>().get());
}

}  // namespace gallery
