/*
 * Keeps a table of deals in which each row pairs a function that prepares a save with one that
 * leads the player to the deal's button. The helpers above the table come in the same two kinds:
 * some write straight into the save before play begins, and others drive the running game by taps,
 * waits and delivered messages. GoThere stops short of the button itself, so the row only names
 * it, together with the price and the product. Rows for deals that can outlast a closed game also
 * say how to find them again.
 */
#include "tests/endurance/deals.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/model/run/in_game_shop.h"
#include "sandbox/services/simulated_live_ops.h"
#include "tests/client/support/journal.h"
#include "tests/endurance/open_questions.h"

namespace endurance {

namespace {

using client::GamePlayer;
using client::Save;
using client::ShopSectionType;

// The notice board opens at this level, later than everything else that the deals need.
void SettleDown(Save& save) { save.AtLevel(6).WithGems(500); }

// Leaves a run in which a single tap on "spin" uses up the stage's spins while the balance is
// still zero. Both rows that start from here rely on that one tap.
void BringToTheLastSpin(Save& save) {
  save.Since(14);
  save.Game().StageData.Balance = 0;
  save.Game().StageData.RemainingStageSpins = 1;
}

// After this, the player gets tokens only for adverts.
void UseUpAllTokens(Save& save) {
  SettleDown(save);
  engine::Game& run = save.Game();
  run.GameSessionData.StagesCompleted = 2;
  // Used tokens and tokens in stock are kept apart, so both have to be set: one of each kind
  // counts as used, and the next line empties the stock.
  run.GameSessionData.RerollTokensUsed = run.GameSessionData.RemoveTokensUsed = 1;
  run.Inventory.RerollTokens = run.Inventory.RemoveTokens = 0;
}

// Puts the relic picker of the start of a game into the queue by hand, so no run has to be played
// up to it.
void OfferRelics(Save& save) {
  SettleDown(save);
  const auto slot = save.Content.GameConfig->RelicPickerConfig->GetStartOfGameRelicsPickerConfig();
  save.OwningEveryRelic().Get<engine::RelicPickService>().TryEnqueueRelicPicker(save.Context(), *slot);
  // The flag belongs to the pick that is now being awaited, so it can be set only after the picker
  // has been queued.
  save.Awaited<engine::EntityPickInputState>()->HasRvReroll = true;
}

// Finds the question by its C++ type in the list of all questions and plays the save until the run
// asks it. A type that isn't in the list leaves the save merely settled.
template <class Question>
void Await(Save& save) {
  SettleDown(save);
  for (const platform::RecordType* const question : AllQuestions()) {
    if (question->CppType() == typeid(Question)) PlayUntilAsked(save, *question, 1);
  }
}

// Taps each of the words in turn, with half a second after each for the screen to follow. Unlike
// VisitFromTheBoard, it doesn't check first whether the words can be tapped.
void Tap(GamePlayer& player, std::initializer_list<std::string_view> taps) {
  for (const std::string_view words : taps) {
    player.Tap(words);
    player.Wait(0.5f);
  }
}

// Opens the shop at the given section through the game's own function instead of by taps, and
// waits until that has finished.
void EnterTheShop(GamePlayer& player, ShopSectionType section) {
  player.Play(0);
  client::Finish(player,
                 client::ShowShopAndCloseNavBarScenes(player.Get<client::ScenesController>(),
                                                      client::AnalyticsOffersExposureSourceType::TopBar, section));
  player.Wait(1.5f);
}

void Receive(GamePlayer& player, const std::string& message) {
  auto& liveOps = player.Get<sandbox::SimulatedLiveOps>();
  // The session must exist before the message is delivered. What makes the message open afterwards
  // is up to the caller.
  player.Until([&] { return liveOps.HasSession(); }, "live operations have a session");
  player.Play(0);
  liveOps.Deliver(message);
}

// Delivers a message that opens when the player enters a run.
void BeGreetedBy(GamePlayer& player, const std::string& message) {
  Receive(player, message);
  player.BeGreeted();
}

// Delivers a message that opens between two spins, and plays until it does.
void PlayUntilOffered(GamePlayer& player, const std::string& message) {
  Receive(player, message);
  player.Wait(1);
  // Autoplay stops as soon as the button can be tapped and leaves it untapped, because it is the
  // very button that the rows using this helper name.
  robot::Autoplay(player).Until([&player] { return player.CanTap("mainButton"); });
}

// Skips whatever can't be tapped, so the visit also ends quietly when the deal is already used up
// and its button is gone. With two words it takes five seconds: two before each and one at the
// end.
void VisitFromTheBoard(GamePlayer& player, std::initializer_list<std::string_view> taps) {
  for (const std::string_view words : taps) {
    player.Wait(2);  // a button that costs an advert ignores taps at first
    if (player.CanTap(words)) player.Tap(words);
  }
  player.Wait(1);
}

// Makes the streak's last progress 30 hours old. If the save's clock shows noon, it goes back to
// six in the morning of the day before, the streak advances seven times at that one moment, and
// the clock returns to noon.
void LetTheStreakLapse(Save& save) {
  const platform::DateTime now = save.Clock.Now;
  save.WithQuestsUnderWay();
  save.Clock.Now = now.AddSeconds(-30 * 3600);
  for (int days = 0; days < 7; ++days) save.Player().QuestsData->ProgressStreak(save.Context());
  // Without this the game would start at the earlier time, when the streak is still fresh.
  save.Clock.Now = now;
}

}  // namespace

// The table is static, so the returned span stays valid after the call. Values are given by
// position, and those left out take the defaults of Deal: "free gems" stops after its button and
// is therefore paid with an advert. A row that sets LastSpin must spell out everything before it,
// even the empty product.
std::span<const Deal> Deals() {
  static const Deal deals[] = {
      // `./test` tries only these three: a gift in parts, a doubled reward, and an advert whose reward comes later in
      // the run.
      {"a patron's gift", SettleDown,
       [](GamePlayer& player) {
         Receive(player, "notice_advert");
         player.Wait(1);
         player.OpenTab("mapTab");
         player.Tap("objectivesButton");
       },
       "A Patron's Gift"},
      {"a level's reward twice", [](Save& save) { save.AtLevel(4).JustRisenTo(5); }, [](GamePlayer&) {}, "Double it"},
      {"marks for the run's shop", SettleDown, [](GamePlayer& player) { PlayUntilOffered(player, "spare_marks"); },
       "mainButton", Price::Advert, "", /*ComeBack=*/nullptr,
       /*IsOfferedOnce=*/true, /*LastSpin=*/3},

      {"free gems", SettleDown, [](GamePlayer& player) { EnterTheShop(player, ShopSectionType::Gems); },
       "Ferryman's Tip"},
      {"a message's gift", SettleDown, [](GamePlayer& player) { BeGreetedBy(player, "herons_catch"); }, "mainButton"},
      {"gems", SettleDown, [](GamePlayer& player) { EnterTheShop(player, ShopSectionType::Gems); }, "Bowl of Gems",
       Price::Money, "bowl_of_gems"},
      {"the season's other half", SettleDown,
       [](GamePlayer& player) {
         player.Play(0);
         Tap(player, {"seasonTab", "premiumPassButton"});
       },
       "purchaseButton", Price::Money, "season_pass_premium"},
      {"the piggy bank",
       [](Save& save) {
         // The time stored with the bank is an hour ahead of the save's own clock.
         save.AtLevel(4).Player().PremiumShopData.PiggyBank = {engine::PiggyBankInstance{500},
                                                               save.Clock.Now.AddSeconds(3600)};
       },
       [](GamePlayer& player) {
         EnterTheShop(player, ShopSectionType::Chests);
         player.Drag({540, 600}, {540, 1100}, 1);  // it lies below all the chests
         player.Tap("piggyBankButton");
       },
       "payButton", Price::Money, "break_piggy_bank"},
      {"a message's offer", SettleDown, [](GamePlayer& player) { BeGreetedBy(player, "abbots_hoard"); }, "mainButton",
       Price::Money, "abbots_hoard"},
      {"spins to go on with", BringToTheLastSpin,
       [](GamePlayer& player) {
         Receive(player, "second_wind");
         player.Wait(1);
         // The message has to arrive before this tap, which uses up the last spin.
         player.Tap("spin");
       },
       "$1.99", Price::Money, "second_wind"},
      {"a goblin's chase", LetAGoblinEscape, [](GamePlayer&) {}, "buy", Price::Money, "imp_bait",
       /*ComeBack=*/nullptr, /*IsOfferedOnce=*/true},
      {"a pack of boosters", SettleDown, [](GamePlayer& player) { PlayUntilOffered(player, "illuminators_offer"); },
       "mainButton", Price::Money, "illuminators_case", /*ComeBack=*/nullptr,
       /*IsOfferedOnce=*/true, /*LastSpin=*/3, /*Gives=*/"_boosterId"},
      {"other symbols to pick from", UseUpAllTokens,
       [](GamePlayer& player) {
         player.Play(0);
         player.Tap("spin");
       },
       "rerollAdvert"},
      {"other relics to pick from", OfferRelics, [](GamePlayer&) {}, "rerollForAdvert"},
      {"a better pick", Await<engine::PostPickerUpgradeRvOfferInputState>, [](GamePlayer&) {}, "watch"},
      {"marks in the run's shop", Await<engine::InGameShopInputState>,
       [](GamePlayer& player) { player.Tap("tapToContinueButton"); }, "advert"},
      {"a token to remove a symbol", UseUpAllTokens,
       [](GamePlayer& player) {
         player.Play(0);
         player.Tap("satchel");
       },
       "watchRewardVideo", Price::Advert, "",
       [](GamePlayer& player) { VisitFromTheBoard(player, {"satchel", "watchRewardVideo"}); }},
      {"stepping stones", SettleDown,
       [](GamePlayer& player) {
         BeGreetedBy(player, "stepping_stones");
         player.Tap("claimButton");
         // The claim above is only the first step. The row's button has the same name, so the next
         // step needs time to take its place.
         player.Wait(8);
       },
       "claimButton", Price::Advert, "",
       [](GamePlayer& player) { VisitFromTheBoard(player, {"Shop", "rollingOffer"}); }},

      {"a world's reward twice", [](Save& save) { save.AtLevel(4).Game().GameSessionData.StagesCompleted = 10; },
       [](GamePlayer&) {}, "Double them"},
      {"a revival", BringToTheLastSpin, [](GamePlayer& player) { player.Tap("spin"); }, "Free"},
      {"the streak of quests", LetTheStreakLapse,
       [](GamePlayer& player) {
         player.Wait(2);
         // The question may already have opened by itself. Otherwise the player looks for it on
         // the page of quests.
         if (player.CanTap("Keep it")) return;
         player.OpenTab("seasonTab");
         player.Tap("questsPage");
       },
       "Keep it"},

      {"a festival's prize", SettleDown,
       [](GamePlayer& player) {
         BeGreetedBy(player, "lantern_festival");
         player.Tap("close");
         player.Wait(1);
         // The score is added after the first greeting has been closed, and the second greeting
         // then brings up the prize.
         player.Get<sandbox::SimulatedLiveOps>().AddScore("lantern_festival", 100);
         player.BeGreeted();
       },
       "claimButton", Price::Nothing, "",
       [](GamePlayer& player) { VisitFromTheBoard(player, {"mapTab", "objectivesButton", "A Festival Is On"}); }},
      {"the free chest",
       [](Save& save) {
         SettleDown(save);
         auto& shop = save.Player().PremiumShopData;
         shop.ChestAmountByType = {};  // other chests in stock would be opened after it
         // With the last refresh forgotten, the free chest is due at once.
         shop.LastFreeChestRefresh = {};
       },
       [](GamePlayer& player) { EnterTheShop(player, ShopSectionType::Chests); }, "freeChest", Price::Nothing, "",
       [](GamePlayer& player) { VisitFromTheBoard(player, {"Shop", "toChests", "freeChest"}); }},
  };
  return deals;
}

}  // namespace endurance
