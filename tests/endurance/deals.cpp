#include "tests/endurance/deals.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/ui/scenes/scenes_controller.h"
#include "sandbox/services/simulated_live_ops.h"
#include "tests/client/support/journal.h"

namespace endurance {

namespace {

using client::GamePlayer;
using client::Save;
using client::ShopSectionType;

void SettleDown(Save& save) { save.AtLevel(4).WithGems(500); }

void BringToTheLastSpin(Save& save) {
  save.Game().StageData.Balance = 0;
  save.Game().StageData.RemainingStageSpins = 1;
}

void Tap(GamePlayer& player, std::initializer_list<std::string_view> taps) {
  for (const std::string_view words : taps) {
    player.Tap(words);
    player.Wait(0.5f);
  }
}

void EnterTheShop(GamePlayer& player, ShopSectionType section) {
  player.Play(0);
  client::Finish(player,
                 client::ShowShopAndCloseNavBarScenes(player.Get<client::ScenesController>(),
                                                      client::AnalyticsOffersExposureSourceType::TopBar, section));
  player.Wait(1.5f);
}

void Receive(GamePlayer& player, const std::string& message) {
  auto& liveOps = player.Get<sandbox::SimulatedLiveOps>();
  player.Until([&] { return liveOps.HasSession(); }, "live operations have a session");
  player.Play(0);
  liveOps.Deliver(message);
}

}  // namespace

std::span<const Deal> Deals() {
  static const Deal deals[] = {
      {"free gems", SettleDown,
       [](GamePlayer& player) {
         EnterTheShop(player, ShopSectionType::Gems);
         player.Tap("Ferryman's Tip");
       }},
      {"a message's gift", SettleDown,
       [](GamePlayer& player) {
         Receive(player, "herons_catch");
         player.Tap("mainButton");
       }},
      {"gems", SettleDown,
       [](GamePlayer& player) {
         EnterTheShop(player, ShopSectionType::Gems);
         player.Tap("Creel of Gems");
       },
       "creel_of_gems"},
      {"no adverts, with gems", SettleDown,
       [](GamePlayer& player) {
         EnterTheShop(player, ShopSectionType::RemoveAds);
         player.Tap("$9.99");
       },
       "quiet_waters"},
      {"the season's other half", SettleDown,
       [](GamePlayer& player) {
         player.Play(0);
         Tap(player, {"seasonTab", "premiumPassButton", "purchaseButton"});
       },
       "season_pass_premium"},
      {"the piggy bank",
       [](Save& save) {
         save.AtLevel(4).Player().PremiumShopData.PiggyBank = {engine::PiggyBankInstance{500},
                                                               save.Clock.Now.AddSeconds(3600)};
       },
       [](GamePlayer& player) {
         player.Play(0);
         Tap(player, {"Shop", "toChests", "piggyBankButton", "payButton"});
       },
       "break_piggy_bank"},
      {"a message's offer", SettleDown,
       [](GamePlayer& player) {
         Receive(player, "abbots_hoard");
         player.Tap("mainButton");
       },
       "abbots_hoard"},
      {"spins to go on with", BringToTheLastSpin,
       [](GamePlayer& player) {
         Receive(player, "second_wind");
         player.Wait(1);
         Tap(player, {"spin", "$1.99"});
       },
       "second_wind"},

      {"a level's reward twice", [](Save& save) { save.JustRisenTo(4); },
       [](GamePlayer& player) { player.Tap("Double it"); }},
      {"a world's reward twice", [](Save& save) { save.Game().GameSessionData.StagesCompleted = 10; },
       [](GamePlayer& player) { player.Tap("Double them"); }},
      {"a patron's gift", SettleDown,
       [](GamePlayer& player) {
         Receive(player, "notice_advert");
         player.Wait(1);
         Tap(player, {"objectivesButton", "A Patron's Gift"});
       }},
      {"a revival", BringToTheLastSpin, [](GamePlayer& player) { Tap(player, {"spin", "Free"}); }},
  };
  return deals;
}

}  // namespace endurance
