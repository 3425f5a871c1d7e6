/*
 * Covers the screen with an animation between two commands: begin_ starts it, and end_ tells the
 * listeners that it has finished. The subclasses differ only in their id and this pair of
 * commands, so the curtain for cards does not react to the commands of the one for items.
 */
#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// Light that closes over everything. What is new opens it again.
class CurtainUi : public BaseUi {
 protected:
  CurtainUi(UiId id, UiCommandType begin, UiCommandType end) : BaseUi(id), begin_(begin), end_(end) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnBegun();

  UiCommandType begin_, end_;
};

class GetNewCardBeforeDecoUi : public CurtainUi {
 public:
  GetNewCardBeforeDecoUi()
      : CurtainUi(UiId::kGetNewCardBeforeDecoUi, UiCommandType::kPlayCardCurtain,
                  UiCommandType::kCardCurtainFinished) {}
};

class GetNewItemBeforeDecoUi : public CurtainUi {
 public:
  GetNewItemBeforeDecoUi()
      : CurtainUi(UiId::kGetNewItemBeforeDecoUi, UiCommandType::kPlayItemCurtain,
                  UiCommandType::kItemCurtainFinished) {}
};
