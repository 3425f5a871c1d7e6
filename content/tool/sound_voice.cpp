/*
 * Computes a note moment by moment. Every few moments the note works out its pitch and filter
 * settings anew; in between, each call moves one or two oscillators on, shapes their wave, filters
 * it and scales it by the loudness of that moment. Time is counted in calls, so they must come in
 * order, and the voice and the random state are held by reference and must outlive the note.
 */
#include "content/tool/sound_voice.h"

#include <algorithm>
#include <cmath>

#include "content/tool/sound.h"

namespace content {
namespace {

constexpr double kMoment = 1.0 / kSampleRate;
// Powers and tangents are slow; 16 moments are about 0.36 ms.
constexpr int kPace = 16;  // moments between two looks at pitch and filter

double Sine(double turns) {
  return std::sin(2 * M_PI * turns);
}

// Takes the edge off a jump at the phase 0, so that no false tones sound.
double Smooth(double phase, double step) {
  // A saw jumps from 1 to -1 where the phase wraps. This gives 1 just before the wrap and -1 just
  // after it, so the saw less this passes through 0 there.
  if (phase < step) {
    const double t = phase / step;
    return t + t - t * t - 1;
  }
  if (phase > 1 - step) {
    const double t = (phase - 1) / step;
    return t * t + t + t + 1;
  }
  return 0;
}

double Saw(double phase, double step) {
  return 2 * phase - 1 - Smooth(phase, step);
}

// Around 0, however narrow it is.
double Pulse(double phase, double step, double width) {
  // Taking off 2 * width - 1 removes the mean: at width 0.22 the levels are 1.56 and -0.44, and
  // 0.22 * 1.56 equals 0.78 * 0.44.
  return (phase < width ? 1 : -1) - (2 * width - 1) + Smooth(phase, step) -
         Smooth(std::fmod(phase + 1 - width, 1.0), step);
}

}  // namespace

// Must name the same waves as Note::Wave, where an unknown name sounds as noise.
bool IsWave(const std::string& name) {
  for (const char* known : {"sine", "bell", "soft", "triangle", "saw", "square", "pulse", "noise"}) {
    if (name == known) return true;
  }
  return false;
}

Note::Note(const Voice& voice, double semitones, double held, bool accent, uint32_t& random)
    : voice_(voice),
      random_(random),
      semitones_(semitones),
      held_(held),
      strength_(accent ? 1.4 : 1),
      sweep_(voice.sweep + (accent ? 0.6 : 0)),
      length_(static_cast<size_t>((held + voice.release) * kSampleRate)),
      count_(voice.detune != 0 ? 2 : 1),
      fadeFactor_(std::exp(-4 * kMoment / std::max(0.001, voice.decay))) {
  if (voice.detune == 0) return;
  // Half the detuning goes each way: 12 cents make one voice 6 lower and the other 6 higher.
  oscillators_[0].factor = std::pow(2, -voice.detune / 2400);
  oscillators_[1].factor = std::pow(2, voice.detune / 2400);
  oscillators_[1].phase = 0.37;
}

void Note::SetPace() {
  const double time = static_cast<double>(at_) * kMoment;
  // The slide is complete at the end of the release, not when the note is let go.
  const double pitch = semitones_ + voice_.slide * time * kSampleRate / static_cast<double>(length_) +
                       voice_.drop * std::exp(-time / 0.025) + voice_.vibrato * Sine(5.5 * time);
  // Semitone 0 is 440 Hz, about 0.01 turns a moment. The bound stays below half a turn, beyond
  // which a tone would fold back down.
  step_ = std::min(0.45, 440 * std::pow(2, pitch / 12) * kMoment);
  if (voice_.filter > 0) {
    const double frequency =
        voice_.filter * std::pow(2, sweep_ * std::exp(-3 * time / std::max(0.001, voice_.sweepTime)));
    edge_ = std::tan(M_PI * std::min(0.45, frequency * kMoment));
    damping_ = 1.4 - 1.25 * voice_.peak;
  }
  if (voice_.low > 0) floorEdge_ = std::tan(M_PI * std::min(0.45, voice_.low * kMoment));
}

double Note::GetLoudness() {
  const double time = static_cast<double>(at_) * kMoment;
  double level = 1;
  if (time < voice_.attack) {
    level = time / voice_.attack;
  } else {
    // Shrinks once a call, so this must run exactly once a moment. After `decay` seconds exp(-4),
    // about 2 percent, is left; from the release on it stands still.
    if (time < held_) fading_ *= fadeFactor_;
    level = voice_.sustain + (1 - voice_.sustain) * fading_;
  }
  if (time > held_) level *= std::max(0.0, 1 - (time - held_) / voice_.release);
  return level * strength_;
}

double Note::Wave(const Oscillator& oscillator) {
  const double phase = oscillator.phase - std::floor(oscillator.phase);
  const double step = step_ * oscillator.factor;
  const std::string& wave = voice_.wave;
  if (wave == "sine") return Sine(phase) + voice_.bright * 0.25 * Sine(2 * phase);
  if (wave == "bell") {
    // The upper tones aren't whole multiples, so they need the phase unwrapped; wrapped, they
    // would jump at each turn.
    return (Sine(phase) +
            voice_.bright * (0.5 * Sine(2.76 * oscillator.phase) + 0.25 * Sine(5.4 * oscillator.phase))) *
           0.7;
  }
  if (wave == "soft") {  // the first overtones, ever weaker
    double sum = 0, share = 0.8;
    // With bright at 1 the shares are 0.8, 0.36, 0.162 and so on; at 0 only the first tone stays.
    for (int n = 1; n <= 5; ++n, share *= 0.45 * voice_.bright) sum += share * Sine(n * phase);
    return sum;
  }
  if (wave == "triangle") return 4 * std::abs(phase - 0.5) - 1;
  if (wave == "saw") return 0.6 * Saw(phase, step);
  if (wave == "square") return 0.5 * Pulse(phase, step, 0.5);
  if (wave == "pulse") return 0.5 * Pulse(phase, step, 0.22);
  // The upper 24 bits give values from -1 to just below 1. The state is shared, so the order in
  // which notes draw from it changes their noise.
  random_ = random_ * 1664525u + 1013904223u;
  return static_cast<double>(random_ >> 8) / 8388608.0 - 1;
}

double Note::PassFilter(Filter& filter, double value) const {
  // Solved for the new value at once, so that the feedback needs no moment of delay; both memories
  // must still hold the last moment here.
  const double high =
      (value - (damping_ + edge_) * filter.band - filter.low) / (1 + edge_ * (damping_ + edge_));
  const double band = edge_ * high + filter.band, low = edge_ * band + filter.low;
  filter.band = edge_ * high + band;
  filter.low = edge_ * band + low;
  return low;
}

Note::Pair Note::Next() {
  if (at_ % kPace == 0) SetPace();
  const double loudness = GetLoudness();
  ++at_;
  double values[2] = {};
  for (int i = 0; i < count_; ++i) {
    Oscillator& oscillator = oscillators_[i];
    oscillator.phase += step_ * oscillator.factor;
    double value = Wave(oscillator);
    if (voice_.filter > 0) value = PassFilter(oscillator.filter, value);
    if (voice_.low > 0) {
      // Follows the slow part of the value, which is then taken away, so only what is higher
      // stays.
      oscillator.floor.low += (value - oscillator.floor.low) * 2 * floorEdge_ / (1 + 2 * floorEdge_);
      value -= oscillator.floor.low;
    }
    values[i] = value * loudness;
  }
  return {values[0], values[count_ - 1]};
}

}  // namespace content
