#pragma once

#include <vector>

#include "game/ui/boxes/box_base.h"

// A title, a message and one or two buttons. The big one with one button has no title.
class MessageBoxUi::MessageBox : public BaseMessageBox {
 public:
  struct Parts {
    const char* root;
    const char* prefix;  // of the names of everything in the box
    int buttons;
    bool hasTitle = true;
    const char* messageName = "_message_label_conn";
  };

  MessageBox(MessageBoxUi& screen, const Parts& parts)
      : BaseMessageBox(screen, parts.root), buttons_(parts.buttons), parts_(parts) {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;

 protected:
  void ReadButtons(const DataStream& payload);
  std::string Name(const std::string& part) const { return parts_.prefix + part; }

  Ref<engine::TextLabel> title_, message_;
  std::vector<Ref<ZoomControlButtonUi>> buttons_;

 private:
  void SetUsable(bool usable);

  Parts parts_;
};

// Its buttons carry texts, and a small tip stands below.
class MessageBoxUi::MessageBoxLabelBtn : public MessageBox {
 public:
  explicit MessageBoxLabelBtn(MessageBoxUi& screen)
      : MessageBox(screen, {"two_bt_label_box_conn", "two_label_box", 3}) {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;

 private:
  void SetLabelsVisible(bool visible);

  float firstY_ = 0;

  Ref<engine::TextLabel> firstText_, secondText_, tip_;
};

// Two messages, the second one highlighted.
class MessageBoxUi::TwoBtnTwoLabelMessageBox : public MessageBox {
 public:
  explicit TwoBtnTwoLabelMessageBox(MessageBoxUi& screen)
      : MessageBox(screen,
                   {"two_bt_two_label_box_conn", "two_bt_two_label_box", 2, true, "_message_label1_conn"}) {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;
  void Show() override;

 private:
  Ref<engine::TextLabel> secondMessage_;
  Ref<engine::Node> strip_;  // below it, unless it is empty
};

// Whether to buy a special item of the black market.
class MessageBoxUi::BuyDiscountSaleItemBox : public BaseMessageBox {
 public:
  explicit BuyDiscountSaleItemBox(MessageBoxUi& screen)
      : BaseMessageBox(screen, "buy_discount_item_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;

 private:
  Ref<engine::TextLabel> caption_;
  Ref<ZoomControlButtonUi> firstButton_, secondButton_;
  Ref<engine::Sprite> picture_;
};

// How a pilot grows stronger; all of it stands in the layout.
class MessageBoxUi::CharReinforcementDetailViewBox : public BaseMessageBox {
 public:
  explicit CharReinforcementDetailViewBox(MessageBoxUi& screen)
      : BaseMessageBox(screen, "char_reinforcement_detail_view_box") {}
  void Bind(LayoutBinder& layout) override;
  bool IsMeant(const UiCommand& command) const override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;

 private:
  Ref<ZoomControlButtonUi> confirm_;
};
