// An Opus file in memory. It is decoded while it is played. This takes less than 1% of one core, and two minutes need
// only one megabyte.
#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "platform/sound/stereo_sample.h"

struct OggOpusFile;

namespace platform {

struct OpusFileCloser {
  void operator()(OggOpusFile* file) const;
};
using OpusFile = std::unique_ptr<OggOpusFile, OpusFileCloser>;

class Recording {
 public:
  static constexpr int SampleRate = 48000;

  // Throws an Exception with the name of the file.
  explicit Recording(const std::string& file);

  std::size_t SampleCount() const { return _sampleCount; }
  // The position at which a loop continues after its end. It is after the start, because the start doesn't contain the
  // echo of what came before.
  std::size_t LoopStart() const { return _loopStart; }
  // Returns the tag with this name from the file. Empty if there is none.
  std::string Tag(const std::string& name) const;

 private:
  friend class RecordingReader;

  std::string _data;
  std::size_t _sampleCount = 0;
  std::size_t _loopStart = 0;
  // The end of a loop, blended into the samples before LoopStart. A direct jump would be heard, because compression
  // makes the two parts slightly different.
  std::vector<StereoSample> _seam;
};

class RecordingReader {
 public:
  RecordingReader(std::shared_ptr<const Recording> recording, std::size_t start, bool loops);

  // Returns silence after the end.
  StereoSample Next() {
    if (_at == _block.size()) Decode();
    return _block[_at++];
  }

 private:
  void Decode();

  std::shared_ptr<const Recording> _recording;
  OpusFile _file;
  bool _loops;
  std::array<StereoSample, 5760> _decoded;  // has room for the longest packet
  std::span<const StereoSample> _block;
  std::size_t _at = 0;
};

}  // namespace platform
