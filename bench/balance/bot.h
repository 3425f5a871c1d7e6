#pragma once

#include <deque>
#include <random>
#include <string>
#include <unordered_map>
#include <vector>

#include "bench/balance/sight.h"

// How well somebody flies.
struct BotKind {
  const char* name;
  float reactionTime;  // seconds until what happens on the glass reaches his finger
  float fingerSpeed;   // points a second
  int attention;       // how many dangers he keeps in mind
  float noticeTime;    // seconds until he looks at a new one; some take much longer
  float misjudgement;  // by which share he errs about its speed
  float sloppiness;    // points by which his finger misses
  float decisionTime;  // seconds between two thoughts

  static const BotKind* Find(const std::string& name);  // none for an unknown one
};

// Somebody who plays with one finger. He knows the window as it was a moment ago, and guesses from how things
// moved where they are now, unless he looks elsewhere. He gives way to what would hit him, and otherwise
// flies below monsters and towards what falls.
class Bot {
 public:
  Bot(const BotKind& kind, int seed);
  void Steer(float dt);  // before each frame
  void Chase(float dt);  // the same, straight into what hurts
  void LiftFinger();

 private:
  struct Danger {
    SeenThing thing;
    engine::Vec2 speed;
  };
  // What he thinks of a thing, right or wrong, from its first moment on.
  struct Impression {
    float timeToNotice;
    engine::Vec2 speedError;  // as shares of its speed: ahead, and to its side
  };
  struct Wish {  // a place to be, now or soon
    float x, width, worth;
  };

  void Move();
  void Recall();
  void NoteDanger(SeenThing thing, engine::Vec2 speed);
  Impression& GetImpression(int id);
  void NoteTarget(const SeenThing& monster, engine::Vec2 speed);
  void NoteDrop(const SeenThing& item, engine::Vec2 speed);
  void Decide();
  float Rate(float x) const;
  float GetFear(float x) const;
  void MoveFinger(float way);

  const BotKind& kind_;
  std::mt19937 chance_;
  std::deque<Sight> memory_;  // a sight for each frame, the newest last
  float frameTime_ = 1 / 60.f;
  engine::Vec2 ship_;
  std::unordered_map<int, Impression> impressions_;
  std::vector<Danger> dangers_;
  std::vector<Wish> wishes_;
  float sinceDecision_ = 1;
  float aim_ = 0;  // where the ship shall be
  engine::Vec2 finger_;
};
