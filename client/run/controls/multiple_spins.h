// The stake: the player may spend several spins on one, which multiplies its gains. The engine says before each spin
// which stakes are possible. If the player's choice isn't, a lower one is used until it is possible again.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace engine {
struct PreSpinInputState;
}

namespace client {

class IMetaEngineBridge;
class PlayerDataController;
class TutorialGlobalEvents;
class VarnholdResourceProvider;

class MultipleSpinsContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    const VarnholdResourceProvider& Resources;
    TutorialGlobalEvents& TutorialEvents;
    PlayerDataController& PlayerData;
  };

  using Options = std::vector<std::int32_t>;

  explicit MultipleSpinsContext(const Needs& needs);
  void Initialize() override;
  void Dispose() override { _playerAnswers.Dispose(); }

  platform::ReadOnlyReactiveProperty<std::int32_t> CurrentSpinAmountNumber() const { return _currentSpinAmountNumber; }
  platform::ReadOnlyReactiveProperty<Options> MultipleSpinsOptions() const { return _multipleSpinsOptions; }
  platform::ReadOnlyReactiveProperty<bool> IsFeatureUnlocked() const { return _featureUnlocked; }

  void Update(const engine::PreSpinInputState& preSpinInputState);
  // Chooses the next stake. After the last one comes the first.
  void AdvanceSpinAmount();

 private:
  platform::Task<> CheckUnlock();

  const Needs _needs;

  platform::ReactiveProperty<Options> _multipleSpinsOptions{Options{1}};
  platform::ReactiveProperty<std::int32_t> _currentSpinAmountNumber{1};
  std::int32_t _lastPlayerSelectedSpinAmount = 1;
  platform::ReactiveProperty<bool> _featureUnlocked{false};
  platform::Subscription _playerAnswers;
};

}  // namespace client
