// Ends a run. A lost run either continues after a revive or ends. The player may also end a run at any time.
#include "engine/api/command_handler.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Make;

namespace {

// Used for both the number of picks and the number of forced rarities, so the two can't drift
// apart.
constexpr std::int32_t PicksOfARevive = 3;

// Shared end of all revives, whether by advert, gems or bundle. It takes no payment, so the caller
// must have settled that before.
void ApplyRevive(const ICommand& command, const ReviveRewardData& reward) {
  Game& game = *command.Game();
  ++game.Parameters.ReviveCount;
  // Replaces the remaining spins instead of adding to them: with a reward of 5, the stage has 5
  // spins left whatever it had before.
  game.StageData.RemainingStageSpins = reward.AmountOfSpins;
  if (reward.GuaranteedRarityType) {
    // Builds a list with the same rarity once per pick, so all three picks are guaranteed. Without
    // a guaranteed rarity the revive gives no picks at all.
    const auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(PicksOfARevive)
                            .WithForceRarities(std::vector(PicksOfARevive, *reward.GuaranteedRarityType))
                            .Build(command);
    game.InputQueue.AddNewInputState(command.Get<IEntityPickInputStateFactory>().Create(command, picker),
                                     /*isFirst=*/false);
  }
  for (const auto& [type, amount] : reward.ResourcesToAdd) command.Player()->Resources.TryToAdd(type, amount);
}

// Decides whether ReviveCommandHandler may run, and so guarantees it an existing offer and enough
// gems. An advert revive skips the price. For a price of 50, 49 gems give NotEnoughCurrency and 50
// give Ok.
ResponseResultType ReviveStateValidator(const GameCommand<ReviveRequest>& command, const GameOverInputState& state) {
  using enum ResponseResultType;
  if (!state.ReviveData) return Fail;
  if (command.Request.IsAdRevive) return state.ReviveData->IsAdReviveAvailable ? Ok : Fail;
  const std::int64_t gems = command.Player()->Resources.GetValueByType(MetaGameResourceType::HardCurrency);
  return gems < state.ReviveData->GemPrice ? NotEnoughCurrency : Ok;
}

void ReviveCommandHandler(GameCommand<ReviveRequest>& command, GameOverInputState& state, ReviveResponse&) {
  // Dereferenced without a check, because ReviveStateValidator has already refused states without
  // ReviveData.
  const ReviveData& offer = *state.ReviveData;
  if (command.Request.IsAdRevive) return ApplyRevive(command, offer.ReviveRewardDataFromAd);
  command.Player()->Resources.TryToConsume(MetaGameResourceType::HardCurrency, offer.GemPrice);
  ApplyRevive(command, offer.ReviveRewardData);
}

// Uses the rewards from the request and not the offer in the state, so it also works when
// ReviveData is null. No gems are taken here.
void ClientTrustReviveFromBundleHandler(GameCommand<ClientTrustReviveFromBundleRequest>& command, GameOverInputState&,
                                        ReviveResponse&) {
  // Throws before the run is touched, so a request without rewards changes neither the revive
  // count nor the spins.
  if (!command.Request.Rewards) throw platform::ArgumentException("The revive gives nothing", "Rewards");
  ApplyRevive(command, *command.Request.Rewards);
}

// Pays and reports what the run earned, signals its end and then deletes it. The order matters,
// because the signal and the response still read from the game. The game over state is null if the
// player ends the run early.
void EndGameCommandHandler(GameCommand<EndGameRequest>& command, platform::Ptr<GameOverInputState> gameOver,
                           EndGameResponse& response) {
  if (!command.Game()) {
    command.Get<IDebug>().Log("called end game with no active game", DebugMessageType::Error);
    response.Result = ResponseResultType::Fail;
    return;
  }
  Game& game = *command.Game();
  Player& player = *command.Player();
  // Only for showing it, because each stage has paid its share already.
  if (const std::int32_t amount = game.GameSessionData.SeasonPassCurrencyAwarded; amount != 0) {
    response.WorldCompletedRewards.push_back(Make<RewardDTO>(RewardType::SeasonPassCurrency, amount));
  }
  // Piggy bank currency is paid only now, and only if the player has a piggy bank. Otherwise the
  // amount is neither given nor reported.
  if (const std::int32_t amount = game.GameSessionData.PiggyBankCurrencyAwarded;
      amount != 0 && player.PremiumShopData.PiggyBank.PiggyBankInstance) {
    response.AmountOfPiggyBankCurrencyRewarded = amount;
    command.Get<IRewardLogicController>().GiveRewardsToPlayer(
        command, {Make<RewardDTO>(RewardType::PiggyBankCurrency, amount)}, /*shouldMultiply=*/true);
  }
  // Sent while the command still has its game, so receivers can read the run. Without a game over
  // state, the run counts as won only in endless mode.
  command.Get<GameSignalController>().SendSignal(
      GameOverSignal{command, gameOver ? gameOver->DidWin : game.WorldData.IsEndlessMode});
  response.MetaResourcesAwarded = game.MetaResourcesAwarded;

  // From here on the reference game must not be used, as the stored state is deleted and the
  // command lets go of the run.
  command.Get<IGameDataAccess>().DeleteGameState(platform::Ref<Game>(&game));
  command.DropGame();
  // Otherwise the player would still point to the deleted run.
  player.LastActiveGameId.reset();
}

}  // namespace

Reply<ReviveResponse> GameApi::Revive(ReviveRequest request) {
  return GameCommandWrapper<ReviveCommandHandler, ReviveStateValidator>(_gameContainer, request);
}

Reply<ReviveResponse> GameApi::ClientTrustReviveFromOffer(ClientTrustReviveFromBundleRequest request) {
  return GameCommandWrapper<ClientTrustReviveFromBundleHandler>(_gameContainer, std::move(request));
}

Reply<EndGameResponse> GameApi::EndGame(EndGameRequest request) {
  return GameCommandWrapper<EndGameCommandHandler>(_gameContainer, request);
}

}  // namespace engine
