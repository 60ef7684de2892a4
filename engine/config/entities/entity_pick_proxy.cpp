/*
 * Checks the settings of a symbol picker in content and binds them to their stored names. The
 * check evaluates the predetermined group once, then uses its size and contents for the rules that
 * follow. The total number of picks is the upper bound for both the predetermined ids and the
 * upgraded options, while positions are compared with the group itself.
 */
#include "engine/config/entities/entity_pick_proxy.h"

#include <algorithm>

#include "engine/model/context/game_context.h"
#include "platform/core/description.h"

namespace engine {

void EntityPickMetadataEditorProxy::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                        platform::Ptr<const platform::Object> source) const {
  assert.IsTrue(TotalPickAmount >= 0, "TotalPickAmount >= 0", nullptr);
  constexpr std::int32_t limit = EntityPickEventMetadata::MaxPickAmount;
  assert.IsTrue(TotalPickAmount <= limit, "TotalPickAmount <= " + std::to_string(limit), nullptr);
  platform::Ref<const EntityGroup> predetermined;
  if (PredeterminedEntityIds) {
    // The context carries the container and three nulls, so the group has to be obtainable from
    // the container alone.
    predetermined = PredeterminedEntityIds->Get(GameContext(container, nullptr, nullptr, nullptr));
  }
  // Without a group the count is 0, so the next rule then holds for a total of 0 or more.
  const std::size_t count = predetermined ? predetermined->GetAllEntityIds().Count() : 0;
  // With the default total of 3, a group of four ids fails. The cast would turn a negative total
  // into a huge number that passes here, so the earlier check for at least 0 is the one that
  // catches it.
  assert.IsTrue(static_cast<std::size_t>(TotalPickAmount) >= count, "PredeterminedEntityIds.Count <= TotalPickAmount",
                nullptr);
  assert.AssertIntegrity(PredeterminedEntityIds, source, true);
  // An empty map means that no positions were given. Otherwise there must be one entry for each
  // id: three ids with two positions fail.
  if (predetermined && !PredeterminedEntitiesPositions.IsEmpty()) {
    assert.IsTrue(count == PredeterminedEntitiesPositions.Count(),
                  "[EntityPickMetadataEditorProxy] PredeterminedEntitiesPositions must be the same size as "
                  "PredeterminedEntityIds or set to null",
                  nullptr);
    // The value of an entry is the entity id and its key is the position, so only the value is
    // looked up in the group.
    const bool areKnown = std::ranges::all_of(PredeterminedEntitiesPositions,
                                              [&](const auto& entry) { return predetermined->Contains(entry.second); });
    assert.IsTrue(areKnown,
                  "[EntityPickMetadataEditorProxy] PredeterminedEntitiesPositions must contain only valid entity ids",
                  nullptr);
  }
  assert.IsTrue(TotalPickAmount >= AmountOfUpgraded, "AmountOfUpgraded <= TotalPickAmount", nullptr);
}

void EntityPickMetadataEditorProxy::Describe(platform::Description<EntityPickMetadataEditorProxy>& type) {
  type.Named("Varnhold.Core.Data.Game.EntityPickMetadataEditorProxy", "Varnhold.Core.Data")
      .Member<&EntityPickMetadataEditorProxy::TotalPickAmount>("TotalPickAmount")
      .Member<&EntityPickMetadataEditorProxy::ForceRarities>("ForceRarities")
      .Member<&EntityPickMetadataEditorProxy::ForcedBoosterIds>("ForcedBoosterIds")
      .Member<&EntityPickMetadataEditorProxy::AmountOfUpgraded>("AmountOfUpgraded")
      .Member<&EntityPickMetadataEditorProxy::IsSkippable>("IsSkippable")
      .Member<&EntityPickMetadataEditorProxy::IsRerollable>("IsRerollable")
      .Member<&EntityPickMetadataEditorProxy::EntityPool>("EntityPool")
      .Member<&EntityPickMetadataEditorProxy::WeightedChances>("WeightedChances")
      .Member<&EntityPickMetadataEditorProxy::PredeterminedEntityIds>("PredeterminedEntityIds")
      .Member<&EntityPickMetadataEditorProxy::PredeterminedEntitiesPositions>("PredeterminedEntitiesPositions");
}

}  // namespace engine
