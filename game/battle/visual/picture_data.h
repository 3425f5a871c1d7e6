#pragma once

#include "engine/draw/atlas.h"
#include "game/battle/entity/template_reader.h"

// The picture that an element names: a whole "file", or the part "atlas_key" of one. False when there is
// none.
bool FindPicture(const TemplateReader& data, engine::AtlasFrame& picture);
// Loads it, or all that lie beside it, in advance.
void PrecachePicture(const TemplateReader& data);
