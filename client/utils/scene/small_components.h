// Components that do one small thing for a scene's author.
#pragma once

#include <string>

#include "platform/drawing/surface.h"
#include "platform/ui/input/button.h"

namespace client {

// Shades every graphic below it, not only its target.
class ChildAwareButton final : public platform::Button {
  void OnStateChanged(platform::WidgetState state, bool isInstant) override;
};

// Moves its node so many orders forwards or backwards from the canvas that it is on, once.
class RenderQueueModifier final : public platform::Component {
 public:
  static void Describe(platform::Description<RenderQueueModifier>& type);

 private:
  void Awake() override;

  int _modifier = 0;
};

// Its scroll view is at the top, or the right, whenever it appears.
class ScrollRectAutoReset final : public platform::Component {
 public:
  void Check(platform::Problems& problems) const override;

 private:
  void OnEnable() override;
};

// For children that are only there to be looked at while the scene is made.
class DisableChildrenOnRuntime final : public platform::Component {
  void Awake() override;
};

struct TextureUtil {
  // Absent where there is no such file, or it is no PNG.
  static platform::Ref<platform::Surface> LoadTextureFromLocalPath(const std::string& filePath);
};

}  // namespace client
