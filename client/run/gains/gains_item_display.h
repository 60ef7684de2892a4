// The "+2" and "×3" that pop up on a cell while the spin's events play, and what somebody has brought or taken in all.
// Nobody waits for them, those of one cell keep their distance, and a player who has set a high speed sees none.
#pragma once

#include <map>
#include <utility>

#include "client/run/gains/headlines.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/scene/component.h"
#include "platform/scene/pool.h"

namespace platform {
class Animator;
class CanvasGroup;
class Image;
}  // namespace platform

namespace client {

class GameSettingsController;
class SlotMachine;
class SpinContext;
class VxTextTemplate;

class GainsItemDisplay final : public platform::Component {
 public:
  // `animationSpeed` is the place of the player's slider.
  platform::Task<> DisplayGainItem(const Headline& headline, float delay, float animationSpeed);

  static void Describe(platform::Description<GainsItemDisplay>& type);

 private:
  float _displayTime = 0.5f;
  float _delayTime = 0.7f;
  platform::Weak<platform::Node> _add;
  platform::Weak<platform::Image> _multiplier;  // or coins
  platform::Weak<VxTextTemplate> _addTextTemplate;
  platform::Weak<VxTextTemplate> _multiplierTextTemplate;
  platform::Weak<platform::Animator> _animator;
};

class GainsItemDisplayController final : public platform::Component {
 public:
  void Inject(platform::Pool<GainsItemDisplay>& pool, SlotMachine& slotMachine, SpinContext& spinContext,
              GameSettingsController& settings);

  // If it is one of the spin's headlines.
  void DisplayGainItem(const engine::IGameEvent& effect);
  void DisplayGainItem(const Headline& headline);
  // Those on cells that still show fade, since the totals take their place: once the last has been seen.
  platform::Task<> MakeWayForTotals();
  platform::ReadOnlyReactiveProperty<bool> IsDisplayingGains() const {
    return _isDisplayingGains.OnSharedResourceAccessStatusChange();
  }

  static void Describe(platform::Description<GainsItemDisplayController>& type);

 private:
  void Awake() override;
  platform::Task<> Show(platform::Ref<GainsItemDisplay> view, Headline headline, float delay);

  platform::Weak<platform::CanvasGroup> _onCells;
  platform::Weak<platform::Node> _onRelics;
  float _speedDisableValue = 0.8f;
  float _delayBeforeShowingTextOnSameCell = 0.4f;

  platform::Ptr<platform::Pool<GainsItemDisplay>> _gainsItemDisplayPool;
  platform::Ptr<SlotMachine> _slotMachine;
  platform::Ptr<SpinContext> _spinContext;
  platform::Ptr<GameSettingsController> _settings;
  Headlines _headlines;
  std::map<std::pair<int, int>, float> _lastCellGainTime;
  float _latestTime = 0;
  SharedResourceAccess _isDisplayingGains;
};

}  // namespace client
