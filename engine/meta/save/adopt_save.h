// How a save from the server takes the place of the device's own.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class IGameContainer;
class Player;

// Stores it as the player to go on with. If it is another player's, nothing stays of the former one: neither runs and
// scores, nor what is still to be told to the server, nor what the client has noted of them.
void AdoptSave(IGameContainer& container, platform::Ref<Player> save);

}  // namespace engine
