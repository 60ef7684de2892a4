// Tells analytics which goods each request has given or taken, by comparing its answer with the one before:
//
//   AnalyticDataMovementScopeHandler scope = _movements.Create(source);  // when the request has its turn
//   scope.CheckAndSendPlayerDataMovement(response->Player, nullptr);
//   _movements.LastPlayerDto = response->Player;
//
// If a comparison fails, that is reported and ends it. Nothing is thrown.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/data_movement.h"

namespace engine {
struct GameDTO;
struct PlayerDTO;
}  // namespace engine

namespace client {

class AnalyticDataMovements;
class ClientTimeProvider;
class VarnholdResourceProvider;

// Compares the answer of one request.
class AnalyticDataMovementScopeHandler {
 public:
  using Player = platform::Ptr<const engine::PlayerDTO>;
  using Game = platform::Ptr<const engine::GameDTO>;
  using Tag = std::optional<std::string>;

  // If `newGameDto` is absent, the world and the stage come from the last run.
  void CheckAndSendPlayerDataMovement(Player newPlayerDto, Game newGameDto, const Tag& additionalInfo = {},
                                      const Tag& additionalInfoGuid = {});
  // Also compares the currency of the run's shop.
  void CheckAndSendGameAndPlayerDataMovement(Player newPlayerDto, Game newGameDto, const Tag& additionalInfo = {},
                                             const Tag& additionalInfoGuid = {});

 private:
  friend class AnalyticDataMovements;
  class Comparison;

  AnalyticDataMovementScopeHandler(const AnalyticDataMovements& movements,
                                   AnalyticPlayerDataMovementSourceType sourceType);
  void Check(Player newPlayerDto, Game newGameDto, const Tag& additionalInfo, const Tag& additionalInfoGuid,
             bool comparesRuns);

  const AnalyticDataMovements& _movements;
  AnalyticPlayerDataMovementSourceType _sourceType;
  platform::Ref<const engine::PlayerDTO> _oldPlayerDto;
  platform::Ref<const engine::GameDTO> _oldGameDto;
};

class AnalyticDataMovements {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
    engine::IAnalyticsEventProvider& Analytics;
  };

  // Injected after construction, because analytics needs the mirrors and the bridges.
  void Inject(const Needs& needs) { _needs = needs; }

  // The last answer. The bridges update it after each request.
  platform::Ref<const engine::PlayerDTO> LastPlayerDto;
  platform::Ref<const engine::GameDTO> LastGameDto;

  AnalyticDataMovementScopeHandler Create(AnalyticPlayerDataMovementSourceType sourceType) const {
    return {*this, sourceType};
  }

 private:
  friend class AnalyticDataMovementScopeHandler;

  platform::Late<Needs> _needs;
};

}  // namespace client
