/*
 * Moves a run from one wait to the next through its input queue and stage data. After a spin,
 * ProcessPostSpinState pays the stage, queues the end of the run or asks for a symbol. Once the
 * answer has left the queue, MoveOn pays a stage that had to wait, starts the next one if nothing
 * is open, and queues a spin or the end of the run. RemainingStageSpins, Balance and WasAwarded
 * carry the decision between these calls, so ProgressToNextStage resets the last two only when it
 * leaves the stage.
 */
#include "engine/logic/run/game_state_controller.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/run/revive_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/run/open_questions.h"
#include "engine/logic/run/stage_end_events.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/notifications/run.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

bool WaitsForNothing(const IGameContext& context) { return context.Game() && context.Game()->InputQueue.Count() == 0; }

// The first question is the one that is being answered. Others that were queued during the spin may still change how
// the stage ends.
bool HasOpenQuestions(const Game& game) { return game.InputQueue.Count() > 1; }

// An endless run repeats the last stage.
std::int32_t StepToNextStage(const IGameContext& context) { return GetStageMetadata(context, 1) ? 1 : 0; }

// Without an events container the event is dropped, and the rest of the stage's end goes on.
void AddEvent(const IGameContext& context, Ref<const IGameEvent> event) {
  if (const auto events = context.EventsContainer()) events->Events.Add(std::move(event));
}

ConcreteRewards GetStageEndRewards(const IGameContext& context) {
  if (!context.Player()->SeasonPass) return {};
  const Game& game = *context.Game();
  const auto bonus = game.GameModuleProvider.TryGet<SeasonPassCurrencyBonusGameModule>();
  // StagesCompleted already includes the stage being paid. On the fourth stage a multiplier of 1.5
  // gives 6, and without the bonus module the amount is 4.
  const float amount =
      (bonus ? bonus->GetCurrencyMultiplier() : 1) * static_cast<float>(game.GameSessionData.StagesCompleted);
  return {Make<RewardDTO>(RewardType::SeasonPassCurrency, CutToWhole<std::int32_t>(amount))};
}

}  // namespace

bool DidAchieveRentAmount(const IGameContext& context) {
  return context.Game()->StageData.Balance >= GetStageMetadata(context)->GetModifiedCost(context);
}

void GameStateController::ProcessPostSpinState(const IGameContext& context) {
  // Payment is tried first, so a last spin that reaches the cost completes the stage instead of
  // ending the run.
  if (TryAwardStageCompleted(context) || TryEndGame(context)) return;
  if (context.Game()->StageData.RemainingStageSpins > 0) {
    _symbolPickController.AddSymbolPickerState(context, RarityType::Common);
  }
}

// If the queue is empty after BringQuestionsInLine, there is nothing to answer, so the steps run
// again until something is waiting.
void GameStateController::MoveOn(const IGameContext& context) {
  do {
    TryProgressToNextStage(context);
    TryAddPreSpinInputState(context);
    BringQuestionsInLine(context);
  } while (WaitsForNothing(context));
}

// Returns true only when the next stage has started. If the payment has just queued something, the
// stage stays and a later call continues, because a paid stage counts as completed without being
// paid again.
bool GameStateController::TryProgressToNextStage(const IGameContext& context) {
  // If a stage reached its cost while questions were open, it is paid only now. Its end event must then be answered
  // before the next stage starts.
  if (!WaitsForNothing(context) || !TryAwardStageCompleted(context) || !WaitsForNothing(context)) return false;
  ProgressToNextStage(context);
  return true;
}

void GameStateController::TryAddPreSpinInputState(const IGameContext& context) {
  if (WaitsForNothing(context) && !TryEndGame(context)) AddPreSpinInputState(context);
}

void GameStateController::AddPreSpinInputState(const IGameContext& context) {
  Game& game = *context.Game();
  const SpinInvestmentConfig& investment = *_content.GameConfig().SpinInvestmentConfig;
  const auto preSpin = Make<PreSpinInputState>();
  // While the locker is closed the options stay unset, but the spin is queued all the same.
  if (_lockers.IsUnlocked(investment.ContentLocker, *context.Player())) {
    preSpin->SpinInvestmentOptions = investment.GetOptions(GetStageMetadata(context)->GetModifiedSpinAmount(context),
                                                           game.StageData.RemainingStageSpins);
  }
  game.InputQueue.AddNewInputState(preSpin, /*isFirst=*/false);
}

void GameStateController::StartNewStage(const IGameContext& context) {
  Game& game = *context.Game();
  const StageMetadata& stage = *GetStageMetadata(context);
  _notifications.Add(Make<NewStageStartedNotification>(game.StageData.StageMetaDataIndex));
  if (const auto& challenge = stage.ChallengeData) {
    game.ActiveModifiers.RegisterModifier(
        context, Make<TemporalSymbolsGameModifier>(challenge->TemporalModiferId, SourceType::StageStartEvent,
                                                   challenge->TemporalSymbols));
  }
  _signals.SendSignal(NewStageStartedSignal{context});

  // Set after the signal, because its receivers may change the number of spins.
  game.StageData.RemainingStageSpins = stage.GetModifiedSpinAmount(context);
  const PlayerHeroData& hero = context.Player()->Progress.HeroCatalog.GetOrCreateHeroDataByType(game.InGameHeroType);
  // A hero without a stored value counts as 0, so the flag is true in the first stage. With a
  // stored 4 it is true only while the run has completed 4 stages.
  game.StageData.IsCurrentBestStageNumber = game.GameSessionData.StagesCompleted == hero.LastUnlockedStage.value_or(0);
  _boardController.ChangeBoardSize(context, _boardController.GetCurrentStageBoardSize(context), /*forceChange=*/false);
}

bool GameStateController::TryAwardStageCompleted(const IGameContext& context) {
  Game& game = *context.Game();
  GameStageData& stage = game.StageData;
  // A paid stage stays paid, even if its end event has lowered the balance since.
  if (stage.WasAwarded) return true;
  if (!DidAchieveRentAmount(context) || HasOpenQuestions(game)) return false;

  // Set before any signal or reward, so that a call made from one of those steps finds the stage
  // already paid.
  stage.WasAwarded = true;
  ++game.GameSessionData.StagesCompleted;
  TryStartEndlessMode(context);
  game.ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::CurrentStageAbsoluteSpinAmount, 0);
  _signals.SendSignal(StageCompletedSignal{context, stage.StageMetaDataIndex});

  // Unused spins are worth extra: a completion amount of 5 with 2 spins left at 3 each gives 11.
  const std::int32_t currency = _shopService.GetInGameCurrencyForStageCompletion(game, stage.StageMetaDataIndex) +
                                stage.RemainingStageSpins * _content.GameConfig().MidRunShopTokensPerSpinRemaining;
  game.Inventory.InGameCurrencyAmount += currency;
  const ConcreteRewards rewards = GetStageEndRewards(context);
  _rewardLogicController.GiveRewardsToPlayer(context, rewards, /*shouldMultiply=*/true);
  AddEvent(context, CreateStageCompletedEvent(context, currency, rewards));
  // Comes last, so that a question it queues finds the stage fully paid.
  _stageEndEventController.HandleStageEnd(context);
  return true;
}

void GameStateController::TryStartEndlessMode(const IGameContext& context) {
  Game& game = *context.Game();
  // Tested for equality so that it happens once: the count rises by one per paid stage, so a
  // target of 12 matches at 12 and no longer at 13.
  if (game.GameSessionData.StagesCompleted != _content.GetWorldById(game.WorldId)->TargetStagesToComplete) return;
  game.WorldData.IsEndlessMode = true;
  AddEvent(context, Make<CompletedRequiredStagesEvent>());
  _signals.SendSignal(CompletedRequiredStagesSignal{context});
}

Ref<StageCompletedEvent> GameStateController::CreateStageCompletedEvent(const IGameContext& context,
                                                                        std::int32_t inGameCurrencyAmountAwarded,
                                                                        ConcreteRewards stageEndRewards) {
  // The run's index has not moved yet, so the next stage is read one step ahead. After the last
  // stage the step is 0 and the event announces the same stage again.
  const StageMetadata& next = *GetStageMetadata(context, StepToNextStage(context));
  const auto event = Make<StageCompletedEvent>();
  event->NextStageCost = next.GetModifiedCost(context);
  event->NextStageSpinsCount = next.GetModifiedSpinAmount(context);
  event->RemoveSymbolTokenRewardAmount = _removeEntityController.GetTokensRewardAmount(context);
  event->RerollTokensRewardAmount = _rerollPickerController.GetTokensRewardAmount(context);
  if (next.BoardSize && _boardController.CanBoardGrowToSize(context, *next.BoardSize, /*forceChange=*/false)) {
    event->NewBoardSize = next.BoardSize;
  }
  event->InGameCurrencyAwarded = inGameCurrencyAmountAwarded;
  event->StageEndRewards = std::move(stageEndRewards);
  return event;
}

bool GameStateController::TryEndGame(const IGameContext& context) {
  Game& game = *context.Game();
  if (game.StageData.RemainingStageSpins > 0 || HasOpenQuestions(game)) return false;
  const auto gameOver = Make<GameOverInputState>();
  // Endless mode begins when the target number of stages is completed, so a run that fails later
  // still counts as won.
  gameOver->DidWin = game.WorldData.IsEndlessMode;
  gameOver->ReviveData = _content.GameConfig().Revive->GetOffer(game.Parameters.ReviveCount);
  game.InputQueue.AddNewInputState(gameOver, /*isFirst=*/false);
  return true;
}

void GameStateController::ProgressToNextStage(const IGameContext& context) {
  GameStageData& stage = context.Game()->StageData;
  stage.StageMetaDataIndex += StepToNextStage(context);
  stage.CurrentStageSpinNumber = 0;
  // Coins above the cost are not carried over: 120 coins at a cost of 100 still leave 0 for the
  // next stage.
  stage.Balance = 0;
  // If this stayed true, TryAwardStageCompleted would accept the new stage without a payment or a
  // check of its cost.
  stage.WasAwarded = false;
  StartNewStage(context);
}

}  // namespace engine
