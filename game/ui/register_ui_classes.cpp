#include "game/ui/background_ui.h"
#include "game/ui/boxes/input_message_box_ui.h"
#include "game/ui/boxes/message_box_ui.h"
#include "game/ui/list_edge_ui.h"
#include "game/ui/loading_deco_ui.h"
#include "game/ui/narrow_bm_font.h"
#include "game/ui/popup_guide_ui.h"
#include "game/ui/popup_panel_ui.h"
#include "game/ui/rune_item_box_image_ui.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/text_balloon_ui.h"
#include "game/ui/tool_tip_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_proxy.h"
#include "game/ui/ui_registry.h"
#include "game/ui/zoom_button.h"

void RegisterUiClasses() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddScreen<BackgroundUi>("BackgroundUi", UiId::kBackgroundUi);
  registry.AddScreen<TextBalloonUi>("TextBalloonUi", UiId::kTextBalloonUi);
  registry.AddScreen<PopupGuideUi>("PopupGuideUi", UiId::kPopupGuideUi);
  registry.AddProxy(UiId::kPopupGuideUi, {UiCommandType::kShowGuidePopup}, {UiCommandType::kHideGuidePopup});
  registry.AddScreen<LoadingDecoUi>("LoadingDecoUi", UiId::kLoadingDecoUi);
  registry.AddScreen<MessageBoxUi>("MessageBoxUi", UiId::kMessageBoxUi);
  registry.AddScreen<InputMessageBoxUi>("InputMessageBoxUi", UiId::kInputMessageBoxUi);

  registry.AddWidget("ListEdgeUi", std::make_unique<ListEdgeUiLoader>());
  registry.AddWidget<ToolTipUi>("ToolTipUi");
  registry.AddWidget("NarrowBMFont", std::make_unique<NarrowBMFontLoader>());
  registry.AddWidget("PopupPanelUi", std::make_unique<PopupPanelUiLoader>());
  registry.AddWidget<RuneItemBoxImageUi>("RuneItemBoxImageUi");
  registry.AddWidget<ScrollBarUi>("ScrollBarUi");
  registry.AddWidget<ScrollViewControlButtonUi>("ScrollViewControlButtonUi");
  registry.AddWidget("ZoomControlButtonUi", std::make_unique<ZoomControlButtonUiLoader>());
}
