#pragma once

#include <string>

#include "content/tool/sound.h"

namespace content {

// Music in LUFS: how loud ears find the whole piece.
double MeasureLoudness(const Sound& sound);
// The loudest tenth of a second, in dB.
double MeasureLoudestTenth(const Sound& sound);

// Makes the sound as loud as its kind is, with peaks below -1 dB. False when there is no such kind.
bool SetLevel(Sound& sound, const std::string& kind);

}  // namespace content
