/*
 * Creates symbols during a spin, either ones that a provider draws or duplicates of symbols in the
 * inventory. For a drawn symbol, eligibility is judged from all outcomes the provider names; then
 * each repetition draws type, booster and upgrade, lets the spin's logic create the entity and
 * runs the sub-actions on it. Duplicates come from a filtered list of instance ids and take over
 * the references of the symbol that was picked. The setup checks also compare rarity weights with
 * the rarities found in a fixed group.
 */
#include "engine/logic/nodes/actions/create_entity.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/nodes/values/random_entities.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;

namespace {

using Rarities = platform::OrderedSet<RarityType>;

void AssertNoneIsLeftOut(const Rarities& these, const Rarities& ofThose, std::string_view complaint,
                         IAssertTool& assert, Ptr<const Object> source) {
  std::string names;
  // For these = {A, B, C} and ofThose = {B}, the complaint ends in "A,C". If nothing is missing,
  // names stays empty and the assertion holds.
  for (const RarityType rarity : these) {
    if (!ofThose.Contains(rarity)) names += (names.empty() ? "" : ",") + platform::ToString(rarity);
  }
  assert.IsTrue(names.empty(), std::string(complaint) + names, source);
}

// If a symbol of a fixed group is drawn by rarity, the weights must name exactly the rarities that occur in the group.
void AssertRaritiesAreCovered(Ptr<const IEntityProvider> provider, IAssertTool& assert, IGameContainer& container,
                              Ptr<const Object> source) {
  const auto random = platform::As<const RandomEntityProvider>(provider);
  if (!random) return;
  const auto picker = platform::As<const WeightedRandomByRarityEntityPicker>(random->RandomProvider);
  const auto options = platform::As<const ConstantEntityGroupProvider>(random->Options);
  // Only a weighted draw from a constant group can be compared here; other setups pass without
  // this check.
  if (!picker || !options) return;

  const auto& content = container.GetInstance<GameMetadataController>();
  Rarities weighted;
  for (const auto& weight : picker->RarityWeights) weighted.Add(weight->Result);
  Rarities represented;
  for (const Guid& id : content.GetEntityGroupById(options->GroupId)->GetAllEntityIds()) {
    represented.Add(content.GetAnyEntityById(id)->Rarity);
  }
  // Both directions are needed. With a group of A and B and weights for B and C, the first call
  // reports A and the second C.
  AssertNoneIsLeftOut(represented, weighted, "the following rarities are missing  in the weightedRarities: ", assert,
                      source);
  AssertNoneIsLeftOut(weighted, represented,
                      "the following rarities have a weight but are not represented in the group: ", assert, source);
}

}  // namespace

bool CreateEntityAction::IsActionEligible(const IGameContext& context) const {
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  const auto& lockers = context.Container().GetInstance<ContentLockerHandler>();
  const auto isUnlocked = [&](const Guid& id) {
    const Ptr<const IEntityMetadata> entity = content.GetAnyEntityById(id);
    // An id without metadata counts as unlocked, so only known entities can hold the action back.
    return !entity || lockers.IsUnlocked(*entity, *context.Player());
  };
  const auto outcomes = ToSpawnProvider->GetAllPossibleEntities(context);
  // If one of three outcomes is locked, AnyUnlocked still permits the action and the other choice
  // does not. For an empty list, any_of is false and all_of is true.
  return Eligibility == EligibilityType::AnyUnlocked ? std::ranges::any_of(outcomes, isUnlocked)
                                                     : std::ranges::all_of(outcomes, isUnlocked);
}

bool CreateEntityAction::TryExecuteInternal(IGameSpinContext& context) const {
  // Tested once with the original target. ExecuteContainer below tests the same condition again
  // for each created entity, now with that entity as the target, so it can also hold back the
  // sub-actions.
  if (Condition && !Condition->Get(context)) return false;
  const Repetition repetition;
  // The amount is evaluated anew before each pass, so what a pass does can change it. A constant 2
  // is read three times.
  for (std::int32_t i = 0; i < AmountToSpawn->Get(context); ++i) {
    repetition.Count();
    const SymbolMetadataReferences symbol = DrawSymbol(context);
    const Ptr<IEntityDecorator> created = context.Logic().CreateEntity(context, symbol, PositionOf(context.Target()));
    // Without an entity the sub-actions have nothing to work on, and the remaining repetitions are
    // given up.
    if (!created) return false;
    // The previous target is passed as the source and the new entity as the target. The result is
    // not used, so sub-actions without effect don't turn a creation into a failure.
    ExecuteContainer(context.CreateNewContext(context.Target(), created));
  }
  return true;
}

SymbolMetadataReferences CreateEntityAction::DrawSymbol(const IGameContext& context) const {
  const Guid type = ToSpawnProvider->Get(context);
  const Guid booster = OptionalBoosterIdProvider ? OptionalBoosterIdProvider->Get(context) : Guid();
  const SymbolEntityMetadata& metadata = *context.Container().GetInstance<GameMetadataController>().GetSymbolById(type);
  // IsUpdated is evaluated only for symbols that can be upgraded, so others never carry the flag.
  const bool isUpgraded = metadata.IsUpgradable() && IsUpdated->Get(context);
  // A missing provider and one that yields an empty id both end up as nullopt, the single form for
  // a symbol without a booster.
  return SymbolMetadataReferences(type, booster == Guid() ? std::nullopt : std::optional(booster), isUpgraded);
}

void CreateEntityAction::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                             Ptr<const Object> source) const {
  BaseSpinActionContainer::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(AmountToSpawn, "", source);
  assert.IsNotNull(ToSpawnProvider, "", source);
  assert.AssertIntegrity(ToSpawnProvider, source, false);
  // May be absent: DrawSymbol then goes on without a booster.
  assert.AssertIntegrity(OptionalBoosterIdProvider, source, true);
  AssertRaritiesAreCovered(ToSpawnProvider, assert, container, source);
  assert.AssertIntegrity(AmountToSpawn, source, false);
}

void CreateEntityAction::Describe(Description<CreateEntityAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.CreateEntityAction", "Varnhold.GameLogic")
      .Base<BaseSpinActionContainer>()
      .Member<&CreateEntityAction::AmountToSpawn>("AmountToSpawn")
      .Member<&CreateEntityAction::ToSpawnProvider>("ToSpawnProvider")
      .Member<&CreateEntityAction::Eligibility>("Eligibility")
      .Member<&CreateEntityAction::OptionalBoosterIdProvider>("OptionalBoosterIdProvider")
      .Member<&CreateEntityAction::IsUpdated>("IsUpdated");
}

bool SpawnSymbolFromInventory::TryExecuteInternal(IGameSpinContext& context) const {
  if (context.Target()) return false;
  auto& content = context.Container().GetInstance<IGameMetadataController>();
  const Inventory& inventory = context.Game()->Inventory;
  std::vector<InstanceId> candidates = GetDuplicableSymbols(context);
  // Keeps the symbols that are not on the board and have no OnePerGameComponent. Without a board,
  // only the component matters.
  std::erase_if(candidates, [&](InstanceId id) {
    return (context.Board() && context.Board()->TryGetCellWithInstanceId(id)) ||
           inventory.GetSymbolByInstanceId(id)->References.GetComponents(content).Has<OnePerGameComponent>(true);
  });
  if (candidates.empty()) return false;

  const InstanceId drawn = context.Container().GetInstance<IRandomProvider>().PickOne(candidates);
  // Held by value, so it does not depend on the inventory's entry while the new entity is created.
  // It includes booster and upgrade, not just the type.
  const SymbolMetadataReferences original = inventory.GetSymbolByInstanceId(drawn)->References;
  // No position is requested, whereas CreateEntityAction passes on the one it gets from its
  // target.
  return static_cast<bool>(context.Logic().CreateEntity(context, original, std::nullopt));
}

void SpawnSymbolFromInventory::Describe(Description<SpawnSymbolFromInventory>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.SpawnSymbolFromInventory", "Varnhold.GameLogic")
      .Base<BaseSpinAction>();
}

}  // namespace engine
