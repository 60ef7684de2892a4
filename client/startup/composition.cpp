#include "client/startup/composition.h"

#include "client/utils/module.h"

namespace client {

// Also declares the module, so that a new folder needs only one line below.
#define ADDRESS_OF(module)      \
  [] {                          \
    extern const Module module; \
    return &module;             \
  }()

// The modules of all folders. Their services are initialised in this order. Comments say what else depends on it.
constexpr const Module* Modules[] = {
    ADDRESS_OF(UtilsModule),
    ADDRESS_OF(AnalyticsModule),
    ADDRESS_OF(InfraConditionsModule),
    ADDRESS_OF(InfraContentModule),
    ADDRESS_OF(InfraIdentityModule),
    ADDRESS_OF(IntegrationMirrorsModule),
    ADDRESS_OF(IntegrationModule),

    ADDRESS_OF(StateHeroesModule),
    ADDRESS_OF(StateEquipmentModule),
    ADDRESS_OF(StateChestsModule),
    ADDRESS_OF(StateUnlocksModule),
    ADDRESS_OF(StateSettingsModule),
    ADDRESS_OF(StateTutorialModule),
    ADDRESS_OF(StateBarsModule),
    ADDRESS_OF(StateShopModule),
    ADDRESS_OF(StateTournamentModule),
    ADDRESS_OF(StateQuestsModule),
    ADDRESS_OF(StateStoreModule),
    ADDRESS_OF(StateAdvertsModule),
    ADDRESS_OF(StateInterstitialsModule),

    // liveops/ comes before reporting/, because its provider of analytics must be the first.
    ADDRESS_OF(LiveopsModule),
    ADDRESS_OF(ReportingModule),

    // tutorial/ comes after ui/, because it replaces the ScenesController.
    ADDRESS_OF(UiModule),
    ADDRESS_OF(TutorialModule),
    ADDRESS_OF(UiItemsModule),
    ADDRESS_OF(UiFlightsModule),
    ADDRESS_OF(UiRewardsModule),

    ADDRESS_OF(RunMachineModule),
    ADDRESS_OF(RunBoardModule),
    ADDRESS_OF(RunAnimationModule),
    ADDRESS_OF(RunGainsModule),
    ADDRESS_OF(RunJackpotModule),
    ADDRESS_OF(RunStageModule),
    ADDRESS_OF(RunSpecialStagesModule),
    ADDRESS_OF(RunPlaybackModule),
    ADDRESS_OF(RunGoblinModule),
    ADDRESS_OF(RunShopCurrencyModule),
    ADDRESS_OF(RunRelicsModule),
    ADDRESS_OF(RunPanelsModule),
    ADDRESS_OF(RunSpareModule),

    ADDRESS_OF(ScreensQuestionMarkModule),
    ADDRESS_OF(ScreensPickerModule),
    ADDRESS_OF(ScreensInventoryModule),
    ADDRESS_OF(ScreensLibraryModule),
    ADDRESS_OF(ScreensMidRunShopModule),
    ADDRESS_OF(ScreensBoostersModule),
    ADDRESS_OF(ScreensModifiersModule),
    ADDRESS_OF(ScreensRelicPopupsModule),
    ADDRESS_OF(ScreensStageEndModule),
    ADDRESS_OF(ScreensReviveModule),
    ADDRESS_OF(ScreensRunEndModule),

    ADDRESS_OF(ScreensItemInfoModule),
    ADDRESS_OF(ScreensChestsModule),
    ADDRESS_OF(ScreensShopModule),
    ADDRESS_OF(ScreensEquipmentModule),
    ADDRESS_OF(ScreensHeroesModule),
    ADDRESS_OF(ScreensHeroUnlockedModule),
    ADDRESS_OF(ScreensLevelUpModule),
    ADDRESS_OF(ScreensSeasonPassModule),
    ADDRESS_OF(ScreensAchievementsModule),
    ADDRESS_OF(ScreensLoginStreakModule),
    ADDRESS_OF(ScreensRewardsModule),
    ADDRESS_OF(ScreensOwedRewardsModule),
    ADDRESS_OF(ScreensConnectionModule),

    // Popups with the same PopupTurn open in the order of these folders.
    ADDRESS_OF(ScreensQuestsModule),
    ADDRESS_OF(NotificationsModule),
    ADDRESS_OF(ScreensDailyRewardsModule),
    ADDRESS_OF(ScreensPiggyBankModule),
    ADDRESS_OF(ScreensProgressMapModule),

    ADDRESS_OF(ScreensAccountModule),
    ADDRESS_OF(ScreensRemindersModule),
    ADDRESS_OF(ScreensOffersModule),
    ADDRESS_OF(ScreensObjectivesModule),
    ADDRESS_OF(ScreensBarsModule),
    ADDRESS_OF(ScreensSettingsModule),
    ADDRESS_OF(ScreensSpareModule),
    ADDRESS_OF(ScreensTournamentModule),
    ADDRESS_OF(ScreensTournamentEndModule),
    ADDRESS_OF(ConsoleModule),
    ADDRESS_OF(StartupModule),

    // run/loop/ is the last, because the loop starts as soon as it is initialised.
    ADDRESS_OF(RunControlsModule),
    ADDRESS_OF(RunLoopModule),
};

#undef ADDRESS_OF

void RegisterGameComponents() {
  for (const Module* const module : Modules) module->RegisterTypes();
}

void InstallGlobal(platform::Scope& global) {
  for (const Module* const module : Modules) module->InstallGlobal(global);
}

void InstallRun(platform::Scope& run) {
  for (const Module* const module : Modules) module->InstallRun(run);
}

}  // namespace client
