/*
 * Decodes an Opus file from memory and lets it loop without a click. The Recording constructor
 * reads the length and the loop start and blends the seam once; each RecordingReader then opens
 * its own decoder on the shared bytes. Decode refills the block that Next hands out, and at the
 * end of a loop it plays the seam in place of the last samples.
 */
#include "platform/sound/recording.h"

#include <opusfile.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "platform/core/exception.h"
#include "platform/core/files.h"

namespace platform {
namespace {

OpusFile Open(const std::string& data) {
  // opusfile reads from these bytes without copying them, so the string must outlive the returned
  // file.
  return OpusFile(op_open_memory(reinterpret_cast<const unsigned char*>(data.data()), data.size(), nullptr));
}

std::vector<StereoSample> SamplesFrom(OggOpusFile& file, std::size_t start, std::size_t count) {
  std::vector<StereoSample> samples(count);
  op_pcm_seek(&file, static_cast<ogg_int64_t>(start));
  // One call returns no more than a packet, hence the loop. After an error the rest stays silent.
  for (std::size_t at = 0; at < count;) {
    const int read = op_read_float_stereo(&file, &samples[at].Left, static_cast<int>(2 * (count - at)));
    if (read <= 0) break;
    at += static_cast<std::size_t>(read);
  }
  return samples;
}

}  // namespace

void OpusFileCloser::operator()(OggOpusFile* file) const { op_free(file); }

Recording::Recording(const std::string& file) : _data(ReadFile(file)) {
  const OpusFile opened = Open(_data);
  const auto count = opened ? op_pcm_total(opened.get(), -1) : 0;
  if (count <= 0) throw Exception(file + " is no recording");
  _sampleCount = static_cast<std::size_t>(count);
  const std::string start = Tag("LOOPSTART");
  // Without the tag nothing is parsed, and the loop starts at 0.
  std::from_chars(start.data(), start.data() + start.size(), _loopStart);
  if (_loopStart >= _sampleCount) throw Exception(file + " loops from behind its end");

  const std::size_t length = std::min<std::size_t>(_loopStart, SampleRate / 50);
  _seam = SamplesFrom(*opened, _sampleCount - length, length);
  const std::vector<StereoSample> next = SamplesFrom(*opened, _loopStart - length, length);
  for (std::size_t i = 0; i < length; ++i) {
    // Reaches 1 at the last sample, which is then the one just before LoopStart, so that playing
    // on from there is continuous.
    const float share = static_cast<float>(i + 1) / static_cast<float>(length);
    _seam[i] = {std::lerp(_seam[i].Left, next[i].Left, share), std::lerp(_seam[i].Right, next[i].Right, share)};
  }
}

std::string Recording::Tag(const std::string& name) const {
  const OpusFile opened = Open(_data);
  const char* const value = opus_tags_query(op_tags(opened.get(), -1), name.c_str(), 0);
  return value ? value : "";
}

RecordingReader::RecordingReader(std::shared_ptr<const Recording> recording, std::size_t start, bool loops)
    : _recording(std::move(recording)), _file(Open(_recording->_data)), _loops(loops) {
  if (start > 0) op_pcm_seek(_file.get(), static_cast<ogg_int64_t>(start));
}

void RecordingReader::Decode() {
  _at = 0;
  const std::size_t end = _recording->_sampleCount - (_loops ? _recording->_seam.size() : 0);
  std::size_t position = static_cast<std::size_t>(op_pcm_tell(_file.get()));
  if (_loops && position >= end) {
    position = _recording->_loopStart;
    // The decoder moves before the seam is played, so the next call goes on from LoopStart. With
    // 480000 samples and a loop from 96000, the seam takes over at 479040.
    op_pcm_seek(_file.get(), static_cast<ogg_int64_t>(position));
    _block = _recording->_seam;
    if (!_block.empty()) return;
  }
  int count = op_read_float_stereo(_file.get(), &_decoded[0].Left, static_cast<int>(2 * _decoded.size()));
  // A damaged packet is replaced by silence.
  if (count <= 0) {
    count = static_cast<int>(_decoded.size());
    _decoded.fill({});
  } else {
    // A packet may reach into the part that the seam replaces.
    count = static_cast<int>(std::min(static_cast<std::size_t>(count), end - position));
  }
  _block = std::span(_decoded).first(count);
}

}  // namespace platform
