#include "client/screens/bars/tab_statuses.h"

#include "client/integration/mirrors/owned_equipment.h"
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

// Hourly gifts are chests, too, but count only until the player has seen them.
platform::Observable<std::int32_t> WaitingInShop(const ShopContext& shop, const DailyBonusClientModel& dailyBonus) {
  return platform::CombineLatest(
      [](std::optional<std::int32_t> chests, std::optional<std::int32_t> gifts, bool areGiftsSeen, std::int32_t daily) {
        return chests.value_or(0) + daily - (areGiftsSeen ? gifts.value_or(0) : 0);
      },
      shop.TotalClaimableChestsAmount(), shop.HourlyGiftsAmount(), shop.HasOpenedRvGift(), dailyBonus.ClaimAmount());
}

// The number of prizes that wait. It doesn't change while a spin is shown, because the spin's answer already contains
// the stage's medals.
platform::Observable<std::int32_t> PrizesOnceSpunFor(const SeasonPassContext& season,
                                                     const QuestsContentController& quests) {
  const auto unlessBlocked = [](std::int32_t count, bool isBlocked) {
    return isBlocked ? std::nullopt : std::optional(count);
  };
  return platform::CombineLatest(unlessBlocked, season.ClaimableCount(), quests.IsBlocked())
      .Where([](std::optional<std::int32_t> count) { return count.has_value(); })
      .Select([](std::optional<std::int32_t> count) { return *count; });
}

}  // namespace

TabStatuses::TabStatuses(const Needs& needs) {
  using enum NavigationButtonType;
  _statuses = {
      {HeroCenter, {.IsUnlocked = needs.Heroes.IsFeatureUnlocked(), .Hero = needs.NewHeroes.UnacknowledgedNewHero()}},
      {TournamentCenter,
       {.IsUnlocked = needs.Tournament.IsFeatureUnlockedInNavbar(), .Hero = needs.Tournament.HeroNotification()}},
      {Equipment, {needs.Equipment.IsFeatureUnlocked(), needs.Equipment.TotalUpgradeableEquipmentAmount()}},
      {Shop, {needs.Shop.IsFeatureUnlocked(), WaitingInShop(needs.Shop, needs.DailyBonus)}},
      {SeasonPass, {needs.SeasonPass.IsFeatureUnlocked(), PrizesOnceSpunFor(needs.SeasonPass, needs.Quests)}},
      {Achievement, {needs.Achievements.IsFeatureUnlocked(), needs.Achievements.NotificationCount()}},
  };
}

TabStatus TabStatuses::Of(NavigationButtonType tab) const {
  const auto status = _statuses.find(tab);
  return status == _statuses.end() ? TabStatus() : status->second;
}

}  // namespace client
