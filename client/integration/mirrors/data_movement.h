// Tells analytics what each request has moved, by comparing its answer with the one before:
//
//   AnalyticDataMovementScopeHandler scope = _movements.Create(source);  // when the request has its turn
//   scope.CheckAndSendPlayerDataMovement(response->Player, nullptr);
//   _movements.LastPlayerDto = response->Player;
//
// What goes wrong in a check is reported and ends it; nothing is thrown.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/data_movement.h"

namespace engine {
class ITimeUtils;
struct GameDTO;
struct PlayerDTO;
}  // namespace engine

namespace client {

class AnalyticDataMovements;
class ClientTimeProvider;
class VarnholdResourceProvider;

// For one request.
class AnalyticDataMovementScopeHandler {
 public:
  using Player = platform::Ptr<const engine::PlayerDTO>;
  using Game = platform::Ptr<const engine::GameDTO>;
  using Tag = std::optional<std::string>;

  // Without a run, the one from before says where the player stands.
  void CheckAndSendPlayerDataMovement(Player newPlayerDto, Game newGameDto, const Tag& additionalInfo = {},
                                      const Tag& additionalInfoGuid = {});
  // The mid-run shop's currency too.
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
  // Not by constructor, since analytics read the mirrors and the bridges.
  void Inject(const VarnholdResourceProvider& resourceProvider, const ClientTimeProvider& timeProvider,
              engine::IAnalyticsEventProvider& analytics);

  // What the next scope compares with. The bridges keep them up to date.
  platform::Ref<const engine::PlayerDTO> LastPlayerDto;
  platform::Ref<const engine::GameDTO> LastGameDto;

  AnalyticDataMovementScopeHandler Create(AnalyticPlayerDataMovementSourceType sourceType) const {
    return {*this, sourceType};
  }

 private:
  friend class AnalyticDataMovementScopeHandler;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const engine::ITimeUtils> _timeProvider;
  platform::Ptr<engine::IAnalyticsEventProvider> _analytics;
};

}  // namespace client
