/*
 * The locker's progress is the number of owned relics whose metadata satisfies an optional rarity
 * filter and an optional hero filter. The player's data supplies only the ids, and the metadata
 * controller supplies the rarity and hero to compare. The setup check guards the one filter state
 * that would keep the count at zero: a filter that is present but has no options.
 */
#include "engine/config/lockers/relic_filter_locker.h"

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// An absent filter lets everything pass, whereas a present filter with an empty list lets nothing
// pass. T is deduced from both arguments, so the value must have exactly the option type, which
// for heroes is itself an optional.
template <class T>
bool Passes(const std::optional<RelicFilterContentLocker::Filter<T>>& filter, const T& value) {
  return !filter || std::ranges::count(filter->AcceptableOptions, value) > 0;
}

}  // namespace

// Each owned id adds at most 1, and the value stored with it is not read. If a player owns 5
// relics, 3 have an accepted rarity and 2 of those an accepted hero, the result is 2.
std::int64_t RelicFilterContentLocker::GetCurrentProgress(const Player& player,
                                                          const IGameMetadataController& metadataController) const {
  std::int64_t count = 0;
  for (const auto& [id, owned] : player.RelicData.Relics) {
    const auto relic = platform::As<const RelicEntityMetadata>(metadataController.GetAnyEntityById(id));
    // The null check comes first because an id whose entity is not a relic gives no relic to read
    // from. Such ids are left out of the count.
    if (relic && Passes(FilterByRarity, relic->Rarity) && Passes(FilterByHero, relic->HeroType)) ++count;
  }
  return count;
}

void RelicFilterContentLocker::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                   Ptr<const platform::Object> source) const {
  NumericContentLocker::AssertSetupValidity(assert, container, source);
  constexpr std::string_view message =
      "AcceptableOptions should not be null or empty, if you dont want to filter by something, remove the entire "
      "filter";
  // The check applies only to filters that are present, as leaving one out is the proper way not
  // to filter.
  if (FilterByHero) assert.IsNotNullOrEmpty(FilterByHero->AcceptableOptions, message, nullptr);
  if (FilterByRarity) assert.IsNotNullOrEmpty(FilterByRarity->AcceptableOptions, message, nullptr);
}

// Both instantiations of Filter are described under the same name, which does not mention T. The
// template keyword before Member is needed because the type of the description depends on T.
template <class T>
void RelicFilterContentLocker::Filter<T>::Describe(platform::Description<Filter>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.RelicFilterContentLocker+Filter`1",
             "Varnhold.Core.Data")
      .template Member<&Filter::AcceptableOptions>("AcceptableOptions");
}

void RelicFilterContentLocker::Describe(platform::Description<RelicFilterContentLocker>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ContentLock.RelicFilterContentLocker",
             "Varnhold.Core.Data")
      .Base<NumericContentLocker>()
      .Member<&RelicFilterContentLocker::FilterByRarity>("FilterByRarity")
      .Member<&RelicFilterContentLocker::FilterByHero>("FilterByHero");
}

}  // namespace engine
