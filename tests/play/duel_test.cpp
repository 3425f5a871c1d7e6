// The arena's monsters against a ship that sways and fires.
#include <gmock/gmock.h>

#include <set>
#include <sstream>

#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/entity_control.h"
#include "tests/battle/battle_diary.h"
#include "tests/play/player.h"

namespace {

// Plays gallery battles on one shared phone and keeps a record of them. Begin opens a template's
// battle, clears the record and registers the fixture as listener; Fight then moves the finger
// while HandleBattleEntityEvent fills the diary, the deeds and the fall of the monster. The fall
// is also what ends Fight early. A test calls Begin before each Fight, otherwise the record of the
// last battle would still count.
class Duel : public testing::Test, public BattleEntityEventHandler {
 protected:
  // A process has one phone.
  static void SetUpTestSuite() {
    player_ = play::Player::Begin({.resourceFolder = host::GetProgramFolder() + "../content/"});
  }
  static void TearDownTestSuite() { player_.reset(); }

  void Begin(const std::string& templateId) {
    SCOPED_TRACE(templateId);
    ASSERT_EQ(player_->ShowGallery("battle/" + templateId), "");  // which ends the battle before
    templateId_ = templateId;
    // Cleared after the gallery has ended the old battle and before the listener is registered, so
    // nothing of the old battle gets into the new record.
    deeds_.clear();
    diary_.str("");
    spawnerCount_ = 0;
    hasFallen_ = false;
    BattleCoordinator::Get()->RegisterEntityEventHandler(this);
    ASSERT_EQ(player_->Tap("Weapon"), "");
  }

  // With a finger that goes from side to side, until the monster has fallen.
  void Fight(float seconds) {
    constexpr float kLeft = 80, kRight = 300, kHeight = 300, kWay = 1.7f;
    ASSERT_EQ(player_->Press({kLeft, kHeight}), "");
    bool toRight = true;
    // Time is counted in whole strokes of 1.7 seconds: Fight(8) makes at most five, as 8, 6.3,
    // 4.6, 2.9 and 1.2 are above zero. A failure ends the loop too, or a broken player would be
    // asked again and again.
    for (; seconds > 0 && !hasFallen_ && !HasFailure(); seconds -= kWay) {
      // This expects and does not assert, so that after a failed move the finger is still lifted
      // below.
      EXPECT_EQ(player_->MoveTo({toRight ? kRight : kLeft, kHeight}, kWay), "");
      toRight = !toRight;
    }
    ASSERT_EQ(player_->Release(), "");
  }

  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    const std::string& id = sender->GetData().template_id;
    diary_ << id << ' ' << event.GetType() << ' ' << sender->GetPositionX() << ' ' << sender->GetPositionY()
           << '\n';
    // The diary takes the events of everybody in the battle; what follows is about the monster
    // under test alone.
    if (id != templateId_) return;
    if (event.Is<SwitchSpawner>() || event.Is<RunSequence>()) deeds_.insert(Describe(event));
    if (event.Is<Destroyed>()) hasFallen_ = true;
    // Noted at each event, because the monster may be gone when the test wants to know the number.
    spawnerCount_ = sender->GetSpawnerComps().size();
  }

  inline static std::unique_ptr<play::Player> player_;
  std::string templateId_;
  std::set<std::string> deeds_;  // what it fired and played
  size_t spawnerCount_ = 0;
  bool hasFallen_ = false;
  std::ostringstream diary_;
};

TEST_F(Duel, BossesShowAllTheyCanAndFall) {
  for (const auto& [id, speciality] :
       std::map<std::string, std::string>{{"dragon_boss", "rush"},
                                          {"siren", "fire_loop"},
                                          {"mother_puffer", "hide"},
                                          {"phoenix_champion", "attack"},
                                          {"meteor_caller", "frenzy_prepare"}}) {
    SCOPED_TRACE(id);
    Begin(id);
    Fight(120);
    EXPECT_TRUE(hasFallen_);
    EXPECT_THAT(deeds_, testing::Contains("sequence " + speciality));
    // Counts the spawners that were never switched on. With three spawners and only "spawner 0 on"
    // and "spawner 2 on" among the deeds it is 1, which is allowed for the siren and nobody else.
    size_t unused = 0;
    for (size_t i = 0; i < spawnerCount_; ++i)
      unused += !deeds_.contains("spawner " + std::to_string(i) + " on");
    // The siren has one rain for each way across. She may fall before she has gone both.
    EXPECT_LE(unused, id == "siren" ? 1u : 0u) << testing::PrintToString(deeds_);
  }
}

TEST_F(Duel, TheSameTouchesBringTheSameBattle) {
  const auto play = [this](const std::string& id) {
    Begin(id);
    Fight(8);
    return diary_.str();
  };
  play("dragon_boss");  // knows all names from now on
  for (const std::string& id : BattleEntityControlFactory::Get().GetNames()) {
    // A control without an entity template has nothing for the gallery to show.
    if (BattleContext::GetEntityTemplate(id).empty()) continue;
    const std::string diary = play(id);
    EXPECT_GT(diary.size(), 0u) << id;
    // The same monster is played a second time here. The diary holds the order of events and the
    // positions, to the stream's six digits, so a small drift in movement shows as well as a
    // missing event.
    EXPECT_EQ(diary, play(id)) << id;
  }
}

}  // namespace
