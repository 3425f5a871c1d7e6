/*
 * Points the engine at the content and private folders and gives it a 640 by 960 window, then
 * loads the language data, the contexts and the battle templates. The folders come first, since
 * the loading calls are given none.
 */
#include "tests/play/sample_battle.h"

#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_vars.h"
#include "game/app/context_manager.h"
#include "game/battle/battle_context.h"
#include "host/options.h"

void ReadSampleBattles(const std::string& privateFolder) {
  engine::SetResourceFolder(host::GetProgramFolder() + "../content");
  engine::SetPrivateFolder(privateFolder);
  engine::Director::Get().SetFrameSize(640, 960);
  engine::Director::Get().SetDesignSize(640, 960);
  engine::Director::Get().GetResourceConfigData().LoadLanguageInfo();
  ContextManager::InitContexts();
  BattleContext::FullLoadEntityAndVisualizertemplateXml();
  BattleContext::LoadEntityTemplateDoc("gallery");
  CommonVars::SetFloat(CommonVars::kPlayGauge, 1);
}
