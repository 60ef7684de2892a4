/*
 * Leads the robot through ordinary play first, then through a list of stagings, and ends by
 * writing the texts and checking the result. Each staging is a function that prepares or opens
 * something, and a script with which the robot reaches the scene and leaves it again. The
 * functions work directly on the services and controllers in the scope of the Game scene. All of
 * it happens in one running game, so a staging begins where the one before it ended.
 */
#include "app/tour.h"

#include <algorithm>
#include <ranges>

#include "client/analytics/events/offers.h"
#include "client/contracts/screens/boost_sequence.h"
#include "client/contracts/screens/commercial_break.h"
#include "client/contracts/screens/consecutive_login.h"
#include "client/contracts/screens/relic_popups.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/contracts/screens/unlock_sequence.h"
#include "client/contracts/service_settings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/account/rate_us_popup.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/screens/offers/special_offer_data.h"
#include "client/screens/owed_rewards/compensation.h"
#include "client/screens/picker/offer/rv_offer.h"
#include "client/screens/settings/speed_popup.h"
#include "client/screens/spare/meta_dailies.h"
#include "client/screens/spare/missed_rewards.h"
#include "client/screens/spare/next_payment.h"
#include "client/screens/spare/pay_window.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/async/application.h"
#include "platform/core/digest.h"
#include "platform/scene/scenes.h"
#include "robot/habits.h"
#include "robot/tour.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/simulated_live_ops.h"

namespace app {

using namespace client;
using namespace platform;

namespace {

// Looks the object up afresh at each call, in the Game scene, which must be loaded by then.
template <class T>
T& Get() {
  return TheScenes().Find("Game")->Get<T>();
}

ScenesController& Screens() { return Get<ScenesController>(); }

void SendTheGoblin() {
  auto& liveOps = Get<sandbox::SimulatedLiveOps>();
  // Replaces the sample's texts with this one entry, a path in place of the usual configuration
  // address. It has to happen before the delivery, which sends the sample as it then is.
  liveOps.Samples().at("usual_goblin").Texts = {{"LootGoblinConfigURLKey", "/loot-goblin"}};
  liveOps.Deliver("usual_goblin");
}

void SendRollingOffers() { Get<sandbox::SimulatedLiveOps>().Deliver("stepping_stones"); }

void OfferABundle() {
  const auto& bundles = Get<VarnholdResourceProvider>().GetAllPremiumBundles();
  // The bundle is found by the name of its file, and the offer below then takes its id.
  const auto cargo = std::ranges::find(bundles, "ferry_cargo", [](const auto& bundle) { return bundle->FileStem(); });
  // Stops with a clear message if the content no longer has the bundle, since the end of the list
  // can't be read from.
  if (cargo == bundles.end()) throw robot::Failure("The bundle that the tour offers is gone");
  // The end is 7200 seconds, or two hours, ahead by the game's own clock, so that the offer is
  // still open when the robot taps it.
  const DateTime end = Get<ClientTimeProvider>().GetCurrentUtcDateTime().AddSeconds(2 * 3600);
  Get<SpecialOfferData>().Update(std::make_shared<engine::PremiumShopSpecialOfferDTO>(
      engine::PremiumShopSpecialOfferDTO{(*cargo)->Id(), 0, 1, end}));
}

// Sample data for the screens after a stage: the present stage is completed, with one of each gain.
Ref<StageCompletedData> AClearedStage() {
  // The figures are read from the run at hand, so this may only be called while there is one.
  GameDataController& run = Get<GameDataController>();
  const auto stage = Make<StageCompletedData>();
  stage->Hero = run.CurrentHero();
  stage->WorldIndex = run.WorldIndex().value_or(-1);
  // At least 1, even before a stage is completed: 0 becomes 1, and 4 stays 4. Both fields get the
  // same number, so this stage is also the best one.
  stage->NewStageIndex = stage->BestScoreStageIndexWithHero =
      std::max(1, static_cast<std::int32_t>(run.StageCompletedIndex().Data().Value()));
  stage->NextStageCost = run.StageCost().Data().Value();
  stage->NextStageSpinsCount = static_cast<std::int32_t>(run.RemainingSpins().Value());
  stage->XPAwarded = {10, 10};
  stage->RemoveSymbolTokenRewardCount = stage->RerollTokenRewardCount = 2;
  stage->NextRarityInsurance = engine::RarityType::Epic;
  stage->CountToNextRarity = 3;
  // Takes three symbols at most, and fewer if the content has fewer.
  for (const auto& symbol : Get<VarnholdResourceProvider>().GetAllSymbols() | std::views::take(3))
    stage->UnlockedEntities.push_back(symbol->Id());
  return stage;
}

// Takes the first symbol and the first booster, so the content must have one of each. The flight
// starts from the middle of the world, because no tap gives it a place.
void BoostASymbol() {
  const auto& content = Get<VarnholdResourceProvider>();
  ShowBoostSymbolOnGameBoard(Screens(), {.SymbolId = content.GetAllSymbols().front()->Id(),
                                         .BoosterId = content.GetAllBoosters().front()->Id(),
                                         .StartingScreenPosition = Node::World().WorldRect().Center()})
      .Forget();
}

// The loading screen stays for as long as the hold lives. As a local of this coroutine it lasts
// for the 100 frames and goes when the coroutine ends; without a name it would be gone at once.
Task<> KeepWaiting() {
  const Hold loading = Screens().ShowLoadingScreen("Tour");
  co_await Application::Loop().DelayFrames(100);
}

// Arrange is a plain function pointer, so the lambdas in the list can't capture anything and fetch
// what they need through Get. Detour is a script in the robot's commands, one to a line.
// Arrangements that open a scene forget its task instead of waiting for it, because the robot has
// to run the frames in which the scene plays.
struct Staging {
  void (*Arrange)();
  const char* Detour;
};

// The order matters. The first entry takes the server away and the second brings it back, without
// which the later ones would play offline. LastMilestoneReached is likewise opened by one entry
// and unloaded by the next. Most scripts end with "go on" or close what they opened, so that the
// next can begin. A new entry has to do the same.
const Staging Stagings[]{
    // These first change the world outside the game, and then play on to the scene.
    {[] { Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Gone); },
     "open Shop\ntap toGems\ntap Bowl of Gems\nmeet NoInternetPopup"},
    {[] { Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Sound); }, "go on"},
    {SendTheGoblin, "wait 1\nplay until GoblinScreens"},
    // The third offer has a booster.
    {SendRollingOffers,
     "wait 1\ngo on\nopen Shop\ntap rollingOffer\nmeet RollingOffer\ntap claimButton\nwait 8\ntap claimButton\n"
     "wait 8\ntap claimButton\nwait 8\ntap close\nwait 0.5\ntap returnBackButton\nopen heroesTab\n"
     "tap boosterButton\nlook\ngo on"},
    {OfferABundle, "open heroesTab\nwait 1\ntap specialOfferButton\nlook\ngo on"},
    {[] { Get<sandbox::SimulatedLiveOps>().Deliver("lantern_festival"); },
     "play until KinoaProgressionTemplate\ngo on"},
    {[] { Get<sandbox::SimulatedLiveOps>().Deliver("herons_catch"); },
     "play until KinoaCustomOneButtonOneImageTemplate\ngo on"},
    {[] { Get<sandbox::SimulatedLiveOps>().Deliver("fen_gazette"); },
     "play until KinoaLocalizationPopupTemplate\ngo on"},
    // These scenes are opened directly, because play reaches them only with rare luck, a slow server, a very old save
    // or after many runs.
    {[] { ShowChoicePopup<RateUsPopup>(Screens(), "RateUsPopUp").Forget(); }, "meet RateUsPopUp\ngo on"},
    {[] { ShowConsecutiveLoginPopUp(Screens()).Forget(); }, "meet ConsecutiveLogin\ngo on"},
    {[] { ShowInterstitialAds(Screens()).Forget(); }, "meet InterstitialAds\ngo on"},
    {[] {
       // Takes the first symbol of the spin context, which must not be empty. By this point the
       // tour has already played.
       const auto& symbols = Get<SpinContext>().Symbols();
       ShowPickerRVOffer(Screens(), {PickerRVOfferType::Upgrade, symbols.begin()->second}).Forget();
     },
     "meet PickerRVOffer\ngo on"},
    {[] { ShowHeroUnlocked(Screens(), engine::HeroType::Knight).Forget(); }, "meet HeroUnlocked\ntap accept\nwait 1"},
    {[] { ShowUnlockSequence(Screens(), {{UnlockFeaturesType::Tournament}}).Forget(); },
     "meet UnlockSequenceScreen\ngo on"},
    {[] { ShowHeroUnlockedTournament(Screens(), engine::HeroType::Knight).Forget(); },
     "meet HeroUnlockedTournament\ngo on"},
    {[] { ShowPreRelicPickerGetMoreRelicsPopup(Screens(), {.RelicsNeededText = 1}).Forget(); },
     "meet RelicPickerCommunicationsPopup\ntap accept\nwait 1"},
    {[] { KeepWaiting().Forget(); }, "meet LoadingScreen 1.2\nwait 2"},
    {BoostASymbol, "meet BoostSymbolOnGame 0.1\nwait 3"},
    {[] { ShowRageClickAnimationSpeedPopup(Screens()).Forget(); }, "meet RageClickAnimationSpeedPopUp\ngo on"},
    {[] { ShowCompensation(Screens(), CompensatedFor::Equipment, 150).Forget(); }, "meet CompensationSprint10\ngo on"},
    // These scenes are opened directly, because the game itself never opens them.
    {[] { ShowMetaDailies(Screens()).Forget(); }, "meet MetaDailies\ntap close\nwait 1"},
    {[] {
       using enum ClientRewardType;
       ShowNeededToBeClaimedScene(Screens(), {{HardCurrency, 30}, {SoftCurrency, 400}}).Forget();
     },
     "meet ClaimPreviousQuestsPopup\ngo on"},
    {[] { ShowNextGamePaymentPopup(Screens(), AClearedStage()).Forget(); },
     "meet NextStagePaymentPopup\ntap continue\nwait 1"},
    {[] { ShowStageCompletedPayPopup(Screens(), {AClearedStage(), [] {}}).Forget(); },
     "meet StageCompletedPayPopup 5\ntap continueButton\nwait 3"},
    // The scene is opened without its flow, because that would cover it at once with the end of the run.
    {[] { Screens().Show("LastMilestoneReached").Forget(); }, "meet LastMilestoneReached"},
    {[] { Screens().UnloadScene("LastMilestoneReached").Forget(); }, "wait 1"},
    {[] { Screens().Show(SceneConsts::Lobby).Forget(); }, "meet Lobby 2\ntap questsButton\nmeet DailyQuests"},
};

}  // namespace

// The game must have started, because the settings and services are taken from its scopes.
void TourEveryScene(robot::Robot& player, const std::string& folder) {
  // The console knows its code only by a digest, so the digest of the tour's code is put in before
  // play begins. This replaces one that the start may have read from the home.
  if (const auto settings = TheScenes().Global().TryGet<ServiceSettings>())
    settings->ConsoleAccessDigest = Sha256Hex(robot::ConsoleCodeOfTours);
  robot::Tour tour(player, folder);
  // Ordinary play comes first, and the stagings add the scenes that it doesn't reach.
  tour.Play();
  for (const auto& [arrange, detour] : Stagings) {
    // The arrangement runs between frames, and its effects show once the script lets time pass.
    arrange();
    tour.Follow(detour);
  }
  // Written before the checks, so that a tour that fails still leaves its texts to look at.
  tour.WriteTexts(folder + "/texts.txt");
  // Throws first if a picture is missing, so illegible texts are reported only once the tour is
  // complete.
  tour.ThrowIfAnyIsMissing();
  tour.ThrowIfAnyIsIllegible();
}

}  // namespace app
