/*
 * Plays a text score into samples. Player reads the score line by line and mixes each note into
 * the buffers as soon as it is read, so tempo, voices and patterns must stand before the notes
 * that use them. Each voice keeps its own beat, which lets lines written one below the other sound
 * together. Once the last line is read, Finish adds the room, closes the loop or cuts the silent
 * end, and sets the level. Errors are thrown as a Problem with the score's line.
 */
#include "content/tool/sound.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <sstream>

#include "content/tool/problem.h"
#include "content/tool/sound_level.h"
#include "content/tool/sound_room.h"
#include "content/tool/sound_voice.h"

namespace content {
namespace {

// Counted in samples of one channel; the buffers hold twice as many floats.
constexpr size_t kLongestSound = size_t{kSampleRate} * 240;
// Bounds patterns that call patterns, and so ends one that calls itself.
constexpr int kDeepestPattern = 8;

// Semitones above A4, or a rest.
bool ReadNote(const std::string& text, double& semitones) {
  // Steps within octave 4, counted from A. "C#5" is -9 + 1 + 12 = 4, and "Bb3" is 2 - 1 - 12 =
  // -11.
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
  // Exactly one digit must be left for the octave, so "C" and "C10" are refused.
  if (i + 1 != text.size() || !std::isdigit(text[i])) return false;
  semitones += (text[i] - '4') * 12;
  return true;
}

// The place of one voice in the score.
struct Line {
  Voice voice;
  double beat = 0;  // where its next note begins
};

// Plays one score: beats, buffers and settings build up in the members, so a second score needs a
// new Player.
class Player {
 public:
  Player(std::filesystem::path source, std::string kind, double higher)
      : source_(std::move(source)), kind_(std::move(kind)), higher_(higher) {}

  Sound Play(const std::string& score) {
    std::istringstream lines(score);
    for (std::string line; std::getline(lines, line);) {
      ++line_;
      // A comment at the end of a line needs a space before its #, or the sharp in "C#4" would
      // begin one.
      ReadLine(line.substr(0, line.find(" #")));
    }
    return Finish();
  }

 private:
  using Words = std::vector<std::string>;

  [[noreturn]] void Fail(const std::string& what) const { throw Problem(source_, line_, what); }

  // The whole text must be a number: "2x" and an empty text fail. This is also how a missing value
  // after tempo or loop is noticed.
  double Number(const std::string& text) const {
    char* end = nullptr;
    const double value = std::strtod(text.c_str(), &end);
    if (text.empty() || *end != '\0') Fail("'" + text + "' is no number");
    return value;
  }

  void ReadLine(const std::string& line) {
    std::istringstream stream(line);
    std::string first, word;
    if (!(stream >> first) || first[0] == '#') return;
    Words words;
    while (stream >> word) words.push_back(word);
    const std::string second = words.empty() ? "" : words[0];
    if (first == "tempo") {
      // Beats become seconds with the tempo in force when a note is read. Above 0, because it is a
      // divisor.
      tempo_ = Number(second);
      if (tempo_ <= 0) Fail("the tempo is above 0");
    } else if (first == "loop") {
      loopBeats_ = Number(second);
    } else if (first == "level") {
      // Replaces the kind that the caller gave.
      kind_ = second;
    } else if (first == "copies") {  // made one by one
    } else if (first == "let") {
      // Kept as bare words and read when a $ calls it, so mistakes in it show at the line that
      // plays it, and it may name a pattern that is defined later.
      patterns_[second] = Words(words.begin() + 1, words.end());
    } else if (first == "---") {
      // Brings all voices to the same beat: with one at 4 and another at 6, both go on at 6.
      double latest = 0;
      for (const auto& [name, each] : lines_) latest = std::max(latest, each.beat);
      for (auto& [name, each] : lines_) each.beat = latest;
    } else if (first == "voice") {
      // Naming a voice again changes just the given fields. Its beat goes on, and notes already
      // mixed keep their sound.
      ReadVoice(lines_[second].voice, words);
    } else if (first.back() == ':') {
      first.pop_back();
      auto place = lines_.find(first);
      if (place == lines_.end()) Fail("there is no voice " + first);
      PlayWords(place->second, words, higher_, 0);
    } else {
      Fail("'" + first + "' is not understood");
    }
  }

  void ReadVoice(Voice& voice, const Words& words) {
    const std::map<std::string, double*> fields{
        {"attack", &voice.attack},   {"decay", &voice.decay},   {"sustain", &voice.sustain},
        {"release", &voice.release}, {"volume", &voice.volume}, {"pan", &voice.pan},
        {"slide", &voice.slide},     {"drop", &voice.drop},     {"vibrato", &voice.vibrato},
        {"bright", &voice.bright},   {"detune", &voice.detune}, {"filter", &voice.filter},
        {"low", &voice.low},         {"sweep", &voice.sweep},   {"sweep_time", &voice.sweepTime},
        {"peak", &voice.peak},       {"echo", &voice.echo},     {"echo_beats", &voice.echoBeats},
        {"room", &voice.room}};
    // The first word is the voice's name. A field without = has an empty value, which Number or
    // IsWave then has to judge.
    for (size_t i = 1; i < words.size(); ++i) {
      const size_t equals = words[i].find('=');
      const std::string name = words[i].substr(0, equals),
                        value = equals == std::string::npos ? "" : words[i].substr(equals + 1);
      if (name == "wave") {
        if (!IsWave(value)) Fail("there is no wave '" + value + "'");
        voice.wave = value;
      } else if (auto field = fields.find(name); field != fields.end()) {
        *field->second = Number(value);
      } else {
        Fail("a voice has no '" + name + "'");
      }
    }
  }

  // Each call has a position of its own, so brackets must be balanced within one line or pattern.
  // PlayNotes stops early only at a closing bracket that no level has opened.
  void PlayWords(Line& line, const Words& words, double higher, int depth) {
    size_t at = 0;
    PlayNotes(line, words, at, higher, depth);
    if (at < words.size()) Fail("a ] lacks its [");
  }

  // Notes up to the end or the closing bracket of this level.
  void PlayNotes(Line& line, const Words& notes, size_t& at, double higher, int depth) {
    for (; at < notes.size() && notes[at][0] != ']'; ++at) {
      if (notes[at] == "[") {
        const size_t begin = at + 1;
        int times = 1;
        // How often to repeat stands at the closing bracket, so it is known after the first turn.
        // "[ C4 E4 ]*3" plays once, reads 3 there and plays twice more. The count is capped at 64,
        // and a count of 0 still leaves the first turn.
        for (int turn = 0; turn < times; ++turn) {
          at = begin;
          PlayNotes(line, notes, at, higher, depth);
          if (at == notes.size()) Fail("a [ lacks its ]");
          // Skips the two characters "]*" before the number.
          if (notes[at].size() > 2) times = std::min(64, std::atoi(notes[at].c_str() + 2));
        }
      } else if (notes[at][0] == '$') {
        PlayPattern(line, notes[at], higher, depth);
      } else {
        PlayChord(line, notes[at], higher);
      }
    }
  }

  // "$riff", "$riff^-5" (semitones).
  void PlayPattern(Line& line, const std::string& text, double higher, int depth) {
    // In "$riff^-5" the hat is at 5, so four characters from 1 on give "riff", and -5 is the
    // shift.
    const size_t hat = text.find('^');
    const auto pattern = patterns_.find(text.substr(1, hat == std::string::npos ? hat : hat - 1));
    if (pattern == patterns_.end() || depth == kDeepestPattern) Fail("'" + text + "' names no pattern");
    // Shifts add up: a pattern called with ^12 that calls another with ^-5 plays that one 7
    // semitones higher.
    PlayWords(line, pattern->second, higher + (hat == std::string::npos ? 0 : Number(text.substr(hat + 1))),
              depth + 1);
  }

  // "C4", "C4+E4*2" (two beats), "C4!" (an accent), "-*0.5" (a rest).
  void PlayChord(Line& line, const std::string& text, double higher) {
    const size_t star = text.find('*');
    // The length is split off first, so an accent stands before the star: "C4!*2".
    const double beats = star == std::string::npos ? 1 : Number(text.substr(star + 1));
    std::string names = text.substr(0, star);
    const bool accent = names.ends_with('!');
    if (accent) names.pop_back();
    std::istringstream chord(names);
    for (std::string note; std::getline(chord, note, '+');) {
      double semitones = 0;
      // A rest makes no sound, but the beat still moves on below.
      if (note == "-") continue;
      if (!ReadNote(note, semitones)) Fail("'" + note + "' is no note");
      const Voice& voice = line.voice;
      AddNote(voice, semitones + higher, line.beat, beats, accent, 1);
      // The echo is the same note again, later by echoBeats, at a share of the volume and without
      // accent. It doesn't move the voice's beat.
      if (voice.echo > 0)
        AddNote(voice, semitones + higher, line.beat + voice.echoBeats, beats, false, voice.echo);
    }
    line.beat += beats;
  }

  void AddNote(const Voice& voice, double semitones, double beat, double beats, bool accent, double share) {
    Note note(voice, semitones, beats * 60 / tempo_, accent, random_);
    // At tempo 120, beat 2 lies at 2 * 60 / 120 = 1 second, which is kSampleRate samples in. A
    // beat before the start is moved to 0.
    const auto begin = static_cast<size_t>(std::max(0.0, beat * 60 / tempo_ * kSampleRate));
    const size_t end = begin + note.GetLength();
    if (end > kLongestSound) Fail("a sound is at most four minutes long");
    // Left and right alternate, hence twice the length. New room is filled with zeros, so notes
    // can simply be added in whatever order they come.
    if (dry_.size() < end * 2) dry_.resize(end * 2);
    if (voice.room > 0 && wet_.size() < end * 2) wet_.resize(end * 2);
    // Detuned voices stand a little to the left and to the right.
    const double wide = voice.detune != 0 ? 0.35 : 0, volume = voice.volume * share;
    // Panning only lowers the far side: pan 0.5 gives left 0.5 and right 1.
    const double left = volume * std::min(1.0, 1 - voice.pan), right = volume * std::min(1.0, 1 + voice.pan);
    // One such note makes the whole sound stereo; otherwise Finish keeps the left channel alone.
    if (voice.pan != 0 || wide != 0) isStereo_ = true;
    for (size_t i = begin; i < end; ++i) {
      const Note::Pair pair = note.Next();
      // The pair is split into what both sides share and how they differ. Enlarging the difference
      // by 1.35 widens a detuned voice and leaves its middle unchanged.
      const double middle = (pair.first + pair.second) / 2,
                   side = (pair.first - pair.second) / 2 * (1 + wide);
      const auto leftValue = static_cast<float>((middle + side) * left),
                 rightValue = static_cast<float>((middle - side) * right);
      dry_[i * 2] += leftValue;
      dry_[i * 2 + 1] += rightValue;
      if (voice.room <= 0) continue;
      // The room gets the note after volume and pan, so its ringing follows the voice's position.
      wet_[i * 2] += leftValue * static_cast<float>(voice.room);
      wet_[i * 2 + 1] += rightValue * static_cast<float>(voice.room);
    }
  }

  void AddRoom() {
    if (wet_.empty()) return;
    const std::vector<float> ringing = RingInRoom(wet_);
    // The ringing may outlast the last note; without more length its end would be lost.
    if (dry_.size() < ringing.size()) dry_.resize(ringing.size());
    for (size_t i = 0; i < ringing.size(); ++i) dry_[i] += ringing[i];
  }

  // What still rings at the end rings on at the beginning: the loop has no seam.
  void CloseLoop() {
    for (const auto& [name, each] : lines_) {
      // Up to a tenth of a beat too much is let through.
      if (each.beat > loopBeats_ + 0.1) Fail("the voice " + name + " plays on after the loop's end");
    }
    // Doubled after rounding down, so the length is even. With 8 beats at tempo 120 the loop lasts
    // 4 seconds.
    const size_t length = static_cast<size_t>(loopBeats_ * 60 / tempo_ * kSampleRate) * 2;
    if (dry_.size() < length) dry_.resize(length);
    // As length is even, left falls on left and right on right. A tail longer than the loop wraps
    // around more than once.
    for (size_t i = length; i < dry_.size(); ++i) dry_[i % length] += dry_[i];
    dry_.resize(length);
  }

  // The end that nobody hears would keep a voice of the device.
  void CutSilence() {
    float loudest = 0;
    for (float value : dry_) loudest = std::max(loudest, std::abs(value));
    // Both channels must be below 0.2 percent of the loudest value, and they are removed as a pair
    // to keep left and right in step. In pure silence nothing is below 0, so nothing is cut.
    while (dry_.size() > 2 &&
           std::max(std::abs(dry_[dry_.size() - 1]), std::abs(dry_[dry_.size() - 2])) < loudest * 0.002f) {
      dry_.resize(dry_.size() - 2);
    }
  }

  Sound Finish() {
    if (dry_.empty()) Fail("the sound has no note");
    // The room comes before the ending is treated: a loop has to fold the ringing in as well, and
    // a cut must not take the end away before it rings. The level comes last, on the samples that
    // remain.
    AddRoom();
    loopBeats_ > 0 ? CloseLoop() : CutSilence();
    Sound sound;
    sound.channels = isStereo_ ? 2 : 1;
    // Steps over the right channel when the sound is mono.
    for (size_t i = 0; i < dry_.size(); i += isStereo_ ? 1 : 2) sound.samples.push_back(dry_[i]);
    if (!SetLevel(sound, kind_)) Fail("there is no level for '" + kind_ + "'");
    return sound;
  }

  std::filesystem::path source_;
  std::string kind_;
  double higher_;
  int line_ = 0;
  // A loop of 0 beats means that the sound plays once and ends.
  double tempo_ = 120, loopBeats_ = 0;
  std::map<std::string, Line> lines_;
  std::map<std::string, Words> patterns_;
  std::vector<float> dry_, wet_;  // left and right in turn; what goes into the room
  bool isStereo_ = false;
  uint32_t random_ = 1;
};

}  // namespace

// "copies low -12 high 12" gives the suffixes _low and _high with their shifts. Without such a
// line there is one plain copy. Reading stops at the first pair that is incomplete or has no
// number.
std::vector<Copy> GetCopies(const std::string& score) {
  std::vector<Copy> copies;
  // The line break in the search keeps the word from being found inside another line, so copies
  // can't stand on the very first line. The 8 below is the length of this text.
  const size_t place = score.find("\ncopies ");
  if (place == std::string::npos) return {Copy{}};
  std::istringstream words(score.substr(place + 8, score.find('\n', place + 1) - place - 8));
  for (Copy copy; words >> copy.suffix >> copy.semitones;)
    copies.push_back({"_" + copy.suffix, copy.semitones});
  return copies;
}

// Each call has a Player of its own, so copies of one score share no state.
Sound PlayScore(const std::string& score, const std::filesystem::path& source, const std::string& kind,
                double higher) {
  return Player(source, kind, higher).Play(score);
}

}  // namespace content
