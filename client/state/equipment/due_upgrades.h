// The relics that the player could level up at this very moment, since they have the copies and the coins. Badges count
// these, and the relics' tab opens at one.
#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace client {

class IEquipmentContext;
class PlayerDataController;

class DueUpgrades final : public platform::IInitializable, public platform::IDisposable {
 public:
  // Each hero has a page of their own, and so have the relics of all heroes, under no hero.
  using Page = std::optional<engine::HeroType>;
  using Counts = std::map<Page, std::int32_t>;  // above 0

  DueUpgrades(const IEquipmentContext& relics, PlayerDataController& playerData)
      : _relics(relics), _playerData(playerData) {}
  void Initialize() override;
  void Dispose() override { _changes.Dispose(); }

  platform::ReadOnlyReactiveProperty<Counts> ByPage() const { return _byPage; }
  platform::Observable<std::int32_t> Count() const;
  // `usual` unless only others have any.
  Page PageToOpen(Page usual) const;

 private:
  Counts CountNow() const;

  const IEquipmentContext& _relics;
  PlayerDataController& _playerData;
  platform::ReactiveProperty<Counts> _byPage;
  platform::Subscription _changes;
};

}  // namespace client
