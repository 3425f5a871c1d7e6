#include "content/tool/sound.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <sstream>

#include "content/tool/problem.h"

namespace content {
namespace {

// How a voice sounds: one line "voice NAME key=value ..." of a score.
struct Voice {
  std::string wave = "sine";
  double attack = 0.005, decay = 0.2, sustain = 0, release = 0.05;  // seconds; sustain is a level
  double volume = 0.5, pan = 0;                                     // pan: -1 left, 1 right
  double slide = 0;                                                 // semitones over the note
  double vibrato = 0;                                               // semitones
  double bright = 1;  // share of the overtones: 0 is a pure tone
  double smooth = 0;  // 0 to 1: takes the edge off noise
  double echo = 0;    // level of one repeat
  double echoBeats = 0.75;
  double beat = 0;  // where the voice's next note begins
};

// Semitones above A4, or a rest.
bool ReadNote(const std::string& text, double& semitones) {
  static const std::map<char, int> kSteps{{'C', -9}, {'D', -7}, {'E', -5}, {'F', -4},
                                          {'G', -2}, {'A', 0},  {'B', 2}};
  auto step = kSteps.find(text.empty() ? ' ' : text[0]);
  if (step == kSteps.end()) return false;
  semitones = step->second;
  size_t i = 1;
  if (i < text.size() && text[i] == '#')
    semitones += 1, ++i;
  else if (i < text.size() && text[i] == 'b')
    semitones -= 1, ++i;
  if (i + 1 != text.size() || !std::isdigit(text[i])) return false;
  semitones += (text[i] - '4') * 12;
  return true;
}

class Player {
 public:
  explicit Player(std::filesystem::path source) : source_(std::move(source)) {}

  Sound Play(const std::string& score) {
    std::istringstream lines(score);
    for (std::string line; std::getline(lines, line);) {
      ++line_;
      ReadLine(line.substr(0, line.find(" #")));
    }
    return Finish();
  }

 private:
  [[noreturn]] void Fail(const std::string& what) const { throw Problem(source_, line_, what); }

  double Number(const std::string& text) const {
    char* end = nullptr;
    const double value = std::strtod(text.c_str(), &end);
    if (text.empty() || *end != '\0') Fail("'" + text + "' is no number");
    return value;
  }

  void ReadLine(const std::string& line) {
    std::istringstream words(line);
    std::string first;
    if (!(words >> first) || first[0] == '#') return;
    std::string word;
    if (first == "tempo") {
      words >> word;
      tempo_ = Number(word);
      if (tempo_ <= 0) Fail("the tempo is above 0");
    } else if (first == "loop") {
      words >> word;
      loopBeats_ = Number(word);
    } else if (first == "voice") {
      words >> word;
      ReadVoice(voices_[word], words);
    } else if (first.back() == ':') {
      first.pop_back();
      auto voice = voices_.find(first);
      if (voice == voices_.end()) Fail("there is no voice " + first);
      std::vector<std::string> notes;
      while (words >> word) notes.push_back(word);
      size_t at = 0;
      PlayNotes(voice->second, notes, at);
    } else {
      Fail("'" + first + "' is not understood");
    }
  }

  void ReadVoice(Voice& voice, std::istringstream& words) {
    const std::map<std::string, double*> fields{
        {"attack", &voice.attack},   {"decay", &voice.decay},     {"sustain", &voice.sustain},
        {"release", &voice.release}, {"volume", &voice.volume},   {"pan", &voice.pan},
        {"slide", &voice.slide},     {"vibrato", &voice.vibrato}, {"bright", &voice.bright},
        {"smooth", &voice.smooth},   {"echo", &voice.echo},       {"echo_beats", &voice.echoBeats}};
    for (std::string word; words >> word;) {
      const size_t equals = word.find('=');
      const std::string name = word.substr(0, equals),
                        value = equals == std::string::npos ? "" : word.substr(equals + 1);
      if (name == "wave") {
        voice.wave = value;
      } else if (auto field = fields.find(name); field != fields.end()) {
        *field->second = Number(value);
      } else {
        Fail("a voice has no '" + name + "'");
      }
    }
  }

  // Notes up to the end or the closing bracket of this level.
  void PlayNotes(Voice& voice, const std::vector<std::string>& notes, size_t& at) {
    for (; at < notes.size() && notes[at][0] != ']'; ++at) {
      if (notes[at] == "[") {
        const size_t begin = at + 1;
        int times = 1;
        for (int turn = 0; turn < times; ++turn) {
          at = begin;
          PlayNotes(voice, notes, at);
          if (at == notes.size()) Fail("a [ lacks its ]");
          if (notes[at].size() > 2) times = std::min(64, std::atoi(notes[at].c_str() + 2));
        }
      } else {
        PlayChord(voice, notes[at]);
      }
    }
  }

  // "C4", "C4+E4*2" (two beats), "-*0.5" (a rest).
  void PlayChord(Voice& voice, const std::string& text) {
    const size_t star = text.find('*');
    const double beats = star == std::string::npos ? 1 : Number(text.substr(star + 1));
    std::istringstream chord(text.substr(0, star));
    for (std::string note; std::getline(chord, note, '+');) {
      double semitones = 0;
      if (note == "-") continue;
      if (!ReadNote(note, semitones)) Fail("'" + note + "' is no note");
      AddNote(voice, semitones, voice.beat, beats, voice.volume);
      if (voice.echo > 0)
        AddNote(voice, semitones, voice.beat + voice.echoBeats, beats, voice.volume * voice.echo);
    }
    voice.beat += beats;
  }

  double Wave(const Voice& voice, double phase) {
    const double turn = phase - std::floor(phase), angle = 2 * M_PI * phase;
    if (voice.wave == "sine") return std::sin(angle) + voice.bright * 0.25 * std::sin(2 * angle);
    if (voice.wave == "bell") {
      return (std::sin(angle) +
              voice.bright * (0.5 * std::sin(2.76 * angle) + 0.25 * std::sin(5.4 * angle))) *
             0.7;
    }
    if (voice.wave == "triangle") return 4 * std::abs(turn - 0.5) - 1;
    if (voice.wave == "soft") {  // a pad: the first overtones, ever weaker
      double sum = 0;
      for (int n = 1; n <= 5; ++n) sum += std::sin(n * angle) * std::pow(0.45 * voice.bright, n - 1);
      return sum * 0.8;
    }
    if (voice.wave == "square") return std::tanh(4 * std::sin(angle)) * 0.6;
    if (voice.wave == "noise") {
      random_ = random_ * 1664525u + 1013904223u;
      const double white = static_cast<double>(random_ >> 8) / 8388608.0 - 1;
      noise_ += (white - noise_) * (1 - 0.97 * voice.smooth);
      return noise_ * (1 + 2 * voice.smooth);
    }
    Fail("there is no wave '" + voice.wave + "'");
  }

  void AddNote(const Voice& voice, double semitones, double beat, double beats, double volume) {
    const double held = beats * 60 / tempo_;
    const double length = held + voice.release;
    const auto begin = static_cast<size_t>(beat * 60 / tempo_ * kSampleRate);
    const auto count = static_cast<size_t>(length * kSampleRate);
    if (begin + count > size_t{kSampleRate} * 180) Fail("a sound is at most three minutes long");
    if (mix_.size() < (begin + count) * 2) mix_.resize((begin + count) * 2);
    const double left = volume * std::min(1.0, 1 - voice.pan), right = volume * std::min(1.0, 1 + voice.pan);
    double phase = 0;
    auto level = [&](double time) {
      if (time < voice.attack) return time / voice.attack;
      return voice.sustain +
             (1 - voice.sustain) * std::exp(-4 * (time - voice.attack) / std::max(0.001, voice.decay));
    };
    for (size_t i = 0; i < count; ++i) {
      const double time = static_cast<double>(i) / kSampleRate;
      double loud = level(std::min(time, held));
      if (time > held) loud *= 1 - (time - held) / voice.release;
      const double pitch =
          semitones + voice.slide * time / length + voice.vibrato * std::sin(2 * M_PI * 5.5 * time);
      phase += 440 * std::pow(2, pitch / 12) / kSampleRate;
      const double value = loud * Wave(voice, phase);
      mix_[(begin + i) * 2] += static_cast<float>(value * left);
      mix_[(begin + i) * 2 + 1] += static_cast<float>(value * right);
      if (voice.pan != 0) stereo_ = true;
    }
  }

  Sound Finish() {
    if (mix_.empty()) Fail("the sound has no note");
    if (loopBeats_ > 0) {
      for (const auto& [name, voice] : voices_) {
        if (voice.beat > loopBeats_ + 0.1) Fail("the voice " + name + " plays on after the loop's end");
      }
      // What still rings at the end rings on at the beginning: the loop has no seam.
      const size_t length = static_cast<size_t>(loopBeats_ * 60 / tempo_ * kSampleRate) * 2;
      for (size_t i = length; i < mix_.size(); ++i) mix_[i % length] += mix_[i];
      mix_.resize(length);
    }
    float loudest = 0.9f;
    for (float value : mix_) loudest = std::max(loudest, std::abs(value));
    Sound sound;
    sound.channels = stereo_ ? 2 : 1;
    for (size_t i = 0; i < mix_.size(); i += stereo_ ? 1 : 2) {
      sound.samples.push_back(static_cast<int16_t>(std::lround(mix_[i] / loudest * 0.9f * 32767)));
    }
    return sound;
  }

  std::filesystem::path source_;
  int line_ = 0;
  double tempo_ = 120, loopBeats_ = 0;
  std::map<std::string, Voice> voices_;
  std::vector<float> mix_;  // left and right in turn
  bool stereo_ = false;
  uint32_t random_ = 1;
  double noise_ = 0;
};

}  // namespace

Sound PlayScore(const std::string& score, const std::filesystem::path& source) {
  return Player(source).Play(score);
}

void WriteWav(const Sound& sound, const std::filesystem::path& path) {
  const auto bytes = static_cast<uint32_t>(sound.samples.size() * 2);
  std::string header;
  auto number = [&](uint32_t value, int size) {
    for (int i = 0; i < size; ++i) header += static_cast<char>(value >> (8 * i));
  };
  header += "RIFF";
  number(36 + bytes, 4);
  header += "WAVEfmt ";
  number(16, 4);
  number(1, 2);
  number(sound.channels, 2);
  number(kSampleRate, 4);
  number(kSampleRate * sound.channels * 2, 4);
  number(sound.channels * 2, 2);
  number(16, 2);
  header += "data";
  number(bytes, 4);
  std::ofstream out(path, std::ios::binary);
  out << header;
  out.write(reinterpret_cast<const char*>(sound.samples.data()), bytes);
  if (!out.flush()) throw Problem(path, 0, "can't be written");
}

}  // namespace content
