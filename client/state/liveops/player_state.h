// What live operations know of the player, and choose their messages by. It goes along with every event sent to them.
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
  // These two are lost while there is no state.
  void SetIdentifiers(KinoaVarnholdPlayerState::PlayerIdentifiers identifiers);
  void SetCurrentShopSpecialOfferName(std::string name);

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  std::optional<KinoaVarnholdPlayerState> _state;
};

}  // namespace client
