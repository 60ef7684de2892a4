// During a tournament's run, the top bar shows the remaining time and the score instead of the level and the
// currencies.
#pragma once

#include <cstdint>

#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace client {

class GameDataController;
class TopBarRequestsQueueController;
class TournamentContext;

class TournamentTopBarController final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const GameDataController& GameData;
    TopBarRequestsQueueController& TopBar;
    const TournamentContext& Tournament;
  };
  explicit TournamentTopBarController(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override;

 private:
  const Needs _needs;
  platform::ReactiveProperty<std::int32_t> _remainingTime;
  platform::DisposalList _disposables;
  platform::Subscription _seconds;
};

}  // namespace client
