/*
 * Builds the scrolling layers of a battle's land and feeds the shader they share. Prepare makes
 * the shader first, because each layer takes it at birth. Update moves the layers and then passes
 * on the current darkening values, which come from CommonVars. On return to the foreground the
 * program is built again and its uniforms are set at once.
 */
#include "game/battle/visual/background.h"

#include <limits>

#include "engine/base/notification_center.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"

namespace {

constexpr const char* kShader = "shader_background";

}  // namespace

BattleBackground* BattleBackground::Get() {
  return BattleContext::GetBG();
}

BattleBackground::BattleBackground() {
  engine::NotificationCenter::Get().AddObserver(this, engine::kEventComeToForeground, [this] {
    // Before Prepare there is nothing to rebuild.
    if (!shader_) return;
    ConstructShader();
    UpdateShaderUniforms();  // a paused battle does not update
  });
}

void BattleBackground::Prepare(const BattleInitData& data) {
  ConstructShader();
  const BattleConst::Background* land = BattleConst::Get().FindBackground(data.background_id);
  // An unknown land leaves the shader without layers.
  if (!land) return;
  darkenedColorMultiplier_ = land->darkened_color_multiplier;
  int zOrder = std::numeric_limits<int>::max();
  for (const BattleConst::BackgroundLayer& source : land->layers) {
    auto layer = MakeRef<BattleBackgroundLayer>(shader_.get());
    for (const std::string& file : source.files) layer->PushTile(file);
    layer->SetScrollSpeed(source.speed);
    // Each further layer lies one step lower, so the first in the data ends up in front.
    AppendChild(layer.get(), zOrder--);
    layers_.push_back(layer.get());
  }
}

// The program stays one object, so that the tiles keep theirs when it is made anew.
void BattleBackground::ConstructShader() {
  engine::ShaderCache& cache = engine::ShaderCache::Get();
  // A program made for an earlier background is taken up again and initialized anew.
  shader_ = cache.Find(kShader);
  if (!shader_) {
    shader_ = MakeRef<engine::ShaderProgram>();
    cache.Add(kShader, shader_.get());
  }
  using engine::ShaderProgram;
  if (!shader_->InitWithFiles("Shader/shader_background.vsh", "Shader/shader_background.fsh")) return;
  // Attribute locations take effect when the program is linked, so they are bound before Link.
  shader_->AddAttribute("a_position", ShaderProgram::kPositionAttribute);
  shader_->AddAttribute("a_color", ShaderProgram::kColorAttribute);
  shader_->AddAttribute("a_texCoord", ShaderProgram::kTexCoordAttribute);
  shader_->Link();
  shader_->UpdateUniforms();
}

void BattleBackground::Update(float dt) {
  for (BattleBackgroundLayer* layer : layers_) layer->Update(dt);
  UpdateShaderUniforms();
}

void BattleBackground::UpdateShaderUniforms() {
  if (!shader_) return;
  shader_->SetUniform("darken_progress", CommonVars::GetFloat(CommonVars::kFinalChanceProgress));
  shader_->SetUniform("darkened_color_multiplier", darkenedColorMultiplier_);
  shader_->SetUniform("black_t", CommonVars::GetFloat(CommonVars::kSlowMotionBlackout));
}

void BattleBackground::OnExit() {
  // These are plain pointers to children, so they are dropped before the children are let go.
  layers_.clear();
  DetachAllChildren();
  Layer::OnExit();
}
