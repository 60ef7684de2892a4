// The player's data for live operations, which choose messages by it. It is sent together with every event.
#pragma once

#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "platform/services/live_ops.h"

namespace client {

using KinoaVarnholdPlayerState = platform::LiveOpsPlayerState;

class KinoaVarnholdPlayerStateContext final : public IPlayerObserver {
 public:
  // Absent until the engine's first answer.
  const std::optional<KinoaVarnholdPlayerState>& State() const { return _state; }
  platform::Task<> WhenThereIsAState() const;
  // Calls of these two have no effect while there is no state.
  void SetIdentifiers(KinoaVarnholdPlayerState::PlayerIdentifiers identifiers);
  void SetCurrentShopSpecialOfferName(std::string name);

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  std::optional<KinoaVarnholdPlayerState> _state;
};

}  // namespace client
