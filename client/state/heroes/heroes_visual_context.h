// The hero that one screen shows, which is the engine's selected one only once the screen has asked for that. A scene
// binds its own:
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
  std::optional<engine::HeroType> InitialHero = {};  // without one, it follows the engine's
  bool IsNullable = false;                           // it may show no hero, which stands for all of them
  bool IsUpdatingEngine = false;                     // showing an unlocked hero selects them
};

class HeroesVisualContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  static void CreateAndInstall(platform::Scope& scope, const HeroesVisualOptions& options = {});

  HeroesVisualContext(const HeroesVisualOptions& options, PlayerDataController& playerData,
                      const HeroesData& heroesData, IMetaEngineBridge& metaEngineBridge);
  void Initialize() override;
  void Dispose() override { _following.Dispose(); }

  bool IsInitialized() const { return _isInitialized; }
  bool IsNullable() const { return _options.IsNullable; }
  // The last hero shown. Asking a nullable context is reported.
  const platform::ReadOnlyReactiveProperty<engine::HeroType>& VisualSelectedHero() const;
  const platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>>& NullableVisualSelectedHero() const {
    return _nullableVisualSelectedHero;
  }

  void ChangeToVisualHero(std::optional<engine::HeroType> hero);
  // A refusal is reported, and changes nothing.
  platform::Task<> RequestSyncVisualHeroWithEngine();

 private:
  void SetVisualSelectedHero(std::optional<engine::HeroType> hero);

  const HeroesVisualOptions _options;
  PlayerDataController& _playerData;
  const HeroesData& _heroesData;
  IMetaEngineBridge& _metaEngineBridge;

  platform::ReactiveProperty<engine::HeroType> _visualSelectedHero;
  platform::ReactiveProperty<std::optional<engine::HeroType>> _nullableVisualSelectedHero;
  platform::Subscription _following;
  bool _isInitialized = false;
};

}  // namespace client
