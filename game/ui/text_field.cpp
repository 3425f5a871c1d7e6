#include "game/ui/text_field.h"

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/storage/resource_config.h"

Ref<engine::EditBox> MakeTextField(int maximumLength) {
  const auto background =
      engine::NineSliceSprite::create("Graphics/InitScene/Image/transparent_image.png", {0, 0, 373, 58});
  Ref<engine::EditBox> field = engine::EditBox::create({370, 45}, background.get());
  field->SetInputMode(engine::EditBoxMode::kSingleLine);
  field->SetInputFlag(engine::EditBoxFlag::kSensitive);
  field->SetMaximumLength(maximumLength);
  field->SetZoomOnTouch(false);
  field->SetFont(engine::Director::Get().GetResourceConfigData().GetLanguageFontPath(), 28);
  field->SetFontColor({0x27, 0x33, 0x5c});
  field->GetLabel()->SetDimensions({370, 40});
  field->GetLabel()->SetAlignment(engine::TextAlign::kCenter);
  field->SetScale(engine::GetUiScale());
  return field;
}
