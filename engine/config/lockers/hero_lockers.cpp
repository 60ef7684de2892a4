/*
 * These lockers turn a player's hero progress into one number that can be held against the
 * inherited Target. Two of them gather the last unlocked stage of each hero through a shared
 * helper and reduce the list to its lowest or highest value. The third looks at one hero and
 * reports its world number, while IsReachedBy gives the finer answer that also weighs stage and
 * spin. The setup checks run on config data rather than on a player, and they call the base check
 * before their own rules.
 */
#include "engine/config/lockers/hero_lockers.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/game_container.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// The array follows the order of NamedValues, so an index is a position in that list and not the
// numeric value of a HeroType. A hero without an unlocked stage counts as 0. The stage is read by
// itself, without the hero's world number.
auto LastStagesOfHeroes(const Player& player) {
  constexpr auto& heroes = platform::NamedValues<HeroType>();
  std::array<std::int32_t, heroes.size()> stages{};
  for (std::size_t i = 0; i < heroes.size(); ++i) {
    stages[i] = player.Progress.HeroCatalog.GetHeroDataByType(heroes[i].Value).LastUnlockedStage.value_or(0);
  }
  return stages;
}

}  // namespace

// The hero who is furthest behind decides. With last stages of 7, 3 and none the helper yields 7,
// 3 and 0, and the progress is 0 until the third hero unlocks a stage.
std::int64_t AllHeroAboveStageNumberCompletedContentLocker::GetCurrentProgress(const Player& player,
                                                                               const IGameMetadataController&) const {
  return std::ranges::min(LastStagesOfHeroes(player));
}

void AllHeroAboveStageNumberCompletedContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                        Ptr<const platform::Object> source) const {
  NumericContentLocker::AssertSetupValidity(assert, container, source);
  const auto entity = platform::As<const IInGameEntityMetadata>(source);
  assert.IsFalse(
      entity && entity->HeroPoolType,
      "[ContentLocker] AnyHeroAboveStageNumberCompletedContentLocker should be placed only on generic entities",
      nullptr);

  const auto& content = container.GetInstance<GameMetadataController>();
  // A world with fewer stages than Target could not bring its hero up to the target number: with a
  // Target of 30, a world that needs 20 stages fails. Metadata for each named hero and each of its
  // world ids must exist, since both lookups are dereferenced directly.
  for (const auto& [heroType, name] : platform::NamedValues<HeroType>()) {
    for (const platform::Guid& worldId : content.GetHeroByType(heroType)->WorldIds) {
      assert.IsTrue(content.GetWorldById(worldId)->TargetStagesToComplete >= Target,
                    "all worlds must have target stages to complete greater than or equal to the target stage number",
                    nullptr);
    }
  }
}

// One hero who is far enough is sufficient here, so last stages of 7, 3 and 0 give a progress of
// 7.
std::int64_t AnyHeroAboveStageNumberCompletedContentLocker::GetCurrentProgress(const Player& player,
                                                                               const IGameMetadataController&) const {
  return std::ranges::max(LastStagesOfHeroes(player));
}

// Compares world, stage and spin in that order, and a later value matters only if the earlier ones
// are equal. With Target 2, stage 10 and spin 5, a hero in world 3 passes at any stage, and so
// does one in world 2 at stage 11. World 2 at stage 10 passes from spin 5 on, and stage 9 fails
// whatever the spin.
bool WorldNumberCompletedContentLocker::IsReachedBy(const Player& player) const {
  const PlayerHeroData& hero = player.Progress.HeroCatalog.GetHeroDataByType(HeroType);
  if (hero.LastUnlockedWorldNumber() != Target) return hero.LastUnlockedWorldNumber() > Target;
  if (!StagesCompletedTargetNumber) return true;
  // Without a spin target, being at the target stage is enough, hence >= here and a strict >
  // below, where equal stages still have to be settled by the spin.
  if (!SpinCompletedTargetNumber) return hero.LastUnlockedStage.value_or(0) >= *StagesCompletedTargetNumber;
  if (hero.LastUnlockedStage && hero.LastUnlockedStage != StagesCompletedTargetNumber) {
    // Both optionals hold a value at this point, so this compares the stage numbers themselves.
    return hero.LastUnlockedStage > StagesCompletedTargetNumber;
  }
  return hero.LastAchievedSpinNumber >= *SpinCompletedTargetNumber;
}

// Reports the world number alone. A hero can therefore show a progress equal to Target while
// IsReachedBy still returns false because of the stage or the spin.
std::int64_t WorldNumberCompletedContentLocker::GetCurrentProgress(const Player& player,
                                                                   const IGameMetadataController&) const {
  return player.Progress.HeroCatalog.GetHeroDataByType(HeroType).LastUnlockedWorldNumber();
}

void WorldNumberCompletedContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                            Ptr<const platform::Object> source) const {
  NumericContentLocker::AssertSetupValidity(assert, container, source);
  if (const auto entity = platform::As<const IInGameEntityMetadata>(source)) {
    // An entity that belongs to one hero may only be locked behind that same hero's progress. An
    // entity without a hero pool type accepts any hero.
    assert.IsTrue(!entity->HeroPoolType || entity->HeroPoolType == HeroType,
                  "[ContentLocker] HeroType is not equal entities hero pool type", nullptr);
    const auto& content = container.GetInstance<GameMetadataController>();
    const auto& worldId = content.GetHeroByType(HeroType)->GetBoundedWorldIdByIndex(static_cast<std::int32_t>(Target));
    assert.IsTrue(Target <= content.GetWorldById(worldId)->TargetStagesToComplete,
                  "Target <= TargetStagesToComplete for that player", nullptr);
  }
  // IsReachedBy returns before it looks at the spin if no stage is set, so a spin target without a
  // stage would have no effect. A spin target of 0 is allowed.
  if (SpinCompletedTargetNumber) {
    assert.IsNotNull(StagesCompletedTargetNumber, "StageNumber must be set if SpinCompletedTargetNumber is set",
                     nullptr);
    assert.IsTrue(*SpinCompletedTargetNumber >= 0,
                  "[WorldNumberCompletedContentLocker] SpinNumberCompleted must be null or SpinNumberCompleted >= 0",
                  nullptr);
  }
}

// The described name is a literal of its own and does not follow from the C++ class or namespace,
// so renaming the class leaves it unchanged.
void AllHeroAboveStageNumberCompletedContentLocker::Describe(
    platform::Description<AllHeroAboveStageNumberCompletedContentLocker>& type) {
  type.Named(
          "Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.AllHeroAboveStageNumberCompletedContentLocker",
          "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

void AnyHeroAboveStageNumberCompletedContentLocker::Describe(
    platform::Description<AnyHeroAboveStageNumberCompletedContentLocker>& type) {
  type.Named(
          "Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.AnyHeroAboveStageNumberCompletedContentLocker",
          "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

// Only the three added fields are listed here. The inherited part, including Target, comes in
// through Base.
void WorldNumberCompletedContentLocker::Describe(platform::Description<WorldNumberCompletedContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.WorldNumberCompletedContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>()
      .Member<&WorldNumberCompletedContentLocker::HeroType>("HeroType")
      .Member<&WorldNumberCompletedContentLocker::StagesCompletedTargetNumber>("StagesCompletedTargetNumber")
      .Member<&WorldNumberCompletedContentLocker::SpinCompletedTargetNumber>("SpinCompletedTargetNumber");
}

}  // namespace engine
