/*
 * Connects a sound asset with the recording that lies next to it. Reading the asset works out the
 * path without loading anything; Recorded and Length create the recording when it is first needed.
 */
#include "platform/sound/audio_clip.h"

#include <filesystem>

#include "platform/core/files.h"
#include "platform/scene/yaml_reader.h"
#include "platform/sound/recording.h"

namespace platform {

AudioClip::AudioClip(std::string file) : _file(std::move(file)) {}

std::string AudioClip::ToString() const { return std::filesystem::path(_file).stem(); }

float AudioClip::Length() const { return static_cast<float>(Recorded()->SampleCount()) / Recording::SampleRate; }

// Voices compare this pointer to notice that they play the same recording, so it must not change
// once it is set.
const std::shared_ptr<const Recording>& AudioClip::Recorded() const {
  if (!_recording) _recording = std::make_shared<Recording>(_file);
  return _recording;
}

void AudioClip::Describe(Description<AudioClip>& type) {
  type.Tagged(AssetFolder{"sounds"}).Tagged(ReadBy::Of<&AudioClip::Read>());
}

void AudioClip::Read(const Yaml& yaml, YamlReader& reader) {
  if (yaml.IsScalar()) {
    reader.Complain(yaml, "there is no sound " + yaml.Text);
    return;
  }
  // What follows the last dot is replaced: click.yaml leads to click.opus.
  _file = SourcePath(std::filesystem::path(yaml.Place()).replace_extension(".opus").string());
  if (const Yaml* const variants = yaml.Find("variants")) reader.Read(*variants, _variants);
  if (!std::filesystem::exists(_file)) reader.Complain(yaml, "tools/render_sounds has yet to play this");
}

}  // namespace platform
