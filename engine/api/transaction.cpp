/*
 * Takes copies of the player and all runs at the start of a request, and writes them back over the
 * live objects if it throws. Grants named through GameApi::Once wait in a shared list until the
 * next Transaction takes them. They are checked against the save as it was at the start, and added
 * to it only through RememberGrants.
 */
#include "engine/api/transaction.h"

#include "engine/api/game_api.h"
#include "engine/foundations/game_container.h"
#include "engine/meta/notification_service.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/async/cancellation.h"
#include "platform/core/deep_copy.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ref;

namespace {

// Must be called from a catch block. Requests that are cancelled at the end of the game are not errors.
DebugMessageType SeverityOfCurrentException() {
  try {
    // Throwing the current exception again lets the handlers below sort it by type. Without a
    // current exception, this statement would end the program.
    throw;
  } catch (const platform::CancelledException&) {
    return DebugMessageType::Log;
  } catch (...) {
    return DebugMessageType::Exception;
  }
}

}  // namespace

GameApi& GameApi::Once(std::string grant) {
  _gameContainer.GetInstance<GrantsOfNextRequest>().Names.push_back(std::move(grant));
  return *this;
}

// Takes the waiting grants and empties the list in one step, so that a later request does not
// inherit them.
Transaction::Transaction(IGameContainer& container)
    : _container(container), _grants(std::exchange(container.GetInstance<GrantsOfNextRequest>().Names, {})) {
  _container.GetInstance<NotificationService>().BeginRequest();
  auto& store = _container.GetInstance<IGameDataAccess>();
  const Ref<Player> player = store.GetPlayerState();
  _player = {player, platform::DeepCopy(player)};
  for (const Ref<Game>& run : store.GetAllGames()) _runs.push_back({run, platform::DeepCopy(run)});
}

Transaction::~Transaction() { _container.GetInstance<GameSpinContextProvider>().ReclaimAllContexts(); }

bool Transaction::IsRepeated() const {
  // Looks at the copy, so the answer stays the same after RememberGrants. One known grant is
  // enough; without grants the result is false.
  return std::ranges::any_of(_grants, [&](const auto& name) { return _player.AsItWas->ServedGrants.Contains(name); });
}

void Transaction::RememberGrants() {
  if (IsRepeated()) return;
  for (const std::string& name : _grants) _player.Object->ServedGrants.Add(name);
}

void Transaction::Abort(std::string_view words) {
  auto& debug = _container.GetInstance<IDebug>();
  debug.Log(std::string(words) + platform::DescribeCurrentException(), SeverityOfCurrentException());
  _container.GetInstance<NotificationService>().CloseScopeWithoutSaving();
  // A store that throws here must not replace the first exception, which is already logged.
  try {
    RollBack();
  } catch (...) {
    debug.Log("failed to store what a failed command had changed: " + platform::DescribeCurrentException(),
              DebugMessageType::Exception);
  }
}

// First restores the objects in memory, because this cannot fail, while the store may be what has thrown.
void Transaction::RollBack() {
  if (!_player.Object) return;
  // Copies into the existing objects, so references held elsewhere see the restored values.
  platform::DeepCopy(platform::TypeOf<Player>(), _player.AsItWas.Get(), _player.Object.Get());
  for (const auto& [run, asItWas] : _runs) platform::DeepCopy(platform::TypeOf<Game>(), asItWas.Get(), run.Get());

  _container.GetInstance<NotificationService>().PutBackServerNotifications();
  auto& store = _container.GetInstance<IGameDataAccess>();
  store.SetPlayerState(_player.Object);
  // If the request began with runs A and B, deleted A and created C, this loop deletes C, and the
  // next one stores A and B again.
  for (const Ref<Game>& run : store.GetAllGames()) {
    if (std::ranges::count(_runs, run, &Kept<Game>::Object) == 0) store.DeleteGameState(run);
  }
  for (const Kept<Game>& run : _runs) store.SetGameState(run.Object);
}

}  // namespace engine
