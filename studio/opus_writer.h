// Writes an Opus file. It appears once it is whole.
#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>

#include "platform/sound/recording.h"

struct OggOpusEnc;

namespace studio {

class OpusWriter {
 public:
  OpusWriter(std::string file, const std::map<std::string, std::string>& tags);

  // Both throw Exception where the file can't be written.
  void Add(std::span<const platform::StereoSample> samples);
  void Finish();

 private:
  void Check(int result) const;

  std::string _file;
  std::unique_ptr<OggOpusEnc, void (*)(OggOpusEnc*)> _encoder;
};

}  // namespace studio
