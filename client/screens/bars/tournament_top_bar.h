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
  TournamentTopBarController(const GameDataController& gameData, TopBarRequestsQueueController& topBar,
                             const TournamentContext& tournament)
      : _gameData(gameData), _topBar(topBar), _tournament(tournament) {}

  void Initialize() override;
  void Dispose() override;

 private:
  const GameDataController& _gameData;
  TopBarRequestsQueueController& _topBar;
  const TournamentContext& _tournament;
  platform::ReactiveProperty<std::int32_t> _remainingTime;
  platform::DisposalList _disposables;
  platform::Subscription _seconds;
};

}  // namespace client
