#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

class ScenesController;
enum class TransitionedToLobbySource : std::int32_t;

// Ends when the lobby is visible. When `waitBeforeSignal` has ended, a signal says from where the player came.
platform::Task<> ShowLobby(ScenesController& scenes, TransitionedToLobbySource source,
                           platform::Task<> waitBeforeSignal = platform::Task<>::CompletedTask());
void HideLobby(ScenesController& scenes);

// For screens that cover the lobby: it isn't drawn until the hold ends. The hold is empty if there is no lobby.
platform::Hold StopRenderingLobby(const ScenesController& scenes);

}  // namespace client
