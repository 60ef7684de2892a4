/*
 * Encodes stereo samples into an Opus file with libopusenc. The constructor opens a draft next to
 * the target, Add feeds the encoder, and Finish closes the draft and gives it the target's name.
 * Finish comes last and once, because it destroys the encoder the other calls use.
 */
#include "studio/opus_writer.h"

#include <opusenc.h>

#include <filesystem>

#include "platform/core/exception.h"

namespace studio {

namespace {

constexpr int BitsASecond = 64000;

std::string DraftOf(const std::string& file) { return file + ".new"; }

}  // namespace

OpusWriter::OpusWriter(std::string file, const std::map<std::string, std::string>& tags)
    : _file(std::move(file)), _encoder(nullptr, ope_encoder_destroy) {
  const std::unique_ptr<OggOpusComments, void (*)(OggOpusComments*)> comments(ope_comments_create(),
                                                                              ope_comments_destroy);
  for (const auto& [name, value] : tags) ope_comments_add(comments.get(), name.c_str(), value.c_str());
  int result = 0;
  _encoder.reset(
      ope_encoder_create_file(DraftOf(_file).c_str(), comments.get(), platform::Recording::SampleRate, 2, 0, &result));
  Check(result);
  Check(ope_encoder_ctl(_encoder.get(), OPUS_SET_BITRATE(BitsASecond)));
  // Equal sounds make equal files.
  Check(ope_encoder_ctl(_encoder.get(), OPE_SET_SERIALNO(1)));
}

void OpusWriter::Add(std::span<const platform::StereoSample> samples) {
  // An empty span has no first sample to point at. The count is per channel, while the pointer
  // runs over Left and Right in turn.
  if (!samples.empty())
    Check(ope_encoder_write_float(_encoder.get(), &samples[0].Left, static_cast<int>(samples.size())));
}

void OpusWriter::Finish() {
  Check(ope_encoder_drain(_encoder.get()));
  // Destroying the encoder closes the draft, which has to happen before it is renamed.
  _encoder.reset();
  std::filesystem::rename(DraftOf(_file), _file);
}

void OpusWriter::Check(int result) const {
  if (result != OPE_OK) throw platform::Exception(_file + " can't be written: " + ope_strerror(result));
}

}  // namespace studio
