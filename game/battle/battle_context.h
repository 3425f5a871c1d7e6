#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>

#include "engine/base/object.h"
#include "game/battle/battle_const.h"
#include "game/battle/battle_init_data.h"

class BattleBackground;
class BattleCoordinator;
class BattleDropItemGenerator;
class BattleMotionStreakManager;
class BattleParticleManager;
class BattlePlayground;
class BattleSpriteBatchNodeManager;

// The battle's home for a whole run: what every battle uses again, what the next one begins with, and the
// files that the present one has loaded.
class BattleContext {
 public:
  static void Init();
  static void Uninit();
  static BattleContext* Get();  // none outside a run

  // -- What it owns; all give none outside a run
  static BattlePlayground* GetPG();
  static BattleBackground* GetBG();
  static BattleCoordinator* GetCoordi();
  static BattleDropItemGenerator* GetDropItemGenerator();
  static BattleParticleManager* GetParticleManager();
  static BattleMotionStreakManager* GetMotionStreakManager();
  static BattleSpriteBatchNodeManager* GetSpriteBatchNodeManager();
  static const BattleConst* GetConst();

  // -- The next battle. Setting it loads its templates and visualizers.
  static void SetBattleInitData(const BattleInitData& data);
  static const BattleInitData& GetBattleInitData();  // an empty one outside a run
  static void SetBattleCardSkillData(BattleSkillType::Define slot, const BattleCardSkillData& card);

  // The score when phase 5, 10, 15, 20, 1005, 1010, 1015 or 1020 ended; none for other phases.
  static BattleScoreData* GetLastPhaseScoreData(int phase);

  // -- Templates and looks of the loaded files; an empty element for an unknown id
  static pugi::xml_node GetEntityTemplate(const std::string& id);
  static pugi::xml_node GetVisualizerData(const std::string& id);
  static void LoadEntityTemplateXml();
  static void LoadVisualizerXml();
  static void LoadEntityTemplateDoc(const std::string& name);
  static void LoadVisualizerDoc(const std::string& name);
  static bool IsLoadedEntityTemplateXml(const std::string& name);
  static void UnloadEntityTemplateXml();
  static void UnloadVisualizerXml();
  static void ReloadEntityTemplateXml();
  // Those of every phase set, character and card, and every sound.
  static void FullLoadEntityAndVisualizertemplateXml();

  // -- Preloading: a few entries a frame, on the loading screen
  static int ReadyLoadBattleResouceLoad();  // how many entries there are
  static bool LoadBattleResouceLoad();      // loads one; false when nothing is left
  static int GetLoadedResouceDataCount();
  static void ReleaseBattleResouces();  // after the battle; what others use stays

  // -- Drawing order: first by the data's z order, then by texture. What isn't batched comes after what is.
  static int MakeCompositedZOrder(int layer, unsigned textureId);
  static int MakeCompositedZOrder(int layer, int nonBatchId);
  static int GetNonBatchIdentifier(const std::string& name);
  static void ClearAllNonBatchIdentifiers();

  BattleContext();
  ~BattleContext();

 private:
  struct State;
  std::unique_ptr<State> state_;
};
