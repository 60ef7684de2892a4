#include "client/run/stage/stage_completed_handler.h"

#include <algorithm>

#include "client/analytics/events/run.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/stage_end.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/transition_context.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/board_growth.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/run/stage/stage_progress_bar.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/api/forecast.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/model/run/input_states.h"
#include "platform/async/task_extensions.h"
#include "platform/reactive/await.h"

namespace client {

using namespace platform;

namespace {
constexpr float TransitionFromMapSeconds = 1;
}  // namespace

Task<> StageCostReachedClientEventHandler::HandleInternal(Ref<const StageCostReachedClientEvent>, SpinContext&) {
  return _animationPlayer.PlayTargetReachedAnimation();
}

StageCompletedEventHandler::StageCompletedEventHandler(
    const VarnholdResourceProvider& resourceProvider, IMetaEngineBridge& metaEngineBridge, GameDataController& gameData,
    PlayerDataController& playerData, HeroesData& heroesData, const SpecialStageContext& specialStages,
    IInterstitialAdsContext& interstitialAds, engine::IAnalyticsEventProvider& analytics, AudioLinkManager& audioLink,
    ScenesController& scenes, ScenesControllerTransitionContext& transitions, TutorialGlobalEvents& tutorialEvents,
    StageCompletedAnimationPlayer& animationPlayer)
    : _resourceProvider(resourceProvider),
      _metaEngineBridge(metaEngineBridge),
      _gameData(gameData),
      _playerData(playerData),
      _heroesData(heroesData),
      _specialStageContext(specialStages),
      _interstitialAdsContext(interstitialAds),
      _analyticsEventProvider(analytics),
      _audioLink(audioLink),
      _scenesController(scenes),
      _transitionContext(transitions),
      _tutorialGlobalEvents(tutorialEvents),
      _stageCompletedAnimationPlayer(animationPlayer) {}

void StageCompletedEventHandler::Inject(AnimationSpeedRageContext& rage,
                                        IMainGameStateController& mainGameStateController,
                                        IInGameNotificationCoordinator& gameNotificationCoordinator,
                                        BoardGrowth& boardGrowth, const VarnholdResourceQuery& resourceQuery) {
  SpinEventHandlerBase::Inject(rage);
  _mainGameStateController = mainGameStateController;
  _gameNotificationCoordinator = gameNotificationCoordinator;
  _boardGrowth = boardGrowth;
  _resourceQuery = resourceQuery;
}

Task<> StageCompletedEventHandler::HandleInternal(Ref<const Event> event, SpinContext& context) {
  _gameData.Announce();
  const Hold music = _audioLink.PlayAndHold(AudioLinkType::StageCompleteMusicLoop);
  Hold requestDelayChestFTUE = _tutorialGlobalEvents.RequestDelayChestFTUE();
  // Keeps the shown numbers while the milestones' rewards are added, because the spin's own holds don't cover those.
  const Hold currencies = HoldShownValues(_playerData.HardCurrency(), _playerData.SoftCurrency());
  const Hold shopCurrency = HoldShownValues(_gameData.MidRunShopCurrency());
  Hold playerLevel = HoldShownValues(_playerData.PlayerExperienceToLevelUp(), _playerData.PlayerLevelIndex(),
                                     _playerData.PlayerExperience());

  const Task<Data> creation = CreateStageCompletedData(std::move(event), context.DidReachHighScoreThisSpin());
  co_await UnlessClosed(creation);
  const Data data = creation.Result();
  _stageCompletedAnimationPlayer.PlayStageEndCelebrationGreenBar();
  // From the map on, these show their true values again, because the player can open the shop there and must see its
  // effects.
  const auto showCurrencies = [this] {
    _playerData.HardCurrency().EndHoldsOfShownValue();
    _playerData.SoftCurrency().EndHoldsOfShownValue();
  };
  const Subscription ashore = _scenesController.IsAnyNavBarSceneOpened().Subscribe([&](bool isOpen) {
    if (isOpen) showCurrencies();
  });
  co_await ShowMap(data, [&] {
    showCurrencies();
    playerLevel.Dispose();
  });
  ReportStageCleared(*data, context.DidReachHighScoreThisSpin());
  if (!IsLastStage()) PlayPostStageCompletedAnimation(data, std::move(requestDelayChestFTUE)).Forget();
}

Task<StageCompletedEventHandler::Data> StageCompletedEventHandler::CreateStageCompletedData(Ref<const Event> event,
                                                                                            bool isBestScore) {
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem(
      "StageCompletedEventHandler GameEventSystemStatusChange");
  const auto data = Make<StageCompletedData>();
  data->Hero = _gameData.CurrentHero();
  data->NewStageIndex = _gameData.StagesCompleted();
  data->IsWorldVictory = _gameData.IsWorldCompleted();
  data->WorldIndex = GetHeroWorldIndex(_resourceProvider, _gameData.WorldId(), data->Hero).value_or(-1);
  data->BestScoreStageIndexWithHero =
      _heroesData.GetCurrentHeroVisualModel().LastUnlockedStage().Visual().Value().value_or(0);
  // The toll comes from the context, because the event's numbers lack changes that a question mark has made to a later
  // stage.
  const engine::Toll next = _specialStageContext.GetToll(data->NewStageIndex);
  data->NextStageCost = next.Coins;
  data->NextStageSpinsCount = next.Spins;
  data->RemoveSymbolTokenRewardCount = event->RemoveSymbolTokenRewardAmount;
  data->RerollTokenRewardCount = event->RerollTokensRewardAmount;
  data->NewBoardSize = event->NewBoardSize;
  if (isBestScore)
    data->UnlockedEntities = _resourceQuery->GetEntitiesThatUnlocksWhenFinishStage(data->Hero, data->NewStageIndex);
  const engine::WorldMetadata& world = _resourceProvider.GetWorld(_gameData.WorldId());
  if (const auto milestone = world.StageCompletedNumberToMilestoneReward.Find(data->NewStageIndex))
    data->XPAwarded = {.FinalExperienceGiven = (*milestone)->XpAmount, .BaseExperienceGiven = (*milestone)->XpAmount};

  ClientRewards& rewards = data->StageEndRewards;
  rewards = ToClientRewards(event->StageEndRewards, _resourceProvider);
  if (!_gameData.IsInTutorial().Value()) {
    const ClientRewards claimed = co_await ClaimAllPreviousUnclaimed(_resourceProvider, _metaEngineBridge, _gameData,
                                                                     _playerData, data->WorldIndex);
    rewards.insert(rewards.end(), claimed.begin(), claimed.end());
  }
  if (event->InGameCurrencyAwarded != 0 && _specialStageContext.IsMidRunShopUnlocked()) {
    data->MidRunShopCurrencyAmount = event->InGameCurrencyAwarded;
    rewards.push_back({ClientRewardType::MidRunShopCurrency, event->InGameCurrencyAwarded});
  }
  co_return data;
}

Task<> StageCompletedEventHandler::ShowMap(Data data, std::function<void()> releasePlayerLevel) {
  const Hold mapIsUp = _transitionContext.AcquireMapExitAnimation();
  co_await UnlessClosed(
      _interstitialAdsContext.TryShowInterstitialAds(_scenesController, _gameData.IsInTutorial().Value()));
  const Weak<IStageEndMap> map = co_await ShowEndStageMap(_scenesController, {data, std::move(releasePlayerLevel)});

  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem(
      "StageCompletedEventHandler GameEventSystemStatusChange");
  _transitionContext.SetMapIsSkip(false);
  Hold transitioning = _transitionContext.IsTransitioningFromStageEndMap.Acquire();
  map->PlayExitAnimation(/*isVictory=*/IsLastStage()).Forget();
  if (IsLastStage()) co_await Pause(map->DelayShowVictoryScreen());
  DisposeAfter(std::move(transitioning), TransitionFromMapSeconds).Forget();
}

void StageCompletedEventHandler::ReportStageCleared(const StageCompletedData& data, bool isBestScore) const {
  SafeSendAnalytics([&] {
    SendAnalytics(
        _analyticsEventProvider,
        StageClearedAnalyticsEvent{.CoinsBalance = static_cast<std::int32_t>(_gameData.StageCurrency().Data().Value()),
                                   .CoinsRequirement = static_cast<std::int32_t>(_gameData.StageCost().Data().Value()),
                                   .MidRunShopCurrencyRecieved = data.MidRunShopCurrencyAmount.value_or(0),
                                   .IsBestScore = isBestScore});
  });
}

bool StageCompletedEventHandler::IsLastStage() const {
  return !_gameData.IsInChallenge() && _gameData.IsWorldCompleted();
}

Task<> StageCompletedEventHandler::PlayPostStageCompletedAnimation(Data data, Hold requestDelayChestFTUE) {
  const Hold notifications = _gameNotificationCoordinator->BlockImmediateNotifications();
  const Hold chestTutorial = std::move(requestDelayChestFTUE);
  Hold boardSize = _transitionContext.HoldBoardSizeIncreaseAnimation();
  co_await WaitForNextStage();
  co_await UnlessClosed(ShowStageModifiersPopup(_scenesController, data));
  boardSize.Dispose();
  if (!data->NewBoardSize) co_return;
  co_await _boardGrowth->Announce(*data->NewBoardSize);
  // If the player has spun meanwhile, the banner waits until that spin is over, because it would cover the board.
  if (_gameData.SpinsAmountDoneInThisStage().Value() > 0)
    co_await AwaitFirstValue(_mainGameStateController->NextInputState().Skip(1));
}

Task<> StageCompletedEventHandler::WaitForNextStage() const {
  // Skips the present state, because it is still the one whose answer completed the stage.
  co_await AwaitFirstValue(_mainGameStateController->NextInputState().Skip(1).Where(
      [](const InputState& state) { return static_cast<bool>(state.As<engine::PreSpinInputState>()); }));
}

}  // namespace client
