/*
 * Plays the battle with one simulated finger, as late and as inexactly as a person would. Steer
 * stores a Sight for each frame, and at every decision Recall turns an old one into guessed
 * dangers and wishes, from which Decide picks the x to aim at. Between decisions Move goes on
 * towards the last aim, no faster than the finger can, through touches sent to WindowInput. Chase
 * shares the aim and the finger, but skips memory and thought. Memory is counted in frames, so dt
 * has to stay the same from call to call.
 */
#include "bench/balance/bot.h"

#include <algorithm>
#include <cmath>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/input/window_input.h"
#include "game/battle/battle_const.h"
#include "game/battle/entity/battle_playground.h"

namespace {

// An attention of 0 leaves the blind one without dangers, so only wishes and the cost of the way
// move him.
constexpr BotKind kKinds[] = {
    {"blind", 0.45f, 650, 0, 0, 0, 14, 0.2f},
    {"newcomer", 0.45f, 650, 4, 0.9f, 0.2f, 14, 0.2f},
    {"regular", 0.3f, 900, 6, 0.75f, 0.18f, 9, 0.12f},
    {"master", 0.15f, 1300, 9, 0.6f, 0.12f, 5, 0.08f},
};

constexpr int kSpeedFrames = 6;        // over which somebody sees how fast a thing moves
constexpr float kForesight = 1;        // seconds that a pilot thinks ahead
constexpr float kStep = 0.05f;         // of this look ahead
constexpr float kShipRadius = 15;      // of what can be hit
constexpr float kComfort = 26;         // the room that he likes to keep around it
constexpr float kClose = 120;          // around the ship, where he looks most
constexpr float kChampionWidth = 130;  // who falls last, and pays most
constexpr float kShotSpeed = 1100;

// Falls evenly from 1 at distance 0 to 0 at reach and beyond: 13 of 26 gives 0.5.
float GetNearness(float distance, float reach) {
  return std::max(0.f, 1 - std::abs(distance) / reach);
}

}  // namespace

// Compares the text, not the pointers, as name is a std::string. The result points into the static
// table, so a Bot may keep a reference to it.
const BotKind* BotKind::Find(const std::string& name) {
  const auto found = std::ranges::find(kKinds, name, &BotKind::name);
  return found == std::end(kKinds) ? nullptr : found;
}

// Keeps a reference to kind, which must outlive the bot. Every random draw comes from chance_, so
// the seed fixes them all.
Bot::Bot(const BotKind& kind, int seed)
    : kind_(kind), chance_(seed), aim_(engine::GetWindowSize().width / 2) {}

void Bot::Steer(float dt) {
  const BattleEntity* ship = BattlePlayground::Get()->GetPlayerEntity();
  if (!ship) return;
  ship_ = ship->GetPosBase();
  frameTime_ = dt;
  memory_.push_back(Sight::Take());
  // In frames: 0.3 s at 60 frames a second is 18. The memory then holds 18 + 6 + 1 = 25 sights:
  // the newest, the one 18 frames older at index 6, and the one 6 frames before that at the front.
  const auto delay = static_cast<size_t>(std::lround(kind_.reactionTime / dt));
  while (memory_.size() > delay + kSpeedFrames + 1) memory_.pop_front();

  sinceDecision_ += dt;
  // Recall needs a full memory for its two fixed places, so at the start of a flight he only
  // drifts to the middle of the window.
  if (sinceDecision_ >= kind_.decisionTime && memory_.size() > delay + kSpeedFrames) {
    sinceDecision_ = 0;
    Recall();
    Decide();
  }
  Move();
}

void Bot::Chase(float dt) {
  const BattleEntity* ship = BattlePlayground::Get()->GetPlayerEntity();
  if (!ship) return;
  ship_ = ship->GetPosBase();
  frameTime_ = dt;
  // Whatever hurts from farther away than the window is high leaves the aim as it was.
  float nearest = engine::GetWindowSize().height;
  for (const SeenThing& thing : Sight::Take().things) {
    const float distance = thing.GetDistance(ship_);
    if (thing.kind == SeenThing::kHurts && distance < nearest) nearest = distance, aim_ = thing.place.x;
  }
  Move();
}

void Bot::Move() {
  const float most = kind_.fingerSpeed * engine::GetUiScale() * frameTime_;
  // Never beyond the aim, so the ship doesn't swing around it. At 900 points a second and a scale
  // of 1 that is at most 15 points a frame.
  MoveFinger(std::clamp(aim_ - ship_.x, -most, most));
}

// The window as it reached him, and how fast things moved then.
void Bot::Recall() {
  dangers_.clear();
  wishes_.clear();
  const Sight& seen = memory_[kSpeedFrames];
  const Sight& before = memory_.front();
  for (const SeenThing& thing : seen.things) {
    // The kind counts too, since a monster can be in a sight twice under one id. What wasn't there
    // 6 frames earlier is taken to stand still.
    const SeenThing* earlier = before.Find(thing.id, thing.kind);
    const engine::Vec2 speed =
        earlier ? (thing.place - earlier->place) * (1 / (kSpeedFrames * frameTime_)) : engine::Vec2{};
    SeenThing now = thing;
    // Carries the old place forward to the present: at 200 points a second and 0.3 s, by 60
    // points.
    now.place = now.place + speed * kind_.reactionTime;
    switch (thing.kind) {
      case SeenThing::kHurts: NoteDanger(now, speed); break;
      case SeenThing::kMonster: NoteTarget(now, speed); break;
      case SeenThing::kDrop: NoteDrop(now, speed); break;
    }
  }
  // Only what is most urgent fits into his head.
  const auto urgency = [this](const Danger& danger) {
    // Roughly the seconds until it arrives. The floor of 60 keeps a resting thing from dividing by
    // zero.
    return danger.thing.GetDistance(ship_) / std::max(60.f, std::hypot(danger.speed.x, danger.speed.y));
  };
  const auto kept = std::min(dangers_.size(), static_cast<size_t>(kind_.attention));
  std::ranges::partial_sort(dangers_, dangers_.begin() + kept, {}, urgency);
  dangers_.resize(kept);
}

// Draws the errors once for each id and keeps them, so he stays wrong about a thing in the same
// way instead of wavering at every decision. The time to notice is noticeTime on average.
Bot::Impression& Bot::GetImpression(int id) {
  const auto [found, isNew] = impressions_.try_emplace(id);
  if (isNew) {
    std::normal_distribution<float> error(0, kind_.misjudgement);
    const float notice = std::exponential_distribution<float>(1)(chance_) * kind_.noticeTime;
    found->second = {notice, {error(chance_), error(chance_)}};
  }
  return found->second;
}

void Bot::NoteDanger(SeenThing thing, engine::Vec2 speed) {
  Impression& impression = GetImpression(thing.id);
  // What comes up right beside the ship catches the eye.
  const bool isNear = thing.GetDistance(ship_) < kClose * engine::GetUiScale();
  // Counts down once a decision. With 0.9 s left and 0.2 s between decisions, a far thing is
  // noticed at the fifth, a near one at the second.
  impression.timeToNotice -= kind_.decisionTime * (isNear ? 3 : 1);
  if (impression.timeToNotice > 0) return;
  const engine::Vec2 error = impression.speedError;
  // The second vector is the speed turned by a right angle. A speed of (0, -400) with errors 0.1
  // and -0.1 becomes (40, -440).
  speed = speed + speed * error.x + engine::Vec2{speed.y, -speed.x} * error.y;
  dangers_.push_back({thing, speed});
}

// Where a shot would meet it. What is near the lower edge is soon gone, or upon him.
void Bot::NoteTarget(const SeenThing& monster, engine::Vec2 speed) {
  const float height = monster.place.y - ship_.y;
  if (height < 60 * engine::GetUiScale()) return;
  const float flight = height / (kShotSpeed * engine::GetUiScale());
  const bool isChampion = monster.size.width > kChampionWidth * engine::GetUiScale();
  wishes_.push_back({monster.place.x + speed.x * flight, monster.size.width / 2 + 8, isChampion ? 1.6f : 1});
}

// Where it will come down, the more urgent the nearer it is.
void Bot::NoteDrop(const SeenThing& item, engine::Vec2 speed) {
  const float height = item.place.y - ship_.y;
  if (height < -30 * engine::GetUiScale()) return;
  // An item that rests or still rises counts as falling at 120, which keeps the time finite and
  // not negative.
  const float fall = std::max(120.f, -speed.y);
  const float time = std::max(0.f, height) / fall;
  if (time > 1.6f) return;
  // Worth 2.5 on arrival, 1.5 at 0.8 s and 0.5 at 1.6 s, so an item outweighs a champion only in
  // its last 0.7 s or so.
  wishes_.push_back({item.place.x + speed.x * time, 64 * engine::GetUiScale(), 2.5f * (1 - time / 2)});
}

void Bot::Decide() {
  constexpr int kPlaces = 32;
  const float width = engine::GetWindowSize().width, margin = 30 * engine::GetUiScale();
  // Another place must be better by more than 0.1, or he would flicker between places of nearly
  // equal worth.
  float best = ship_.x, bestRating = Rate(ship_.x) + 0.1f;
  const auto consider = [&](float x) {
    const float rating = Rate(x);
    if (rating > bestRating) best = x, bestRating = rating;
  };
  for (int i = 0; i <= kPlaces; ++i) consider(std::lerp(margin, width - margin, i / float{kPlaces}));
  aim_ = best + std::normal_distribution<float>(0, kind_.sloppiness * engine::GetUiScale())(chance_);
}

float Bot::Rate(float x) const {
  float rating = -GetFear(x) - std::abs(x - ship_.x) / engine::GetWindowSize().width * 0.4f;
  float aim = 0;
  // The best wish counts, not their sum, so a crowd of small ones doesn't outweigh a good one.
  for (const Wish& wish : wishes_)
    aim = std::max(aim, wish.worth * GetNearness(x - wish.x, wish.width * 1.5f));
  return rating + aim;
}

// What may hit him on the way there and shortly after.
float Bot::GetFear(float x) const {
  const float scale = engine::GetUiScale();
  float fear = 0;
  engine::Vec2 place = ship_;
  for (float time = 0; time <= kForesight; time += kStep) {
    const float most = kind_.fingerSpeed * scale * kStep;
    for (const Danger& danger : dangers_) {
      // Moving the ship back by the danger's way gives the same distance as moving the danger on.
      const float distance = danger.thing.GetDistance(place - danger.speed * time) - kShipRadius * scale;
      const float weight = 1 - 0.6f * time / kForesight;
      // Counted anew at each step of contact. Even at the end of the second it costs 6 * 0.4 = 2.4
      // and some nearness, more than the best wish can bring.
      if (distance < 4 * scale) fear += 6 * weight;
      fear += 0.8f * weight * GetNearness(std::max(0.f, distance), kComfort * scale);
    }
    // Moves after the rating, so the first step judges the place where the ship is now.
    place.x += std::clamp(x - place.x, -most, most);
  }
  return fear;
}

// The ship makes the finger's way, so a finger at the window's edge starts again from the middle.
void Bot::MoveFinger(float way) {
  engine::Director& director = engine::Director::Get();
  const engine::Size window = engine::GetWindowSize();
  const float next = finger_.x + way / BattleConst::Get().player_move_sensitive_low;
  // A y of 0 marks a lifted finger, which is also how it starts. Setting it down uses up this
  // frame's way; Move works out the rest anew in the next one.
  if (finger_.y == 0 || next < 0 || next > window.width) {
    LiftFinger();
    finger_ = {window.width / 2, window.height * 0.2f};
    engine::WindowInput::Get().TouchBegan(1, director.ToFramePixel(finger_));
    return;
  }
  finger_.x = next;
  engine::WindowInput::Get().TouchMoved(1, director.ToFramePixel(finger_));
}

void Bot::LiftFinger() {
  engine::Director& director = engine::Director::Get();
  if (finger_.y != 0) engine::WindowInput::Get().TouchEnded(1, director.ToFramePixel(finger_));
  finger_ = {};
}
