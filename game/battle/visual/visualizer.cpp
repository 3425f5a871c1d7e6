/*
 * Builds the look of an entity from its data description and passes frame time, opacity and
 * visibility on to the pieces. MakeLook appends a visualizer to the entity and has it prepared;
 * factory-made elements are owned in elements_, while particles and streaks are handed to their
 * managers and not kept here. Size, opacity and clearing are therefore answered from elements_
 * alone. The playground drives the managers separately, through UpdateEffects and EndEffects.
 */
#include "game/battle/visual/visualizer.h"

#include <algorithm>

#include "engine/base/director.h"
#include "engine/storage/file_cache.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/visual/ccb_animation_system.h"
#include "game/battle/visual/motion_streak_manager.h"
#include "game/battle/visual/particle_data.h"
#include "game/battle/visual/particle_manager.h"
#include "game/battle/visual/picture_data.h"
#include "game/battle/visual/sprite_batch_node_manager.h"

// -1 stands for a missing value, so data cannot ask for depth -1 itself. A requested depth is
// clamped on both sides; the template's own is returned as it is.
int ReadZOrder(const TemplateReader& data, const BattleEntity* entity) {
  const int zOrder = data.Integer("z_order", -1);
  if (zOrder == -1) return entity->GetData().z_order;
  return std::clamp(zOrder, -BattleEntityData::kMaxZOrder, BattleEntityData::kMaxZOrder);
}

void BattleVisualizer::Prepare(const std::string& id) {
  id_ = id;
  const TemplateReader description(BattleContext::GetVisualizerData(id));
  for (const TemplateReader& element : description.Child("element_list").Children("element")) {
    AddElement(element);
  }
  // Width and height are maximised separately and offsets are left out: elements of 40 x 10 and 20
  // x 30 give 40 x 30.
  for (const auto& element : elements_) {
    const engine::Size size = element->GetSize();
    boundingSize_ = {std::max(boundingSize_.width, size.width), std::max(boundingSize_.height, size.height)};
  }
}

void BattleVisualizer::AddElement(const TemplateReader& element) {
  const std::string type = element.Text("type");
  const TemplateReader data = element.Child((type + "_data").c_str());
  const float scale = element.Number("scale", 1);
  Place place{{element.Length("pos_x"), element.Length("pos_y")}, scale, scale};
  // The separate scales count only beside a common scale of 1: with scale 2 and scale_x 3 the
  // element gets 2 in both directions.
  if (scale == 1) {
    place.scaleX = element.Number("scale_x", 1);
    place.scaleY = element.Number("scale_y", 1);
  }
  if (type == "gravity_particle") {
    InitParticleSystem(ReadGravityParticles(data), data, place);
  } else if (type == "radial_particle") {
    InitParticleSystem(ReadRadialParticles(data), data, place);
  } else if (type == "motion_streak") {
    InitMotionStreak(data, place);
  } else if (auto made = GetVisualizerElementFactory().Create(type, entity_)) {
    // A type for which the factory gives nothing is skipped without a message. The element is
    // prepared before it joins the list, whose sizes Prepare asks for at the end.
    made->Prepare(data, place);
    elements_.push_back(std::move(made));
  }
}

void BattleVisualizer::InitParticleSystem(const engine::ParticleSettings& settings,
                                          const TemplateReader& data, const Place& place) {
  engine::AtlasFrame picture;
  if (!FindPicture(data, picture)) return;
  const auto system = engine::ParticleSystem::create(settings);
  system->SetFrame(picture);
  // The manager takes one scale, and the horizontal one is used. The entity's scale is read once,
  // at this moment; later changes do not reach this value.
  const float scale = place.scaleX * (data.Flag("apply_entity_scale") ? entity_->GetScaleX() : 1);
  BattleParticleManager::Get()->RegisterParticleSystem(entity_, system.get(), place.offset, scale,
                                                       ReadZOrder(data, entity_));
}

void BattleVisualizer::InitMotionStreak(const TemplateReader& data, const Place& place) {
  const Ref<engine::Texture> texture = engine::TextureCache::Get().Load(data.Text("file"));
  if (!texture) return;
  // Slow motion slows the first clock only.
  engine::Director& director = engine::Director::Get();
  const int clock = director.GetUpdateSelection();
  // The selection belongs to the shared director, so it is switched just around the creation of
  // the streak and put back at once; otherwise clock 1 would stay selected for the code that
  // follows.
  if (data.Flag("no_slow_motion")) director.SetUpdateSelection(1);
  const auto streak = engine::MotionStreak::create(data.Number("fade"), data.Length("min_segment"),
                                                   data.Length("stroke"), {}, texture.get());
  director.SetUpdateSelection(clock);
  if (data.Flag("additive")) streak->SetBlendFunction(engine::kBlendAdditive);
  BattleMotionStreakManager::Get()->RegisterMotionStreak(entity_, streak.get(), place.offset,
                                                         ReadZOrder(data, entity_));
}

void BattleVisualizer::Precache(const TemplateReader& description) {
  for (const TemplateReader& element : description.Child("element_list").Children("element")) {
    const std::string type = element.Text("type");
    const TemplateReader data = element.Child((type + "_data").c_str());
    // This type and the next load files of their own kind; the others are taken to name pictures,
    // in their data or in its "frame" children.
    if (type == "ccb_animation") {
      BattleCCBAnimationSystem::Precache(data);
    } else if (type == "ccb_particle") {
      engine::FileCache::Get().Load(data.Text("file"));
    } else {
      PrecachePicture(data);
      for (const TemplateReader& frame : data.Children("frame")) PrecachePicture(frame);
    }
  }
}

void BattleVisualizer::Update(float dt) {
  for (const auto& element : elements_) element->Update(dt);
}

// After everybody else who hears the entity: at its end the look has the last word.
void BattleVisualizer::OnEnter() {
  Node::OnEnter();
  for (const auto& element : elements_) entity_->RegisterEventHandler(element.get());
}

void BattleVisualizer::OnExit() {
  // From here on the visualizer answers as an empty one: opacity 255, no node rendering, cleared.
  // Entering again does not refill the list, as that is done in Prepare.
  elements_.clear();
  Node::OnExit();
}

uint8_t BattleVisualizer::GetOpacity() const {
  // SetOpacity gives one value to all elements, so the first can speak for the rest.
  return elements_.empty() ? 255 : elements_.front()->GetOpacity();
}

void BattleVisualizer::SetOpacity(uint8_t opacity) {
  for (const auto& element : elements_) element->SetOpacity(opacity);
}

void BattleVisualizer::SetVisible(bool visible) {
  Node::SetVisible(visible);
  // Elements may be drawn outside this node, where its own flag would not hide them, so they are
  // told directly.
  for (const auto& element : elements_) element->SetVisible(visible);
}

bool BattleVisualizer::NeedNodeRender() const {
  return std::any_of(elements_.begin(), elements_.end(),
                     [](const auto& element) { return element->NeedNodeRender(); });
}

bool BattleVisualizer::IsCleared() const {
  // One element that is still busy is enough to hold the whole look back; with no elements the
  // answer is true.
  return std::all_of(elements_.begin(), elements_.end(),
                     [](const auto& element) { return element->IsCleared(); });
}

// -- What an entity and the playground have of it

void BattleEntity::MakeLook(const std::string& visualizerId) {
  const auto look = MakeRef<BattleVisualizer>(this);
  visualizer_ = look.get();
  AppendChild(visualizer_);
  // Has to come before NeedNodeRender below, which asks the elements made here.
  visualizer_->Prepare(visualizerId);
  // The rest is drawn elsewhere.
  SetVisible(visualizer_->NeedNodeRender());
}

void BattleEntity::UpdateLook(float dt) {
  if (visualizer_) visualizer_->Update(dt);
}
bool BattleEntity::IsLookCleared() const {
  return !visualizer_ || visualizer_->IsCleared();
}
bool BattleEntity::NeedNodeRender() const {
  return visualizer_ && visualizer_->NeedNodeRender();
}
engine::Size BattleEntity::GetBoundingBoxSize() const {
  return visualizer_ ? visualizer_->GetBoundingBoxSize() : engine::Size{};
}
uint8_t BattleEntity::GetOpacity() const {
  return visualizer_ ? visualizer_->GetOpacity() : 255;
}
void BattleEntity::SetOpacity(uint8_t opacity) {
  if (visualizer_) visualizer_->SetOpacity(opacity);
}

void BattlePlayground::UpdateEffects(float dt) {
  BattleParticleManager::Get()->Update(dt);
  BattleMotionStreakManager::Get()->Update(dt);
  BattleSpriteBatchNodeManager::Get()->Update();
}
void BattlePlayground::EndEffects() {
  BattleMotionStreakManager::Get()->Finalize();
  BattleParticleManager::Get()->Finalize();
  BattleSpriteBatchNodeManager::Get()->Finalize();
}
