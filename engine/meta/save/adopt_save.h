// How a save from the server takes the place of the device's own.
#pragma once

#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

class IGameContainer;
class Player;

// Stores it as the player to go on with. If it is another player's, the former one's account is told what only this
// device knows of them, and then nothing of them stays: neither runs and scores, nor what the server has not taken, nor
// what the client has noted. Of the same player's, runs stay where the save has their heroes.
platform::Task<> AdoptSave(IGameContainer& container, platform::Ref<Player> save);

}  // namespace engine
