#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

class ScenesController;
enum class TransitionedToLobbySource : std::int32_t;

// Ends when the lobby is shown. Where the player came from is told on the signal bus once `waitBeforeSignal` has ended.
platform::Task<> ShowLobby(ScenesController& scenes, TransitionedToLobbySource source,
                           platform::Task<> waitBeforeSignal = platform::Task<>::CompletedTask());
void HideLobby(ScenesController& scenes);

// For a screen that covers it: until the hold ends, the lobby isn't drawn. Empty where there is no lobby.
platform::Hold StopRenderingLobby(const ScenesController& scenes);

}  // namespace client
