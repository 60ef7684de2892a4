// A sound that can be played: an asset of sounds/. Its recording lies beside the recipe, and is read from the disk when
// it is first heard.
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
  // Of an Opus file.
  explicit AudioClip(std::string file);

  std::string ToString() const override;
  float Length() const;  // seconds
  // Main loop only. Throws Exception where the file is missing or damaged.
  const std::shared_ptr<const Recording>& Recorded() const;
  // Sounds that take turns with this one, where it comes often.
  const std::vector<Ref<const AudioClip>>& Variants() const { return _variants; }

  static void Describe(Description<AudioClip>& type);

 private:
  void Read(const Yaml& yaml, YamlReader& reader);

  std::string _file;
  std::vector<Ref<const AudioClip>> _variants;
  mutable std::shared_ptr<const Recording> _recording;
};

}  // namespace platform
