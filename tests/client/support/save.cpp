#include "tests/client/support/save.h"

#include <algorithm>

#include "client/integration/store/player_prefs_game_access.h"
#include "client/screens/daily_rewards/coordinator_handler.h"
#include "client/state/quests/retention_milestones.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "tests/support/random_player.h"

namespace client {

using namespace engine;

void TakeTheGiftOf(platform::DateTime day) {
  const double days = (day - platform::DateTime::UnixEpoch()).TotalDays();
  StructPlayerPrefField<std::int32_t>(DailyGiftCoordinatorHandler::LastDayKey).Set(static_cast<std::int32_t>(days));
}

Save::Save(HeroType hero) {
  // The robot's clock starts a minute later.
  Clock.Now = platform::DateTime::Utc(2027, 1, 2, 9, 59);
  LogIn();
  if (hero != HeroType::StartingHero) AtLevel(Get<GameMetadataController>().GetHeroByType(hero)->PlayerLevelToUnlock);
  if (hero != HeroType::StartingHero) (*this)(Api.ChangeHero({hero}));
  StartRun(hero);
  // The hero's chest was opened when their first run began.
  if (const auto gift = Get<GameMetadataController>().GetHeroByType(hero)->UnlockChestId)
    Player().PremiumShopData.ChestAmountByType.Remove(*gift);
  // These are unlocked in the course of a newcomer's first run. Here they are unlocked from the start.
  for (const FeatureType feature : {FeatureType::Reroll, FeatureType::Remove}) {
    Game().GameSessionData.Features.ToggleStates[feature] = true;
  }
  // The engine reports a problem, because the login has already selected the starting hero.
  TakeProblems();
}

Save& Save::AtLevel(std::int32_t level) {
  JustRisenTo(level);
  Player().ClaimableNotifications.clear();
  return *this;
}

Save& Save::JustRisenTo(std::int32_t level) {
  const auto resources = Player().Resources;
  // After this many runs, everything that a player of this level knows is unlocked.
  Player().Progress.StatisticsTracker.GamesPlayed = static_cast<std::uint32_t>(level) + 3;
  Since(14);
  // The login computes the level from the cleared stages. Those of the starting hero come last, because the test will
  // play this hero.
  for (const HeroType hero : {HeroType::CrimeWorld, HeroType::Knight, HeroType::StartingHero}) {
    const std::size_t stages = Get<GameMetadataController>().GetHeroByType(hero)->WorldIds.size() * 10;
    const auto progress = [&]() -> auto& { return Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero); };
    // Goes on after the stages that an earlier call has cleared.
    std::size_t step = progress().LastUnlockedWorldIndex * 10 + progress().LastUnlockedStage.value_or(0);
    for (; step < stages && Player().Progress.XpData.Level < level; ++step) {
      progress().LastUnlockedWorldIndex = static_cast<std::int32_t>(step / 10);
      progress().LastUnlockedStage = static_cast<std::int32_t>(step % 10 + 1);
      LogIn();
    }
  }
  EXPECT_GE(Player().Progress.XpData.Level, level);
  Player().Resources = resources;
  return *this;
}

Save& Save::Since(int days) {
  Player().CreationTime = Clock.UnixTimeNow() - std::int64_t{days} * 24 * 3600;
  LogIn();
  return *this;
}

Save& Save::OwningEveryRelic() {
  for (const auto& relic : Content.Relics) Player().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id});
  return *this;
}

Save& Save::InWorld(std::size_t index) {
  const HeroType hero = Game().InGameHeroType;
  Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero).LastUnlockedWorldIndex =
      static_cast<std::int32_t>(index);
  (*this)(Api.EndGame({}));
  LogIn();  // raises the player to the level of that world
  Player().ClaimableNotifications.clear();
  StartRun(hero);
  return *this;
}

Save& Save::InTheLastWorld() {
  return InWorld(Get<GameMetadataController>().GetHeroByType(Game().InGameHeroType)->WorldIds.size() - 1);
}

Save& Save::AfterStages(std::int32_t stages, std::uint32_t seed) {
  RandomPlayer player(*this, seed);
  // The random player may give up the run after the last of these stages. Then it plays them again.
  do {
    player.PlayStages(stages);
    while (!Awaited<PreSpinInputState>()) player.SendARequest();
  } while (Game().GameSessionData.StagesCompleted < stages);
  LogIn();  // awards the levels
  Player().ClaimableNotifications.clear();
  return *this;
}

Save& Save::WithTheStagePaid() {
  Game().StageData.Balance = 2 * GetStageMetadata(Context())->GetModifiedCost(Context());  // enough for debts too
  return *this;
}

Save& Save::WithDearerTollsFrom(std::int32_t stageNumber) {
  const auto dearer = platform::Make<NumericValueGameModifier>();
  dearer->Type = NumericParameterType::StageCurrencyCost;
  dearer->ToAdd = 0.5f;
  const auto activation = platform::Make<ActivateGameModifierAction>();
  activation->Modifier = dearer;
  const auto agreed = platform::Make<OnStageNumberStartedModifier>();
  agreed->StageNumber = stageNumber;
  agreed->Id = platform::Guid::New();
  const auto actions = platform::Make<BaseActionContainer>();
  actions->SubActions.push_back(activation);
  agreed->ToPerform = actions;
  Game().ActiveModifiers.RegisterModifier(Context(), agreed);
  return *this;
}

Save& Save::OutOfSpins() {
  constexpr std::int64_t OutOfReach = 1'000'000;  // no spin earns this much
  std::int64_t& balance = Game().StageData.Balance;
  balance = -OutOfReach;
  Game().StageData.RemainingStageSpins = 1;
  Game().Parameters.ReviveCount = 0;
  (*this)(Api.Spin({1}));
  EXPECT_TRUE(Awaited<GameOverInputState>());
  balance = std::min<std::int64_t>(balance + OutOfReach, GetStageMetadata(Context())->GetModifiedCost(Context()) - 1);
  return Since(14);
}

Save& Save::WithQuestsUnderWay() {
  _hasQuestsUnderWay = true;
  if (!Player().QuestsData) AtLevel(5);
  return *this;
}

void Save::PutTheQuestsToRest() {
  auto& quests = Player().QuestsData;
  if (!quests) return;
  for (const auto& quest : quests->GetAllActiveQuests()) {
    quest->CurrentProgress = quest->Target;
    quests->ChangeQuestStateToClaimAble(*quest, Clock, Debug);
  }
  quests->Claim(Context(), *Get<GameMetadataController>().GameConfig().QuestsConfig);
  quests->ResetStreak();
}

void Save::Write() {
  if (!_hasQuestsUnderWay) PutTheQuestsToRest();
  PlayerPrefsGameAccess store({Clock, Get<GameMetadataController>(), Debug});
  store.SetPlayerState(Get<IGameDataAccess>().GetPlayerState());
  for (const auto& game : Get<IGameDataAccess>().GetAllGames()) store.SetGameState(game);
  if (!_isGreetedByMilestones)
    StructPlayerPrefField<std::int32_t>(RetentionMilestoneRewardContext::LastShownDayKey).Set(INT32_MAX);
  TakeTheGiftOf(Clock.Now);
  // Turns off the reminders of quests, and the question whether the player likes the game.
  PlayerPrefUtil::SetBoolean(OfPlayer("FirstTimePlayerCompletesAllDailyQuestKey"), true);
  PlayerPrefUtil::SetBoolean(OfDevice("RateUsView::_didShowRateUs"), true);
  // Marks the current login streak as already shown.
  if (const auto& streak = Player().ConsecutiveLogins) {
    StructPlayerPrefField<std::int32_t>(OfPlayer("LastLoginIndexKey")).Set(streak->ConsecutiveLogins);
    PlayerPrefUtil::SetBoolean(OfPlayer("MidRunShopDiscountEffectKey"), false);
  }
}

}  // namespace client
