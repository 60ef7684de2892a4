// The save of someone who plays for the first time. What belongs to a feature is added when the player reaches it.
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

  // Storing it is left to the caller.
  platform::Ref<Player> Create() const;

 private:
  const ITimeUtils& _timeUtils;
  const GameMetadataController& _content;
};

}  // namespace engine
