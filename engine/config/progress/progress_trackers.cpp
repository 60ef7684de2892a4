/*
 * Contains the few trackers that have logic or data of their own: a reachability check for quest
 * completion, the symbol filter, and the member descriptions. The descriptions register members
 * without a type name, since trackers are mixed into concrete types such as DailyQuest.
 */
#include "engine/config/progress/progress_trackers.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/quests_config.h"
#include "engine/foundations/game_container.h"
#include "engine/model/entity/entity.h"
#include "platform/core/description.h"

namespace engine {

void IQuestCompletionCountProgressTrackerMetadata::AssertCanBeReached(IAssertTool& assert,
                                                                      IGameContainer& container) const {
  const QuestsConfig& quests = *container.GetInstance<GameMetadataController>().GameConfig().QuestsConfig;
  assert.IsTrue(NumberOfQuestsToComplete > 0, "NumberOfQuestsToComplete >= 1", nullptr);
  // The limit is the sum over all difficulties. With 2 quests of one and 1 of another, a target of
  // 3 passes and 4 fails.
  assert.IsTrue(NumberOfQuestsToComplete <= quests.AssignedQuestsAmount(),
                "NumberOfQuestsToComplete needs to be smaller or equal amount of quests in GameConfig for "
                "QuestTimeIntervalTypeToComplete",
                nullptr);
}

bool ISymbolRelatedProgressTrackerMetadata::IsSymbolValid(const IGameContext& context,
                                                          const BaseEntity& toCheck) const {
  // The missing group is tested first, so it is never dereferenced. Matching goes by type id, so
  // every entity of a listed type counts, and an empty group matches nothing.
  return !TargetEntities || TargetEntities->Get(context)->Contains(toCheck.TypeId());
}

void IOpenChestsProgressTrackerMetadata::Describe(platform::Description<IOpenChestsProgressTrackerMetadata>& type) {
  type.Member<&IOpenChestsProgressTrackerMetadata::ChestIdToProgressAmount>("ChestIdToProgressAmount");
}

void IPickEntitiesByRarityProgressTrackerMetadata::Describe(
    platform::Description<IPickEntitiesByRarityProgressTrackerMetadata>& type) {
  type.Member<&IPickEntitiesByRarityProgressTrackerMetadata::RarityType>("RarityType")
      .Member<&IPickEntitiesByRarityProgressTrackerMetadata::RelevantEntityTypes>("RelevantEntityTypes")
      .Member<&IPickEntitiesByRarityProgressTrackerMetadata::IncreaseTargetForHigherRarities>(
          "IncreaseTargetForHigherRarities");
}

void IQuestCompletionCountProgressTrackerMetadata::Describe(
    platform::Description<IQuestCompletionCountProgressTrackerMetadata>& type) {
  type.Member<&IQuestCompletionCountProgressTrackerMetadata::NumberOfQuestsToComplete>("NumberOfQuestsToComplete");
}

void ISymbolRelatedProgressTrackerMetadata::Describe(
    platform::Description<ISymbolRelatedProgressTrackerMetadata>& type) {
  type.Member<&ISymbolRelatedProgressTrackerMetadata::TargetEntities>("TargetEntities");
}

void IGainInGameCurrencyProgressTrackerMetadata::Describe(
    platform::Description<IGainInGameCurrencyProgressTrackerMetadata>& type) {
  // This type has its own Describe, so DescribedTracker doesn't fall back to the symbol base.
  // Without the Base call, TargetEntities would be missing from the description.
  type.Base<ISymbolRelatedProgressTrackerMetadata>().Member<&IGainInGameCurrencyProgressTrackerMetadata::GainType>(
      "GainType");
}

}  // namespace engine
