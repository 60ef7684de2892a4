// Modules contain data that other parts of the game store in a run. There is at most one of each kind, and they are
// saved with the run.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/model/enumerations/run_types.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {

class IDebug;

class IGameModule : public platform::Object {};

class GameModuleProvider {
 public:
  // If there is a module of the same kind already, that one is kept, and an error is logged.
  void Add(platform::Ref<IGameModule> module, IDebug& debug);
  void Add(std::span<const platform::Ref<IGameModule>> modules, IDebug& debug);

  template <class T>
  platform::Ptr<T> TryGet() const {
    for (const auto& [name, module] : _dictionary) {
      if (const platform::Ptr<T> found = platform::As<T>(module)) return found;
    }
    return nullptr;
  }

  static void Describe(platform::Description<GameModuleProvider>& type);

 private:
  // By the names under which their types are saved.
  platform::OrderedMap<std::string, platform::Ref<IGameModule>> _dictionary;
};

// Discounts in the run's shop, as shares of the price. The discounts of all sources add up.
class InGameShopPriceDiscountModule final : public IGameModule {
 public:
  void AddDiscount(SourceType sourceType, float priceDiscount);
  void RemoveDiscount(SourceType sourceType, float priceDiscount);

  const platform::OrderedMap<SourceType, float>& GetPriceDiscounts() const { return _priceDiscounts; }
  float GetTotalDiscount() const;
  // Cut to a whole number, and at least 0.
  std::int32_t GetDiscountedPrice(std::int32_t price) const;

  static void Describe(platform::Description<InGameShopPriceDiscountModule>& type);

 private:
  platform::OrderedMap<SourceType, float> _priceDiscounts;
};

// Factors for the season-pass currency that the run earns. They are multiplied with each other. A factor of 0 cannot be
// divided out again, so removing it also removes all other factors of its source.
class SeasonPassCurrencyBonusGameModule final : public IGameModule {
 public:
  void AddBonus(SourceType sourceType, float bonus);
  void RemoveBonus(SourceType sourceType, float bonus);

  const platform::OrderedMap<SourceType, float>& GetBonuses() const { return _currencyBonuses; }
  float GetCurrencyMultiplier() const;

  static void Describe(platform::Description<SeasonPassCurrencyBonusGameModule>& type);

 private:
  platform::OrderedMap<SourceType, float> _currencyBonuses;
};

// The same for the experience that the run earns.
class XpBonusGameModule final : public IGameModule {
 public:
  void AddXpBonus(SourceType sourceType, float xpBonus);
  void RemoveXpBonus(SourceType sourceType, float xpBonus);

  const platform::OrderedMap<SourceType, float>& GetXpBonuses() const { return _xpBonuses; }
  float GetTotalXpMultiplier() const;

  static void Describe(platform::Description<XpBonusGameModule>& type);

 private:
  platform::OrderedMap<SourceType, float> _xpBonuses;
};

// Marks a run as part of a tournament.
class TournamentGameModule final : public IGameModule {
 public:
  std::int32_t Seed = 0;            // the seed of the player's bracket, from the server
  platform::DateTime StartTimeUtc;  // identifies the tournament
  platform::DateTime EndTimeUtc;
  std::int64_t TournamentCurrentScore = 0;

  // Only raises the score.
  void IncreaseScore(std::int64_t score);

  static void Describe(platform::Description<TournamentGameModule>& type);
};

}  // namespace engine
