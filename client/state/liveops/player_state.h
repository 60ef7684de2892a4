// What live operations know of the player, and choose their messages by. It goes along with every event sent to them.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/integration/mirrors/player_observer.h"
#include "platform/core/ordered_map.h"

namespace client {

struct KinoaVarnholdPlayerState {
  std::int32_t Level = 0;  // from 0
  platform::OrderedMap<std::string, std::int64_t> Balance;
  std::int32_t BundleNumber = 0;
};

class KinoaVarnholdPlayerStateContext final : public IPlayerObserver {
 public:
  // Absent until the engine's first answer.
  const std::optional<KinoaVarnholdPlayerState>& State() const { return _state; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  std::optional<KinoaVarnholdPlayerState> _state;
};

}  // namespace client
