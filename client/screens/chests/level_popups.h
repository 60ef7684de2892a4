// Popups about the level of the chest shop.
#pragma once

#include <cstdint>
#include <vector>

#include "client/ui/scenes/scene_controller.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class GachaLevelInfoView;
class RelicChestAsset;
class ScenesController;
class ShopContext;
class UiFader;
class VarnholdResourceProvider;
class VxTextTemplate;

platform::Task<> ShowGachaLevelUpPopup(ScenesController& scenes, std::int32_t levelIndex);

// The component on the root node of a popup that shows a level and waits until it is closed.
class GachaLevelPopup : public SceneController {
 public:
  platform::Task<> ShowUntilClose(std::int32_t levelNumber);

  static void Describe(platform::Description<GachaLevelPopup>& type);

 protected:
  virtual void ShowLevel(std::int32_t levelNumber);

 private:
  platform::Weak<UiFader> _fader;
  platform::Weak<VxTextTemplate> _levelText;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
};

// Also shows the contents of each chest at that level: first the chests for all heroes, beginning with the best, then
// those of single heroes, then the free one.
class GachaLevelInfoPopup final : public GachaLevelPopup {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ShopContext& Shop;
  };
  void Inject(const Needs& needs);

  static void Describe(platform::Description<GachaLevelInfoPopup>& type);

 private:
  void ShowLevel(std::int32_t levelNumber) override;
  void PreviousLevel() { ShowLevel(_gachaLevelNumber - 1); }
  void NextLevel() { ShowLevel(_gachaLevelNumber + 1); }

  platform::Weak<platform::Node> _rows;
  platform::Template<GachaLevelInfoView> _row;
  platform::Weak<platform::Button> _leftButton;
  platform::Weak<platform::Button> _rightButton;
  platform::Weak<platform::Label> _previousLevelText;
  platform::Weak<platform::Label> _nextLevelText;

  std::vector<platform::Ptr<const RelicChestAsset>> _chests;
  std::int32_t _lastLevelNumber = 1;
  std::int32_t _gachaLevelNumber = 1;
};

}  // namespace client
