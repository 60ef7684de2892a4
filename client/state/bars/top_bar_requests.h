// Requests for the contents of the top bar. Each page requests what it needs, and keeps the hold while it is open. The
// topmost page decides. If no page has a request, the default items are shown.
//
//   _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Gem}, SettingsIcon::Hidden).AddTo(UntilDeactivated());
#pragma once

#include <cstdint>
#include <optional>
#include <set>

#include "client/infra/requests/request_queue.h"
#include "engine/model/run/hero_and_game_mode.h"
#include "platform/core/enumeration.h"

namespace client {

class PlayerDataController;

enum class TopBarItemType : std::int32_t { Gem, HeroLevel, Coins, PlayerLevel, HeroBestStage, Tournament };
constexpr auto ValuesOf(TopBarItemType) {
  using enum TopBarItemType;
  return platform::Enumeration<Gem, HeroLevel, Coins, PlayerLevel, HeroBestStage, Tournament>;
}

using TopBarItems = std::set<TopBarItemType>;
enum class SettingsIcon : bool { Hidden, Shown };

struct HeroExpModel {
  platform::ReadOnlyReactiveProperty<std::optional<engine::HeroType>> SelectedHero;
};
struct TopBarHeroBestStageModel {
  platform::ReadOnlyReactiveProperty<engine::HeroType> SelectedHero;
};

struct TopBarTournamentModel {
  platform::ReadOnlyReactiveProperty<std::int32_t> RemainingTime;  // seconds
};

struct TopBarShowRequestModel {
  RequestKey Key = {};
  PageHeight Height = BeneathAllPages;
  TopBarItems TopBarItemTypes = {};
  bool ShowSettings = false;
  std::optional<HeroExpModel> TopBarHeroExpModel = {};
  std::optional<client::TopBarHeroBestStageModel> TopBarHeroBestStageModel = {};
  std::optional<client::TopBarTournamentModel> TopBarTournamentModel = {};
};

class TopBarRequestsQueueController final : public BaseRequestQueueController<TopBarShowRequestModel> {
 public:
  static inline const TopBarItems DefaultTopBarItemsToShow = {TopBarItemType::Coins, TopBarItemType::Gem,
                                                              TopBarItemType::PlayerLevel};

  // To be called once, when the player's data is known.
  void SetDefaultTopBarItems();

  // In the tutorial, these show no items. If an item has no data to show, that is reported, and the item is left out.
  platform::Hold ShowPlayerLevelWithProgressBar(PageHeight page, TopBarItems items, SettingsIcon settings,
                                                bool isInTutorial);
  platform::Hold ShowHeroEXPBar(PageHeight page, TopBarItems items, SettingsIcon settings, HeroExpModel hero,
                                bool isInTutorial);
  platform::Hold ShowHeroBestStage(PageHeight page, TopBarItems items, SettingsIcon settings,
                                   platform::ReadOnlyReactiveProperty<engine::HeroType> selectedHero,
                                   bool isInTutorial);
  platform::Hold ShowTournament(PageHeight page, TopBarItems items, SettingsIcon settings,
                                platform::ReadOnlyReactiveProperty<std::int32_t> remainingTime);

  platform::Hold ShowResourcesOnly(PageHeight page, TopBarItems items, SettingsIcon settings,
                                   float delayToRemoveRequest = 0);
  platform::Hold ShowSettingsOnly(PageHeight page) { return ShowResourcesOnly(page, {}, SettingsIcon::Shown); }
  // After the hold has ended, the bar stays empty for so many seconds.
  platform::Hold HideAll(PageHeight page, float delayToRemoveRequest = 0) {
    return Request(NewRequest(page, {}, {}), delayToRemoveRequest);
  }

 private:
  TopBarShowRequestModel NewRequest(PageHeight page, TopBarItems items, SettingsIcon settings);
  platform::Hold RequestChecked(TopBarShowRequestModel request, bool isInTutorial);

  std::int64_t _lastKey = 0;
  platform::Hold _defaultRequest;
};

// Keeps the level and the experience that the bar shows now, so that the caller can animate them.
platform::Hold HoldPlayerLevelVisual(PlayerDataController& playerData);

}  // namespace client
