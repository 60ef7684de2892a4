// The signals of the SignalBus.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/model/enumerations/run_types.h"
#include "platform/core/guid.h"

namespace client {

struct NewGameStartedSignal {
  std::optional<engine::HeroType> HeroType;
  std::int32_t WorldIndex = -1;  // the world's place among the hero's worlds; -1 if it isn't one of them
  std::optional<platform::Guid> WorldId;
  bool IsChallenge = false;
  bool DidCompleteWorld = false;
  bool IsEndingPreviousGame = false;
  std::int64_t HeroRunNumber = 0;
};

struct StartedDailyChallengeSignal {};

enum class TransitionedToLobbySource : std::int32_t { AppLoadedToLobby, Game, OtherTabInLobby };

struct TransitionedToGameSignal {
  TransitionedToLobbySource Source = TransitionedToLobbySource::AppLoadedToLobby;
};

struct WorldClearedSignal {
  std::string WorldId;
  std::string WorldName;
};

struct SpinButtonClickedSignal {};

}  // namespace client
