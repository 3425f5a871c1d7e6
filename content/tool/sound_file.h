#pragma once

#include <filesystem>

#include "content/tool/sound.h"

namespace content {

void WriteWav(const Sound& sound, const std::filesystem::path& path);
// Compressed, for long music.
void WriteOgg(const Sound& sound, const std::filesystem::path& path);

}  // namespace content
