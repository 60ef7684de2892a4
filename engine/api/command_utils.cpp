/*
 * Carries out requests outside a run around a piece of work that the caller supplies. Signals and
 * notifications are opened before the work, and afterwards they are closed, the player is stored
 * and the response gets the player's data. ExecuteNonGameCommand does this inside a transaction,
 * whereas CompleteAfterTheWork does both halves after work that has already run.
 */
#include "engine/api/command_utils.h"

#include "engine/api/transaction.h"
#include "engine/contracts/signals.h"
#include "engine/dto/player_dto.h"
#include "engine/foundations/past.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/player_dto_factory.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Ref;
using platform::Task;

namespace {

void PreNonGameCommand(const IGameContext& context) {
  // The device's clock may have been corrected while the game was in the background.
  if (const auto startOfFuture = context.Container().GetInstance<ITimeUtils>().StartOfFuture())
    EndFutureOfPast(*context.Player(), *startOfFuture);
  // The scope is opened before the signal, so that it covers what the receivers do.
  context.Container().GetInstance<NotificationService>().StartNotificationScope(context.Player());
  context.Container().GetInstance<GameSignalController>().SendSignal(CommandReceivedSignal{context});
}

Task<> PostNonGameCommand(const IGameContext& context, IResponse& response, SyncRemotely shouldSyncRemotely) {
  IGameContainer& container = context.Container();
  const Ref<Player> player(&*context.Player());
  // The signal comes first, so that what its receivers change in the player or add as
  // notifications is still saved and sent with this response.
  container.GetInstance<GameSignalController>().SendSignal(CommandHandledSignal{context, response});
  container.GetInstance<NotificationService>().SaveAndCloseScope(*player, response.Notifications());
  if (shouldSyncRemotely == SyncRemotely::Yes && IsSuccess(response.Result)) {
    QueueUpload(*player, container.GetInstance<ClientServerSyncAgent>());
  }
  // Runs for a refused request too, unlike the upload above.
  container.GetInstance<IGameDataAccess>().SetPlayerState(player);
  response.Player = co_await container.GetInstance<PlayerDtoFactory>().Create(context);
}

}  // namespace

GameContext ContextOfLastRun(IGameContainer& container, platform::Ptr<Player> player) {
  return container.GetInstance<GameContextProvider>().GetGameContext(player, nullptr);
}

// The reward is drawn once, and the same list is given and returned, so a caller can show the
// client what was drawn without a second draw.
ConcreteRewards DrawAndGive(const IGameContext& context, const IPlayerReward& reward, bool shouldMultiply) {
  ConcreteRewards rewards = reward.CreateConcreteRewards(context);
  context.Container().GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, rewards, shouldMultiply);
  return rewards;
}

Reply<IResponse> ExecuteNonGameCommand(IGameContainer& container, Ref<IResponse> unchanged,
                                       std::function<Reply<IResponse>(Player&)> work, SyncRemotely shouldSyncRemotely) {
  Transaction transaction(container);
  try {
    // No player is passed, so the context finds the stored one. The work then changes this same
    // player.
    const GameContext before = ContextOfLastRun(container, nullptr);
    Player& player = *before.Player();
    PreNonGameCommand(before);
    // If the grant is already remembered, the work is not called at all, but the steps after it
    // still run with the prepared response.
    const Ref<IResponse> response = transaction.IsRepeated() ? unchanged : co_await work(player);
    // Has to come before PostNonGameCommand, which stores the player, so that the name of the
    // grant is stored along with its effect.
    if (IsSuccess(response->Result)) transaction.RememberGrants();
    // The work may have changed which run is the player's current one.
    const GameContext after = ContextOfLastRun(container, player);
    co_await PostNonGameCommand(after, *response, shouldSyncRemotely);
    co_return response;
  } catch (...) {
    transaction.Abort("failed to execute command: ");
    // Typed turns the null into a refusal of the right response type.
    co_return nullptr;
  }
}

Task<> CompleteAfterTheWork(IGameContainer& container, IResponse& response) {
  // The context is made only now, because the work may have created or replaced the player.
  const GameContext context = ContextOfLastRun(container, nullptr);
  PreNonGameCommand(context);
  // No upload is queued here, whatever the result of the work.
  co_await PostNonGameCommand(context, response, SyncRemotely::No);
  container.GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
}

}  // namespace engine
