#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/ui/layout_binder.h"

// The board that the server keeps for the player.
enum class AttendanceType : int { kNormal = 1, kComeback = 2, kNormal2 = 3 };
enum class AttendanceAnimationType : int { kAhead = 0, kAttended = 1, kAttendedNow = 2 };

// One day on the attendance board: its gift, and the mark of whoever came.
class AttendanceIconUi : public engine::Node, public BoundLayout {
 public:
  void SetData(AttendanceType board, int day, AttendanceAnimationType mark);
  void EmptyMode();
  void SetAnimation(AttendanceAnimationType mark);

 private:
  struct Gift {
    std::string kind;
    int no = 0, grade = 0, quantity = 0;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void AnimationCompleteCb(const std::string& sequence);
  void ShowGift(const Gift& gift);
  void ShowPictureAndText(const Ref<engine::Sprite>& sprite, const std::string& picture,
                          const std::string& text);

  Ref<engine::Sprite> item_, magicStone_, card_, cardFrame_;
  Ref<engine::Node> check_;
  Ref<engine::TextLabel> date_, amount_;
};
