/*
 * Counts opened chests by type and describes the statistics types to the platform layer. The chest
 * methods share one private map, while the other statistics are public fields that nothing here
 * changes. Each Describe function gives a type its full name and lists the fields that the type
 * itself declares. A field that is added to a type needs an entry in that type's function as well.
 */
#include "engine/model/player/statistics.h"

#include "platform/core/description.h"

namespace engine {

std::int64_t StatisticsTracker::GetAmountOfChestOpenedByType(const platform::Guid& type) {
  // The subscript inserts a missing type, which is why this method can't be const. The stored
  // count has 32 bits and is widened on return.
  return _chestOpenedAmount[type];
}

std::int64_t StatisticsTracker::GetTotalAmountOfChestOpened() const {
  // The sum has 64 bits although each count has 32. Two types with 3,000,000,000 chests each give
  // 6,000,000,000, which 32 bits couldn't hold. Without any entries the result is 0.
  std::int64_t total = 0;
  for (const auto& [type, amount] : _chestOpenedAmount) total += amount;
  return total;
}

void StatisticsTracker::IncreaseAmountOfChestOpened(const platform::Guid& type, std::uint32_t amountOpened) {
  // A type needs no setup: its first opening creates the entry with 0 and then adds, so opening 3
  // chests of a new type gives 3. An amount of 0 also creates the entry.
  _chestOpenedAmount[type] += amountOpened;
}

void GroupStatisticsTracker::Describe(platform::Description<GroupStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.GroupStatisticsTracker", "Varnhold.Core.Data")
      .Member<&GroupStatisticsTracker::MaxInstancesAmount>("MaxInstancesAmount")
      .Member<&GroupStatisticsTracker::MaxCounter>("MaxCounter")
      .Member<&GroupStatisticsTracker::MaxSpinGain>("MaxSpinGain")
      .Member<&GroupStatisticsTracker::MaxGameGain>("MaxGameGain")
      .Member<&GroupStatisticsTracker::LifeTimeGain>("LifeTimeGain");
}

// Base brings in the five fields of the group tracker. They aren't repeated here, and without that
// call an entity's description would contain only the two picker counts.
void EntityStatisticsTracker::Describe(platform::Description<EntityStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.EntityStatisticsTracker", "Varnhold.Core.Data")
      .Base<GroupStatisticsTracker>()
      .Member<&EntityStatisticsTracker::SelectedInPickerAmount>("SelectedInPickerAmount")
      .Member<&EntityStatisticsTracker::AppearedInPickerAmount>("AppearedInPickerAmount");
}

void WorldStatisticsTracker::Describe(platform::Description<WorldStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.WorldStatisticsTracker", "Varnhold.Core.Data")
      .Member<&WorldStatisticsTracker::BestStageNumber>("BestStageNumber")
      .Member<&WorldStatisticsTracker::MaxBalance>("MaxBalance");
}

// The text "WorldStatisticsTracker" is here the name of a field. The type of the same name has its
// own, longer name in its own description.
void HeroStatisticsTracker::Describe(platform::Description<HeroStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.HeroStatisticsTracker", "Varnhold.Core.Data")
      .Member<&HeroStatisticsTracker::WorldStatisticsTracker>("WorldStatisticsTracker");
}

void TournamentHeroSpecificStatisticsTracker::Describe(
    platform::Description<TournamentHeroSpecificStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.TournamentHeroSpecificStatisticsTracker", "Varnhold.Core.Data")
      .Member<&TournamentHeroSpecificStatisticsTracker::AmountOfTournamentRunsStarted>("AmountOfTournamentRunsStarted");
}

void QuestStatisticTracker::Describe(platform::Description<QuestStatisticTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.QuestStatisticTracker", "Varnhold.Core.Data")
      .Member<&QuestStatisticTracker::AmountOfQuestsCompleted>("AmountOfQuestsCompleted");
}

void DailyQuestStatisticsTracker::Describe(platform::Description<DailyQuestStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.DailyQuestStatisticsTracker", "Varnhold.Core.Data")
      .Member<&DailyQuestStatisticsTracker::TimesCompleted>("TimesCompleted");
}

// The count and the time of the last appearance are separate entries, so code that records an
// appearance has to update both.
void PremiumShopSpecialOfferStatisticsTracker::Describe(
    platform::Description<PremiumShopSpecialOfferStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PremiumShopSpecialOfferStatisticsTracker", "Varnhold.Core.Data")
      .Member<&PremiumShopSpecialOfferStatisticsTracker::AmountOfTimesAppeared>("AmountOfTimesAppeared")
      .Member<&PremiumShopSpecialOfferStatisticsTracker::LastAppearanceUtc>("LastAppearanceUtc");
}

// Describe is a member, so it can reach the private chest map, whose text name keeps the leading
// underscore. The maps are listed here only as fields; what their values contain is set by the
// descriptions of the value types.
void StatisticsTracker::Describe(platform::Description<StatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.StatisticsTracker", "Varnhold.Core.Data")
      .Member<&StatisticsTracker::RerolledAmount>("RerolledAmount")
      .Member<&StatisticsTracker::EntityRemovedAmount>("EntityRemovedAmount")
      .Member<&StatisticsTracker::AmountOfInGameShopsOpened>("AmountOfInGameShopsOpened")
      .Member<&StatisticsTracker::SpecialOfferStatistics>("SpecialOfferStatistics")
      .Member<&StatisticsTracker::MaxSpinGain>("MaxSpinGain")
      .Member<&StatisticsTracker::SpinAmount>("SpinAmount")
      .Member<&StatisticsTracker::GamesPlayed>("GamesPlayed")
      .Member<&StatisticsTracker::HeroStatistics>("HeroStatistics")
      .Member<&StatisticsTracker::TournamentHeroSpecificStatistics>("TournamentHeroSpecificStatistics")
      .Member<&StatisticsTracker::QuestStatistics>("QuestStatistics")
      .Member<&StatisticsTracker::EntitiesStatistics>("EntitiesStatistics")
      .Member<&StatisticsTracker::GroupsStatistics>("GroupsStatistics")
      .Member<&StatisticsTracker::_chestOpenedAmount>("_chestOpenedAmount");
}

}  // namespace engine
