#include "platform/sound/recording.h"

#include <opusfile.h>

#include <charconv>

#include "platform/core/exception.h"
#include "platform/core/files.h"

namespace platform {
namespace {

OpusFile Open(const std::string& data) {
  return OpusFile(op_open_memory(reinterpret_cast<const unsigned char*>(data.data()), data.size(), nullptr));
}

}  // namespace

void OpusFileCloser::operator()(OggOpusFile* file) const { op_free(file); }

Recording::Recording(const std::string& file) : _data(ReadFile(file)) {
  const OpusFile opened = Open(_data);
  const auto count = opened ? op_pcm_total(opened.get(), -1) : 0;
  if (count <= 0) throw Exception(file + " is no recording");
  _sampleCount = static_cast<std::size_t>(count);
  const std::string start = Tag("LOOPSTART");
  std::from_chars(start.data(), start.data() + start.size(), _loopStart);
  if (_loopStart >= _sampleCount) throw Exception(file + " loops from behind its end");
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
  const auto read = [this] {
    return op_read_float_stereo(_file.get(), &_decoded[0].Left, static_cast<int>(2 * _decoded.size()));
  };
  int count = read();
  if (count == 0 && _loops && op_pcm_seek(_file.get(), static_cast<ogg_int64_t>(_recording->_loopStart)) == 0) {
    count = read();
  }
  // A damaged packet is as silent as the end.
  if (count <= 0) {
    count = static_cast<int>(_decoded.size());
    _decoded.fill({});
  }
  _block = std::span(_decoded).first(count);
  _at = 0;
}

}  // namespace platform
