#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace content {

// A sound as 16-bit samples, left and right in turn when it is stereo.
struct Sound {
  int channels = 1;
  std::vector<int16_t> samples;
};

constexpr int kSampleRate = 44100;

// Plays a score: the notation is told in README.md. Throws Problem with the line.
Sound PlayScore(const std::string& score, const std::filesystem::path& source);
void WriteWav(const Sound& sound, const std::filesystem::path& path);

}  // namespace content
