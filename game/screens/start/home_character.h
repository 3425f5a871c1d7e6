#pragma once

#include <limits>
#include <optional>

#include "engine/scene/node.h"
#include "game/app/util_character.h"
#include "game/ui/layout_binder.h"

// The pilot on the home page, who breathes, and answers touches with a movement and a word: first some at
// random, then a series of special ones.
class HomeCharacter : public engine::Node, public BoundLayout {
 public:
  ~HomeCharacter() override { StopVoice(); }

  void SetCharacterIdx(int idx) { idx_ = idx; }
  int GetCharacterIdx() const { return idx_; }

  void Show();
  void Hide();
  void Reset() { touchCount_ = 0; }

  // Touches that follow too fast do nothing.
  bool IsElapsedRejectionTime() const;
  void TouchHandler();
  void RunCharacterAdviceAnimation();
  void StopCharacterAdviceAnimation();
  void ReleaseAniMgr();

 private:
  void Bind(LayoutBinder& layout) override;
  const Util::SeqEffect& GetNextReaction();
  void React(const Util::SeqEffect& reaction);
  void Update(float dt);
  void StopVoice();
  void Rest();

  int idx_ = 0;
  int touchCount_ = 0;
  float sinceReaction_ = std::numeric_limits<float>::max();
  std::optional<unsigned> voice_;
};
