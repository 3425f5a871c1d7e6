/*
 * Shows a long list through a small window of pooled rows. UpdateList sizes the window, fills it
 * and sets a trigger for each scroll direction; a trigger adds a batch at one end, then deletes
 * the surplus at the other and shifts the content so that the rows in view seem to stand still.
 * Positions grow upward from 0 at the bottom row, and items_ stays sorted from top to bottom,
 * which AddAbove, Delete and UpdatePosition rely on.
 */
#include "game/ui/auto_loading_layer.h"

#include <algorithm>
#include <utility>

#include "engine/base/window_size.h"

namespace {

float GetScale() {
  return engine::GetUiScale();
}

}  // namespace

AutoLoadingLayer::~AutoLoadingLayer() {
  // The triggers capture this, so they must not outlive the layer.
  if (const Ref<ScrollBarUi> bar = scrollBar_.Lock()) bar->ClearEvent();
}

void AutoLoadingLayer::SetScrollBar(ScrollBarUi* scrollBar, engine::ScrollView* scrollView) {
  scrollBar_ = scrollBar;
  scrollView_ = scrollView;
}

// Resets the window but not items_: rows of an earlier fill have to go through ClearList first, or
// they would be pushed up and kept.
void AutoLoadingLayer::UpdateList(engine::Node* listNode, int itemCount) {
  window_ = {};
  window_.listNode = listNode;
  window_.itemCount = itemCount;
  Init();
  AddBelow(window_.keep);
  // AddBelow moves both borders on, but the first fill has dropped nothing at the top.
  window_.topLine = 0;
  UpdatePosition();
  if (const Ref<ScrollBarUi> bar = scrollBar_.Lock()) bar->ClearEvent();
  WatchBottom();
  WatchTop();
}

void AutoLoadingLayer::Init() {
  const Ref<engine::ScrollView> view = scrollView_.Lock();
  const engine::Size viewSize = view ? view->GetViewSize() : engine::Size{};
  const engine::Size row = itemKey_.parentSize * GetScale();
  window_.visibleLines = GetLine(static_cast<int>(viewSize.height), static_cast<int>(row.height), true);
  window_.lineHeight = row.height + GetSpacing().height * GetScale();
  window_.itemsPerLine = GetLine(static_cast<int>(viewSize.width), static_cast<int>(row.width), false);
  window_.lineCount = GetLine(window_.itemCount, window_.itemsPerLine, true);
  // With 5 visible lines of 4 items, 20 is capped at 15, and 15 / 4 gives a batch of 3 lines; keep
  // is then 5 + 1 + 3 = 9.
  window_.batch =
      std::clamp(std::min(window_.visibleLines * window_.itemsPerLine, 15) / window_.itemsPerLine, 2, 5);
  // Between two borders the view shows a part of one line more.
  window_.keep = window_.visibleLines + 1 + window_.batch;
}

// Never less than 1, so the result can be divided by even before the view has a size: 10 items at
// 4 per line make 3 lines rounded up, 2 otherwise.
int AutoLoadingLayer::GetLine(int a, int b, bool roundUp) {
  if (b == 0) return 1;
  return std::max(a / b + (roundUp && a % b != 0 ? 1 : 0), 1);
}

// An override places item i. Over a whole batch it must raise y by one line height per line, not
// per item, to match the shift made by AddBelow and AddAbove.
void AutoLoadingLayer::AddButton(int, float&) {}

engine::Node* AutoLoadingLayer::AddRow(float& y) {
  const Ref<engine::Node> row = CCBPool::Get() ? CCBPool::Get()->AcquireCCB(itemKey_) : nullptr;
  // Without a row y stays as it is, so no gap is left.
  if (!row) return nullptr;
  row->SetScale(GetScale());
  row->SetPosition(GetSpacing().width * GetScale(), y);
  window_.listNode->AppendChild(row.get());
  y += window_.lineHeight;
  items_.push_back(row);
  lastAdded_ = row;
  return row.get();
}

int AutoLoadingLayer::AddBelow(int lines) {
  shift_ = 0;
  if (window_.bottomLine >= window_.lineCount || window_.itemCount == 0) return 0;
  const int end = window_.GetMaxIndex();
  const int start = std::max(end - lines * window_.itemsPerLine, 0);
  const int added = GetLine(end - start, window_.itemsPerLine, true);
  // Makes room at the bottom: for 3 lines of 100, the old rows rise by 300 and the new ones take
  // 0, 100 and 200.
  MoveItems(added * window_.lineHeight);
  float y = 0;
  for (int i = start; i < end; ++i) AddButton(i, y);
  window_.topLine += added;
  window_.bottomLine += added;
  SortItems();
  return added;
}

int AutoLoadingLayer::AddAbove(int lines) {
  shift_ = 0;
  if (window_.topLine <= 0) return 0;
  const int start = std::max(window_.GetMinIndex(), 0);
  const int end = std::min(start + lines * window_.itemsPerLine, window_.itemCount);
  const int added = GetLine(end - start, window_.itemsPerLine, true);
  // The lowest rows drop below 0 here, until Delete takes them away.
  MoveItems(-added * window_.lineHeight);
  float y = items_.empty() ? 0 : items_.front()->GetPositionY() + window_.lineHeight;
  for (int i = start; i < end; ++i) AddButton(i, y);
  window_.topLine -= added;
  window_.bottomLine -= added;
  SortItems();
  return added;
}

void AutoLoadingLayer::MoveItems(float distance) {
  shift_ = distance;
  for (const Ref<engine::Node>& item : items_) item->SetPositionY(item->GetPositionY() + distance);
}

void AutoLoadingLayer::SortItems() {
  // Items of one line share the same y, and the stable sort keeps their order.
  std::stable_sort(items_.begin(), items_.end(), [](const Ref<engine::Node>& a, const Ref<engine::Node>& b) {
    return a->GetPositionY() > b->GetPositionY();
  });
}

void AutoLoadingLayer::Delete(ScrollDirectionType end, int lines) {
  // At least keep lines remain: with one item per line, 12 rows and a keep of 9, no more than 3
  // go.
  const int surplus = static_cast<int>(items_.size()) - window_.keep * window_.itemsPerLine;
  for (int count = std::min(lines * window_.itemsPerLine, surplus); count > 0; --count) {
    const auto item = end == ScrollDirectionType::kUp ? items_.begin() : items_.end() - 1;
    // Holds the row, since erasing it from items_ drops the list's reference before GiveBack uses
    // it.
    const Ref<engine::Node> row = *item;
    items_.erase(item);
    GiveBack(row.get());
  }
  UpdatePosition();
}

void AutoLoadingLayer::GiveBack(engine::Node* row) {
  row->DetachFromParent(false);
  CCBPool::ReleaseCCB(itemKey_, row);
}

void AutoLoadingLayer::ClearList() {
  for (const Ref<engine::Node>& row : std::exchange(items_, {})) GiveBack(row.get());
  lastAdded_ = {};
}

// The rows in view keep their place on the screen.
void AutoLoadingLayer::UpdatePosition() {
  const Ref<engine::ScrollView> view = scrollView_.Lock();
  if (!view || items_.empty()) return;
  FitContent(items_.front().get());
  const engine::Vec2 offset = view->GetContentOffset();
  // Cancels the move of the rows: after 3 lines of 100 were added below, an offset of -200 becomes
  // -500.
  view->SetContentOffset({offset.x, offset.y - shift_});
}

void AutoLoadingLayer::ResetPosition() {
  const Ref<engine::ScrollView> view = scrollView_.Lock();
  if (!view) return;
  // Straight after UpdateList the last row added is the topmost, because AddBelow lays rows
  // upward.
  FitContent(lastAdded_.get());
  view->SetContentOffset(view->GetMinimumOffset());
  if (window_.listNode) window_.listNode->SetPositionX(0);
}

void AutoLoadingLayer::FitContent(const engine::Node* topRow) {
  // Both callers have already found the view alive, so it is not tested again.
  const Ref<engine::ScrollView> view = scrollView_.Lock();
  const float height = topRow ? topRow->GetPositionY() + topRow->GetContentSize().height * GetScale() : 0;
  view->SetScrollContentSize({view->GetScrollContentSize().width, height});
}

void AutoLoadingLayer::DownScrollTriggerEvent() {
  const int added = AddBelow(window_.batch);
  WatchBottom();
  // Deleting comes after adding, because the surplus is counted from the rows then present.
  Delete(ScrollDirectionType::kUp, added);
}

void AutoLoadingLayer::UpScrollTriggerEvent() {
  const int added = AddAbove(window_.batch);
  WatchTop();
  Delete(ScrollDirectionType::kDown, added);
}

void AutoLoadingLayer::WatchBottom() {
  if (const Ref<ScrollBarUi> bar = scrollBar_.Lock()) {
    bar->PercentTriggerEvent(ScrollDirectionType::kDown, 0.1f, [this] { DownScrollTriggerEvent(); });
  }
}

void AutoLoadingLayer::WatchTop() {
  if (const Ref<ScrollBarUi> bar = scrollBar_.Lock()) {
    bar->PercentTriggerEvent(ScrollDirectionType::kUp, 0.9f, [this] { UpScrollTriggerEvent(); });
  }
}
