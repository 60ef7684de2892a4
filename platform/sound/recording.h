// An Opus file in memory. It is decoded while it plays, which takes less than a hundredth of a core and keeps a piece
// of two minutes at a megabyte.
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

  // Throws Exception, naming the file.
  explicit Recording(const std::string& file);

  std::size_t SampleCount() const { return _sampleCount; }
  // Where a loop goes on after the end: behind its beginning, which lacks the echo of what came before.
  std::size_t LoopStart() const { return _loopStart; }
  // What the file says of itself under a name; empty where it doesn't.
  std::string Tag(const std::string& name) const;

 private:
  friend class RecordingReader;

  std::string _data;
  std::size_t _sampleCount = 0;
  std::size_t _loopStart = 0;
  // A loop's last moment, as it turns into the one before LoopStart: compression leaves them too different for a leap.
  std::vector<StereoSample> _seam;
};

class RecordingReader {
 public:
  RecordingReader(std::shared_ptr<const Recording> recording, std::size_t start, bool loops);

  // Silence after the end.
  StereoSample Next() {
    if (_at == _block.size()) Decode();
    return _block[_at++];
  }

 private:
  void Decode();

  std::shared_ptr<const Recording> _recording;
  OpusFile _file;
  bool _loops;
  std::array<StereoSample, 5760> _decoded;  // the longest packet
  std::span<const StereoSample> _block;
  std::size_t _at = 0;
};

}  // namespace platform
