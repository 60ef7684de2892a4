// Which heroes' first tournament the player has yet to be invited to, or to play. Both outlast a launch.
#pragma once

#include <map>
#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/core/function_ref.h"
#include "platform/reactive/property.h"

namespace client {

class TournamentHeroNotices {
 public:
  // The highest hero who may enter, until a tournament has been played with that one or a higher.
  platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>> HeroNotification() const {
    return _heroNotification;
  }

  // A hero who comes to be admitted while the game runs is queued for an invitation, but not one who was from the
  // start.
  void Check(platform::FunctionRef<bool(engine::HeroType)> mayEnter);
  void OnPlayed(engine::HeroType hero);
  // The oldest in the queue, which they leave.
  std::optional<engine::HeroType> TakeUnannounced();

 private:
  platform::ReactiveProperty<std::optional<engine::HeroType>> _heroNotification;
  std::map<engine::HeroType, bool> _lastUnlockedStatus;
};

}  // namespace client
