/*
 * A hero's furthest point consists of a world index, a stage and a spin. Completed stages and
 * ended spins move it forward within a world, through Advance, which stores the point and
 * announces it. A won run clears stage and spin and moves on to the next world. HeroOfRun stands
 * before all three handlers and filters out event runs.
 */
#include "engine/meta/progress/hero_progress.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

void GameProgressController::OnSignalReceived(const GameOverSignal& signal) {
  const auto hero = HeroOfRun(signal.Context);
  if (!hero) return;

  // Asked before the counter and the progress change, so that the answer fits the state in which
  // the run ended.
  const bool wasTutorial = _content.GameConfig().TutorialConfig->IsInTutorial(signal.Context);
  ++signal.Context.Player()->Progress.StatisticsTracker.GamesPlayed;
  if (!signal.DidWin) return;
  const auto& worlds = _content.GetHeroByType(signal.Context.Game()->InGameHeroType)->WorldIds;
  // With 5 worlds, a hero at world number 5 stops here. The index can't pass the last world, and
  // the stage and spin are kept.
  if (hero->LastUnlockedWorldNumber() >= std::ssize(worlds)) return;

  hero->LastUnlockedStage.reset();
  hero->LastAchievedSpinNumber = 0;
  // Winning the tutorial clears the stage and spin, but the hero stays in the same world and no
  // signal is sent.
  if (wasTutorial) return;
  ++hero->LastUnlockedWorldIndex;
  _signals.SendSignal(GameProgressUpdatedSignal{signal.Context});
}

void GameProgressController::OnSignalReceived(const StageCompletedSignal& signal) {
  const auto hero = HeroOfRun(signal.Context);
  // The index starts at 0, so completing index 0 gives stage 1. A hero without a stage counts as
  // -1, which is below every stage.
  const std::int32_t stage = signal.StageCompletedIndex + 1;
  if (hero && hero->LastUnlockedStage.value_or(-1) < stage) Advance(signal.Context, *hero, stage, 0);
}

void GameProgressController::OnSignalReceived(const SpinEndedSignal& signal) {
  const auto hero = HeroOfRun(signal.Context);
  if (!hero) return;

  const Game& game = *signal.Context.Game();
  // Pairs compare the stage first and the spin only if the stages are equal. So (2, 9) is before
  // (3, 1), and an equal point sends no signal.
  const std::pair furthest(hero->LastUnlockedStage.value_or(-1), hero->LastAchievedSpinNumber);
  const std::pair now(game.GameSessionData.StagesCompleted, game.StageData.CurrentStageSpinNumber);
  if (furthest < now) Advance(signal.Context, *hero, now.first, now.second);
}

// The context must have a run, because it is used without a check.
platform::Ptr<PlayerHeroData> GameProgressController::HeroOfRun(const IGameContext& context) const {
  if (context.Game()->IsEventGame(_content)) return nullptr;
  return context.Player()->Progress.HeroCatalog.GetOrCreateHeroDataByType(context.Game()->InGameHeroType);
}

void GameProgressController::Advance(const IGameContext& context, PlayerHeroData& hero, std::int32_t stage,
                                     std::int32_t spin) {
  hero.LastUnlockedStage = stage;
  hero.LastAchievedSpinNumber = spin;
  _signals.SendSignal(GameProgressUpdatedSignal{context});
}

void HeroService::OnSignalReceived(const PlayerLeveledUpSignal& signal) {
  for (const auto& [type, hero] : _content.Heroes()) {
    // Only crossing the unlock level counts. For a hero unlocked at level 6, a jump from 4 to 7
    // gives one chest, and the next level-up gives none.
    if (hero->UnlockChestId && !hero->IsUnlocked(signal.PreviousLevel) && hero->IsUnlocked(signal.CurrentLevel)) {
      signal.Context.Player()->PremiumShopData.IncreaseChestAmount(*hero->UnlockChestId, 1);
    }
  }
}

}  // namespace engine
