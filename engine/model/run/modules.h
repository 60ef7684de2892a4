// Modules are what other parts of the game keep in a run: at most one of each kind, saved with the run.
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
  // Keeps the module of the same kind that is there already, and logs that.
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
  platform::OrderedMap<std::string, platform::Ref<IGameModule>> _dictionary;  // by the saved names of their types
};

// Fractions off the prices of the mid-run shop. Everything that sources take off adds up.
class InGameShopPriceDiscountModule final : public IGameModule {
 public:
  void AddDiscount(SourceType sourceType, float priceDiscount);
  void RemoveDiscount(SourceType sourceType, float priceDiscount);

  const platform::OrderedMap<SourceType, float>& GetPriceDiscounts() const { return _priceDiscounts; }
  float GetTotalDiscount() const;
  // Cut to a whole number, and never below 0.
  std::int32_t GetDiscountedPrice(std::int32_t price) const;

  static void Describe(platform::Description<InGameShopPriceDiscountModule>& type);

 private:
  platform::OrderedMap<SourceType, float> _priceDiscounts;
};

// Factors on the season-pass currency that the run earns. All of them multiply. Removing a factor of 0, which cannot be
// divided out again, forgets everything that its source added.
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

// Makes a run one of a tournament.
class TournamentGameModule final : public IGameModule {
 public:
  std::int32_t Seed = 0;            // of the player's bracket, from the server
  platform::DateTime StartTimeUtc;  // tells one tournament from another
  platform::DateTime EndTimeUtc;
  std::int64_t TournamentCurrentScore = 0;

  // A score never falls.
  void IncreaseScore(std::int64_t score);

  static void Describe(platform::Description<TournamentGameModule>& type);
};

}  // namespace engine
