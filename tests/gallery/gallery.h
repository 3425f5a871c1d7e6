#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene.h"

// Small scenes to look at, one for each area of the engine: ./play --gallery NAME, or "gallery NAME" in a file
// of steps. A new one is a new file and a line in gallery.cpp.
namespace gallery {

// None when there is no scene of that name.
Ref<engine::Scene> MakeScene(const std::string& name);
std::vector<std::string> GetNames();

// What the files beside this one put into an empty scene.
void BuildOutside(engine::Scene* scene);

}  // namespace gallery
