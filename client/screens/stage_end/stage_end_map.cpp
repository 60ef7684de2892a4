#include "client/screens/stage_end/stage_end_map.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/controls/auto_spin.h"
#include "client/run/jackpot/jackpot.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/transition_context.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/stage_icons.h"
#include "client/run/stage/earners.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/modifiers/foe_notice.h"
#include "client/screens/stage_end/stage_clear_celebration.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "engine/config/game_config.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/layout.h"
#include "platform/ui/localize.h"

namespace client {

namespace SceneConsts {
constexpr SceneName StageEndMap = "StageEndMap";
}

using namespace platform;
using StageEndMap = StageEndMapSceneController;

namespace {

constexpr Term OfTheLastToll{"Stage/Of The Last Toll"};
constexpr Term ExtraSpins{"Stage/Extra Spins"};
constexpr Term TollAfterThat{"Stage/Toll After That"};
constexpr std::int32_t StagesToTellOfGrowth = 3;
constexpr std::int32_t MostStops = 4;  // three on most screens: with more, newcomers had too much to look at
constexpr float RoomForAStop = 230;
constexpr float HeightOfAFoe = 42;  // above the route, which it needs below the card
constexpr float SteepestOfTwo = 165;
constexpr float FlattestOfTwo = 20;
constexpr float HeightOfTheBoat = 100;  // above the route
constexpr float TrailMarkSpacing = 52;
constexpr float LongestExit = 4;

}  // namespace

void StageEndMap::Describe(Description<StageEndMap>& type) {
  type.Base<SceneController>()
      .Members<&StageEndMap::_screens, &StageEndMap::_page, &StageEndMap::_celebration, &StageEndMap::_route,
               &StageEndMap::_trail, &StageEndMap::_stop, &StageEndMap::_trailMark, &StageEndMap::_boat,
               &StageEndMap::_heroIcon, &StageEndMap::_nextToll, &StageEndMap::_growth, &StageEndMap::_foe,
               &StageEndMap::_stageTip, &StageEndMap::_triumph, &StageEndMap::_worldNumber, &StageEndMap::_surplus,
               &StageEndMap::_victor, &StageEndMap::_crew, &StageEndMap::_fastCloseButton,
               &StageEndMap::_exitTransitionAnimation, &StageEndMap::_secondsToArrive, &StageEndMap::_secondsToSail,
               &StageEndMap::_secondsToLookAhead, &StageEndMap::_secondsOfTriumph,
               &StageEndMap::_delayShowVictoryScreen, &StageEndMap::_delayHideClose,
               &StageEndMap::_secondsToUncoverTheBoard>();
}

void StageEndMap::Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
                         const SpecialStageContext& specialStages, const Foes& foes,
                         const StageEndMapItemModel::Needs& stops, IMainGameStateController& mainGameStateController,
                         ScenesController& scenes, ScenesControllerTransitionContext& transitions) {
  _resourceProvider = resourceProvider;
  _gameData = gameData;
  _specialStageContext = specialStages;
  _foes = foes;
  _needsOfStops = stops;
  _mainGameStateController = mainGameStateController;
  _scenesController = scenes;
  _transitionContext = transitions;
}

Task<> StageEndMap::ShowUntilClose(StageEndMapModel model) {
  const StageCompletedData& data = *model.StageCompletedData;
  _isAuto = IsInAutoSpin();
  _fastCloseButton->Clicked.Add([this] { OnFastCloseButtonClicked(); }).AddTo(UntilDestroyed());
  for (const Weak<Image>& hero : {_heroIcon, _victor}) hero->SetPicture(_resourceProvider->GetHero(data.Hero).Sprite());
  // The page that closes the run comes over this one, and tells all.
  if (data.IsWorldVictory) {
    ShowTriumph(data);
    model.ReleasePlayerLevel();
    co_return co_await UntilLeft(_secondsOfTriumph);
  }
  _celebration->Show(data);
  TellOfTheNextStage(data);
  LayOutStops(data);
  SailOn().Forget();
  RefuseHastyTaps().Forget();
  const Task<> left = UntilLeft(_secondsToLookAhead);
  PutThePageAway(left).Forget();
  co_await _celebration->PayOut(std::move(model.ReleasePlayerLevel), left);
}

// Whoever has left it doesn't want to find it again below the page of a new level.
Task<> StageEndMap::PutThePageAway(Task<> left) const {
  co_await left;
  _screens->GetNode().Get<Animator>()->SetTrigger("Left");
}

// A page that goes by itself is missed by whoever reads slowly, and leaves a late tap to what comes next.
Task<> StageEndMap::UntilLeft(float secondsIfAuto) const {
  const Task<> left = WaitUntil([this] { return _isHurried; });
  return _isAuto ? PauseUnless(left, secondsIfAuto) : UnlessClosed(left);
}

void StageEndMap::OnFastCloseButtonClicked() {
  if (!std::exchange(_isHurried, true) || _stops.empty()) return;
  _transitionContext->SetMapIsSkip(true);
  _stops.front()->Skip();
}

void StageEndMap::ShowTriumph(const StageCompletedData& data) const {
  _page->SetActive(false);
  _triumph->SetActive(true);
  _screens->GetNode().Get<Animator>()->SetBool("PlayLastStageAnimation", true);
  _worldNumber->GetNode().Get<Localize>()->SetTerm(_gameData->IsInTournament() ? "Stage/Finish Line"
                                                                               : "Stage/World Crossed");
  _worldNumber->SetParams(data.WorldIndex + 1);
  _surplus->SetText(OfTheLastToll(_celebration->Surplus()));  // beneath the sum of all
  PraiseTheCrew();
}

void StageEndMap::PraiseTheCrew() const {
  std::vector<SpinPayer> crew = RulesThatPaidIn(*_gameData, *_resourceProvider);
  for (const Earner& earner : AllEarnersOfRun(*_gameData, *_resourceProvider))
    crew.push_back({earner.Item->Sprite(), earner.Coins});
  std::ranges::sort(crew, std::greater(), &SpinPayer::Coins);
  const std::int64_t earned = CoinsOfRun(*_gameData);
  _crew->Seat(crew, earned);
  _crew->CountUp(earned);
}

void StageEndMap::TellOfTheNextStage(const StageCompletedData& data) {
  const std::int32_t next = data.NewStageIndex;
  const auto last = static_cast<std::int32_t>(_gameData->WorldStagesCount()) - 1;
  const engine::WorldMetadata& world = _resourceProvider->GetWorld(_gameData->WorldId());
  const std::int32_t extraSpins = data.NextStageSpinsCount - world.Stages().at(static_cast<std::size_t>(next))->Spins;
  // What the sign on the map of a hard stage without a foe means.
  const bool hasFewSpins = _specialStageContext->GetDifficulty(next) && !_foes->LeaderOf(next);
  _nextToll->SetParams(data.NextStageCost, data.NextStageSpinsCount, next + 1, hasFewSpins ? 1 : 0,
                       extraSpins > 0 ? ExtraSpins(extraSpins) : "");
  // A boss is told of while there is still time to prepare.
  const bool isNext = _foes->LeaderOf(next) || !_foes->BossAhead();
  const std::int32_t stage = isNext ? next : last;
  _foe->Show(stage, isNext);
  const auto tellMore = [this, stage] { _stageTip->Show(stage).Forget(); };
  _foe->GetNode().Get<Button>()->Clicked.Add(tellMore).AddTo(UntilDestroyed());
  // Beside the toll, which it answers: among the stage's prizes, players asked what they had won it for.
  const bool hasRoom = !_foe->GetNode().IsActiveSelf() || !isNext;
  _growth->GetNode().SetActive(hasRoom && next < last && !_gameData->IsInTutorial().Value());
  // Then come the leaps, and whoever sees one ahead has a stage to prepare.
  if (next > StagesToTellOfGrowth)
    _growth->ReplaceTemplate(TollAfterThat(_specialStageContext->GetToll(next + 1).Coins, next + 2));
}

// From side to side and upwards, each stage on the same side on every map.
void StageEndMap::LayOutStops(const StageCompletedData& data) {
  const std::int32_t first = data.NewStageIndex - 1;
  const auto left = static_cast<std::int32_t>(_gameData->WorldStagesCount()) - first;
  RebuildLayout(GetNode());
  const Vector2 room = _route->Size();
  const std::int32_t thatFit = std::clamp(1 + static_cast<std::int32_t>(room.Y / RoomForAStop), 2, MostStops);
  const std::int32_t count = std::min(left, thatFit);
  // Of two, the boat lies at the higher one.
  const float rise = count > 2 ? (room.Y - HeightOfAFoe) / static_cast<float>(thatFit - 1)
                               : std::clamp(room.Y - HeightOfTheBoat, FlattestOfTwo, SteepestOfTwo);
  const auto placeOf = [&](std::int32_t stop) {
    const float side = (first + stop) % 2 == 0 ? -0.5f : 0.5f;
    return Vector2{side * room.X, static_cast<float>(stop) * rise - room.Y / 2};
  };
  for (std::int32_t stop = 0; stop < count; ++stop) {
    StageEndMapItem& item = _stop.Instantiate(*_trail->Parent());
    item.GetNode().SetAnchoredPosition(placeOf(stop));
    item.Show(StageEndMapItemModel::Create(*_needsOfStops, data, first + stop));
    item.Tapped().Add([this, stage = first + stop] { _stageTip->Show(stage).Forget(); }).AddTo(UntilDestroyed());
    _stops.emplace_back(item);
    if (stop > 0) LayTrail(placeOf(stop - 1), placeOf(stop));
  }
  _boat->SetAnchoredPosition(placeOf(0));
  // On a short screen it would lie over what the stage has brought.
  _boat->SetActive(placeOf(1).Y + HeightOfTheBoat <= room.Y / 2 + 1);
  // Between two long cards the highest stop would lie over the words of the upper one.
  _route->Parent()->Get<CanvasGroup>()->SetAlpha(placeOf(count - 1).Y <= room.Y / 2 ? 1 : 0);
}

void StageEndMap::LayTrail(Vector2 from, Vector2 to) {
  const float marks = std::round(std::hypot(to.X - from.X, to.Y - from.Y) / TrailMarkSpacing);
  for (float mark = 1; mark < marks; ++mark)
    _trailMark.Instantiate(*_trail).SetAnchoredPosition(Lerp(from, to, mark / marks));
}

Task<> StageEndMap::SailOn() {
  co_await Pause(_secondsToArrive);
  const Vector2 nextStop = _stops[1]->GetNode().AnchoredPosition();
  co_await UnlessClosed(TweenAnchoredPosition(*_boat, nextStop, _secondsToSail).SetEase(Ease::InOutSine).Wait());
}

Task<> StageEndMap::PlayExitAnimation(bool isVictory) {
  Hold mapIsUp = _transitionContext->AcquireMapExitAnimation();
  if (isVictory) {
    co_await AwaitFirstValue(_transitionContext->FinishedShowingVictoryScreen());
  } else if (OpensAScreen(*co_await AwaitNextValue(_mainGameStateController->NextInputState()))) {
    co_await PlayExitTransition(std::move(mapIsUp));
  } else {
    co_await UnlessClosed(
        TweenTo(*_screens, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, _secondsToUncoverTheBoard).Wait());
  }
  _scenesController->UnloadScene(SceneConsts::StageEndMap).Forget();
}

bool StageEndMap::OpensAScreen(const engine::IGameInputState& state) const {
  using namespace engine;
  const std::int32_t completed = _gameData->StagesCompleted();
  // A player who lacks the slot is offered no relic.
  if (Is<PreRelicPickInputState>(state)) return _specialStageContext->GetMissingRelics(completed - 1) == 0;
  return Is<ReplaceSymbolsInputState>(state) || Is<InGameShopInputState>(state) || Is<EntityPickInputState>(state) ||
         Is<QuestionMarkInputState>(state);
}

Task<> StageEndMap::PlayExitTransition(Hold mapIsUp) {
  co_await UnlessClosed(AwaitWithTimeLimit(_stops.front()->PlayExitAnimation(), LongestExit, /*logIfTimeout=*/false));
  _exitTransitionAnimation->GetNode().SetActive(true);
  const Task<> finished = GetAwaitableFinishState(*_exitTransitionAnimation)->GetTaskPostLastUpdate();
  co_await Pause(_delayHideClose);
  mapIsUp.Dispose();
  _screens->GetNode().SetActive(false);
  // What comes next has waited behind it, and its own time to be looked at has passed there.
  RefuseHastyTaps().Forget();
  co_await finished;
}

Task<Weak<IStageEndMap>> ShowEndStageMap(ScenesController& scenes, StageEndMapModel model) {
  const auto map = co_await ShowSceneAs<StageEndMap>(scenes, SceneConsts::StageEndMap);
  co_await map->ShowUntilClose(std::move(model));
  co_return Weak<StageEndMap>(*map);
}

}  // namespace client
