// The "+2" and "×3" that pop up on a cell while the spin's events play. The spin doesn't wait for them. Several on one
// cell keep a distance, and none are shown at a high speed.
#pragma once

#include <map>
#include <utility>

#include "client/utils/data/shared_resource_access.h"
#include "platform/scene/component.h"
#include "platform/scene/pool.h"

namespace engine {
struct CellDTO;
}

namespace platform {
class Animator;
}

namespace client {

class GameSettingsController;
class SlotMachine;
class VxTextTemplate;

class GainsItemDisplay final : public platform::Component {
 public:
  // `animationSpeed` is the value of the player's speed slider.
  platform::Task<> DisplayGainItem(bool multiplier, float value, float delay, float animationSpeed);

  static void Describe(platform::Description<GainsItemDisplay>& type);

 private:
  float _displayTime = 0.5f;
  float _delayTime = 0.7f;
  platform::Weak<platform::Node> _add;
  platform::Weak<platform::Node> _multiplier;
  platform::Weak<VxTextTemplate> _addTextTemplate;
  platform::Weak<VxTextTemplate> _multiplierTextTemplate;
  platform::Weak<platform::Animator> _animator;
};

class GainsItemDisplayController final : public platform::Component {
 public:
  struct Needs {
    platform::Pool<GainsItemDisplay>& Displays;
    SlotMachine& Machine;
    GameSettingsController& Settings;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void DisplayGainItem(const engine::CellDTO& targetCell, bool multiplier, float value);
  // Hides those that are still shown or wait for their turn, until the next one comes.
  void HideGainItems() const { SetAlpha(0); }
  platform::ReadOnlyReactiveProperty<bool> IsDisplayingGains() const {
    return _isDisplayingGains.OnSharedResourceAccessStatusChange();
  }

  static void Describe(platform::Description<GainsItemDisplayController>& type);

 private:
  void SetAlpha(float alpha) const;
  platform::Task<> Show(platform::Ref<GainsItemDisplay> view, bool multiplier, float value, float delay);

  float _speedDisableValue = 0.8f;
  float _delayBeforeShowingTextOnSameCell = 0.4f;

  platform::Late<Needs> _needs;
  std::map<std::pair<int, int>, float> _lastCellGainTime;
  SharedResourceAccess _isDisplayingGains;
};

}  // namespace client
