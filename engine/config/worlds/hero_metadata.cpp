/*
 * Maps a hero's progress to worlds, and checks the ids that a hero refers to. The order of
 * WorldIds carries meaning: lookups go by position, and the last entry also stands in for worlds
 * that are no longer listed. Validation resolves the ids through the GameMetadataController of the
 * container.
 */
#include "engine/config/worlds/hero_metadata.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

bool HeroMetadata::IsUnlocked(const Player& player) const { return IsUnlocked(player.Progress.XpData.Level); }

const platform::Guid& HeroMetadata::GetBoundedWorldIdByIndex(std::int32_t index) const {
  // Must come before the clamp: an empty list would make the upper bound -1, below the lower bound
  // 0, for which std::clamp is undefined.
  if (WorldIds.empty()) throw platform::ArgumentException("The hero has no worlds", "index");
  const auto last = static_cast<std::int32_t>(WorldIds.size()) - 1;
  // With three worlds, index 7 gives the one at 2, and index -1 the one at 0.
  return WorldIds[static_cast<std::size_t>(std::clamp(index, 0, last))];
}

// Unlike the bounded lookup, this one reports an index outside the list, and an empty list, as
// nullopt.
std::optional<platform::Guid> HeroMetadata::TryGetWorldIdByIndex(std::int32_t index) const {
  if (index < 0 || index >= std::ssize(WorldIds)) return std::nullopt;
  return WorldIds[static_cast<std::size_t>(index)];
}

const platform::Guid& HeroMetadata::GetWorldIdForRunsIn(const WorldMetadata& world) const {
  // Only the tutorial and the tournament have no milestones. They never belong to a hero.
  const bool isFormerWorld =
      !world.StageCompletedNumberToMilestoneReward.IsEmpty() && std::ranges::count(WorldIds, world.Id) == 0;
  // For a hero with worlds A and B, a run in A counts for A, and a run in an unlisted C with
  // milestones counts for B. WorldIds must not be empty here. The result refers to an id inside
  // the hero or inside the world, so it lives no longer than its owner.
  return isFormerWorld ? WorldIds.back() : world.Id;
}

void HeroMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                       platform::Ptr<const platform::Object> source) const {
  const auto& content = container.GetInstance<GameMetadataController>();
  for (const platform::Guid& id : StartingEntities) {
    assert.ValidateEntityId(id, "can't find entity id: " + id.ToString(), source);
  }
  assert.IsNotNullOrEmpty(WorldIds, "worldIds can't be empty", nullptr);
  for (const platform::Guid& id : WorldIds) {
    const auto world = content.GetWorldById(id);
    assert.IsNotNull(world, "$ can't find world with id" + id.ToString(), nullptr);
    for (const platform::Guid& entityId : world->StartingEntityIds) {
      const auto symbol = content.GetSymbolById(entityId);
      // Passes if the id isn't a symbol's, if the symbol has no hero pool, or if its pool is this
      // hero's. Only a symbol from another hero's pool fails.
      assert.IsTrue(!symbol || !symbol->HeroPoolType || symbol->HeroPoolType == HeroType,
                    fmt::format("[world {}, starting entities]: entity {} is not a generic entity and does not belongs "
                                "to {}'s pool",
                                id.ToString(), symbol ? symbol->Name : "", platform::NameOf(HeroType)),
                    nullptr);
    }
  }
  // The message is built even when the check holds, so it must cope with an absent chest id.
  assert.IsTrue(!UnlockChestId || content.GetRelicChestById(*UnlockChestId),
                "can't find chest with id " + (UnlockChestId ? UnlockChestId->ToString() : ""), nullptr);
}

// The name worldIds starts with a lower-case letter, unlike the others, and has to stay that way
// to match content.
void HeroMetadata::Describe(platform::Description<HeroMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.HeroMetadata", "Varnhold.Core.Data")
      .Member<&HeroMetadata::Id>("Id")
      .Member<&HeroMetadata::HeroType>("HeroType")
      .Member<&HeroMetadata::PlayerLevelToUnlock>("PlayerLevelToUnlock")
      .Member<&HeroMetadata::UnlockChestId>("UnlockChestId")
      .Member<&HeroMetadata::WorldIds>("worldIds")
      .Member<&HeroMetadata::StartingEntities>("StartingEntities");
}

}  // namespace engine
