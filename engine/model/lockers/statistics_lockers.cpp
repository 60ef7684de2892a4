/*
 * Reads a locker's progress from the player's statistics, checks that the ids in lockers exist in
 * content and describes each locker type. For a locker with an Id, GetCurrentProgress finds the
 * record of that entity or group and passes it to GetCurrentProgressInternal, which the concrete
 * type overrides to pick one field. A missing record counts as 0, so a wrong Id would look like a
 * player without progress; AssertSetupValidity is what reports it. Most Describe functions are
 * specializations, one for each alias in the header, because each locker needs its own name.
 */
#include "engine/model/lockers/statistics_lockers.h"

#include "engine/contracts/content.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

std::int64_t NumberOfTournamentGamesStartedContentLocker::GetCurrentProgress(const Player& player,
                                                                             const IGameMetadataController&) const {
  // Tournament runs are counted per hero, and a hero may have no record yet. The 0 for such a hero
  // is below any valid Target, as Target has to be at least 1.
  const auto* const record = player.Progress.StatisticsTracker.TournamentHeroSpecificStatistics.Find(HeroType);
  return record ? record->AmountOfTournamentRunsStarted : 0;
}

std::int64_t EntityIdAwareContentLocker::GetCurrentProgress(const Player& player,
                                                            const IGameMetadataController&) const {
  const auto* const record = player.Progress.StatisticsTracker.EntitiesStatistics.Find(Id);
  // The call is virtual: StatisticContentLocker returns the field that its template argument
  // names. For EntityLifetimeGainContentLocker, a record with a LifeTimeGain of 120 gives 120.
  return record ? GetCurrentProgressInternal(*record) : 0;
}

void EntityIdAwareContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                     Ptr<const platform::Object> source) const {
  // The qualified name selects the base check of Target. An unqualified call would reach this
  // override again and never end.
  NumericContentLocker::AssertSetupValidity(assert, container, source);
  // Catches an id that content doesn't know. With a Target of 5 and a mistyped id, no record would
  // be found, the progress would stay at 0 and the locker would stay closed without any message.
  // The text contains the id, since there is no entity to name.
  assert.IsNotNull(container.GetInstance<IGameMetadataController>().GetAnyEntityById(Id),
                   "can't find entity with id: " + Id.ToString(), nullptr);
}

std::int64_t GroupIdAwareContentLocker::GetCurrentProgress(const Player& player, const IGameMetadataController&) const {
  // Groups have their own table, so the same Guid can have a record here and none in
  // EntitiesStatistics.
  const auto* const record = player.Progress.StatisticsTracker.GroupsStatistics.Find(Id);
  return record ? GetCurrentProgressInternal(*record) : 0;
}

void GroupIdAwareContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                    Ptr<const platform::Object> source) const {
  NumericContentLocker::AssertSetupValidity(assert, container, source);
  // Has to ask for a group, not for any entity, because GetCurrentProgress looks for this Id among
  // the groups.
  assert.IsNotNull(container.GetInstance<IGameMetadataController>().GetEntityGroupById(Id),
                   "can't find group with id: " + Id.ToString(), nullptr);
}

// Lists HeroType in addition to Target, since the progress can't be read without knowing the hero.
void NumberOfTournamentGamesStartedContentLocker::Describe(
    platform::Description<NumberOfTournamentGamesStartedContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.NumberOfTournamentGamesStartedContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>()
      .Member<&NumberOfTournamentGamesStartedContentLocker::HeroType>("HeroType");
}

// Has no name, as only the concrete lockers get one. It adds Id to the Target of its base, so the
// lockers below that use it as their base have both members.
void IdAwareContentLocker::Describe(platform::Description<IdAwareContentLocker>& type) {
  type.Base<NumericContentLocker>().Member<&IdAwareContentLocker::Id>("Id");
}

// The alias stands for one instance of PlayerStatisticContentLocker, and template <> gives that
// instance its own Describe. Lockers of this kind list no member besides Target: the statistic is
// part of the type and can't be set in content.
template <>
void EntityRemovedAmountContentLocker::Describe(platform::Description<EntityRemovedAmountContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.EntityRemovedAmountContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

template <>
void MaxSpinGainContentLocker::Describe(platform::Description<MaxSpinGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.MaxSpinGainContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

// The progress comes from the GamesPlayed statistic, although the name speaks of games started.
template <>
void NumberOfGamesStartedContentLocker::Describe(platform::Description<NumberOfGamesStartedContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.NumberOfGamesStartedContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

template <>
void RerollAmountContentLocker::Describe(platform::Description<RerollAmountContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.RerollAmountContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

template <>
void SpinAmountContentLocker::Describe(platform::Description<SpinAmountContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.SpinAmountContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>();
}

// From here on the base is IdAwareContentLocker, which brings Id and, through its own base,
// Target. EntityIdAwareContentLocker lies in between but adds no data members, so the description
// passes over it.
template <>
void EntityLifetimeGainContentLocker::Describe(platform::Description<EntityLifetimeGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.EntityLifetimeGainContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void EntityMaxCounterContentLocker::Describe(platform::Description<EntityMaxCounterContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.EntityMaxCounterContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void EntityMaxGameGainContentLocker::Describe(platform::Description<EntityMaxGameGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.EntityMaxGameGainContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void EntityMaxInstancesContentLocker::Describe(platform::Description<EntityMaxInstancesContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.EntityMaxInstancesContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void EntityMaxSpinGainContentLocker::Describe(platform::Description<EntityMaxSpinGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.EntityMaxSpinGainContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

// Group lockers list the same members as entity lockers. In the descriptions only the name tells
// this one from EntityLifetimeGainContentLocker, so the string has to match the alias.
template <>
void GroupLifetimeGainContentLocker::Describe(platform::Description<GroupLifetimeGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.GroupLifetimeGainContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void GroupMaxCounterContentLocker::Describe(platform::Description<GroupMaxCounterContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.GroupMaxCounterContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void GroupMaxGameGainContentLocker::Describe(platform::Description<GroupMaxGameGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.GroupMaxGameGainContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void GroupMaxInstancesContentLocker::Describe(platform::Description<GroupMaxInstancesContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.GroupMaxInstancesContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

template <>
void GroupMaxSpinGainContentLocker::Describe(platform::Description<GroupMaxSpinGainContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.GroupMaxSpinGainContentLocker",
             "Varnhold.Core.Data")
      .Base<IdAwareContentLocker>();
}

}  // namespace engine
