/*
 * Checks the variables that battle data works with: a value that is empty, whole, fractional or
 * text, and the storage that looks values up by name. Assignments and comparisons convert the
 * value on the right to the kind on the left, and the storage asks the battle's own variables
 * before those of an entity.
 */
#include "game/battle/entity/variable.h"

#include <climits>

#include "tests/battle/battle_stage.h"

namespace {

TEST(Variable, KeepsTheKindOfItsFirstValue) {
  Variable count = 3, speed = 1.5f, name = "'boss'", nothing;
  // The kind stays whole, so 7.9 is cut to 7, not rounded.
  count.Assign(7.9f);
  EXPECT_EQ(count.Type(), Variable::kInt);
  EXPECT_EQ(count.ToInt(), 7);
  speed.Assign(4);
  EXPECT_EQ(speed.Type(), Variable::kFloat);
  EXPECT_EQ(speed.ToFloat(), 4);
  // Neither a number nor an empty value changes a text, and a text does not change a number
  // further down.
  name.Assign(5);
  name.Assign(nothing);
  EXPECT_EQ(name.ToText(), "boss");
  count.Assign("12");
  EXPECT_EQ(count.ToInt(), 7);
  // An empty variable has no kind yet and takes that of the value it is given.
  nothing.Assign(name);
  EXPECT_EQ(nothing.Type(), Variable::kText);
  EXPECT_EQ(Variable("'").ToText(), "");
  // Numbers beyond the range of int stop at its ends; a plain cast from float would be undefined
  // there.
  EXPECT_EQ(Variable(3e9f).ToInt(), INT_MAX);
  EXPECT_EQ(Variable(-3e9f).ToInt(), INT_MIN);
  EXPECT_EQ(Variable("3").ToInt(), 0);
}

TEST(Variable, ComparesByTheKindOnTheLeft) {
  const Variable nothing;
  // The right side becomes whole first, so 3.7 counts as 3. The other way round 3 becomes 3.0,
  // which differs from 3.7.
  EXPECT_TRUE(Variable(3) == Variable(3.7f));
  EXPECT_FALSE(Variable(3.7f) == Variable(3));
  EXPECT_TRUE(Variable("boss") == Variable("'boss'"));
  EXPECT_FALSE(Variable("0") == Variable(0));
  EXPECT_TRUE(Variable(0) == Variable("x"));  // a text is 0 as a number
  EXPECT_FALSE(Variable("boss") != Variable("bee"));
  // An empty variable equals nothing, not even another empty one.
  EXPECT_FALSE(nothing == nothing);
  EXPECT_TRUE(Variable(3) < Variable(4.2f));
  EXPECT_FALSE(Variable(4) < Variable(4.2f));
  EXPECT_TRUE(Variable(4.f) < Variable(4.2f));
  EXPECT_TRUE(Variable(4) >= Variable(4) && Variable(4) <= Variable(4) && Variable(5) > Variable(4));
  EXPECT_FALSE(Variable(5) > Variable("4"));
}

TEST_F(BattleStage, TheBattlesVariablesHideThoseOfAnEntity) {
  constexpr const char* kTemplate = R"(<entity_template category="data" control_class="empty_control"/>)";
  BattleEntity *a = Spawn(kTemplate), *b = Spawn(kTemplate);
  // The last argument chooses the owner: false is the entity, true the whole battle.
  BattleVariablePropertyHelper(a).Set("count", 1, false);
  BattleVariablePropertyHelper(b).Set("count", 2, false);
  EXPECT_EQ(VariableStorageHelper::GetInt("count", a), 1);
  EXPECT_EQ(VariableStorageHelper::GetInt("count", b), 2);
  EXPECT_FALSE(VariableStorageHelper::IsExist("count", nullptr));

  BattleVariablePropertyHelper(a).Set("count", 9, true);
  EXPECT_EQ(VariableStorageHelper::GetInt("count", b), 9);
  // Writes to the variable that a lookup would find, here the battle's. It is whole, so 10.5
  // becomes 10, and b keeps its own 2 underneath.
  VariableStorageHelper::SetToExistVar("count", 10.5f, b);
  EXPECT_EQ(VariableStorageHelper::GetInt("count", nullptr), 10);
  EXPECT_EQ(BattleVariablePropertyHelper(b).Get("count", false).ToInt(), 2);

  // Without such a variable anywhere the value is dropped; none is created.
  VariableStorageHelper::SetToExistVar("new", 1, a);
  EXPECT_FALSE(VariableStorageHelper::IsExist("new", a));
  EXPECT_EQ(VariableStorageHelper::GetStr("new", a), "");
}

}  // namespace
