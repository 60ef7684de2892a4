/*
 * Answers which reward a tournament rank earns and which settings apply to a hero, and checks the
 * whole tournament config before use. The check runs through a short-lived validator that walks
 * the global settings, the heroes and the reward bands in turn and adds each broken rule to one
 * shared list. Only after that walk is the list turned into an assertion error, so one run can
 * report many mistakes. The lookups do no checking themselves and rely on the rules that the
 * validator enforces, such as bands that do not overlap.
 */
#include "engine/config/online/tournament_config.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/rewards.h"
#include "engine/foundations/game_container.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;

namespace {

// Collects all violated rules, each with the path of the wrong value.
class TournamentConfigValidator {
 public:
  // Keeps references to the assert tool and the container, so both must outlive the validator.
  // They are needed later, when the rewards are asked to check themselves.
  TournamentConfigValidator(IAssertTool& assert, IGameContainer& container, Ptr<const Object> source)
      : _assert(assert),
        _container(container),
        _content(container.GetInstance<GameMetadataController>()),
        _source(source) {}

  // Can be called only on a temporary, because it moves the collected failures out and leaves the
  // validator spent.
  std::vector<ValidationFailure> Validate(const TournamentConfig& config) && {
    CheckGlobal(config.TournamentGlobalMetadata);
    CheckHeroes(config.HeroesSpecificMetadata);
    CheckBands(config.RewardsEntries);
    return std::move(_failures);
  }

 private:
  // Records a broken rule and carries on, so later checks must cope with values that have already
  // failed. Path and message are built by the caller even if the rule holds.
  void Require(bool holds, std::string path, std::string message) {
    if (!holds) _failures.push_back({std::move(path), std::move(message)});
  }

  // Each id must be a known symbol that is either generic or belongs to the given hero. With no
  // hero given, only generic symbols pass, since a set hero pool type is not equal to an empty
  // one. An empty list passes.
  bool AreSymbolsFor(std::optional<HeroType> hero, const std::vector<Guid>& ids) const {
    return std::ranges::all_of(ids, [&](const Guid& id) {
      const auto symbol = _content.GetSymbolById(id);
      return symbol && (!symbol->HeroPoolType || symbol->HeroPoolType == hero);
    });
  }

  void CheckGlobal(const TournamentGlobalMetadata& global) {
    const std::string path = "TournamentGlobalMetadata.";
    Require(global.MinimalTournamentTimeLeftToJoin.TotalSeconds() >= 1, path + "MinimalTournamentTimeLeftToJoin",
            "must be at least one second");
    Require(global.MinimalTournamentTimeLeftToRerun.TotalSeconds() >= 1, path + "MinimalTournamentTimeLeftToRerun",
            "must be at least one second");

    const auto& days = global.DailyModifiers;
    Require(!days.empty(), path + "DailyModifiers", "DailyModifiers must contain at least one element");
    platform::OrderedSet<Guid> seen;
    for (std::size_t i = 0; i < days.size(); ++i) {
      // Add returns false for an id that is already in the set, so the first use of an id is
      // accepted and each repeat is reported with its own index.
      Require(seen.Add(days[i].ModifierConfigId), path + "DailyModifiers",
              fmt::format("Duplicate element {} at index {}", days[i].ModifierConfigId.ToString(), i));
    }

    // These exclusions are not tied to a hero, so a symbol from one hero's pool is refused here.
    // Such symbols belong in the list of that hero, which CheckHeroes tests.
    Require(AreSymbolsFor(std::nullopt, global.ExcludedEntityIds), path + "ExcludedEntityIds",
            "All excluded entity ids must be of type symbols/items and have no hero pool type");

    const auto isModifier = [&](const Guid& id) { return _content.GetModifierById(id) != nullptr; };
    for (std::size_t i = 0; i < days.size(); ++i) {
      const std::string day = fmt::format("{}DailyModifiers[{}]", path, i);
      // The count must match exactly: with an amount of 3, a day with 2 modifiers fails and so
      // does one with 4.
      Require(std::ssize(days[i].ModifiersIds) == global.AmountOfModifiersToSelect, day,
              fmt::format("must hold {} modifiers", global.AmountOfModifiersToSelect));
      Require(std::ranges::all_of(days[i].ModifiersIds, isModifier), day, "All guids must be valid modifiers");
    }

    Require(_content.GetWorldById(global.TournamentWorldId) != nullptr, path + "TournamentWorldId",
            "Tournament world id must be a valid world");
  }

  void CheckHeroes(const std::vector<TournamentHeroSpecificMetadata>& heroes) {
    const std::string path = "HeroesSpecificMetadata";
    platform::OrderedSet<HeroType> named;
    for (const auto& hero : heroes) named.Add(hero.HeroType);
    // Two counts tell repeated heroes from absent ones. If there were three hero types and the
    // list named A, A and B, the set would hold 2: less than the 3 entries, so one is repeated,
    // and less than the 3 types, so one is absent.
    Require(named.Count() == heroes.size(), path, "each hero type can only be specified once");
    Require(named.Count() == platform::NamedValues<HeroType>().size(), path, "each hero type must be specified once");
    for (std::size_t i = 0; i < heroes.size(); ++i) {
      // A hero may exclude generic symbols and its own, but not those of another hero.
      Require(AreSymbolsFor(heroes[i].HeroType, heroes[i].ExcludedEntityIds), fmt::format("{}[{}]", path, i),
              "All excluded entity ids must be of type symbols/items and be generic/ belong to HeroType");
    }
  }

  // Works on a sorted copy to find overlaps and leaves the original order alone, so that the paths
  // reported at the end carry the indexes used in the config.
  void CheckBands(const std::vector<TournamentRewardsEntry>& bands) {
    Require(!bands.empty(), "RewardsEntries", "must not be empty");

    std::vector<TournamentRewardsEntry> sorted;
    for (const auto& band : bands) {
      // Inserting at the upper bound keeps the copy sorted at each step, and bands with the same
      // start stay in config order. Starts of 10, 0 and 5 end up as 0, 5 and 10.
      sorted.insert(std::ranges::upper_bound(sorted, band.FromRankIndex, {}, &TournamentRewardsEntry::FromRankIndex),
                    band);
    }
    std::vector<std::string> overlapping;
    for (std::size_t i = 1; i < sorted.size(); ++i) {
      // Both ends of a band are inclusive, so the next one must start after the previous one ends.
      // Bands 0 to 9 and 10 to 20 are fine, but 0 to 10 and 10 to 20 share rank 10. Gaps between
      // bands are not reported.
      if (sorted[i - 1].ToRankIndex < sorted[i].FromRankIndex) continue;
      for (const auto& band : {sorted[i - 1], sorted[i]}) {
        // Both bands of a clashing pair are listed, so a band that clashes with both its
        // neighbours appears twice.
        overlapping.push_back(
            fmt::format("from rank index: {}, to rank index: {}", band.FromRankIndex, band.ToRankIndex));
      }
    }
    Require(overlapping.empty(), "RewardsEntries",
            fmt::format("the following section overlap:\n {}", fmt::join(overlapping, "\n")));

    for (std::size_t i = 0; i < bands.size(); ++i) CheckBand(bands[i], fmt::format("RewardsEntries[{}].", i));
  }

  // A start equal to the end is valid and describes a band for a single rank. The lowest rank
  // index is 0.
  void CheckBand(const TournamentRewardsEntry& band, const std::string& path) {
    Require(band.FromRankIndex >= 0, path + "FromRankIndex", "must be at least 0");
    Require(band.ToRankIndex >= 0, path + "ToRankIndex", "must be at least 0");
    Require(band.FromRankIndex <= band.ToRankIndex, path + "FromRankIndex", "must be at most ToRankIndex");
    Require(band.Reward != nullptr, path + "Reward", "must not be empty");
    // A reward may throw from its own check. The exception becomes one more entry in the list,
    // with the path of this band, so the bands after it are still checked.
    try {
      if (band.Reward) band.Reward->AssertSetupValidity(_assert, _container, _source);
    } catch (const std::exception& exception) {
      _failures.push_back({path + "Reward", std::string("failed to validate reward: ") + exception.what()});
    }
  }

  IAssertTool& _assert;
  IGameContainer& _container;
  const GameMetadataController& _content;
  Ptr<const Object> _source;
  std::vector<ValidationFailure> _failures;
};

}  // namespace

// Returns the reward of the first band that contains the rank, with both ends included. With bands
// 0 to 0 and 1 to 9, rank 5 gets the second reward and rank 10 gets null, so callers must handle a
// rank without a reward.
Ptr<const IPlayerReward> TournamentConfig::GetRewardForRank(std::int32_t rankIndex) const {
  for (const TournamentRewardsEntry& band : RewardsEntries) {
    if (band.FromRankIndex <= rankIndex && rankIndex <= band.ToRankIndex) return band.Reward;
  }
  return nullptr;
}

// The result points into HeroesSpecificMetadata, so it is valid only while this config lives and
// the list is unchanged. It is null for a hero that has no entry.
Ptr<const TournamentHeroSpecificMetadata> TournamentConfig::GetHeroSpecificMetadata(HeroType heroType) const {
  const auto found = std::ranges::find(HeroesSpecificMetadata, heroType, &TournamentHeroSpecificMetadata::HeroType);
  return found == HeroesSpecificMetadata.end() ? nullptr : &*found;
}

void TournamentConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                           Ptr<const Object> source) const {
  assert.AssertIntegrity(ContentLocker, source, false);
  // The locker above is checked directly through the assert tool, whereas the tournament's own
  // rules arrive here as a finished list of failures and are raised together under one title.
  ValidateAndThrowAsAssertionException(TournamentConfigValidator(assert, container, source).Validate(*this), assert,
                                       "TournamentConfig");
}

// The member names are literals too, so renaming a C++ field in this or the following descriptions
// does not change the described name.
void TournamentModifiersConfig::Describe(Description<TournamentModifiersConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tournament.TournamentModifiersConfig", "Varnhold.Core.Data")
      .Member<&TournamentModifiersConfig::ModifierConfigId>("ModifierConfigId")
      .Member<&TournamentModifiersConfig::ModifiersIds>("ModifiersIds");
}

void TournamentGlobalMetadata::Describe(Description<TournamentGlobalMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tournament.TournamentGlobalMetadata", "Varnhold.Core.Data")
      .Member<&TournamentGlobalMetadata::GenericModifiersPool>("GenericModifiersPool")
      .Member<&TournamentGlobalMetadata::AmountOfModifiersToSelect>("AmountOfModifiersToSelect")
      .Member<&TournamentGlobalMetadata::DailyModifiers>("DailyModifiers")
      .Member<&TournamentGlobalMetadata::ExcludedEntityIds>("ExcludedEntityIds")
      .Member<&TournamentGlobalMetadata::MinimalTournamentTimeLeftToJoin>("MinimalTournamentTimeLeftToJoin")
      .Member<&TournamentGlobalMetadata::MinimalTournamentTimeLeftToRerun>("MinimalTournamentTimeLeftToRerun")
      .Member<&TournamentGlobalMetadata::TournamentWorldId>("TournamentWorldId");
}

void TournamentHeroSpecificMetadata::Describe(Description<TournamentHeroSpecificMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tournament.TournamentHeroSpecificMetadata", "Varnhold.Core.Data")
      .Member<&TournamentHeroSpecificMetadata::HeroType>("HeroType")
      .Member<&TournamentHeroSpecificMetadata::ExcludedEntityIds>("ExcludedEntityIds");
}

void TournamentRewardsEntry::Describe(Description<TournamentRewardsEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tournament.TournamentRewardsEntry", "Varnhold.Core.Data")
      .Member<&TournamentRewardsEntry::FromRankIndex>("FromRankIndex")
      .Member<&TournamentRewardsEntry::ToRankIndex>("ToRankIndex")
      .Member<&TournamentRewardsEntry::Reward>("Reward");
}

// The nested settings, heroes and reward entries appear here as single members, and their fields
// are listed in the Describe methods of their own types.
void TournamentConfig::Describe(Description<TournamentConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tournament.TournamentConfig", "Varnhold.Core.Data")
      .Member<&TournamentConfig::TournamentGlobalMetadata>("TournamentGlobalMetadata")
      .Member<&TournamentConfig::HeroesSpecificMetadata>("HeroesSpecificMetadata")
      .Member<&TournamentConfig::ContentLocker>("ContentLocker")
      .Member<&TournamentConfig::RewardsEntries>("RewardsEntries");
}

}  // namespace engine
