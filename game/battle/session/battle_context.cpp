/*
 * Owns what outlasts a single battle: constants, loaded XML, visual managers, the preload and the
 * playground, background and coordinator. Init registers the factories and fills the single
 * instance; the static accessors for its parts answer with null or empty values before Init and
 * after Uninit. SetBattleInitData prepares the next battle by storing its data and loading the XML
 * files that the database lists for it, after which the preload functions can work. The last
 * functions compute drawing orders.
 */
#include "game/battle/battle_context.h"

#include <map>

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_text.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_rooms.h"
#include "game/battle/combat/drop_item_generator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/entity_template.h"
#include "game/battle/session/battle_preload.h"
#include "game/battle/visual/background.h"
#include "game/battle/visual/motion_streak_manager.h"
#include "game/battle/visual/particle_manager.h"
#include "game/battle/visual/sprite_batch_node_manager.h"
#include "game/battle/visual/visualizer_documents.h"
#include "game/data/client_db.h"

// Destroyed from the bottom up: the references to coordinator, background and playground go first,
// while the managers, templates and constants are still there.
struct BattleContext::State {
  BattleConst constants;
  BattleInitData initData;
  EntityTemplates templates;
  VisualizerDocuments visualizers;
  BattleDropItemGenerator dropItems;
  BattlePreload preload;
  // These are the only phases with a record; GetLastPhaseScoreData adds no others.
  std::map<int, BattleScoreData> phaseScores{{5, {}},    {10, {}},   {15, {}},   {20, {}},
                                             {1005, {}}, {1010, {}}, {1015, {}}, {1020, {}}};
  std::map<std::string, int> nonBatchIds;
  BattleParticleManager particleManager;
  BattleMotionStreakManager motionStreakManager;
  BattleSpriteBatchNodeManager spriteBatchNodeManager;
  Ref<BattlePlayground> playground;
  Ref<BattleBackground> background;
  Ref<BattleCoordinator> coordinator;
};

namespace {

std::unique_ptr<BattleContext> instance;

// A column with a list of files in "GameRes/".
std::vector<std::string> GetFiles(const char* table, int row, const char* column) {
  std::vector<std::string> names;
  Util::Split(ClientDb::GetDBAttribute(table, row, column).ToString(), ",", names);
  // Empty parts are dropped, so "a,,b" gives two names and an empty column none.
  std::erase(names, "");
  return names;
}

}  // namespace

BattleContext::BattleContext() : state_(std::make_unique<State>()) {}
BattleContext::~BattleContext() = default;

void BattleContext::Init() {
  RegisterEntities();
  RegisterAbilities();
  RegisterVisuals();
  RegisterCombat();
  RegisterSpawning();
  RegisterScripts();
  RegisterMovement();
  RegisterWeapons();
  RegisterMonsters();
  RegisterCombinations();

  // Set before its parts are made, so that code asking for the context during their construction
  // finds it.
  instance = std::make_unique<BattleContext>();
  instance->state_->constants.Load();
  instance->state_->dropItems.Init();
  instance->state_->playground = MakeRef<BattlePlayground>();
  instance->state_->background = MakeRef<BattleBackground>();
  instance->state_->coordinator = MakeRef<BattleCoordinator>();
  // Called once the coordinator is stored, so that BattleCoordinator::Get already finds it.
  instance->state_->coordinator->Init();
}

void BattleContext::Uninit() {
  // reset() empties the pointer before it destroys the object, so destructors that call the
  // accessors get null.
  instance.reset();
}

BattleContext* BattleContext::Get() {
  return instance.get();
}

BattlePlayground* BattleContext::GetPG() {
  return instance ? instance->state_->playground.get() : nullptr;
}
BattleBackground* BattleContext::GetBG() {
  return instance ? instance->state_->background.get() : nullptr;
}
BattleCoordinator* BattleContext::GetCoordi() {
  return instance ? instance->state_->coordinator.get() : nullptr;
}
BattleParticleManager* BattleContext::GetParticleManager() {
  return instance ? &instance->state_->particleManager : nullptr;
}
BattleMotionStreakManager* BattleContext::GetMotionStreakManager() {
  return instance ? &instance->state_->motionStreakManager : nullptr;
}
BattleSpriteBatchNodeManager* BattleContext::GetSpriteBatchNodeManager() {
  return instance ? &instance->state_->spriteBatchNodeManager : nullptr;
}
BattleDropItemGenerator* BattleContext::GetDropItemGenerator() {
  return instance ? &instance->state_->dropItems : nullptr;
}
const BattleConst* BattleContext::GetConst() {
  return instance ? &instance->state_->constants : nullptr;
}

// -- The next battle

void BattleContext::SetBattleInitData(const BattleInitData& data) {
  if (!instance) return;
  BattleInitData& own = instance->state_->initData;
  own = data;
  // An unknown number falls back to character 1, in the stored copy only.
  if (!ClientDb::VerifyNo("character", own.weapon_character_no)) own.weapon_character_no = 1;
  own.SelectBackground();
  // The order counts: the loaders below read the stored data, and LoadEntityTemplateXml fills the
  // categories cleared here.
  instance->state_->preload.ClearCategories();
  LoadVisualizerXml();
  LoadEntityTemplateXml();
}

const BattleInitData& BattleContext::GetBattleInitData() {
  static const BattleInitData nothing;
  return instance ? instance->state_->initData : nothing;
}

void BattleContext::SetBattleCardSkillData(BattleSkillType::Define slot, const BattleCardSkillData& card) {
  // Slots outside the card range are ignored. The templates of a new card are not loaded here but
  // by the next LoadEntityTemplateXml.
  if (instance && slot >= BattleSkillType::kFireCard && slot <= BattleSkillType::kLightCard) {
    instance->state_->initData.card_skills[slot] = card;
  }
}

// Null for a phase without a record. The pointer leads into the stored record, so changes made
// through it stay.
BattleScoreData* BattleContext::GetLastPhaseScoreData(int phase) {
  if (!instance) return nullptr;
  const auto found = instance->state_->phaseScores.find(phase);
  return found == instance->state_->phaseScores.end() ? nullptr : &found->second;
}

// -- Templates and looks

pugi::xml_node BattleContext::GetEntityTemplate(const std::string& id) {
  return instance ? instance->state_->templates.Find(id) : pugi::xml_node();
}
pugi::xml_node BattleContext::GetVisualizerData(const std::string& id) {
  return instance ? instance->state_->visualizers.Find(id) : pugi::xml_node();
}

void BattleContext::LoadVisualizerXml() {
  UnloadVisualizerXml();
  for (const std::string& name : GetFiles("phase_set", GetBattleInitData().phase_set_no, "visualizers")) {
    LoadVisualizerDoc(name);
  }
}

void BattleContext::LoadEntityTemplateXml() {
  if (!instance) return;
  UnloadEntityTemplateXml();
  const auto load = [](const char* table, int row, const char* column) {
    for (const std::string& name : GetFiles(table, row, column)) {
      // A file named by several cards, or by the phase set and a card, is loaded and entered as a
      // category once.
      if (IsLoadedEntityTemplateXml(name)) continue;
      LoadEntityTemplateDoc(name);
      instance->state_->preload.AddCategory(name);
    }
  };
  const BattleInitData& data = GetBattleInitData();
  load("phase_set", data.phase_set_no, "entity_templates");
  load("character", data.character_no, "entity_template_file_name");
  for (const BattleCardSkillData& card : data.card_skills) load("card", card.card_no, "entity_templates");
}

// Takes the files of all rows instead of those for one battle, and enters no preload categories
// for them.
void BattleContext::FullLoadEntityAndVisualizertemplateXml() {
  UnloadVisualizerXml();
  UnloadEntityTemplateXml();
  const auto forEachFile = [](const char* table, const char* column, auto load) {
    // New for each table, so it catches repeats within one column; loadTemplates catches those
    // between tables.
    std::set<std::string> done;
    for (const DBRow& row : ClientDb::GetRows(table)) {
      for (const std::string& name : GetFiles(table, row.GetNo(), column)) {
        if (done.insert(name).second) load(name);
      }
    }
  };
  const auto loadTemplates = [](const std::string& name) {
    if (!IsLoadedEntityTemplateXml(name)) LoadEntityTemplateDoc(name);
  };
  forEachFile("phase_set", "visualizers", LoadVisualizerDoc);
  forEachFile("phase_set", "entity_templates", loadTemplates);
  forEachFile("character", "entity_template_file_name", loadTemplates);
  forEachFile("card", "entity_templates", loadTemplates);
  BattlePreload::LoadAllSounds();
}

void BattleContext::LoadEntityTemplateDoc(const std::string& name) {
  if (instance) instance->state_->templates.Load(name);
}
void BattleContext::LoadVisualizerDoc(const std::string& name) {
  if (instance) instance->state_->visualizers.Load(name);
}
bool BattleContext::IsLoadedEntityTemplateXml(const std::string& name) {
  return instance && instance->state_->templates.IsLoaded(name);
}
void BattleContext::UnloadEntityTemplateXml() {
  if (instance) instance->state_->templates.Clear();
}
void BattleContext::UnloadVisualizerXml() {
  if (instance) instance->state_->visualizers.Clear();
}
void BattleContext::ReloadEntityTemplateXml() {
  if (instance) instance->state_->templates.Reload();
}

// -- Preloading

int BattleContext::ReadyLoadBattleResouceLoad() {
  // Works from the stored init data, so SetBattleInitData comes first.
  return instance ? instance->state_->preload.Prepare(GetBattleInitData()) : 0;
}
bool BattleContext::LoadBattleResouceLoad() {
  return instance && instance->state_->preload.LoadNext();
}
int BattleContext::GetLoadedResouceDataCount() {
  return instance ? instance->state_->preload.GetLoadedCount() : 0;
}
void BattleContext::ReleaseBattleResouces() {
  if (instance) instance->state_->preload.LetGo();
}

// -- Drawing order

int BattleContext::MakeCompositedZOrder(int layer, unsigned textureId) {
  // The layer sits above the lower 16 bits and the id within them, so no id reaches the next
  // layer: texture 5 in layer 2 gives 131077, and layer 3 starts at 196608. Equal textures in a
  // layer share one order. An unsigned id selects this overload, an int the one below.
  return (layer << 16) + static_cast<int>(textureId % 32767);
}
int BattleContext::MakeCompositedZOrder(int layer, int nonBatchId) {
  // Bit 15 puts these above every texture of the same layer: for ids from 0 up the low part is
  // 32768 to 65534, against 0 to 32766 for textures. Id 5 in layer 2 gives 163845.
  return (layer << 16) + ((nonBatchId % 32767) | 0x8000);
}

int BattleContext::GetNonBatchIdentifier(const std::string& name) {
  auto& ids = instance->state_->nonBatchIds;
  // The size is read before the insertion, so new names get 0, 1, 2 in order of arrival, and a
  // known name keeps its number.
  return ids.emplace(name, static_cast<int>(ids.size())).first->second;
}
void BattleContext::ClearAllNonBatchIdentifiers() {
  // Numbering starts at 0 again, so ids kept from before can equal new ones.
  if (instance) instance->state_->nonBatchIds.clear();
}
