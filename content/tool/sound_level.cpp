#include "content/tool/sound_level.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <vector>

namespace content {
namespace {

struct Kind {
  const char* name;
  double level;
  bool isMusic;  // measured as a whole
};
constexpr Kind kKinds[] = {
    {"music", -20, true},  {"boss", -18, true},    {"button", -16, false},  // also pages and popups
    {"voice", -14, false}, {"moment", -11, false}, {"shot", -28, false},    // several a second
    {"hit", -22, false},   {"drop", -18, false},   {"warning", -14, false},
};
constexpr double kHighestPeak = 0.84;  // -1.5 dB: compressed music swells a little

double ToDecibel(double power) {
  return 10 * std::log10(std::max(power, 1e-12));
}

// A filter with two memories, as the standard for loudness (ITU-R BS.1770) describes its two.
struct Biquad {
  double b0, b1, b2, a1, a2;
  double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
  double Pass(double x) {
    const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1, x1 = x;
    y2 = y1, y1 = y;
    return y;
  }
};

// The head makes high tones louder.
Biquad MakeHead() {
  const double k = std::tan(M_PI * 1681.974 / kSampleRate), q = 0.7071752,
               gain = std::pow(10, 3.999843854 / 20), middle = std::pow(gain, 0.4996667741),
               a0 = 1 + k / q + k * k;
  return {(gain + middle * k / q + k * k) / a0, 2 * (k * k - gain) / a0, (gain - middle * k / q + k * k) / a0,
          2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

// Ears hardly hear what is very low.
Biquad MakeEar() {
  const double k = std::tan(M_PI * 38.13547 / kSampleRate), q = 0.5003270, a0 = 1 + k / q + k * k;
  return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

// The power in windows of that many moments, a new one every `hop`; what lies beyond the end is silence.
std::vector<double> GetPowers(const std::vector<double>& squares, size_t window, size_t hop) {
  std::vector<double> powers;
  for (size_t begin = 0; begin == 0 || begin + window <= squares.size(); begin += hop) {
    double sum = 0;
    for (size_t i = begin; i < std::min(begin + window, squares.size()); ++i) sum += squares[i];
    powers.push_back(sum / static_cast<double>(window));
  }
  return powers;
}

double GetMean(const std::vector<double>& powers, double above) {
  double sum = 0;
  int count = 0;
  for (double power : powers) {
    if (power > above) sum += power, ++count;
  }
  return count > 0 ? sum / count : 0;
}

void Amplify(Sound& sound, double decibel) {
  const auto factor = static_cast<float>(std::pow(10, decibel / 20));
  for (float& sample : sound.samples) sample *= factor;
}

// Turns the volume down round each peak that is too high, and up again gently.
void CutPeaks(Sound& sound) {
  constexpr size_t kAhead = kSampleRate / 400;
  const size_t length = sound.GetLength();
  std::vector<double> gains(length);
  for (size_t i = 0; i < length; ++i) {
    double peak = 0;
    for (int channel = 0; channel < sound.channels; ++channel)
      peak = std::max<double>(peak, std::abs(sound.samples[i * sound.channels + channel]));
    gains[i] = std::min(1.0, kHighestPeak / std::max(peak, 1e-9));
  }
  // The lowest gain of the next moments, reached step by step: a mean of such minima never exceeds the need.
  std::vector<double> lowest(length + kAhead, 1);
  std::deque<size_t> candidates;
  for (size_t i = 0; i < length + kAhead; ++i) {
    const double gain = i < length ? gains[i] : 1;
    while (!candidates.empty() && (candidates.back() >= length || gains[candidates.back()] >= gain))
      candidates.pop_back();
    candidates.push_back(i);
    while (candidates.front() + kAhead < i) candidates.pop_front();
    lowest[i] = candidates.front() < length ? gains[candidates.front()] : 1;
  }
  double sum = static_cast<double>(kAhead + 1), slow = 1;
  std::deque<double> recent(kAhead + 1, 1.0);
  for (size_t i = 0; i < length + kAhead; ++i) {
    slow = std::min(lowest[i], slow + (1 - slow) * 0.0005);
    sum += slow - recent.front();
    recent.pop_front();
    recent.push_back(slow);
    if (i < kAhead) continue;
    const auto gain = static_cast<float>(sum / static_cast<double>(kAhead + 1));
    for (int channel = 0; channel < sound.channels; ++channel)
      sound.samples[(i - kAhead) * sound.channels + channel] *= gain;
  }
}

}  // namespace

double MeasureLoudness(const Sound& sound) {
  std::vector<double> squares(sound.GetLength());
  for (int channel = 0; channel < sound.channels; ++channel) {
    Biquad head = MakeHead(), ear = MakeEar();
    for (size_t i = 0; i < squares.size(); ++i) {
      const double value = ear.Pass(head.Pass(sound.samples[i * sound.channels + channel]));
      // One channel comes from both loudspeakers.
      squares[i] += value * value * (sound.channels == 1 ? 2 : 1);
    }
  }
  constexpr double kOffset = -0.691;
  const std::vector<double> powers = GetPowers(squares, kSampleRate * 4 / 10, kSampleRate / 10);
  const double quiet = std::pow(10, (-70 - kOffset) / 10);
  return kOffset + ToDecibel(GetMean(powers, std::max(quiet, GetMean(powers, quiet) / 10)));
}

double MeasureLoudestTenth(const Sound& sound) {
  std::vector<double> squares(sound.GetLength());
  for (size_t i = 0; i < sound.samples.size(); ++i)
    squares[i / sound.channels] += sound.samples[i] * sound.samples[i] / sound.channels;
  const std::vector<double> powers = GetPowers(squares, kSampleRate / 10, kSampleRate / 200);
  return ToDecibel(*std::max_element(powers.begin(), powers.end()));
}

bool SetLevel(Sound& sound, const std::string& name) {
  const auto* kind = std::find_if(std::begin(kKinds), std::end(kKinds),
                                  [&name](const Kind& each) { return each.name == name; });
  if (kind == std::end(kKinds)) return false;
  // Cut peaks cost loudness, so it takes some rounds.
  for (int round = 0; round < 5; ++round) {
    const double now = kind->isMusic ? MeasureLoudness(sound) : MeasureLoudestTenth(sound);
    Amplify(sound, kind->level - now);
    CutPeaks(sound);
  }
  return true;
}

}  // namespace content
