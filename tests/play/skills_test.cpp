// What the cards' texts promise: each grade of each spirit can do what it says, in a battle.
#include <gmock/gmock.h>

#include <pugixml.hpp>

#include "game/data/client_db.h"
#include "tests/play/training_ground.h"

namespace {

constexpr int kHalo = 3;  // the spawner of a spirit that brings it; those before it strike

class Skills : public TrainingGround {
 protected:
  // "cat_fire", ...: what the spirits' cards name, without the grade.
  static std::set<std::string> Find() {
    std::set<std::string> skills;
    for (const DBRow& row : ClientDb::GetRows("card")) {
      const std::string id = row["template_id_grade_1"].ToString();
      skills.insert(id.substr(0, id.rfind('_')));
    }
    return skills;
  }

  static std::vector<Target> Grid(float step, float size) {
    std::vector<Target> grid;
    for (float y = 300; y < 960; y += step)
      for (float x = step / 2; x < 640; x += step) grid.push_back({x, y, size});
    return grid;
  }

  // At how many places it finds a lone monster; where that is the same, how many of a crowd it hurts.
  std::pair<size_t, size_t> MeasureReach(const std::string& skill, int grade) {
    constexpr float kSeconds = 6;
    const size_t crowd = Strike(skill, grade, Grid(32, 0.3f), kSeconds).hurt.size();
    size_t lone = 0;
    for (const Target& place : Grid(128, 1)) lone += Strike(skill, grade, {place}, kSeconds).hurt.size();
    return {lone, crowd};
  }

  static size_t CountStrikes(const Outcome& outcome) {
    return outcome.strikes.size() - outcome.strikes.contains(kHalo);
  }
};

TEST_F(Skills, EachGradeDoesWhatItsTextSays) {
  const std::vector<Target> monster = {{320, 640}};
  for (const std::string& skill : Find()) {
    SCOPED_TRACE(skill);
    std::vector<Outcome> by = {{}};  // by grade
    for (int grade = 1; grade <= 6; ++grade) by.push_back(Strike(skill, grade, monster, 2));
    for (int grade = 2; grade <= 6; ++grade) {
      EXPECT_LE(by[grade].strikes[0], by[grade - 1].strikes[0]);
      EXPECT_GE(CountStrikes(by[grade]), CountStrikes(by[grade - 1]));
    }
    EXPECT_LT(by[2].strikes[0], by[1].strikes[0]) << "2 comes sooner";
    EXPECT_GT(MeasureReach(skill, 3), MeasureReach(skill, 2)) << "3 reaches farther";
    EXPECT_EQ(CountStrikes(by[3]), 1u);
    EXPECT_EQ(CountStrikes(by[4]), 2u) << "4 strikes twice";
    EXPECT_FALSE(by[4].strikes.contains(kHalo));
    EXPECT_TRUE(by[5].strikes.contains(kHalo)) << "5 brings a halo";
    EXPECT_TRUE(by[6].strikes.contains(kHalo));
    EXPECT_LT(by[6].strikes[2], by[1].strikes[0]) << "6 all at once";
    for (int grade = 1; grade <= 6; ++grade) {
      EXPECT_EQ(CountStrikes(Strike(skill, grade, monster, 2, 2)), CountStrikes(by[grade]) + 1)
          << "a strong elemental strikes once more";
    }
  }
}

TEST_F(Skills, AHaloTakesOneHitAndHidesThePilotForAMoment) {
  Strike("sparks_fire", 5, {}, 1);
  const auto isHit = [this] {
    SpawnEntity({.templateId = "enemy_orb", .position = ship_->GetPosition()});
    const float before = ship_->GetHpRate();
    Run(0.1f);
    return ship_->GetHpRate() < before;
  };
  EXPECT_FALSE(isHit()) << "the halo is";
  EXPECT_FALSE(isHit()) << "nobody sees him";
  std::set<int> looks;
  for (int frame = 0; frame < 12; ++frame) Run(1 / 30.f), looks.insert(ship_->GetOpacity());
  EXPECT_EQ(looks.size(), 2u) << "he blinks";
  Run(0.8f);
  EXPECT_EQ(ship_->GetOpacity(), 255);
  EXPECT_TRUE(isHit());
}

}  // namespace
