// Shows a ribbon over the board that says how the board has grown. The player may already spin.
#pragma once

#include "engine/model/primitives/vector2.h"
#include "platform/async/task.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
}

namespace client {

class VxTextTemplate;

class BoardGrowth final : public platform::Component {
 public:
  platform::Task<> Announce(engine::SimpleVector2Int size);

  static void Describe(platform::Description<BoardGrowth>& type);

 private:
  platform::Weak<platform::Animator> _ribbon;
  platform::Weak<VxTextTemplate> _text;  // takes the new size
};

}  // namespace client
