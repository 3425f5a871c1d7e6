#pragma once

#include <array>

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/shop/black_market_deal.h"

class ServerCommunicator;

// A spirit of the element that the player chooses.
class BlackMarketElementSummon : public BlackMarketDeal {
 public:
  explicit BlackMarketElementSummon(const BlackMarketHours& hours)
      : BlackMarketDeal(BlackMarketKind::kNormal, hours) {}
  void Bind(LayoutBinder& layout) override;
  void Update() override;

 private:
  void Ask(size_t element);
  void Summon();
  void OnSummoned();
  void ForgetElement() { element_ = CardType::kNone; }

  CardType element_ = CardType::kNone;
  std::array<Ref<engine::TextLabel>, 3> prices_, counts_;
};

// Three things lie on the table, and a draw brings one of them. As long as there are draws left, others can
// be put there for a fee.
class BlackMarketTable : public BlackMarketDeal {
 public:
  void Bind(LayoutBinder& layout) override;
  void Update() override;

 protected:
  // What tells the table of spirits from that of magic stones.
  struct Look {
    BlackMarketKind kind;
    const char *part, *info, *time, *price, *draws, *resetPart, *resetPrice;  // names in the layout
    const char *drawSelector, *resetSelector;
    const char *drawTitle, *drawText, *resetTitle, *resetText;  // captions of the questions
    UiCommandType draw, drawn, reset, wasReset;
    void (ServerCommunicator::*requestDraw)();
    void (ServerCommunicator::*requestReset)();
    const char* operation;  // as the server calls the draw
  };
  struct Chances {
    int draws = 0, resets = 0;
  };

  BlackMarketTable(const Look& look, const BlackMarketHours& hours)
      : BlackMarketDeal(look.kind, hours), look_(look) {}
  virtual Chances GetChances() const = 0;
  virtual void ShowThings(bool canDraw) = 0;
  void ShowUsedUpBox() const;

 private:
  void Ask(int price, const char* title, const char* text, UiCommandType yes);
  void OnDrawn();

  const Look& look_;
  Ref<engine::TextLabel> price_, draws_, resetPrice_;
  Ref<engine::Node> reset_;
};

class BlackMarketSpiritTable : public BlackMarketTable {
 public:
  explicit BlackMarketSpiritTable(const BlackMarketHours& hours) : BlackMarketTable(kLook, hours) {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;

 private:
  static const Look kLook;
  Chances GetChances() const override;
  void ShowThings(bool canDraw) override;

  std::array<Ref<CardBigButtonUi>, 3> spirits_;
};

class BlackMarketStoneTable : public BlackMarketTable {
 public:
  explicit BlackMarketStoneTable(const BlackMarketHours& hours) : BlackMarketTable(kLook, hours) {}
  void Bind(LayoutBinder& layout) override;
  void OnEntered() override;

 private:
  static const Look kLook;
  Chances GetChances() const override;
  void ShowThings(bool canDraw) override;

  std::array<Ref<MagicStoneIconUi>, 3> stones_;
};
