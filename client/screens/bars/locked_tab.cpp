#include "client/screens/bars/locked_tab.h"

#include <cmath>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/toasts/toast_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/progress/season_pass.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/progress_dto.h"
#include "engine/model/lockers/statistics_lockers.h"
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
                       ToastProvider& toasts, const ClientTimeProvider& clock) {
  _resourceProvider = resourceProvider;
  _playerData = playerData;
  _toasts = toasts;
  _clock = clock;
}

void LockedTab::OnPointerClick(const PointerEvent&) {
  _toasts->RequestToShowToast({.ToastType = ToastType::GeneralError, .Title = WhatOpensIt(), .Image = "lock"});
}

std::string LockedTab::WhatOpensIt() const {
  const auto lock = LockOf(_type, *_resourceProvider);
  if (const auto level = As<const engine::PlayerLevelContentLocker>(lock)) {
    if (_playerData->PlayerLevelIndex().Data().Value() + 1 < level->Target)
      return Format(TheLocalization().Translate("Bars/Opens At"), level->Target);
  } else if (const auto runs = As<const engine::NumberOfGamesStartedContentLocker>(lock)) {
    const std::int64_t left = runs->Target - _playerData->Progress().Value()->StatisticsTracker.GamesPlayed;
    if (left == 1) return Term{"Bars/Opens Next"}();
    if (left > 1) return Format(TheLocalization().Translate("Bars/Opens After"), left);
  } else if (const auto days = As<const engine::DaysSinceInstallContentLocker>(lock)) {
    const DateTime opens = _playerData->LastPlayerDto().Value()->CreationDateTime.AddDays(days->Target);
    const double left = std::ceil((opens - _clock->GetCurrentUtcDateTime()).TotalDays());
    if (left == 1) return Term{"Bars/Opens Within A Day"}();
    if (left > 1) return Format(TheLocalization().Translate("Bars/Opens In Days"), static_cast<int>(left));
  }
  // The tutorial, or something on the way, keeps the player from one that is open.
  return Term{"Bars/Not Now"}();
}

}  // namespace client
