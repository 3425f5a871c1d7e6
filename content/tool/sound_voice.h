#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

namespace content {

// How the notes of one line sound: "voice NAME key=value ..." of a score.
struct Voice {
  std::string wave = "sine";
  double attack = 0.005, decay = 0.2, sustain = 0, release = 0.05;  // seconds; sustain is a level
  double volume = 0.5, pan = 0;                                     // pan: -1 left, 1 right
  double slide = 0;                                                 // semitones over the note
  double drop = 0;         // semitones above the note from which it falls at once: drums
  double vibrato = 0;      // semitones
  double bright = 1;       // share of the overtones of a sine, a bell and a soft wave
  double detune = 0;       // cents between two voices that play each note together
  double filter = 0;       // Hz above which nothing is heard; 0: everything is
  double low = 0;          // Hz below which nothing is heard
  double sweep = 0;        // octaves above `filter` from which it falls
  double sweepTime = 0.2;  // seconds
  double peak = 0;         // 0 to 1: what lies at the filter's edge stands out
  double echo = 0;         // level of one repeat
  double echoBeats = 0.75;
  double room = 0;  // how much of it a room gives back
};

// One note of a voice, moment by moment.
class Note {
 public:
  // Held for so many seconds. An accent is louder and brighter.
  Note(const Voice& voice, double semitones, double held, bool accent, uint32_t& random);

  size_t GetLength() const { return length_; }
  struct Pair {
    double first = 0, second = 0;  // the two detuned voices, or the same twice
  };
  Pair Next();

 private:
  // What lets low tones pass, and what lies between two edges.
  struct Filter {
    double low = 0, band = 0;
  };
  struct Oscillator {
    double phase = 0, factor = 1;
    Filter filter, floor;
  };

  void SetPace();
  double GetLoudness();
  double Wave(const Oscillator& oscillator);
  double PassFilter(Filter& filter, double value) const;

  const Voice& voice_;
  uint32_t& random_;
  double semitones_, held_, strength_, sweep_;
  size_t length_, at_ = 0;
  int count_;
  Oscillator oscillators_[2];
  double step_ = 0;  // turns a moment
  double edge_ = 0, damping_ = 0, floorEdge_ = 0;
  double fading_ = 1, fadeFactor_;
};

// Whether there is a wave of that name.
bool IsWave(const std::string& name);

}  // namespace content
