/*
 * Holds the robot's knowledge of the game in constant tables. Autoplay goes through the habits
 * anew at each look at the screen and follows the first that finds something to tap, so the order
 * of entries is part of their meaning. An errand slips one more habit into that list for a while,
 * and the headlines pick what the report mentions. Byways and detours are scripts with one command
 * per line. Each table is built at its first call and lives until the program ends, so the
 * returned spans stay valid.
 */
#include "robot/habits.h"

namespace robot {

std::span<const Habit> Habits() {
  // Names are tried from left to right. In Picker, "Legendary" wins over "Rare", and one of the
  // three options is chosen only if no rarity can be tapped; with TakesOffers, a reroll comes
  // before them all. Game must stay behind the popups and keep its name, because FindMove inserts
  // an errand's habit right before it. Its "spin" must stand alone: Move::IsSpin compares the
  // whole string, so "spin|close" would not count. Common and NavigationBar get their turn only
  // when Game offers nothing.
  static const std::vector<Habit> habits{
      {"Preloader", {"accept", "Play on"}},
      {"NoInternetPopup", {"accept"}},
      {"RageClickAnimationSpeedPopUp", {"accept"}},
      {"LocalNotificationPopup", {"declineButton"}},
      {"KinoaCustomOneButtonOneImageTemplate", {"close"}, {"mainButton"}},
      {"KinoaLocalizationPopupTemplate", {"close"}},
      {"RateUsPopUp", {"close"}},
      {"CloudSavePopUp", {"loadButton"}},
      {"ExternalIdLoginPopup", {"skipButton"}},
      {"CompensationSprint10", {"claimButton"}},
      {"ClaimPreviousQuestsPopup", {"claimButton"}},
      {"SeasonPassEndPopup", {"claimButton"}},
      {"SeasonPassPremiumOffer", {"close"}, {"purchaseButton"}},
      {"InterstitialAds", {"continuePlayButton"}},
      {"KinoaProgressionTemplate", {"claimButton", "close"}},
      {"RollingOffer", {"close"}, {"claimButton"}},
      {"SpecialOfferPopup", {"close"}},
      {"DailyRewards", {"claimButton", "close"}},
      {"GenericRewardDisplay", {"rewardsSummaryWindow"}},
      {"BoosterPopup", {"close"}},
      {"ConsecutiveLogin", {"continueButton"}},
      {"PiggyBankPopup", {"breakButton", "close"}},
      {"RetentionMilestoneReward", {"claimNextButton", "thanksButton"}},
      {"GachaLevelUpPopup", {"continueButton"}},
      {"GachaLevelInfoPopup", {"close"}},
      {"GatchaScreen",
       {"openNextButton", "collectButton", "closeButton", "playNewHeroButton", "screenButton"},
       {"tryWatchAdButton"}},
      {"RegistrationPopup", {"acceptButton"}},
      {"TournamentInfoPopup", {"continueButton"}},
      {"HeroUnlockedTournament", {"laterButton"}},
      {"TournamentsEndedPopup", {"claimButton", "continueButton"}},
      {"TournamentLeaderboard", {"closeButton"}},
      {"TournamentRestartPopup", {"close"}},
      {"WorldCompletePopup", {"completeButton"}},
      {"UnlockSequenceScreen", {"continueButton"}},
      {"HeroLevelUp", {"tapToContinueButton"}, {"tapToSeeRVButton"}},
      {"StageEndMap", {"fastCloseButton"}},
      {"ModifiersContentPopup", {"closeButton"}},
      {"DifficultyStageModifiers", {"exitButton"}},
      {"EntityInfoPopup", {"confirm", "close"}},
      {"SymbolPickFromInventoryPopup", {"confirmButton", "entity_tile"}},
      {"ObjectivesCenter", {"close"}},
      {"DailyQuests", {"noThanksButton", "claimAllButton", "close"}, {"watchAdButton"}},
      {"Achievements", {"claimButton", "close"}},
      {"HeroUnlocked", {"openChest", "accept"}},
      {"EndRunScreen", {"continueButton"}, {"watchAdForDoubleRewardsButton"}},
      {"OutOfSpins", {"advertOffer", "closeButton"}, {"kinoaOffer"}},
      {"Library", {"close"}},
      {"HeroCenter", {"next|previous|play"}},
      {"PickerRVOffer", {"decline"}, {"watch"}},
      {"Picker",
       {"Legendary", "Epic", "Rare", "option1|option2|option3", "close"},
       {"reroll|rerollAdvert|rerollForAdvert"}},
      {"GoblinScreens",
       {"chase", "firstAppearCloseButton", "infoPopupCloseButton", "letGo", "goOn", "collect"},
       {"buy"}},
      {"QuestionMarkEvent", {"accept", "option"}, {"claimAll", "claimDouble"}},
      {"HowToGetRelicPickerInfoPopup", {"accept"}},
      {"RelicPickerCommunicationsPopup", {"accept"}},
      {"BoosterPackOpening", {"skipButton"}},
      {"MidRunShop",
       {"tapToContinueButton", "confirmButton", "close", "symbol1|symbol2|symbol3|pack|upgrade|exitShopButton"},
       {"advert"}},
      {"Shop", {"confirmButton"}},
      {"PlayerProgressMapWindow", {"exitButton"}},
      {"DailyQuestsAndSeasonPass", {"noThanksButton", "claimButton"}},
      {"Game", {"relic", "spin", "close", "decline", "returnButton"}},
      {"Common", {"close", "clickArea"}},
      {"NavigationBar", {"returnBackButton"}},
  };
  return habits;
}

std::span<const std::string_view> Headlines() {
  // Autoplay::Report compares these with whole texts, so "Level up! 5" would not match. It looks
  // for them before taps other than a spin; before a spin it looks for the stage instead.
  static const std::vector<std::string_view> headlines{"Level up!", "Choose your hero", "Out of spins",
                                                       "What a voyage!", "The run is over"};
  return headlines;
}

// RunErrands goes through these in order and skips one whose start can't be tapped. The second
// taps shopTab, then toChests, then "Open" as long as there is one, and otherwise "Free".
// switchToRemove is a shortcut because a habit would tap it again at each look. The satchel's own
// "close" comes before the "spin" of the Game entry, so the errand doesn't end with the satchel
// open.
std::span<const Errand> Errands() {
  // Chests come first, so that the next run, which the heroes' tab starts, has their relics.
  static const std::vector<Errand> errands{
      {"shopTab", {"Shop", {"claimLabel"}}},  // the daily gift
      {"shopTab", {"Shop", {"Open", "Free"}}, "toChests"},
      {"seasonTab"},
      // Symbols have this mark only while the satchel's mode for removing them is on and the player has tokens for it.
      {"satchel", {"Game", {"removeMark", "close"}}, "switchToRemove"},
      {"heroesTab"}};
  return errands;
}

std::span<const Byway> Byways() {
  // Each script taps its own start first, and looks before it taps on.
  static const std::vector<Byway> byways{{"difficulty", "tap difficulty\nlook\ntap exitButton"},
                                         {"relicPickerInfoButton", "tap relicPickerInfoButton\nlook\ntap accept"},
                                         {"pack",
                                          "tap pack\nlook\ntap confirmButton\ntap entity_tile\ntap confirm\n"
                                          "meet BoosterPackOpening 0.4\nwait 3"}};
  return byways;
}

std::span<const std::string> Detours() {
  // This ends with a newline, as the two pieces below do, so that they can be strung together:
  // five of these make 30 commands.
  const std::string openAChest = "open Shop\ntap toChests\nwait 1\ntap Peat Box\nwait 0.5\ngo on\n";
  // The time is skipped between pause and resume, so the game finds it changed on its return. Two
  // of these in a row make two returns and skip 48, which a single "skip 48" would not replace.
  const std::string aDayLater = "pause\nskip 24\nresume\nwait 5\ngo on\n";
  std::string switchDebugMode;
  // The result is seven equal lines. The second detour uses them twice, before it opens the
  // console and after it has loaded the user.
  for (int taps = 0; taps < 7; ++taps) switchDebugMode += "tap debugCorner\n";
  // The order matters beyond the first two entries: the fourth joins the tournament whose
  // leaderboard the fifth opens. Skipped time adds up, too. The four uses of aDayLater make 96
  // before the last entry skips 720, which is 30 times 24, so what needs the running season must
  // stand before that one.
  static const std::vector<std::string> detours{
      // This comes first, because the device's save must still be the newest that the server knows.
      "tap topBarSettingButton\ntap signInButton\nlook\ntap socialButton\ntap Agree\nmeet GenericRewardDisplay 0.4\ngo "
      "on",
      // From here on everything is unlocked, also what a few runs don't unlock.
      switchDebugMode + "tap Dev Console\ntap password\ntype " + std::string(ConsoleCodeOfTours) +
          "\nlook Console\ntap Load a user\ntap As cloud\nwait 2\n" + switchDebugMode + "go on\nplay 1\ngo on",
      "open tournamentTab\nuntil Prizes by place\nlook\ntap infoButton\nlook\ntap continueButton\ntap returnBackButton",
      "wait 1\nopen tournamentTab\ntap joinButton\nuntil That's me\ngo on",
      "play 2\nlook Race\ntap leaderboard\nlook\ntap closeButton\nwait 1",
      "open tournamentTab\ntap restartButton\nlook\ntap close\nwait 1\ntap returnBackButton\nplay on",
      "open seasonTab\ntap questsPage\ntap achievementsButton\nlook\ngo on",
      "open Levels\ntap objectivesButton\nlook\ngo on",
      // The tournament's result comes on the next day.
      aDayLater + "play 1\ngo on",
      "open Shop\nlook\ntap toChests\ntap progressBarController\nlook\ntap close\nwait 0.5\ntap returnBackButton",
      "open Levels\nlook\ntap exitButton",
      "open Shop\ntap toChests\nwait 1\ndrag 540 600 540 1100\nwait 1\ntap piggyBankButton\nlook\ntap close\nwait "
      "0.5\ntap returnBackButton",
      "open Shop\nwait 1\ntap dailyGift\nlook\ntap close\nwait 0.5\ntap returnBackButton",
      "open Shop\ntap toFlorins\nwait 1\ndrag 540 1020 540 1400\nwait 1\nlook NoAdverts\ntap returnBackButton",
      "open Relics\nlook\ntap returnBackButton",
      "tap SlotItem\nlook\ntap close\nwait 0.5",
      "tap satchel\nlook Satchel\ntap library\nlook\ntap close\nwait 0.5\ntap close",
      "tap topBarSettingButton\nlook Menu\ntap Language\nlook\ntap close\nwait 1\ntap close\nwait 1",
      "open Shop\ntap toGems\ntap Bowl of Gems\ntap Buy\nmeet Toasts\nwait 2\ngo on",
      "open seasonTab\nlook\ntap premiumPassButton\nlook\ntap close\nwait 0.5\ntap questsPage\nlook QuestsTab\ngo on",
      // These chests are enough for the shop's next level.
      openAChest + openAChest + openAChest + openAChest + openAChest,
      // Each return brings one free basket, however long it took. With the day's second, and no more left, the game
      // asks whether to remind of the next.
      aDayLater + aDayLater + "run errands",
      // A goblin comes at random, but not on the two days after its last visit.
      aDayLater + "play until GoblinScreens\ngo on",
      // The season is over.
      "pause\nskip 720\nresume\nwait 5\ngo on\nplay until SeasonPassEndPopup",
  };
  return detours;
}

}  // namespace robot
