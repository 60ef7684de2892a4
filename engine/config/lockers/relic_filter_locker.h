#pragma once

#include <optional>

#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/lockers/content_locker.h"

namespace engine {

// Counts the player's relics that pass both filters. If a filter is absent, all relics pass it.
class RelicFilterContentLocker final : public NumericContentLocker {
 public:
  template <class T>
  struct Filter {
    std::vector<T> AcceptableOptions;

    static void Describe(platform::Description<Filter>& type);
  };

  std::optional<Filter<RarityType>> FilterByRarity;
  // An absent hero among the options stands for relics without a hero.
  std::optional<Filter<std::optional<HeroType>>> FilterByHero;

  std::int64_t GetCurrentProgress(const Player& player,
                                  const IGameMetadataController& metadataController) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicFilterContentLocker>& type);
};

}  // namespace engine
