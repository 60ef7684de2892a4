// The hero that a screen shows. It differs from the engine's selected hero until the screen requests the change. Each
// scene binds its own:
//
//   HeroesVisualContext::CreateAndInstall(scope, {.InitialHero = heroes.SelectedHero().Value()});
#pragma once

#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace platform {
class Scope;
}

namespace client {

class HeroesData;
class IMetaEngineBridge;
class PlayerDataController;

struct HeroesVisualOptions {
  std::optional<engine::HeroType> InitialHero = {};  // if absent, it shows the engine's selected hero
  bool IsNullable = false;                           // allows to show no hero, which means all heroes
  bool IsUpdatingEngine = false;                     // if an unlocked hero is shown, the engine selects it, too
};

class HeroesVisualContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  static void CreateAndInstall(platform::Scope& scope, const HeroesVisualOptions& options = {});

  struct Needs {
    const HeroesVisualOptions& Options;
    PlayerDataController& PlayerData;
    const HeroesData& Heroes;
    IMetaEngineBridge& MetaBridge;
  };
  explicit HeroesVisualContext(const Needs& needs);
  void Initialize() override;
  void Dispose() override { _following.Dispose(); }

  bool IsInitialized() const { return _isInitialized; }
  bool IsNullable() const { return _needs.Options.IsNullable; }
  // The last hero that was shown. If the context is nullable, using this is reported.
  const platform::ReadOnlyReactiveProperty<engine::HeroType>& VisualSelectedHero() const;
  const platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>>& NullableVisualSelectedHero() const {
    return _nullableVisualSelectedHero;
  }

  void ChangeToVisualHero(std::optional<engine::HeroType> hero);
  // If the engine refuses, that is reported and nothing changes.
  platform::Task<> RequestSyncVisualHeroWithEngine();

 private:
  void SetVisualSelectedHero(std::optional<engine::HeroType> hero);

  const Needs _needs;

  platform::ReactiveProperty<engine::HeroType> _visualSelectedHero;
  platform::ReactiveProperty<std::optional<engine::HeroType>> _nullableVisualSelectedHero;
  platform::Subscription _following;
  bool _isInitialized = false;
};

}  // namespace client
