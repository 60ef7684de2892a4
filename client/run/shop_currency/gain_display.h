// The counter of the run's marks. It is visible only while marks fly to it, or while a window asks for some. In that
// case it lies above that window, but never above the buttons of another one.
#pragma once

#include "client/contracts/run/board_surroundings.h"
#include "client/ui/flights/targetable.h"
#include "client/ui/states/state_animator.h"

namespace client {

class CanvasOrderSorter;
class GameDataController;
class RewardItemDisplayPrefabsProvider;
class VxTextTemplate;

enum class MidRunShopCurrencyGainState : std::int32_t { Default, Enter, Exit };
constexpr auto ValuesOf(MidRunShopCurrencyGainState) {
  using enum MidRunShopCurrencyGainState;
  return platform::Enumeration<Default, Enter, Exit>;
}
class MidRunShopCurrencyGainAnimatorState final : public StateAnimator<MidRunShopCurrencyGainState> {};

class MidRunShopGainDisplayController final : public Targetable, public IMidRunShopGainDisplayController {
 public:
  struct Needs {
    GameDataController& GameData;
    TargetableProviderHolder& Targets;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the counter begins to count. Several gains may overlap. Until the last is counted, the counter shows its
  // own number.
  platform::Task<> AddMidRunShopCurrency(std::int32_t amount, platform::Vector2 from) override;
  platform::Hold ShowMidRunShopCurrency() { return ShowAcquire(); }

  static void Describe(platform::Description<MidRunShopGainDisplayController>& type);

 private:
  void Start() override;
  void SetViewActive(bool isActive) override;
  platform::Task<> ShowGain(std::int32_t amount, platform::Vector2 from, platform::TaskSource<> countBegins);
  platform::Task<> CountUp();

  platform::Late<Needs> _needs;
  platform::Weak<CanvasOrderSorter> _order;
  platform::Weak<MidRunShopCurrencyGainAnimatorState> _animator;
  platform::Weak<VxTextTemplate> _midRunShopCurrencyText;
  float _entryDuration = 0.2f;
  float _delayBeforeTextAnimationStart = 0.32f;
  float _midRunShopCurrencyTextDuration = 0.03f;

  SharedResourceAccess _pendingGains;
  std::int64_t _targetValue = 0;
  std::int64_t _newestCountUp = 0;
};

}  // namespace client
