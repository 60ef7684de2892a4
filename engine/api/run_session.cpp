/*
 * Plays a run through direct calls. An answer is first checked against the current state of the
 * input queue, and a failed check throws. Handle then runs the action and, unless the same
 * question stays open, moves the queue on, tries to advance the stage and tries to add a question
 * before the next spin. InScope surrounds this with a notification scope and, on success, stores
 * player and run at the end. Events from the actions gather in one shared container until the
 * caller takes them.
 */
#include "engine/api/run_session.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/run/game_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/run/question_mark_service.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/generation/tutorial_board_generator.h"
#include "engine/logic/spin/non_deal_game_logic.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/meta/notification_service.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/entity/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/events/game_events.h"
#include "engine/model/player/player.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::As;
using platform::Is;
using platform::Ptr;
using platform::Ref;

namespace {

// The default argument is evaluated at the call, so the exception points to the check that failed
// and not to this helper.
void Require(bool isOffered, std::source_location where = std::source_location::current()) {
  if (!isOffered) throw platform::Exception("The run does not offer this answer", where);
}

bool Lists(const auto& list, const auto& value) { return std::find(list.begin(), list.end(), value) != list.end(); }

// Each id must be allowed and occur once: 4, 4 fails because 4 is counted twice. An empty choice
// passes, so callers must check the number themselves.
bool AreDistinctAndAmong(std::span<const InstanceId> chosen, const auto& allowed) {
  return std::ranges::all_of(chosen,
                             [&](InstanceId id) { return Lists(allowed, id) && std::ranges::count(chosen, id) == 1; });
}

// One from the fallback pool is drawn without this question, and what was eligible may have ceased to be.
bool HasEligibleOption(const QuestionMarkInputState& question, const IGameContext& context) {
  const auto event = context.Container().GetInstance<GameMetadataController>().GetQuestionMarkEventById(
      question.QuestionMarkMetadataId);
  // An unknown event counts as having no eligible option, which lets Proceed pass the question.
  return event &&
         std::ranges::any_of(event->Options, [&](const auto& option) { return option->IsChoiceEligible(context); });
}

// Picking, skipping and rerolling all call this before anything else in their action, because each
// leaves the current options behind.
void ReleaseOptions(Game& game, const EntityPickInputState& picker) {
  for (const auto& option : picker.EntityMetadataReferencesList) {
    game.PickerGameData.ReservedByPickersEntityIds.Remove(option->EntityId());
  }
}

}  // namespace

// Gives an answer the current state as the type it needs, or throws. Callers use it before Handle,
// so a mismatch ends the call before a scope is opened.
template <class State>
Ref<State> RunSession::Awaited() const {
  Ref<State> state = _game->InputQueue.CurrentState().As<State>();
  if (!state) throw platform::Exception("The run is not in a " + platform::ShortTypeName(typeid(State)));
  return state;
}

template <class Service>
Service& RunSession::Get() const {
  return _container.GetInstance<Service>();
}

RunSession::RunSession(IGameContainer& container, Ref<engine::Player> player, HeroType hero, std::int32_t seed)
    : _container(container), _player(std::move(player)) {
  // Seeding comes first, so that the random draws made while the run is created start from the
  // given seed.
  Get<IRandomProvider>().SetSeed(seed);
  Get<IGameDataAccess>().SetPlayerState(_player);
  // The run isn't set until the last step of this action, so the contexts made before then don't
  // have it. InScope stores it only after the action, when it exists.
  InScope([&] {
    Get<GameSignalController>().SendSignal(PlayerLoggedInSignal{Context()});
    const auto& content = Get<GameMetadataController>();
    const std::int32_t worldIndex =
        _player->Progress.HeroCatalog.GetOrCreateHeroDataByType(hero).LastUnlockedWorldIndex;
    // While the tutorial lasts, its own world overrides the one that the hero has reached.
    const platform::Guid& world = IsInTutorial(Context())
                                      ? content.GameConfig().TutorialConfig->TutorialWorldId
                                      : content.GetHeroByType(hero)->GetBoundedWorldIdByIndex(worldIndex);
    _game = Ref<engine::Game>(Get<GameFactory>().GetOrCreate(Context(), hero, world).Game().Get());
  });
}

// Wraps each change of the run. The action's changes are stored only if it returns normally.
void RunSession::InScope(platform::FunctionRef<void()> action) {
  auto& notifications = Get<NotificationService>();
  notifications.StartNotificationScope(_player);
  auto& contexts = Get<GameSpinContextProvider>();
  try {
    action();
  } catch (...) {
    // After an exception the notifications are dropped and both writes below are skipped. The spin
    // contexts are reclaimed on this path too, and the caller gets the original exception.
    notifications.CloseScopeWithoutSaving();
    contexts.ReclaimAllContexts();
    throw;
  }
  NotificationService::NotificationList unshown;
  // Must precede storing the player, because saving the notifications writes into that player.
  notifications.SaveAndCloseScope(*_player, unshown);
  contexts.ReclaimAllContexts();
  Get<IGameDataAccess>().SetPlayerState(_player);
  Get<IGameDataAccess>().SetGameState(_game);
}

void RunSession::Handle(Then then, platform::FunctionRef<void(const IGameContext&)> action) {
  InScope([&] {
    const GameContext context = Context();
    action(context);
    // Stops before the queue moves, so the question stays current for answers that don't use it
    // up, such as a purchase.
    if (then == Then::SameState) return;
    // The answered state has to leave the queue before the run looks for a next stage or adds a
    // question before a spin.
    _game->InputQueue.TryProgressToNextState();
    Get<GameStateController>().TryProgressToNextStage(context);
    Get<GameStateController>().TryAddPreSpinInputState(context);
  });
}

// ---- Before a spin

SpinOutcome RunSession::Spin(std::int32_t spinInvestment) {
  // Only a listed amount is accepted; an empty list refuses all.
  Require(Lists(Awaited<PreSpinInputState>()->SpinInvestmentOptions, spinInvestment));
  SpinOutcome outcome;
  Handle(Then::NextState, [&](const IGameContext& context) {
    const auto& content = Get<GameMetadataController>();
    GameStageData& stage = _game->StageData;
    _game->PickerLuckData.BaseLuckBonus = 0;
    if (_game->IsStandardGame(content)) {
      // Replaces the seed from the constructor, but only in standard games. Others go on with the
      // random sequence they have.
      Get<IRandomProvider>().SetSeed(Get<DynamicDifficultyServiceV2>().DynamicDifficultySeedSelector(context));
    }
    const auto board =
        Get<BoardGeneratorServiceLocator>().GetBoardGenerator(context).GenerateBoard(context, spinInvestment);
    stage.CurrentStageSpinNumber += spinInvestment;
    // Copied before the evaluation changes the board.
    outcome.PreSpinBoard = BoardDTO::Create(*board, *_player, content);

    DealGameLogicController evaluation(context, *board, /*writeEvents=*/true);
    evaluation.Execute(_events);
    // The investment counts as that many spins: with 3, five remaining spins become two and the
    // run's total rises by 3.
    stage.RemainingStageSpins -= spinInvestment;
    _game->GameSessionData.TotalAmountOfSpins += spinInvestment;
    // The board is evaluated once and its gain multiplied: 40 at an investment of 3 yields 120.
    outcome.Gain = SafeLongMultiplication(board->CalculateTotalGain(), spinInvestment);
    stage.Balance = SafeLongAddition(stage.Balance, outcome.Gain);
    _game->DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.AddValue(outcome.Gain);

    // Added ahead of the signal, so that events from its listeners follow the end of the spin.
    _events.Events.Add(platform::Make<SpinEndedEvent>());
    // The signal's listeners reach board, run, player and events through this context. InScope
    // reclaims it afterwards.
    IGameSpinContext& ended =
        Get<GameSpinContextProvider>().CreateNew(evaluation, _game, nullptr, nullptr, *board, _player, _events);
    Get<GameSignalController>().SendSignal(SpinEndedSignal{ended, outcome.Gain, stage.CurrentStageSpinNumber});
    // A copy made before the post-spin step, so the caller sees the stage in which the spin was
    // played, with its balance and remaining spins.
    outcome.Stage = stage;
    outcome.StageCost =
        content.GetWorldById(_game->WorldId)->GetStage(stage.StageMetaDataIndex)->GetModifiedCost(context);
    Get<GameStateController>().ProcessPostSpinState(context);
    // What ran without the spin's context has grown only the run's board.
    if (board->Size() != _game->BoardSize) board->GrowBoard(_game->BoardSize);
    outcome.PostSpinBoard = BoardDTO::Create(*board, *_player, content);
  });
  return outcome;
}

bool RunSession::CanActivateManually(InstanceId relic) const {
  // The relic may not be in the inventory, so this is tested before its type is looked up.
  const Ptr<const Relic> entity = _game->Inventory.GetRelic(relic);
  return entity && Is<PreSpinInputState>(_game->InputQueue.CurrentState()) &&
         CanBeManuallyActivated(*Get<GameMetadataController>().GetAnyEntityById(entity->TypeId()));
}

void RunSession::ActivateEntityManually(InstanceId relic) {
  Require(CanActivateManually(relic));
  const Ref<Relic> entity(_game->Inventory.GetRelic(relic).Get());
  // The question before the spin counts as answered by this. Handle then tries to add another.
  Handle(Then::NextState, [&](const IGameContext& context) {
    IEntityDecorator& inPlay = Get<EntityFactory>().Wrap(entity);
    inPlay.TryActivate(ComponentLifecycleType::OnManualActivation,
                       CreateScratchContext(context).CreateNewContext(inPlay, inPlay));
  });
}

bool RunSession::CanRemoveSymbols() const {
  return _game->Inventory.RemoveTokens > 0 && Get<RemoveEntityController>().IsToggledOn(*_game);
}

void RunSession::RemoveSymbol(InstanceId symbol) {
  Require(CanRemoveSymbols() && Lists(GetRemovableSymbols(Context()), symbol));
  // A refusal by the controller becomes an exception inside the scope, so nothing is stored.
  Handle(Then::SameState,
         [&](const IGameContext& context) { Require(Get<RemoveEntityController>().TryRemoveEntity(context, symbol)); });
}

// ---- Pickers

void RunSession::Pick(std::int32_t index) {
  const auto picker = Awaited<EntityPickInputState>();
  Require(index >= 0 && index < std::ssize(picker->EntityMetadataReferencesList));
  Handle(Then::NextState, [&](const IGameContext& context) {
    ReleaseOptions(*_game, *picker);
    // Stays valid during the action, because picker holds on to the state that owns the list.
    const IEntityMetadataReferences& picked = *picker->EntityMetadataReferencesList[static_cast<std::size_t>(index)];
    if (picked.GetComponents(Get<IGameMetadataController>()).Has<SharedPoolLimitedComponent>(true)) {
      --_game->PickerGameData.MetaResourceEntitiesPicksLeft;
    }
    const Ptr<IEntityDecorator> created = Get<EntityFactory>().Create(context, picked);
    // The signal is sent even if nothing was created. Unlike the handler of the PickEntity
    // command, this method itself adds no relic luck and queues no offer after the pick.
    Get<GameSignalController>().SendSignal(
        EntityPickedSignal{context, {PickActionType::Pick, index}, created, *picker});
  });
}

bool RunSession::CanSkip() const {
  const auto picker = _game->InputQueue.CurrentState().As<EntityPickInputState>();
  // A picker without options accepts no index, so the run would be stuck if it couldn't be skipped
  // either.
  return picker && (picker->PickMetadata->IsSkippable || picker->EntityMetadataReferencesList.empty());
}

void RunSession::Skip() {
  // Also proves that the state is a picker, so the next line can't throw.
  Require(CanSkip());
  const auto picker = Awaited<EntityPickInputState>();
  Handle(Then::NextState, [&](const IGameContext& context) {
    ReleaseOptions(*_game, *picker);
    Get<GameSignalController>().SendSignal(EntityPickedSignal{context, {PickActionType::Skip}, nullptr, *picker});
  });
}

bool RunSession::CanReroll() const {
  const auto picker = _game->InputQueue.CurrentState().As<EntityPickInputState>();
  // Only symbol pickers qualify here, and payment is in tokens: a price of 2 is met by exactly 2.
  // The price is tested for presence before it is read.
  return picker && picker->PickMetadata->EntityType() == EntityType::Symbol && picker->PickMetadata->IsRerollable &&
         picker->RerollPrice && *picker->RerollPrice <= _game->Inventory.RerollTokens &&
         Get<RerollPickerController>().IsToggledOn(*_game);
}

void RunSession::Reroll() {
  Require(CanReroll());
  const auto picker = Awaited<EntityPickInputState>();
  // The picker remains the current question, now to be answered with its new options.
  Handle(Then::SameState, [&](const IGameContext& context) {
    ReleaseOptions(*_game, *picker);
    Require(Get<RerollPickerController>().TryRerollPicker(context, *picker, /*isRvReroll=*/false));
  });
}

// ---- Events

void RunSession::ChooseOption(std::int32_t index) {
  const auto question = Awaited<QuestionMarkInputState>();
  Handle(Then::NextState, [&](const IGameContext& context) {
    Get<QuestionMarkEventService>().HandleQuestionMarkEventSelection(context, *question, index);
  });
}

void RunSession::ReplaceSymbols(std::span<const InstanceId> symbols) {
  const auto offer = Awaited<ReplaceSymbolsInputState>();
  // The number must match exactly: if two are asked for, one id is refused, and so is the same id
  // given twice.
  Require(std::ssize(symbols) == offer->AmountToReplace && AreDistinctAndAmong(symbols, offer->SupportedEntityIds));
  Handle(Then::NextState, [&](const IGameContext& context) {
    const ReplacementStrategyType strategy = offer->ReplacementStrategyType;
    for (const InstanceId id : symbols) {
      // Held for the whole step, since the symbol's type and upgrade are still read after it has
      // left the board.
      const Ref<Symbol> symbol(_game->Inventory.GetSymbolByInstanceId(id).Get());
      if (!symbol) continue;  // an earlier answer has taken it
      // Upgrading keeps the symbol in place, so it skips the removal and the draw below.
      if (strategy == ReplacementStrategyType::UpgradeSymbol) {
        symbol->References.Upgrade(context, Get<GameSignalController>());
        continue;
      }
      // Removed before the draw, so that the replacement is picked for a run that no longer has
      // the old symbol.
      Get<GameBoardController>().RemoveSymbol(context, *symbol);
      if (strategy == ReplacementStrategyType::RemoveOnly) continue;
      // A chance of 1 or 0 carries the upgrade over: an upgraded symbol is replaced by an upgraded
      // one, a plain one by a plain one.
      auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(1).WithUpgradeChance(
          symbol->References.IsUpgraded() ? 1 : 0);
      if (strategy == ReplacementStrategyType::RandomWithBumpedRarity) {
        const RarityType rarity = Get<GameMetadataController>().GetSymbolById(symbol->TypeId())->Rarity;
        // One step above the old rarity, but no higher than Legendary, which stays as it is. This
        // is a lower bound, not the exact rarity of the draw.
        picker.WithMinimumPickRarity(
            std::min(RarityType{static_cast<std::int32_t>(rarity) + 1}, RarityType::Legendary));
      }
      // The picker has a single option, which is created at once without asking the player.
      Get<EntityFactory>().Create(context,
                                  *Get<EntityPickerService>().GeneratePicks(context, *picker.Build(context)).at(0));
    }
  });
}

void RunSession::DuplicateSymbol(InstanceId symbol) {
  Require(Lists(Awaited<DuplicateSymbolInstanceInputState>()->EntityIds, symbol));
  Handle(Then::NextState, [&](const IGameContext& context) { Get<EntityFactory>().Duplicate(context, symbol); });
}

void RunSession::BoostSymbols(std::span<const InstanceId> symbols) {
  const auto offer = Awaited<BoostSymbolInstancesInputState>();
  // Fewer symbols than offered are fine, even none. Both limits hold: with two boosters and an
  // amount of 3, at most two symbols pass.
  Require(symbols.size() <= offer->BoosterIds.size() && std::ssize(symbols) <= offer->AmountToBoost &&
          AreDistinctAndAmong(symbols, GetBoostableSymbols(Context())));
  Handle(Then::NextState, [&](const IGameContext& context) {
    for (std::size_t i = 0; i < symbols.size(); ++i) {
      // Boosters are paired by position, so the order of the ids matters: the second symbol gets
      // the second booster. The check above has found each id among the boostable symbols.
      _game->Inventory.GetSymbolByInstanceId(symbols[i])
          ->References.Boost(offer->BoosterIds[i], context, Get<GameSignalController>());
    }
  });
}

bool RunSession::CanPurchase(const InGameEntityShopOffer& offer) const {
  // A missing price counts as 0. An offer with both prices needs both amounts.
  return offer.Price.InGameShopCurrencyPrice.value_or(0) <= _game->Inventory.InGameCurrencyAmount &&
         offer.Price.HardCurrencyPrice.value_or(0) <=
             _player->Resources.GetValueByType(MetaGameResourceType::HardCurrency);
}

void RunSession::Purchase(const InGameEntityShopOffer& offer) {
  const auto shop = Awaited<InGameShopInputState>();
  Require(CanPurchase(offer));
  // The shop stays open for further purchases until Proceed leaves it.
  Handle(Then::SameState, [&](const IGameContext& context) {
    Require(Get<InGameShopService>().TryPurchaseEntity(context, *shop, offer));
  });
}

void RunSession::Proceed() {
  const Ref<IGameInputState> state = _game->InputQueue.CurrentState();
  // A spin and a picker have answers of their own, and a finished run has nothing to go on to.
  Require(!Is<PreSpinInputState>(state) && !Is<EntityPickInputState>(state) && !Is<GameOverInputState>(state));
  // While an option is eligible, the question must be answered through ChooseOption.
  if (const auto question = As<const QuestionMarkInputState>(state)) Require(!HasEligibleOption(*question, Context()));
  // States without a branch below need no action: moving the queue on is enough to decline or
  // leave them.
  Handle(Then::NextState, [&](const IGameContext& context) {
    if (Is<PreRelicPickInputState>(state)) {
      const RelicPickerConfig& config = *Get<GameMetadataController>().GameConfig().RelicPickerConfig;
      // Before the first stage is completed this is the slot of the run's start.
      const auto slot = config.GetRelicSlotUnlockConfig(_game->GameSessionData.StagesCompleted - 1);
      // Queued inside the action, so that the picker is already waiting when Handle moves on.
      // Without a slot none is opened.
      if (slot) Get<RelicPickService>().TryEnqueueRelicPicker(context, *slot);
    } else if (const auto goblin = As<const LootGoblinEscapingInputState>(state)) {
      _game->LootGoblinData.reset();
      Get<GameBoardController>().RemoveSymbol(context, goblin->LootGoblinInstanceId);
      // Repeats the step that ends a spin, now that the goblin's symbol and data are gone.
      Get<GameStateController>().ProcessPostSpinState(context);
    }
  });
}

}  // namespace engine
