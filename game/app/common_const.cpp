/*
 * Hands out the constants of a run and fills them from the window size and an XML file. Get also
 * works outside a run, where it falls back to a shared object with the default values.
 */
#include "game/app/common_const.h"

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "game/app/common_context.h"
#include "game/app/util_file.h"

const CommonConst& CommonConst::Get() {
  static const CommonConst nothing;
  const CommonConst* constants = CommonContext::GetConst();
  return constants ? *constants : nothing;
}

void CommonConst::Load(const std::string& id) {
  installId = id;
  const engine::Size window = engine::GetWindowSize();
  engine::Log("Win Size - Width : %f", window.width);
  engine::Log("Win Size - Height : %f", window.height);
  // A window 1280 wide gives 2 for both scales; the height enters only the aspect.
  lengthScale = visualScale = window.width / 640;
  aspect = window.width / window.height;

  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/common_const.xml", document);
  const pugi::xml_node root = document.child("root");
  soundActivation = root.child("sound_activation").text().as_bool();
  bgmFadeTime = root.child("bgm_fade_time").text().as_float();
  maxCardGrade = root.child("max_card_grade").text().as_int();
}
