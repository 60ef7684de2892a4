// Creates the save of a new player. Data for a feature is added when the player unlocks it.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class GameMetadataController;
class ITimeUtils;
class Player;

class PlayerFactory {
 public:
  PlayerFactory(const ITimeUtils& timeUtils, const GameMetadataController& content)
      : _timeUtils(timeUtils), _content(content) {}

  // The caller must store the player.
  platform::Ref<Player> Create() const;

 private:
  const ITimeUtils& _timeUtils;
  const GameMetadataController& _content;
};

}  // namespace engine
