// A sound: an asset in sounds/. Its recording is a file next to it, which is loaded when the sound is first played.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/object.h"
#include "platform/core/ref.h"

namespace platform {

class Recording;
struct Yaml;
class YamlReader;

class AudioClip final : public Object {
 public:
  AudioClip() = default;
  // `file` is an Opus file.
  explicit AudioClip(std::string file);

  std::string ToString() const override;
  float Length() const;  // in seconds
  // Only for the main loop. Throws an Exception if the file is missing or damaged.
  const std::shared_ptr<const Recording>& Recorded() const;
  // Other versions of this sound. They are played alternately if it is played often.
  const std::vector<Ref<const AudioClip>>& Variants() const { return _variants; }

  static void Describe(Description<AudioClip>& type);

 private:
  void Read(const Yaml& yaml, YamlReader& reader);

  std::string _file;
  std::vector<Ref<const AudioClip>> _variants;
  mutable std::shared_ptr<const Recording> _recording;
};

}  // namespace platform
