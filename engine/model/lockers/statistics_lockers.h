// Lockers that depend on one of the player's statistics.
#pragma once

#include "engine/model/lockers/content_locker.h"
#include "engine/model/player/player.h"

namespace engine {

// A locker on one number of the whole player. Statistic is a pointer to a member of
// StatisticsTracker and is part of the type, so two aliases with the same pointer would be the
// same class and could have only one Describe.
template <auto Statistic>
class PlayerStatisticContentLocker final : public NumericContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override {
    // Reads the field directly. There is no lookup, so no case for a missing record is needed.
    return player.Progress.StatisticsTracker.*Statistic;
  }
  // Has no general definition: each alias gets a specialization in the .cpp file. An alias without
  // one compiles, but fails to link once its description is used.
  static void Describe(platform::Description<PlayerStatisticContentLocker>& type);
};

using EntityRemovedAmountContentLocker = PlayerStatisticContentLocker<&StatisticsTracker::EntityRemovedAmount>;
using MaxSpinGainContentLocker = PlayerStatisticContentLocker<&StatisticsTracker::MaxSpinGain>;
using NumberOfGamesStartedContentLocker = PlayerStatisticContentLocker<&StatisticsTracker::GamesPlayed>;
using RerollAmountContentLocker = PlayerStatisticContentLocker<&StatisticsTracker::RerolledAmount>;
using SpinAmountContentLocker = PlayerStatisticContentLocker<&StatisticsTracker::SpinAmount>;

class NumberOfTournamentGamesStartedContentLocker final : public NumericContentLocker {
 public:
  // The engine:: prefix is needed because the member has the same name as its type.
  engine::HeroType HeroType{};

  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  static void Describe(platform::Description<NumberOfTournamentGamesStartedContentLocker>& type);
};

// Depends on a statistic of one entity or one group. It is 0 if the player has never met it.
class IdAwareContentLocker : public NumericContentLocker {
 public:
  // Names an entity or a group, depending on the derived class that looks it up.
  platform::Guid Id;

  static void Describe(platform::Description<IdAwareContentLocker>& type);

 protected:
  // The callers handle a missing record first, so this gets a reference. Records of entities are
  // read through the same type as those of groups, so the same fields serve both.
  virtual std::int64_t GetCurrentProgressInternal(const GroupStatisticsTracker& record) const = 0;
};

// Decides in which table Id is looked up, and leaves the choice of the field to the derived class.
class EntityIdAwareContentLocker : public IdAwareContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
};

class GroupIdAwareContentLocker : public IdAwareContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
};

// Joins two choices: Subject fixes where the record comes from, Statistic which field of it
// counts. For example, GroupMaxCounterContentLocker finds Id in GroupsStatistics and returns
// MaxCounter.
template <class Subject, auto Statistic>
class StatisticContentLocker final : public Subject {
 public:
  static void Describe(platform::Description<StatisticContentLocker>& type);

 private:
  // Can be private, because Subject calls it through the protected declaration in
  // IdAwareContentLocker.
  std::int64_t GetCurrentProgressInternal(const GroupStatisticsTracker& record) const override {
    return record.*Statistic;
  }
};

// A new statistic needs an alias here, a Describe specialization in the .cpp file and an entry in
// RegisterModelTypes.
template <auto Statistic>
using EntityStatisticLocker = StatisticContentLocker<EntityIdAwareContentLocker, Statistic>;
using EntityLifetimeGainContentLocker = EntityStatisticLocker<&GroupStatisticsTracker::LifeTimeGain>;
using EntityMaxCounterContentLocker = EntityStatisticLocker<&GroupStatisticsTracker::MaxCounter>;
using EntityMaxGameGainContentLocker = EntityStatisticLocker<&GroupStatisticsTracker::MaxGameGain>;
using EntityMaxInstancesContentLocker = EntityStatisticLocker<&GroupStatisticsTracker::MaxInstancesAmount>;
using EntityMaxSpinGainContentLocker = EntityStatisticLocker<&GroupStatisticsTracker::MaxSpinGain>;

template <auto Statistic>
using GroupStatisticLocker = StatisticContentLocker<GroupIdAwareContentLocker, Statistic>;
using GroupLifetimeGainContentLocker = GroupStatisticLocker<&GroupStatisticsTracker::LifeTimeGain>;
using GroupMaxCounterContentLocker = GroupStatisticLocker<&GroupStatisticsTracker::MaxCounter>;
using GroupMaxGameGainContentLocker = GroupStatisticLocker<&GroupStatisticsTracker::MaxGameGain>;
using GroupMaxInstancesContentLocker = GroupStatisticLocker<&GroupStatisticsTracker::MaxInstancesAmount>;
using GroupMaxSpinGainContentLocker = GroupStatisticLocker<&GroupStatisticsTracker::MaxSpinGain>;

}  // namespace engine
