#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/collection/small_card_button_ui.h"
#include "tests/screens_widgets/widget_stage.h"

TEST_F(WidgetStage, SmallCards) {
  for (int grade = 1; grade <= 6; ++grade) {
    auto card = Open<SmallCardButtonUi>("Common/small_card_button.ccbi", {grade * 125.f - 70, 800});
    card->SetCardData(grade * 6, grade, 1000 * grade, CardInfoViewType::kOwnCard);
    card->SetLevelVisible(grade > 2);
  }
  for (int i = 0; i < 5; ++i) {
    auto icon = Open<MagicStoneIconUi>("1_5/magic_stone_icon.ccbi", {i * 114.f + 20, 600});
    icon->SetEmptyIcon();
    if (i < 4) icon->SetMagicStoneImage(i + 1, MagicStoneRankType(i + 1));
    icon->SetLabelName();
    icon->SetLabelNameVisible(i);
    icon->SetWishVisible(i == 1);
    icon->SetEquipMarkVisible(i < 2);
    icon->SetCheckVisible(i == 2);
    icon->SetSelectLineVisible(i == 0);
    icon->SetSelectMarkVisible(i == 3);
    icon->SetSellEffectVisible(i == 3);
    if (i == 4) icon->SetQuestionImgVisible(true);
  }
  Open<MagicStoneIconUi>("1_5/magic_stone_icon.ccbi", {20, 450})->SetExceptIcon();
  for (int i = 0; i < 3; ++i) {
    auto card = Open<CardBigButtonUi>("Common/card_big_button.ccbi", {i * 200.f + 110, 280});
    card->SetSlotProperty(kDeckElements[i], true);
    card->SetCardData(i * 6 + 2, i + 4, 5000, true, 0, false);
    if (i == 0) card->SetCardName();
    card->SetTodayMarkVisible(i == 1);
    card->SetEffectMarkImageVisible(i == 1);
    card->SetCardSelectionVisible(i == 1);
  }
  Save("widgets");
}
