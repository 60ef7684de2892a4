/*
 * Turns a builder's settings into the metadata of a picker for one run. CompleteForRun copies the
 * settings and adds the luck and any missing rarity chances; symbol pickers also get their pools
 * and an upgrade chance. FromProxy translates a picker described by content into such a builder.
 * Everything that depends on the run is read when Build() is called, so a picker built early
 * reflects the run as it was then.
 */
#include "engine/logic/pickers/pick_builders.h"

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/foundations/game_container.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Ref;

namespace {

const GameConfigMetadata& ConfigOf(const IGameContext& context) {
  return context.Container().GetInstance<GameMetadataController>().GameConfig();
}

// Sets what pickers of both kinds take from the run.
template <class Metadata>
Ref<Metadata> CompleteForRun(const Metadata& settings, const IGameContext& context) {
  // A copy, so that Build() leaves the builder unchanged and can be called again, for instance for
  // another run.
  const auto picker = Make<Metadata>(settings);
  picker->LuckModifierSnapshot = context.Game()->PickerLuckData;
  if (picker->RarityChanceGenerator.empty()) {
    picker->RarityChanceGenerator = ConfigOf(context).EntityPick->BaseRarityChances();
  }
  return picker;
}

// Depends on the stage and the luck at the time of the call. An explicit chance of 0 is kept,
// since only an unset one falls back to this.
float GetDefaultSymbolUpgradeChance(const IGameContext& context) {
  const Game& game = *context.Game();
  return ConfigOf(context).UpgradedSymbolInPickerConfig->GetUpgradeChance(game.StageData.StageMetaDataIndex,
                                                                          game.PickerLuckData.LuckBonus());
}

std::vector<Guid> MembersOf(const IEntityGroupProvider& provider, const IGameContext& context) {
  // The local reference keeps the group alive while its ids are copied.
  const Ref<const EntityGroup> group = provider.Get(context);
  std::vector<Guid> ids;
  for (const Guid& id : group->GetAllEntityIds()) ids.push_back(id);
  return ids;
}

// Explicit positions win: the group of ids counts only if there are none.
std::vector<Guid> PredeterminedIdsOf(const EntityPickMetadataEditorProxy& proxy, const IGameContext& context) {
  const auto& positions = proxy.PredeterminedEntitiesPositions;
  if (positions.IsEmpty() && proxy.PredeterminedEntityIds) return MembersOf(*proxy.PredeterminedEntityIds, context);
  std::vector<Guid> ids;
  // Positions are looked up as 0, 1, 2 and so on. With entries for 0 and 2 the count is 2, so the
  // lookup of 1 throws instead of shifting the last entity forward.
  for (std::int32_t i = 0; std::cmp_less(i, positions.Count()); ++i) ids.push_back(positions.At(i));
  return ids;
}

}  // namespace

Ref<SymbolPickEventMetadata> SymbolPickEventMetadataBuilder::Build(const IGameContext& context) const {
  const auto& pools = context.Container().GetInstance<EntityPoolController>();
  // Filtering goes through all content, so it is skipped if both pools were set and this one would
  // go unused.
  const auto wholePool = _entityPool && _fallbackEntityPool ? std::vector<platform::Guid>()
                                                            : pools.GetFilteredEntityPool(context, EntityType::Symbol);

  const auto picker = CompleteForRun(_picker, context);
  // A given pool is filtered and may end up empty; it is not replaced by the whole pool then.
  picker->EntityPool = _entityPool ? pools.GetFilteredEntityPool(context, EntityType::Symbol, *_entityPool) : wholePool;
  picker->FallbackEntityPool = _fallbackEntityPool ? *_fallbackEntityPool : wholePool;
  picker->UpgradeSpawnChance = _upgradeChance ? *_upgradeChance : GetDefaultSymbolUpgradeChance(context);
  return picker;
}

// Relic pickers get no pool here, only the luck and the rarity chances.
Ref<RelicPickEventMetadata> RelicPickEventMetadataBuilder::Build(const IGameContext& context) const {
  return CompleteForRun(_picker, context);
}

void SymbolPickerQueue::Enqueue(const IGameContext& context, const SymbolPickEventMetadataBuilder& picker) const {
  // Builds at once, so the pools and the luck are those of the moment of queueing, not of the spin
  // after which the picker appears.
  context.Game()->SymbolPickData.QueuedPickers.push_back(picker.Build(context));
}

SymbolPickEventMetadataBuilder EntityPickEventMetadataBuilderFactory::FromProxy(
    const EntityPickMetadataEditorProxy& proxy, const IGameContext& context) {
  SymbolPickEventMetadataBuilder builder(proxy.TotalPickAmount);
  // Called only if content names a pool. Passing an empty list instead would mean a pool without
  // symbols rather than all of them.
  if (proxy.EntityPool) builder.WithEntityPool(MembersOf(*proxy.EntityPool, context));
  builder.WithRarityGenerator(proxy.WeightedChances)
      .WithPredeterminedEntityIds(PredeterminedIdsOf(proxy, context))
      .WithForceRarities(proxy.ForceRarities)
      .WithIsSkippable(proxy.IsSkippable)
      .WithIsRerollable(proxy.IsRerollable)
      .WithForceBoosterIds(proxy.ForcedBoosterIds)
      .WithForceUpgraded(proxy.AmountOfUpgraded);
  return builder;
}

}  // namespace engine
