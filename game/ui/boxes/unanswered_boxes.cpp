/*
 * Keeps box commands in order of arrival and compares them by content, so an equal command finds
 * the kept one even if it is another object.
 */
#include "game/ui/boxes/unanswered_boxes.h"

#include <algorithm>

namespace {

// std::equal with both ends also compares the lengths, so a payload that is merely the beginning
// of the other counts as different.
bool IsSame(const UiCommand& a, const UiCommand& b) {
  const DataStream &first = a.Payload(), &second = b.Payload();
  return a.Type() == b.Type() &&
         std::equal(first.GetRawBufferForReading(), first.GetRawBufferForReading() + first.GetLength(),
                    second.GetRawBufferForReading(), second.GetRawBufferForReading() + second.GetLength());
}

}  // namespace

void UnansweredBoxes::Keep(const UiCommand& box) {
  const bool known =
      std::any_of(boxes_.begin(), boxes_.end(), [&](const UiCommand& each) { return IsSame(each, box); });
  if (!known) boxes_.push_back(box);
}

void UnansweredBoxes::Forget(const UiCommand& box) {
  std::erase_if(boxes_, [&](const UiCommand& each) { return IsSame(each, box); });
}

void UnansweredBoxes::ForgetAll() {
  boxes_.clear();
}
