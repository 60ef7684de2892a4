// Replaces the device's save with one from the server.
#pragma once

#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

class IGameContainer;
class Player;

// Stores the save and continues with its player. If that is another player, first everything that only this device
// knows is sent to the former player's account. After that, all data of the former player is deleted: runs, scores,
// everything that the server has not accepted, and the client's own notes. If it is the same player, runs are kept if
// the new save has their hero in the same world.
platform::Task<> AdoptSave(IGameContainer& container, platform::Ref<Player> save);

}  // namespace engine
