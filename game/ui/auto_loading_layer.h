#pragma once

#include <vector>

#include "engine/input/scroll_view.h"
#include "game/ui/ccb_pool.h"
#include "game/ui/list_spacing.h"
#include "game/ui/scroll_bar.h"

// The part of a list that is alive: the lines that can be seen at once and one batch more.
struct ScrollAutoLoadElementData {
  // The living rows: from the first (the lowest) to the one before the second.
  int GetMaxIndex() const { return itemCount - itemsPerLine * bottomLine; }
  int GetMinIndex() const { return itemCount - itemsPerLine * topLine; }

  float lineHeight = 0;
  int itemCount = 0, lineCount = 0;
  int topLine = 0;     // lines above the living ones
  int bottomLine = 0;  // lines down to the end of the living ones
  int itemsPerLine = 0;
  int batch = 0;  // lines made or given back in one step
  int keep = 0;   // lines kept alive
  int visibleLines = 0;
  engine::Node* listNode = nullptr;  // the list widget itself
};

// A list of hundreds of rows of which only those near the view exist. The list widget is the container of its
// scroll view and derives from this too. The row of the last index stands at the top.
//
// On new data: ClearList(), UpdateList(this, count), ResetPosition().
class AutoLoadingLayer : public ListSpacing {
 public:
  ~AutoLoadingLayer() override;
  void SetScrollBar(ScrollBarUi* scrollBar, engine::ScrollView* scrollView);
  void UpdateList(engine::Node* listNode, int itemCount);
  void ClearList();      // gives every row back to the pool
  void ResetPosition();  // fits the view's content and shows its top

 protected:
  // The list makes the row of `index` at the height y and moves y on; most do it with AddRow.
  virtual void AddButton(int index, float& y);
  // A row from the pool, scaled, placed and counted in; y moves past it. None when its layout can't be read.
  engine::Node* AddRow(float& y);

  CCBPool::Key itemKey_;                  // a row's layout; its parent size is the row's size in design units
  std::vector<Ref<engine::Node>> items_;  // from top to bottom
  WeakRef<engine::Node> lastAdded_;

 private:
  void Init();
  int AddBelow(int lines);
  int AddAbove(int lines);
  void MoveItems(float distance);
  void SortItems();
  void Delete(ScrollDirectionType end, int lines);  // what is more than the lines to keep
  void GiveBack(engine::Node* row);
  void UpdatePosition();
  void FitContent(const engine::Node* topRow);
  void DownScrollTriggerEvent();
  void UpScrollTriggerEvent();
  void WatchBottom();
  void WatchTop();
  static int GetLine(int a, int b, bool roundUp);

  WeakRef<ScrollBarUi> scrollBar_;
  WeakRef<engine::ScrollView> scrollView_;
  ScrollAutoLoadElementData window_;
  float shift_ = 0;  // how far the last step moved the rows that were alive
};
