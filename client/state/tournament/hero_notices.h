// The heroes for whose first tournament the player hasn't been invited yet, and those with whom the player hasn't
// played one. Both are stored on the device.
#pragma once

#include <map>
#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/core/function_ref.h"
#include "platform/reactive/property.h"

namespace client {

class TournamentHeroNotices {
 public:
  // The highest hero that can enter tournaments. Absent when the player has played a tournament with this hero or a
  // higher one.
  platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>> HeroNotification() const {
    return _heroNotification;
  }

  // Adds a hero to the queue for invitations if the hero becomes able to enter while the game runs. Heroes that could
  // enter at the start aren't added.
  void Check(platform::FunctionRef<bool(engine::HeroType)> mayEnter);
  // The next check counts as the start.
  void StartOver() { _lastUnlockedStatus.clear(); }
  // Also removes this hero and lower ones from the queue, because the player has found the way into tournaments alone.
  void OnPlayed(engine::HeroType hero);
  // Removes the hero that has waited longest from the queue, and returns it.
  std::optional<engine::HeroType> TakeUnannounced();

 private:
  platform::ReactiveProperty<std::optional<engine::HeroType>> _heroNotification;
  std::map<engine::HeroType, bool> _lastUnlockedStatus;
};

}  // namespace client
