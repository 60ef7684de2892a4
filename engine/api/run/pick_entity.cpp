// The player's answer to a picker: take an option, skip it, or reroll the options.
#include <fmt/format.h>

#include "engine/api/command_handler.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/pickers/post_picker_offers.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/logic/pickers/booster_generator.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Make;
using platform::Ptr;
using platform::Ref;

namespace {

using PickCommand = GameCommand<PickEntityRequest>;

const RelicPickerConfig& RelicPickerConfigOf(const PickCommand& command) {
  return *command.Get<GameMetadataController>().GameConfig().RelicPickerConfig;
}

RelicPoolQuery PoolOf(const PickCommand& command, const RelicPickEventMetadata& picker) {
  return RelicPoolQuery::OfRun(command, command.Get<GameMetadataController>(), picker.IsHeroRelicPicker);
}

// ---- Checks

bool CanPayForReroll(const PickCommand& command, const EntityPickInputState& state) {
  // A cast that yields nothing means the picker isn't for relics, and such a picker is paid with
  // reroll tokens. Relic rerolls cost hard currency. Both branches dereference the price, so
  // callers must have checked that there is one, as the validator does.
  const auto relics = platform::As<const RelicPickEventMetadata>(state.PickMetadata);
  if (!relics) return command.Game()->Inventory.RerollTokens >= *state.RerollPrice;
  const std::int64_t gems = command.Player()->Resources.GetValueByType(MetaGameResourceType::HardCurrency);
  // Covering the stored price isn't enough: the relic config also judges the pool, the same amount
  // of gems and the rerolls so far.
  return gems >= *state.RerollPrice && RelicPickerConfigOf(command).CanReroll(
                                           PoolOf(command, *relics), gems, state.RerollCounter, command.Get<IDebug>());
}

// Only judges the answer and leaves the state alone. The handlers rely on it: HandlePick, for one,
// indexes the options without a check of its own.
ResponseResultType PickEntityStateValidator(const PickCommand& command, const EntityPickInputState& state) {
  const auto okIf = [](bool isAllowed) { return isAllowed ? ResponseResultType::Ok : ResponseResultType::Fail; };
  const EntityPickEventMetadata& picker = *state.PickMetadata;
  const bool areRerollsOn = command.Get<RerollPickerController>().IsToggledOn(*command.Game());
  switch (command.Request.ActionType) {
    case PickActionType::Pick:
      // With three options, 0 to 2 pass while -1 and 3 fail. Without options, every index fails.
      return okIf(command.Request.PickedIndex >= 0 &&
                  command.Request.PickedIndex < std::ssize(state.EntityMetadataReferencesList));
    case PickActionType::Skip:
      return okIf(picker.IsSkippable);
    case PickActionType::AutoSkip:
      // Unlike Skip, this answer is let through even if the picker can't be skipped; the log entry
      // is then the only difference.
      if (!picker.IsSkippable) {
        command.Get<IDebug>().Log(fmt::format("[AutoSKip] skipping non-skippable picker, picker type {0}",
                                              platform::ToString(picker.EntityType())),
                                  DebugMessageType::Error);
      }
      return ResponseResultType::Ok;
    case PickActionType::Reroll:
      // Must precede CanPayForReroll, which reads the price without testing it.
      if (!state.RerollPrice || !areRerollsOn) return ResponseResultType::Fail;
      // Payment is judged before IsRerollable, so a player who can't pay gets NotEnoughCurrency
      // even at a picker that forbids rerolls.
      return CanPayForReroll(command, state) ? okIf(picker.IsRerollable) : ResponseResultType::NotEnoughCurrency;
    case PickActionType::RerollWithRv: {
      // No price enters here: only relic pickers qualify, and CanReroll gets just the pool.
      // Testing relics first keeps the later dereference from meeting a null.
      const auto relics = platform::As<const RelicPickEventMetadata>(picker);
      return okIf(relics && state.HasRvReroll && areRerollsOn && picker.IsRerollable &&
                  RelicPickerConfigOf(command).CanReroll(PoolOf(command, *relics)));
    }
  }
  // Each case above returns, so only a value outside them gets here.
  throw platform::ArgumentException("There is no such answer to a picker", "ActionType");
}

// ---- Offering an advert that improves the picked symbol

bool ShouldGiveRvOffer(const PickCommand& command, const BasePostPickerRvOfferConfig& offer, RarityType rarity,
                       std::optional<platform::DateTime> lastOffer) {
  // The world and stage indexes below start at 0 while the offer's minimums count from 1, hence
  // the added 1: a MinStageForOffer of 3 is met from index 2.
  const Game& game = *command.Game();
  const PlayerHeroData& hero = command.Player()->Progress.HeroCatalog.GetOrCreateHeroDataByType(game.InGameHeroType);
  // Without a configured cooldown or an earlier offer, nothing blocks. With an offer at 10:00 and
  // a cooldown of five minutes, 10:04 is too early and 10:05 is allowed.
  const bool isCoolingDown =
      offer.CooldownBetweenOffers && lastOffer &&
      *lastOffer + *offer.CooldownBetweenOffers > command.Get<ITimeUtils>().GetCurrentUtcDateTime();
  // The random draw comes last, so that it is taken only if everything else allows the offer.
  return hero.LastUnlockedWorldIndex + 1 >= offer.MinWorldForOffer &&
         game.StageData.StageMetaDataIndex + 1 >= offer.MinStageForOffer && rarity >= offer.MinRarityForOffer &&
         !isCoolingDown && command.Get<IRandomProvider>().Chance01(offer.OfferDisplayChance);
}

// Queues one offer at most. The upgrade comes first; a boost is considered only if the upgrade
// doesn't apply or was turned down, which includes losing its random draw.
void TryGivePostPickRvOffer(const PickCommand& command, const Symbol& picked) {
  const auto& content = command.Get<GameMetadataController>();
  const SymbolEntityMetadata& symbol = *content.GetSymbolById(picked.TypeId());
  const PostPickerUpgradeRvOfferConfig& upgrade = *content.GameConfig().PostPickerUpgradeOfferConfig;
  const PostPickerBoostRvOfferConfig& boost = *content.GameConfig().PostPickerBoostOfferConfig;
  Game& game = *command.Game();
  // These are references, so the times that the lambda writes land in the run's own data.
  auto& lastUpgrade = game.InGameRvData.LastPostPickUpgradeOfferRvWatchedUtc;
  auto& lastBoost = game.InGameRvData.LastPostPickBoosterOfferRvWatchedUtc;
  // Ties the offer to the picked symbol, queues it without putting it first, and starts that
  // offer's cooldown from the moment of queueing.
  const auto offer = [&](Ref<BasePostPickerRvOfferInputState> state, auto& lastOffer) {
    state->TargetSymbolInstanceId = picked.InstanceId.Id;
    game.InputQueue.AddNewInputState(state, /*isFirst=*/false);
    lastOffer = command.Get<ITimeUtils>().GetCurrentUtcDateTime();
  };

  if (!picked.References.IsUpgraded() && symbol.IsUpgradable() &&
      ShouldGiveRvOffer(command, upgrade, symbol.Rarity, lastUpgrade)) {
    offer(Make<PostPickerUpgradeRvOfferInputState>(), lastUpgrade);
  } else if (!picked.References.BoosterId() && symbol.IsBoostable &&
             ShouldGiveRvOffer(command, boost, symbol.Rarity, lastBoost)) {
    // The rarity is drawn before it is known whether a booster of that rarity can be found.
    const RarityType rarity =
        WeightedChanceGenerator<RarityType>(command.Get<IRandomProvider>(), boost.BoostRarityChances)
            .GenerateWeightedResult();
    const auto boosterId = command.Get<BoosterGeneratorService>().SelectBoosterId(*command.Player(), game, rarity);
    // Leaving here queues nothing and keeps the old time, so the cooldown doesn't start for an
    // offer that was never made.
    if (!boosterId) return;
    const auto state = Make<PostPickerBoostRvOfferInputState>();
    state->PickedBoosterId = *boosterId;
    offer(state, lastBoost);
  }
}

// ---- Relic pickers get better with each pick and reroll

void TryLevelUpRelicLuck(const PickCommand& command, std::int32_t increment) {
  const RelicPickerLuckConfig& config = RelicPickerConfigOf(command).RelicPickerLuckConfig;
  std::int32_t& level = command.Game()->GameLuckData.RelicPickerLuckLevelIndex;
  std::int32_t& points = command.Game()->GameLuckData.RelicPickerLuckPoints;
  const auto next = config.GetTierByIndex(level + 1);
  // At the highest tier points no longer accumulate.
  if (!next) return;
  points += increment;
  if (!command.Get<ContentLockerHandler>().IsUnlocked(next->ContentLocker, *command.Player())) {
    // A locked tier caps the points at what the current tier needs. If that is 10, then 8 points
    // plus 5 become 10, not 13. The first gain after unlocking then levels up, without a hoard
    // that would jump several tiers.
    points = std::min(points, config.GetTierByIndexSafe(level).PointsForNextTier);
    return;
  }
  // One gain can pass several tiers. With 25 points and tiers that need 10 and 12, it pays 10,
  // then 12, and keeps 3 towards the tier after that. It stops early if no higher tier exists.
  while (config.GetTierByIndex(level + 1) && points >= config.GetTierByIndexSafe(level).PointsForNextTier) {
    // The index rises only after it has been used, so the price is that of the tier being left.
    points -= config.GetTierByIndexSafe(level++).PointsForNextTier;
  }
}

// If this reroll reaches a new tier, that applies only from the next reroll on.
void EarnLuckForReroll(const PickCommand& command, EntityPickInputState& state, const RelicPickEventMetadata& picker) {
  const RelicPickerLuckConfig& config = RelicPickerConfigOf(command).RelicPickerLuckConfig;
  // A reference, so it shows the new level after the call below, whereas levelBefore keeps the old
  // one.
  const std::int32_t& level = command.Game()->GameLuckData.RelicPickerLuckLevelIndex;
  const std::int32_t levelBefore = level;
  TryLevelUpRelicLuck(command, config.PointsFromReroll);
  if (level == levelBefore) return;
  // The picker's metadata is read-only here, so an altered copy takes its place in the state.
  const auto luckier = Make<RelicPickEventMetadata>(picker);
  luckier->ForceRarities = config.GetTierByIndexSafe(level).GuaranteedRarities;
  luckier->RarityChanceGenerator = config.GetTierByIndexSafe(level).RarityChances;
  state.PickMetadata = luckier;
}

// ---- The answers

void HandlePick(const PickCommand& command, const EntityPickInputState& state, PickEntityResponse& response) {
  // Refers to an option inside the state. The validator has already kept the index within the
  // list.
  const IEntityMetadataReferences& picked =
      *state.EntityMetadataReferencesList[static_cast<std::size_t>(command.Request.PickedIndex)];
  // Options with this component draw on a count shared across the run's pickers, so taking one
  // lowers it.
  if (picked.GetComponents(command.Get<IGameMetadataController>()).Has<SharedPoolLimitedComponent>(true)) {
    --command.Game()->PickerGameData.MetaResourceEntitiesPicksLeft;
  }
  // This may yield nothing. The response then names no entity, and the signal carries a null.
  const Ptr<IEntityDecorator> created = command.Get<EntityFactory>().Create(command, picked);
  if (created) response.CreatedInGameEntity = InGameEntityDTO::Create(created->WrappedEntity());
  command.Get<GameSignalController>().SendSignal(EntityPickedSignal{command, command.Request, created, state});

  // Every picker that isn't for symbols earns relic luck and ends here; symbol picks earn none but
  // may lead to an offer.
  if (state.PickMetadata->EntityType() != EntityType::Symbol) {
    TryLevelUpRelicLuck(command, RelicPickerConfigOf(command).RelicPickerLuckConfig.PointsFromPick);
    return;
  }
  // Looks up the symbol again, because the signal for the pick may have changed it: an item may have collected it, or a
  // modifier upgraded it.
  const Ptr<const Symbol> symbol =
      created ? command.Game()->Inventory.GetSymbolByInstanceId(created->InstanceId()) : nullptr;
  if (symbol) TryGivePostPickRvOffer(command, *symbol);
}

void HandleReroll(const PickCommand& command, EntityPickInputState& state, PickEntityResponse& response) {
  const bool isRvReroll = command.Request.ActionType == PickActionType::RerollWithRv;
  // The exception also undoes the release of the options.
  if (!command.Get<RerollPickerController>().TryRerollPicker(command, state, isRvReroll)) {
    throw platform::Exception("A reroll was refused after it had been allowed");
  }
  // Reached only after a successful reroll: the player still has the same picker to answer.
  response.Result = ResponseResultType::OkSameInputState;
  if (const auto relics = state.PickMetadata.As<const RelicPickEventMetadata>()) {
    EarnLuckForReroll(command, state, *relics);
  }
}

void PickEntityCommandHandler(PickCommand& command, EntityPickInputState& state, PickEntityResponse& response) {
  // The options are released before the branches, since each answer leaves them behind, whether by
  // picking, skipping or rerolling.
  EntityPickerGameData& pickers = command.Game()->PickerGameData;
  for (const auto& option : state.EntityMetadataReferencesList) {
    pickers.ReservedByPickersEntityIds.Remove(option->EntityId());
  }
  switch (command.Request.ActionType) {
    case PickActionType::Pick:
      return HandlePick(command, state, response);
    case PickActionType::Skip:
    case PickActionType::AutoSkip:
      // Listeners learn of a skip through the same signal as a pick, with null for the created
      // entity.
      return command.Get<GameSignalController>().SendSignal(
          EntityPickedSignal{command, command.Request, nullptr, state});
    case PickActionType::Reroll:
    case PickActionType::RerollWithRv:
      return HandleReroll(command, state, response);
  }
}

}  // namespace

Reply<PickEntityResponse> GameApi::PickEntity(PickEntityRequest request) {
  return GameCommandWrapper<PickEntityCommandHandler, PickEntityStateValidator>(_gameContainer, request);
}

}  // namespace engine
