#include "client/state/heroes/heroes_visual_context.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/container/scope.h"
#include "platform/core/log.h"

namespace client {

using engine::HeroType;

void HeroesVisualContext::CreateAndInstall(platform::Scope& scope, const HeroesVisualOptions& options) {
  scope.RegisterValue(options);
  scope.Register<HeroesVisualContext>();
}

HeroesVisualContext::HeroesVisualContext(const HeroesVisualOptions& options, PlayerDataController& playerData,
                                         const HeroesData& heroesData, IMetaEngineBridge& metaEngineBridge)
    : _options(options), _playerData(playerData), _heroesData(heroesData), _metaEngineBridge(metaEngineBridge) {
  if (options.IsNullable && options.IsUpdatingEngine) {
    platform::Log::Error("Wierd setup, nullable heroes visual context should not update engine");
  }
  SetVisualSelectedHero(options.InitialHero);
}

void HeroesVisualContext::Initialize() {
  if (!_options.InitialHero) {
    _following = _playerData.SelectedHero().Subscribe([this](HeroType hero) { SetVisualSelectedHero(hero); });
  }
  _isInitialized = true;
}

const platform::ReadOnlyReactiveProperty<HeroType>& HeroesVisualContext::VisualSelectedHero() const {
  if (IsNullable()) CrashlyticsBridge::LogException("Trying to access non nullable hero from nullable context");
  return _visualSelectedHero;
}

void HeroesVisualContext::ChangeToVisualHero(std::optional<HeroType> hero) {
  SetVisualSelectedHero(hero);
  if (!_options.IsUpdatingEngine || !hero) return;
  if (_heroesData.HeroVisualModels().At(*hero)->IsUnLocked().Visual().Value()) {
    RequestSyncVisualHeroWithEngine().Forget();
  }
}

platform::Task<> HeroesVisualContext::RequestSyncVisualHeroWithEngine() {
  if (_playerData.SelectedHero().Value() == _visualSelectedHero.Value()) co_return;
  const auto answer = co_await _metaEngineBridge.ChangeHero(_visualSelectedHero.Value());
  ApplyPlayer(*answer, _playerData);
}

void HeroesVisualContext::SetVisualSelectedHero(std::optional<HeroType> hero) {
  // Changes both before any event is raised, so that subscribers see consistent values.
  const platform::Hold plain = _visualSelectedHero.SetAndHoldNotification(hero.value_or(_visualSelectedHero.Value()));
  _nullableVisualSelectedHero.Set(hero);
}

}  // namespace client
