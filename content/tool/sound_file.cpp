/*
 * Turns a Sound into a file, as plain 16-bit WAV or as Ogg Vorbis. Both ways build the whole file
 * in memory and write it in one go. For Ogg, the encoder puts out its headers when it is made,
 * then takes the samples in steps: blocks become packets, packets become pages, and the pages'
 * bytes pile up in one string. One encoder serves one sound.
 */
#include "content/tool/sound_file.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <string>

#include "content/tool/problem.h"

namespace content {
namespace {

constexpr float kQuality = 0.35f;  // 0 to 1: about 110 kbit a second

void WriteBytes(const std::string& bytes, const std::filesystem::path& path) {
  std::ofstream out(path, std::ios::binary);
  // The flush brings a failed write to light while it can still be thrown; the stream's destructor
  // would keep quiet about it.
  if (!(out << bytes).flush()) throw Problem(path, 0, "can't be written");
}

// The encoder with all that it needs.
class OggWriter {
 public:
  explicit OggWriter(int channels) {
    vorbis_info_init(&info_);
    if (vorbis_encode_init_vbr(&info_, channels, kSampleRate, kQuality) != 0)
      throw Problem("the music can't be compressed");
    vorbis_comment_init(&comment_);
    vorbis_analysis_init(&state_, &info_);
    vorbis_block_init(&state_, &block_);
    ogg_stream_init(&stream_, 1);  // always the same number: the same music gives the same file
    ogg_packet packets[3];
    vorbis_analysis_headerout(&state_, &comment_, &packets[0], &packets[1], &packets[2]);
    // The three headers are flushed before any sound, because Vorbis wants the sound to begin on a
    // fresh page.
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream_, &packet);
    ogg_page page;
    while (ogg_stream_flush(&stream_, &page) != 0) Take(page);
  }
  // Clears in the reverse order of the constructor, since the block leans on the state and the
  // state on info_.
  ~OggWriter() {
    ogg_stream_clear(&stream_);
    vorbis_block_clear(&block_);
    vorbis_dsp_clear(&state_);
    vorbis_comment_clear(&comment_);
    vorbis_info_clear(&info_);
  }
  OggWriter(const OggWriter&) = delete;
  OggWriter& operator=(const OggWriter&) = delete;

  std::string Write(const Sound& sound) {
    constexpr size_t kStep = 4096;
    const size_t length = sound.GetLength();
    // A sound of 10000 moments goes in as 4096, 4096 and 1808.
    for (size_t begin = 0; begin < length; begin += kStep) {
      const size_t count = std::min(kStep, length - begin);
      float** lines = vorbis_analysis_buffer(&state_, static_cast<int>(count));
      // Vorbis wants a line for each channel: in stereo, value 5 of a step goes to lines[1][2].
      for (size_t i = 0; i < count * sound.channels; ++i)
        lines[i % sound.channels][i / sound.channels] = sound.samples[begin * sound.channels + i];
      Pass(static_cast<int>(count));
    }
    // A count of 0 tells the encoder that the sound is over, so that it gives out what it still
    // holds.
    Pass(0);
    return std::move(bytes_);
  }

 private:
  void Pass(int count) {
    vorbis_analysis_wrote(&state_, count);
    // The encoder holds samples back until a block is full, so one call may yield no block or
    // several.
    while (vorbis_analysis_blockout(&state_, &block_) == 1) {
      vorbis_analysis(&block_, nullptr);
      vorbis_bitrate_addblock(&block_);
      ogg_packet packet;
      while (vorbis_bitrate_flushpacket(&state_, &packet) != 0) {
        ogg_stream_packetin(&stream_, &packet);
        ogg_page page;
        while (ogg_stream_pageout(&stream_, &page) != 0) Take(page);
      }
    }
  }
  void Take(const ogg_page& page) {
    bytes_.append(reinterpret_cast<const char*>(page.header), page.header_len);
    bytes_.append(reinterpret_cast<const char*>(page.body), page.body_len);
  }

  vorbis_info info_;
  vorbis_comment comment_;
  vorbis_dsp_state state_;
  vorbis_block block_;
  ogg_stream_state stream_;
  std::string bytes_;
};

}  // namespace

void WriteWav(const Sound& sound, const std::filesystem::path& path) {
  const auto size = static_cast<uint32_t>(sound.samples.size() * 2);
  std::string bytes;
  // Lowest byte first, as WAV wants it: 44100 in 4 bytes is 44 AC 00 00.
  const auto number = [&bytes](uint32_t value, int length) {
    for (int i = 0; i < length; ++i) bytes += static_cast<char>(value >> (8 * i));
  };
  bytes += "RIFF";
  // The size leaves out the 8 bytes up to its own end, so the header of 44 bytes counts as 36.
  number(36 + size, 4);
  bytes += "WAVEfmt ";
  number(16, 4);
  number(1, 2);
  number(sound.channels, 2);
  number(kSampleRate, 4);
  number(kSampleRate * sound.channels * 2, 4);
  number(sound.channels * 2, 2);
  number(16, 2);
  bytes += "data";
  number(size, 4);
  // Clamping keeps loud values from wrapping round. A sample of -1 becomes -32767, whose two low
  // bytes are 01 80.
  for (float sample : sound.samples)
    number(static_cast<uint32_t>(std::lround(std::clamp(sample, -1.f, 1.f) * 32767)), 2);
  WriteBytes(bytes, path);
}

void WriteOgg(const Sound& sound, const std::filesystem::path& path) {
  WriteBytes(OggWriter(sound.channels).Write(sound), path);
}

}  // namespace content
