/*
 * Turns what a page wants in the top bar into a request for the queue in the base class. The Show
 * methods start with NewRequest, add the model for a hero or the tournament if they have one, and
 * mostly finish in RequestChecked, which removes items that lack their model. The hold they return
 * stands for the request, so the caller has to keep it.
 */
#include "client/state/bars/top_bar_requests.h"

#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"

namespace client {

using platform::Hold;

void TopBarRequestsQueueController::SetDefaultTopBarItems() {
  // The hold is kept in a member, so this request stays in the queue beneath those of the pages.
  // None of the default items needs a model, so the check leaves them all in.
  _defaultRequest =
      ShowPlayerLevelWithProgressBar(BeneathAllPages, DefaultTopBarItemsToShow, SettingsIcon::Shown, false);
}

Hold TopBarRequestsQueueController::ShowPlayerLevelWithProgressBar(PageHeight page, TopBarItems items,
                                                                   SettingsIcon settings, bool isInTutorial) {
  return RequestChecked(NewRequest(page, std::move(items), settings), isInTutorial);
}

Hold TopBarRequestsQueueController::ShowHeroEXPBar(PageHeight page, TopBarItems items, SettingsIcon settings,
                                                   HeroExpModel hero, bool isInTutorial) {
  TopBarShowRequestModel request = NewRequest(page, std::move(items), settings);
  request.TopBarHeroExpModel = std::move(hero);
  return RequestChecked(std::move(request), isInTutorial);
}

Hold TopBarRequestsQueueController::ShowHeroBestStage(PageHeight page, TopBarItems items, SettingsIcon settings,
                                                      platform::ReadOnlyReactiveProperty<engine::HeroType> selectedHero,
                                                      bool isInTutorial) {
  TopBarShowRequestModel request = NewRequest(page, std::move(items), settings);
  request.TopBarHeroBestStageModel = {std::move(selectedHero)};
  return RequestChecked(std::move(request), isInTutorial);
}

Hold TopBarRequestsQueueController::ShowTournament(PageHeight page, TopBarItems items, SettingsIcon settings,
                                                   platform::ReadOnlyReactiveProperty<std::int32_t> remainingTime) {
  TopBarShowRequestModel request = NewRequest(page, std::move(items), settings);
  request.TopBarTournamentModel = {std::move(remainingTime)};
  return RequestChecked(std::move(request), /*isInTutorial=*/false);
}

Hold TopBarRequestsQueueController::ShowResourcesOnly(PageHeight page, TopBarItems items, SettingsIcon settings,
                                                      float delayToRemoveRequest) {
  // Skips RequestChecked in order to pass the delay. Items that need a model are therefore neither
  // removed nor reported here, and callers should ask only for the others.
  return Request(NewRequest(page, std::move(items), settings), delayToRemoveRequest);
}

TopBarShowRequestModel TopBarRequestsQueueController::NewRequest(PageHeight page, TopBarItems items,
                                                                 SettingsIcon settings) {
  // The counter gives each request its own key, the first being 1, so two requests from the same
  // page stay distinct.
  return {.Key = ++_lastKey,
          .Height = page,
          .TopBarItemTypes = std::move(items),
          .ShowSettings = settings == SettingsIcon::Shown};
}

Hold TopBarRequestsQueueController::RequestChecked(TopBarShowRequestModel request, bool isInTutorial) {
  TopBarItems& items = request.TopBarItemTypes;
  // Clearing comes first, so the checks below find nothing to erase and report nothing in the
  // tutorial. The request is still made, and its settings icon stays as asked.
  if (isInTutorial) items.clear();
  // The result of erase tells whether the item was requested at all. For example, {Gem, HeroLevel}
  // without a hero model is logged and becomes {Gem}, while {Gem} alone passes silently.
  if (!request.TopBarHeroExpModel && items.erase(TopBarItemType::HeroLevel)) {
    CrashlyticsBridge::LogException("topBarHeroExperienceModel is null but HeroLevel is requested");
  }
  if (!request.TopBarHeroBestStageModel && items.erase(TopBarItemType::HeroBestStage)) {
    CrashlyticsBridge::LogException("topBarHeroBestStageModel is null but HeroBestStage is requested");
  }
  if (!request.TopBarTournamentModel && items.erase(TopBarItemType::Tournament)) {
    CrashlyticsBridge::LogException("topBarTournamentModel is null but topBarTournament is requested");
  }
  return Request(std::move(request));
}

// Blocks all three values together, because a new level beside the old experience or the old
// threshold would give a wrong bar. The result is one hold that covers the three.
Hold HoldPlayerLevelVisual(PlayerDataController& playerData) {
  platform::DisposalList holds;
  holds.Add(playerData.PlayerLevelIndex().BlockVisualUpdate().Acquire());
  holds.Add(playerData.PlayerExperience().BlockVisualUpdate().Acquire());
  holds.Add(playerData.PlayerExperienceToLevelUp().BlockVisualUpdate().Acquire());
  return std::move(holds).AsSubscription();
}

}  // namespace client
