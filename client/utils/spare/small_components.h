// Small components for authors of scenes.
#pragma once

#include <string>

#include "platform/drawing/surface.h"
#include "platform/ui/input/button.h"

namespace client {

// Changes the colour of all graphics below it when it is pressed, and not only of its target.
class ChildAwareButton final : public platform::Button {
  void OnStateChanged(platform::WidgetState state, bool isInstant) override;
};

// Moves its node forwards or backwards by so many orders, relative to its canvas. Does this once.
class RenderQueueModifier final : public platform::Component {
 public:
  static void Describe(platform::Description<RenderQueueModifier>& type);

 private:
  void Awake() override;

  int _modifier = 0;
};

// Scrolls its list to the top, or to the right, whenever it appears.
class ScrollRectAutoReset final : public platform::Component {
 public:
  void Check(platform::Problems& problems) const override;

 private:
  void OnEnable() override;
};

// For children that are visible only while an author edits the scene.
class DisableChildrenOnRuntime final : public platform::Component {
  void Awake() override;
};

struct TextureUtil {
  // Absent if there is no such file, or if it isn't a PNG.
  static platform::Ref<platform::Surface> LoadTextureFromLocalPath(const std::string& filePath);
};

}  // namespace client
