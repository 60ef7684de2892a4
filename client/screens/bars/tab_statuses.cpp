#include "client/screens/bars/tab_statuses.h"

#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/equipment/due_upgrades.h"
#include "client/state/heroes/hero_acknowledgement.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tournament/tournament_context.h"

namespace client {
namespace {

// Hourly gifts, which are chests too, count only until the player has seen them, and never if they cost an advert.
platform::Observable<std::int32_t> WaitingInShop(const ShopContext& shop, const DailyBonusClientModel& dailyBonus) {
  return platform::CombineLatest(
      [](std::optional<std::int32_t> chests, std::optional<std::int32_t> gifts, bool areGiftsSeen, bool isGiftFree,
         std::int32_t daily) {
        return chests.value_or(0) + daily - (areGiftsSeen || !isGiftFree ? gifts.value_or(0) : 0);
      },
      shop.TotalClaimableChestsAmount(), shop.HourlyGiftsAmount(), shop.HasOpenedRvGift(), shop.IsNextGiftFree(),
      dailyBonus.ClaimAmount());
}

// The quests have a page in the season's tab.
platform::Observable<std::int32_t> WaitingInSeason(const SeasonPassContext& season,
                                                   const QuestsContentController& quests) {
  return platform::CombineLatest([](std::int32_t ofSeason, std::int32_t ofQuests) { return ofSeason + ofQuests; },
                                 season.ClaimableCount(), quests.ClaimableRewardAmount());
}

// One tab at a time calls for a new hero.
platform::Observable<std::optional<engine::HeroType>> NewInTheRegatta(const HeroAcknowledgeContext& newHeroes,
                                                                      const TournamentContext& tournament) {
  return platform::CombineLatest([](auto newAtAll, auto newThere) { return newAtAll ? std::nullopt : newThere; },
                                 newHeroes.UnacknowledgedNewHero(), tournament.HeroNotification());
}

}  // namespace

TabStatuses::TabStatuses(const HeroesData& heroes, HeroAcknowledgeContext& newHeroes, TournamentContext& tournament,
                         const IEquipmentContext& equipment, const DueUpgrades& dueUpgrades, const ShopContext& shop,
                         const SeasonPassContext& seasonPass, const AchievementContext& achievements,
                         const DailyBonusClientModel& dailyBonus, const QuestsContentController& quests) {
  using enum NavigationButtonType;
  _statuses = {
      {HeroCenter,
       {.IsUnlocked = heroes.IsFeatureUnlocked(),
        .Hero = newHeroes.UnacknowledgedNewHero(),
        .OnLeft = [&newHeroes] { newHeroes.Acknowledge(); }}},
      {TournamentCenter,
       {.IsUnlocked = tournament.IsFeatureUnlockedInNavbar(),
        .Hero = NewInTheRegatta(newHeroes, tournament),
        .OnLeft = [&tournament] { tournament.AcknowledgeHero(); }}},
      {Equipment, {equipment.IsFeatureUnlocked(), dueUpgrades.Count()}},
      {Shop, {shop.IsFeatureUnlocked(), WaitingInShop(shop, dailyBonus)}},
      {SeasonPass, {seasonPass.IsFeatureUnlocked(), WaitingInSeason(seasonPass, quests)}},
      {Achievement, {achievements.IsFeatureUnlocked(), achievements.NotificationCount()}},
  };
}

TabStatus TabStatuses::Of(NavigationButtonType tab) const {
  const auto status = _statuses.find(tab);
  return status == _statuses.end() ? TabStatus() : status->second;
}

}  // namespace client
