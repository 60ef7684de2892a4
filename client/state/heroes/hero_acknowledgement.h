// Finds the unlocked hero that the player hasn't selected yet, for the mark on the hero centre's button. The device
// stores the highest hero that was ever selected.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/container/container.h"
#include "platform/device/preferences.h"
#include "platform/reactive/property.h"

namespace client {

class HeroesData;

class HeroAcknowledgeContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const HeroesData& Heroes;
  };

  static constexpr platform::StoredKey HighestSelectedHeroIndex = platform::OfPlayer("_highestSelectedHeroIndex");

  explicit HeroAcknowledgeContext(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  const platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>>& UnacknowledgedNewHero() const {
    return _unacknowledgedNewHero;
  }

 private:
  void RegisterHeroVisualModels();
  static bool IsNew(engine::HeroType hero);
  void OnHeroChange(engine::HeroType hero);
  void OnUnlocked(engine::HeroType hero);

  const Needs _needs;
  platform::ReactiveProperty<std::optional<engine::HeroType>> _unacknowledgedNewHero;
  platform::DisposalList _disposables;
};

}  // namespace client
