// The rewards for the player's level, and choosing a hero.
#include "engine/api/claimable_notifications.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// The refusals come before the player is changed, so an unknown or locked hero leaves the earlier
// choice in place.
Ref<BaseNonGameResponse> SelectHero(IGameContainer& container, Player& player, const ChangeHeroRequest& request) {
  auto& debug = container.GetInstance<IDebug>();
  const auto hero = container.GetInstance<GameMetadataController>().GetHeroByType(request.HeroType);
  // Must come first, because the next check uses the hero.
  if (!hero) {
    return Refusal<BaseNonGameResponse>(debug,
                                        "tried to swap to an unknown hero " + platform::ToString(request.HeroType));
  }
  if (!hero->IsUnlocked(player)) return Refusal<BaseNonGameResponse>(debug, "tried to swap to an locked hero");

  // Choosing the current hero again isn't refused: it logs a warning, leaves the choice alone and
  // gets the same answer as a real change.
  if (request.HeroType == player.SelectedHero()) {
    debug.Log("tried to swap to the same hero", DebugMessageType::Warning);
  } else {
    player.SetSelectedHero(request.HeroType);
  }
  return Make<BaseNonGameResponse>();
}

// The rewards were fixed when the notification was made, so they are taken from it and not drawn
// again from content. The response shows the same list that is given.
Ref<ClaimLevelUpNotificationResponse> LevelUpNotificationHandler(IGameContainer& container, Player& player,
                                                                 const HeroLevelUpNotification& notification) {
  const auto response = Make<ClaimLevelUpNotificationResponse>();
  response->Rewards = notification.LevelUpAggregatedData.Rewards;
  container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(ContextOfLastRun(container, player),
                                                                      response->Rewards, /*shouldMultiply=*/true);
  return response;
}

}  // namespace

Reply<BaseNonGameResponse> GameApi::ChangeHero(ChangeHeroRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, SelectHero);
}

// The request isn't passed on to the handler, so the rewards can come only from the notification.
Reply<ClaimLevelUpNotificationResponse> GameApi::ClaimLevelUpNotification(ClaimLevelUpNotificationRequest request) {
  return ClaimNotification<LevelUpNotificationHandler>(_gameContainer, request);
}

}  // namespace engine
