#pragma once

#include <cstddef>
#include <filesystem>
#include <string>
#include <vector>

namespace content {

constexpr int kSampleRate = 44100;

// A piece of sound: values from -1 to 1, left and right in turn when it is stereo.
struct Sound {
  int channels = 1;
  std::vector<float> samples;

  size_t GetLength() const { return samples.size() / channels; }  // in moments
};

// A score may ask for several sounds of it, each at a pitch of its own.
struct Copy {
  std::string suffix;    // of the file's name
  double semitones = 0;  // higher
};
std::vector<Copy> GetCopies(const std::string& score);

// Plays a score (content/SOUNDS.md tells the notation) at the level of its kind; the score may name another
// one. Throws Problem with the line.
Sound PlayScore(const std::string& score, const std::filesystem::path& source,
                const std::string& kind = "button", double higher = 0);

}  // namespace content
