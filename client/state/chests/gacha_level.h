// The level of the chest shop. It rises when chests are opened, and decides what they contain. While a chest is being
// opened, both values are blocked, so that the bar fills only afterwards.
#pragma once

#include <cstdint>

#include "client/integration/mirrors/player_observer.h"
#include "client/integration/mirrors/visual_resource.h"

namespace client {

class VarnholdResourceProvider;

class GachaLevelContext final : public IPlayerObserver {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };
  explicit GachaLevelContext(const Needs& needs) : _needs(needs) {}

  VisualResource<std::int64_t>& GachaExperience() { return _gachaExperience; }  // since the last level
  VisualResource<std::int32_t>& GachaLevelIndex() { return _gachaLevel; }       // counted from 0
  // The experience that fills the level's bar. The last level needs none, so its result is the present experience,
  // which may be 0.
  std::int32_t GetLevelToMaxProgress(std::int32_t level) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  const Needs _needs;
  VisualResource<std::int64_t> _gachaExperience;
  VisualResource<std::int32_t> _gachaLevel;
};

}  // namespace client
