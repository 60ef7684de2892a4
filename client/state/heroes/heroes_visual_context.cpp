/*
 * Keeps the hero that a screen shows apart from the hero that the engine has selected. The
 * constructor, the subscription to the player data and ChangeToVisualHero all go through
 * SetVisualSelectedHero, which writes a plain and an optional property together. In the other
 * direction, RequestSyncVisualHeroWithEngine sends the shown hero to the engine and applies the
 * answer to the player data.
 */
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

HeroesVisualContext::HeroesVisualContext(const Needs& needs) : _needs(needs) {
  const HeroesVisualOptions& options = needs.Options;
  if (options.IsNullable && options.IsUpdatingEngine) {
    platform::Log::Error("Wierd setup, nullable heroes visual context should not update engine");
  }
  SetVisualSelectedHero(options.InitialHero);
}

void HeroesVisualContext::Initialize() {
  // With an initial hero there is no subscription, so later changes in the engine leave the shown
  // hero alone.
  if (!_needs.Options.InitialHero) {
    _following = _needs.PlayerData.SelectedHero().Subscribe([this](HeroType hero) { SetVisualSelectedHero(hero); });
  }
  _isInitialized = true;
}

const platform::ReadOnlyReactiveProperty<HeroType>& HeroesVisualContext::VisualSelectedHero() const {
  if (IsNullable()) CrashlyticsBridge::LogException("Trying to access non nullable hero from nullable context");
  return _visualSelectedHero;
}

void HeroesVisualContext::ChangeToVisualHero(std::optional<HeroType> hero) {
  SetVisualSelectedHero(hero);
  // Showing no hero gives the engine nothing to select. A locked hero is shown too, but not sent.
  if (!_needs.Options.IsUpdatingEngine || !hero) return;
  if (_needs.Heroes.HeroVisualModels().At(*hero)->IsUnLocked().Visual().Value()) {
    RequestSyncVisualHeroWithEngine().Forget();
  }
}

platform::Task<> HeroesVisualContext::RequestSyncVisualHeroWithEngine() {
  if (_needs.PlayerData.SelectedHero().Value() == _visualSelectedHero.Value()) co_return;
  const auto answer = co_await _needs.MetaBridge.ChangeHero(_visualSelectedHero.Value());
  ApplyPlayer(*answer, _needs.PlayerData);
}

// Without a hero, the plain property keeps its last value and only the optional one becomes empty.
void HeroesVisualContext::SetVisualSelectedHero(std::optional<HeroType> hero) {
  // Changes both before any event is raised, so that subscribers see consistent values.
  const platform::Hold plain = _visualSelectedHero.SetAndHoldNotification(hero.value_or(_visualSelectedHero.Value()));
  _nullableVisualSelectedHero.Set(hero);
}

}  // namespace client
