// A world's stages as lily pads side by side. The hero sits where the run has ended, and the stages ahead are pale.
#pragma once

#include <cstdint>
#include <string>

#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
}

namespace client {

class StageTrail final : public platform::Component {
 public:
  // Stages count from 0.
  void Show(std::int32_t stages, std::int32_t reached, const std::string& hero);

  static void Describe(platform::Description<StageTrail>& type);

 private:
  platform::Template<> _pad;
  platform::Weak<platform::Node> _pads;
  platform::Weak<platform::Image> _hero;
  float _alphaAhead = 0.4f;
};

}  // namespace client
