/*
 * Keeps the stake of the run and tells its observers when it, the possible stakes or the unlocking
 * of the feature change. The engine's state before a spin enters through Update, and the player's
 * clicks through AdvanceSpinAmount. Both write the current stake, but only a click changes the
 * remembered choice.
 */
#include "client/run/controls/multiple_spins.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/game_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "engine/dto/player_dto.h"
#include "engine/model/run/input_states.h"

namespace client {

using namespace platform;

MultipleSpinsContext::MultipleSpinsContext(const Needs& needs) : _needs(needs) {}

void MultipleSpinsContext::Initialize() {
  // Asks again whenever new player data arrives, since progress may have opened the lock.
  _playerAnswers = _needs.PlayerData.LastPlayerDto().Subscribe([this](const auto& player) {
    if (player) CheckUnlock().Forget();
  });
}

Task<> MultipleSpinsContext::CheckUnlock() {
  const auto& locker = _needs.Resources.GetGameConfig().Data().SpinInvestmentConfig->ContentLocker;
  const auto answer = co_await _needs.MetaBridge.IsUnlocked(engine::GetIsUnlockedRequest{locker});
  // An answer without a body counts as locked.
  _featureUnlocked.Set(answer.Body && answer.Body->IsUnlocked);
}

void MultipleSpinsContext::Update(const engine::PreSpinInputState& preSpinInputState) {
  const Options& options = preSpinInputState.SpinInvestmentOptions;
  // The former options stay in force, so the list never becomes empty and AdvanceSpinAmount may
  // rely on front().
  if (options.empty()) return CrashlyticsBridge::LogException("Spin investment options are null or empty.");
  // Relies on ascending options, with the highest at the back. With a choice of 5 and options 1,
  // 2, 3 the stake becomes 3; the choice itself stays 5 and returns once 5 is offered again.
  _currentSpinAmountNumber.Set(std::min(_lastPlayerSelectedSpinAmount, options.back()));
  _multipleSpinsOptions.Set(options);
}

void MultipleSpinsContext::AdvanceSpinAmount() {
  const Options& options = _multipleSpinsOptions.Value();
  const auto current = std::ranges::find(options, _currentSpinAmountNumber.Value());
  // With options 1, 2, 3 and a stake of 2, the distance to the end is 2, so 3 follows. At 3 the
  // distance is 1, and for a stake that isn't in the list it is 0; both lead to the first option.
  _lastPlayerSelectedSpinAmount = options.end() - current > 1 ? current[1] : options.front();
  _currentSpinAmountNumber.Set(_lastPlayerSelectedSpinAmount);
  _needs.TutorialEvents.OnMultipleSpinAmountChange();
}

}  // namespace client
