#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

// Small scenes to look at, one for each area of the engine and the UI: ./play --gallery NAME, or "gallery
// NAME" in a file of steps. A new one is a new file and a line in gallery.cpp.
namespace gallery {

// Takes the place of what is shown; without a game it only needs the engine. False when there is no such
// scene.
bool Show(const std::string& name, engine::Size frameSize);
std::vector<std::string> GetNames();

// What the files beside this one put into an empty scene.
void BuildCoordinates(engine::Scene* scene);
void BuildScenes(engine::Scene* scene);
void BuildClocks(engine::Scene* scene);
void BuildDrawing(engine::Scene* scene);
void BuildLayouts(engine::Scene* scene);
void BuildSequences(engine::Scene* scene);
void BuildTouches(engine::Scene* scene);
void BuildTyping(engine::Scene* scene);
void BuildOutside(engine::Scene* scene);
void BuildEndings(engine::Scene* scene);
void BuildBoxes(engine::Scene* scene);
void BuildWidgets(engine::Scene* scene);
void BuildSummons(engine::Scene* scene);
void BuildParts(engine::Scene* scene);
void BuildBattlePictures(engine::Scene* scene);
void BuildBattleLooks(engine::Scene* scene);
void BuildBattle(engine::Scene* scene,
                 const std::string& templateId);  // "": one control class after the other

}  // namespace gallery
