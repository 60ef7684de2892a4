// What the top bar shows. A page asks for what it needs and keeps the hold while it is open; the page on top decides,
// and beneath all of them lies the default.
//
//   _topBar.ShowResourcesOnly(*this, {TopBarItemType::Gem}, SettingsIcon::Hidden).AddTo(UntilDeactivated());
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

  // Once, when there is a player to show.
  void SetDefaultTopBarItems();

  // In the tutorial these show no items. One that lacks what it would show is reported and left out.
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
  // The bar stays empty for so many seconds after the hold has ended.
  platform::Hold HideAll(PageHeight page, float delayToRemoveRequest = 0) {
    return Request(NewRequest(page, {}, {}), delayToRemoveRequest);
  }

 private:
  TopBarShowRequestModel NewRequest(PageHeight page, TopBarItems items, SettingsIcon settings);
  platform::Hold RequestChecked(TopBarShowRequestModel request, bool isInTutorial);

  std::int64_t _lastKey = 0;
  platform::Hold _defaultRequest;
};

// The bar goes on showing the level and experience that it shows now, for whoever animates them.
platform::Hold HoldPlayerLevelVisual(PlayerDataController& playerData);

}  // namespace client
