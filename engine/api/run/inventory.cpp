// What the player does with the symbols and relics of a run: removing, replacing, copying, boosting and using them.
#include <fmt/format.h>

#include <algorithm>

#include "engine/api/command_handler.h"
#include "engine/api/run/refusals.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/contracts/scratch_context.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Ptr;
using platform::Ref;

namespace {

// ---- Removing, at any moment

ResponseResultType RemoveSymbolCommandHandlerValidator(const GameCommand<RemoveSymbolRequest>& command,
                                                       const IGameInputState&) {
  const Game& game = *command.Game();
  const InstanceId id = command.Request.InstanceId;
  // An unknown id is refused first, so the results below are only about symbols that the player
  // really has.
  if (!game.Inventory.GetSymbolByInstanceId(id)) {
    return Refused(
        command, fmt::format("Attempted to remove symbol (instance ID {0}), but failed to find in inventory!", id.Id));
  }
  // Removing that is switched off and a lack of tokens give the same result, so the client can't
  // tell them apart from this answer.
  if (!command.Get<RemoveEntityController>().IsToggledOn(game) || game.Inventory.RemoveTokens <= 0) {
    return ResponseResultType::NotEnoughRemoveTokens;
  }
  // Having a token is not enough. The symbol must also be among those that can be removed now,
  // otherwise the result is Fail.
  return std::ranges::count(GetRemovableSymbols(command), id) > 0 ? ResponseResultType::Ok : ResponseResultType::Fail;
}

void RemoveSymbolCommandHandler(GameCommand<RemoveSymbolRequest>& command, IGameInputState&,
                                RemoveSymbolResponse& response) {
  // The validator has already checked the symbol, the toggle and the tokens. A refusal here means
  // that its rules and those of the controller differ, so it is thrown as an error and not
  // answered as a normal refusal.
  if (!command.Get<RemoveEntityController>().TryRemoveEntity(command, command.Request.InstanceId)) {
    throw platform::Exception("A removal was refused after it had been allowed");
  }
  // A removal is not an answer to the pending input state, which can be of any kind here. The
  // player still has to answer that one afterwards.
  response.Result = ResponseResultType::OkSameInputState;
}

// ---- Replacing

ResponseResultType ReplaceSymbolsValidator(const GameCommand<ReplaceSymbolsRequest>& command,
                                           const ReplaceSymbolsInputState& state) {
  const auto& chosen = command.Request.SymbolsToReplace;
  // The number must match exactly: with 2 to replace, choosing 1 or 3 is refused. The comparison
  // works across signed and unsigned types, so a negative amount can't pass as a large count.
  if (std::cmp_not_equal(chosen.Count(), state.AmountToReplace)) {
    return Refused(command, "Symbols to replace does not match the amount to replace");
  }
  // All ids are checked before the handler changes anything, so one wrong id can't leave a request
  // half done.
  for (const InstanceId id : chosen) {
    if (!state.SupportedEntityIds.Contains(id))
      return Refused(command, fmt::format("Symbol {} is not offered for replacing", id.Id));
  }
  return ResponseResultType::Ok;
}

Ref<IEntityMetadataReferences> DrawReplacement(const ICommand& command, const Symbol& replaced,
                                               ReplacementStrategyType strategy) {
  auto picker = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(1);
  // The chance is either certain or zero, so an upgraded symbol is replaced by an upgraded one and
  // a plain symbol by a plain one.
  picker.WithUpgradeChance(replaced.References.IsUpgraded() ? 1 : 0);
  if (strategy == ReplacementStrategyType::RandomWithBumpedRarity) {
    const RarityType rarity = command.Get<GameMetadataController>().GetSymbolById(replaced.TypeId())->Rarity;
    // The minimum is one step above the replaced symbol's rarity. For a Legendary symbol that step
    // would lie beyond Legendary, so the minimum stays at Legendary. This relies on the enum's
    // values rising by one from each rarity to the next.
    picker.WithMinimumPickRarity(std::min(RarityType{static_cast<std::int32_t>(rarity) + 1}, RarityType::Legendary));
  }
  // The picker was built for 1 pick, so the first entry is the whole result.
  return command.Get<EntityPickerService>().GeneratePicks(command, *picker.Build(command)).at(0);
}

// Returns the id of the new symbol.
InstanceId ReplaceSymbol(const ICommand& command, Symbol& symbol, ReplacementStrategyType strategy) {
  // An upgrade keeps the symbol in place, so its own id is returned and nothing is removed or
  // drawn.
  if (strategy == ReplacementStrategyType::UpgradeSymbol) {
    symbol.References.Upgrade(command, command.Get<GameSignalController>());
    return symbol.InstanceId;
  }
  // The old symbol goes before the new one is drawn and created, so neither step finds it still in
  // play. Its type and upgrade are still read afterwards for the draw, which is why the caller
  // must hold a reference.
  command.Get<GameBoardController>().RemoveSymbol(command, symbol);
  if (strategy == ReplacementStrategyType::RemoveOnly) return InstanceId::EmptyId;
  const auto created = command.Get<EntityFactory>().Create(command, *DrawReplacement(command, symbol, strategy));
  // Creating can give nothing. The old symbol is gone by then, so the empty id is returned, as for
  // RemoveOnly.
  return created ? created->InstanceId() : InstanceId::EmptyId;
}

void ReplaceSymbolsCommandHandler(GameCommand<ReplaceSymbolsRequest>& command, ReplaceSymbolsInputState& state,
                                  ReplaceSymbolsResponse& response) {
  for (const InstanceId id : command.Request.SymbolsToReplace) {
    // The reference keeps the symbol alive, because it is needed after it has left the inventory.
    if (const Ref<Symbol> symbol{command.Game()->Inventory.GetSymbolByInstanceId(id).Get()}) {
      // The map leads from each old id to what became of it. For a symbol with id 7, an upgrade
      // stores 7 to 7, RemoveOnly stores 7 to the empty id, and a replacement stores 7 to the id
      // of the new symbol.
      response.ReplacementMap.Set(id, ReplaceSymbol(command, *symbol, state.ReplacementStrategyType));
    } else {
      // A missing symbol doesn't stop the others. It is logged and gets no entry in the map.
      command.Get<IDebug>().Log("Symbol not found in inventory", DebugMessageType::Error);
    }
  }
}

// ---- Copying

ResponseResultType DuplicateSymbolFromInventoryValidator(const GameCommand<DuplicateSymbolInstanceRequest>& command,
                                                         const DuplicateSymbolInstanceInputState& state) {
  const InstanceId id = command.Request.InstanceId;
  // The offered ids in the state decide alone. The inventory is read below only to name the type
  // in the refusal, and the entity may be missing there.
  if (std::ranges::count(state.EntityIds, id) > 0) return ResponseResultType::Ok;
  const auto entity = command.Game()->Inventory.GetEntityByInstanceId(id);
  return Refused(command, "tried to duplicate non duplicatable Id, Type Id: " +
                              (entity ? entity->TypeId().ToString() : "Can't find entity in inventory"));
}

void DuplicateSymbolFromInventoryCommandHandler(GameCommand<DuplicateSymbolInstanceRequest>& command,
                                                DuplicateSymbolInstanceInputState&, DuplicateSymbolInstanceResponse&) {
  // The state isn't read again, because the validator has already compared the id with the offered
  // ones.
  command.Get<EntityFactory>().Duplicate(command, command.Request.InstanceId);
}

// ---- Boosting

ResponseResultType BoostSymbolsFromInventoryValidator(const GameCommand<BoostSymbolInstancesRequest>& command,
                                                      const BoostSymbolInstancesInputState& state) {
  const std::vector<InstanceId>& ids = command.Request.InstanceIds;
  // This is an upper limit and not an exact number, unlike in replacing. With 3 allowed, 1 to 3
  // symbols are accepted, and an empty list is refused further down.
  if (std::ssize(ids) > state.AmountToBoost) return Refused(command, "Tried to boost more symbols than allowed");
  // Duplicates need their own check. With the ids 4, 9 and 4, the loop below would accept both 4s,
  // because nothing is boosted until the handler runs. The symbol would then be boosted twice.
  // Comparing every pair is fine for lists limited by the check above.
  if (std::ranges::any_of(ids, [&](InstanceId id) { return std::ranges::count(ids, id) > 1; })) {
    return Refused(command, "Tried to boost the same symbol multiple times");
  }
  if (ids.empty()) return Refused(command, "Tried to boost 0 symbols");
  for (const InstanceId id : ids) {
    const Ptr<const Symbol> symbol = command.Game()->Inventory.GetSymbolByInstanceId(id);
    if (!symbol) return Refused(command, "Tried to boost a null symbol");
    // A symbol holds one booster at most, so a second one is refused rather than put over the
    // first.
    if (symbol->References.BoosterId()) return Refused(command, "Tried to boost an already boosted symbol");
    if (!command.Get<GameMetadataController>().GetSymbolById(symbol->TypeId())->IsBoostable) {
      return Refused(command, "Tried to boost a non-boostable symbol");
    }
  }
  return ResponseResultType::Ok;
}

void BoostSymbolsFromInventoryCommandHandler(GameCommand<BoostSymbolInstancesRequest>& command,
                                             BoostSymbolInstancesInputState& state,
                                             BoostSymbolInstancesResponse& response) {
  for (const InstanceId id : command.Request.InstanceIds) {
    // The number of symbols boosted so far serves as the index: the first chosen symbol gets
    // booster 0, the second gets booster 1. The order of the request therefore decides which
    // booster goes where, and there must be a booster for each chosen symbol.
    const platform::Guid& booster = state.BoosterIds.at(response.BoostedSymbols.size());
    // The lookup isn't tested for null, because the validator has found each of these ids in the
    // inventory.
    command.Game()->Inventory.GetSymbolByInstanceId(id)->References.Boost(booster, command,
                                                                          command.Get<GameSignalController>());
    // This also moves the index on, so it has to happen once for each symbol and after its booster
    // is read.
    response.BoostedSymbols.push_back({id, booster});
  }
}

// ---- Using a relic

void ActivateEntityManuallyCommandHandler(GameCommand<ActivateEntityManuallyRequest>& command, PreSpinInputState&,
                                          ActivateEntityManuallyResponse& response) {
  const Ptr<BaseEntity> entity = command.Game()->Inventory.GetEntityByInstanceId(command.Request.EntityToActivate);
  // This handler has no validator, so it has to check the id itself before the entity is
  // dereferenced.
  if (!entity) return Refuse(command, response, "Can't Find item to be activated");
  // The activation happens outside a spin, so it gets a scratch context made for this entity. The
  // entity is then reached as the context's source.
  IGameSpinContext& activation = CreateScratchContext(command, *entity);
  if (!CanBeManuallyActivated(activation.Source()->EntityMetadata())) {
    command.Get<IDebug>().Log("Can't Find Activation component on entity with guid: " + entity->TypeId().ToString(),
                              DebugMessageType::Error);
  }
  activation.Source()->TryActivate(ComponentLifecycleType::OnManualActivation, activation);
}

}  // namespace

Reply<RemoveSymbolResponse> GameApi::RemoveSymbol(RemoveSymbolRequest request) {
  // The handler comes first and its validator second. The handler leaves out checks that the
  // validator makes, so the two have to be changed together.
  return GameCommandWrapper<RemoveSymbolCommandHandler, RemoveSymbolCommandHandlerValidator>(_gameContainer, request);
}

Reply<ReplaceSymbolsResponse> GameApi::ReplaceSymbols(ReplaceSymbolsRequest request) {
  return GameCommandWrapper<ReplaceSymbolsCommandHandler, ReplaceSymbolsValidator>(_gameContainer, std::move(request));
}

Reply<DuplicateSymbolInstanceResponse> GameApi::DuplicateSymbolInstance(DuplicateSymbolInstanceRequest request) {
  return GameCommandWrapper<DuplicateSymbolFromInventoryCommandHandler, DuplicateSymbolFromInventoryValidator>(
      _gameContainer, request);
}

Reply<BoostSymbolInstancesResponse> GameApi::BoostSymbolInstances(BoostSymbolInstancesRequest request) {
  return GameCommandWrapper<BoostSymbolsFromInventoryCommandHandler, BoostSymbolsFromInventoryValidator>(
      _gameContainer, std::move(request));
}

Reply<ActivateEntityManuallyResponse> GameApi::ActivateEntityManually(ActivateEntityManuallyRequest request) {
  return GameCommandWrapper<ActivateEntityManuallyCommandHandler>(_gameContainer, request);
}

}  // namespace engine
