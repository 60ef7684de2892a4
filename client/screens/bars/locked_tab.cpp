#include "client/screens/bars/locked_tab.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/toasts/toast_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/progress/season_pass.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using namespace platform;

namespace {

Ptr<const engine::IContentLocker> LockOf(NavigationButtonType tab, const VarnholdResourceProvider& resources) {
  const auto& tabs = *resources.GetGameConfig().Data().ClientOnlyNavBarContentLockers;
  switch (tab) {
    case NavigationButtonType::Shop:
      return tabs.ShopTabContentLocker;
    case NavigationButtonType::Equipment:
      return tabs.RelicsTabContentLocker;
    case NavigationButtonType::HeroCenter:
      return tabs.HeroCenterTabContentLocker;
    case NavigationButtonType::TournamentCenter:
      return tabs.TournamentTabContentLocker;
    case NavigationButtonType::SeasonPass:
      return resources.GetSeasonPassConfig().Data().LockCondition;
    default:
      return nullptr;
  }
}

}  // namespace

void LockedTab::Describe(Description<LockedTab>& type) { type.Members<&LockedTab::_type>(); }

void LockedTab::Inject(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData,
                       ToastProvider& toasts) {
  _resourceProvider = resourceProvider;
  _playerData = playerData;
  _toasts = toasts;
}

void LockedTab::OnPointerClick(const PointerEvent&) {
  const auto lock = As<const engine::PlayerLevelContentLocker>(LockOf(_type, *_resourceProvider));
  const bool isReached = !lock || _playerData->PlayerLevelIndex().Data().Value() + 1 >= lock->Target;
  // The tutorial, or something on the way, keeps the player from one that is open.
  _toasts->RequestToShowToast(
      {.ToastType = ToastType::GeneralError,
       .Title = isReached ? Term{"Bars/Not Now"}() : Format(TheLocalization().Translate("Bars/Opens At"), lock->Target),
       .Image = "lock"});
}

}  // namespace client
