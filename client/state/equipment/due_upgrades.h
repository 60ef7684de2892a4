// The relics that the player could level up at this very moment, one after another, since they have the copies and the
// coins for all of them. Badges count these, and the relics' tab opens at one.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/guid.h"
#include "platform/reactive/property.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class AnalyticsHandlers;
class EquipmentInstance;
class IEquipmentContext;
class IMetaEngineBridge;
class PlayerDataController;

class DueUpgrades final : public platform::IInitializable, public platform::IDisposable {
 public:
  // Each hero has a page of their own, and so have the relics of all heroes, under no hero.
  using Page = std::optional<engine::HeroType>;
  using Counts = std::map<Page, std::int32_t>;  // above 0
  using Relic = platform::Ref<const EquipmentInstance>;

  DueUpgrades(const IEquipmentContext& relics, PlayerDataController& playerData, IMetaEngineBridge& engine,
              AnalyticsHandlers& analytics, const engine::GameContextProvider& contexts)
      : _relics(relics), _playerData(playerData), _engine(engine), _analytics(analytics), _contexts(contexts) {}
  void Initialize() override;
  void Dispose() override { _changes.Dispose(); }

  // Ids of relics.
  struct Wishes {
    std::vector<platform::Guid> First;
    std::vector<platform::Guid> Without;
  };
  struct Plan {
    std::vector<std::pair<Relic, std::int32_t>> Levels;
    std::int64_t Florins = 0;
    std::vector<Relic> LeftOut;  // any one of which could have been paid first
  };
  // What the player can pay for. First comes what is in the present run, then what its hero can take along, and of that
  // what the player has chosen most often, and then the rarest. While a hero's page is in view, their own come before
  // all others, and another hero's not at all. What florins are left pay for further levels.
  Plan PlanAll(Page inView = {}, const Wishes& wishes = {}) const;
  // Whether the engine has agreed.
  platform::Task<bool> LevelUp(Relic relic) const;

  platform::ReadOnlyReactiveProperty<Counts> ByPage() const { return _byPage; }
  // Whatever may be due, or its price, is another; also where the counts are the same.
  platform::Observable<platform::Unit> Changed() const;
  // Of the chosen hero's and those of all heroes. Whoever is drawn to another's finds nothing of use there.
  const platform::ReadOnlyReactiveProperty<std::int32_t>& Count() const { return _count; }
  // `usual`, or that of all heroes if only they have any. Nobody wants another hero's.
  Page PageToOpen(Page usual) const;

 private:
  std::vector<Relic> WithTheCopies(Page inView, const Wishes& wishes) const;  // in that order
  Counts CountNow() const;

  const IEquipmentContext& _relics;
  PlayerDataController& _playerData;
  IMetaEngineBridge& _engine;
  AnalyticsHandlers& _analytics;
  const engine::GameContextProvider& _contexts;
  platform::ReactiveProperty<Counts> _byPage;
  platform::ReactiveProperty<std::int32_t> _count;
  platform::Subscription _changes;
};

}  // namespace client
