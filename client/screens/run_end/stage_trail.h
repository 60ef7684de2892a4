// Shows a world's stages as lily pads in a row. The hero is on the one where the run has ended. The stages after it are
// pale.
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
  // Stages are counted from 0.
  void Show(std::int32_t stages, std::int32_t reached, const std::string& hero);

  static void Describe(platform::Description<StageTrail>& type);

 private:
  platform::Template<> _pad;
  platform::Weak<platform::Node> _pads;
  platform::Weak<platform::Image> _hero;
  float _alphaAhead = 0.4f;
};

}  // namespace client
