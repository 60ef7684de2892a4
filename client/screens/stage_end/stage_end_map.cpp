/*
 * ShowEndStageMap loads the page, runs ShowUntilClose and hands the page back, still loaded, for a
 * later PlayExitAnimation. ShowUntilClose goes in a fixed order: the celebration, the stops, a
 * wait for the button or a short pause, and the boat's move to the next stop. LayOutStops must
 * come before the button is wired, because a second click, the boat's move and the exit transition
 * all read _stops. The exit takes one of three ways, depending on victory and the next input
 * state, and each ends by unloading the scene.
 */
#include "client/screens/stage_end/stage_end_map.h"

#include <algorithm>
#include <cmath>

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/transition_context.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/stage_end/map_item.h"
#include "client/screens/stage_end/stage_clear_celebration.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/layout.h"

namespace client {

namespace SceneConsts {
constexpr SceneName StageEndMap = "StageEndMap";
}

using namespace platform;
using StageEndMap = StageEndMapSceneController;

namespace {

// Counts the completed stage too, so at most three later stages are shown.
constexpr std::int32_t MostStops = 4;
constexpr float RoomForAStop = 230;
constexpr float HeightOfTheBoat = 100;  // above the stop
constexpr float TrailMarkSpacing = 52;
constexpr float LongestExit = 4;

// Tells which input states lead to the exit transition. For the others, the page just fades to
// uncover the board.
bool OpensAScreen(const InputState& state) {
  using namespace engine;
  return state.As<PreRelicPickInputState>() || state.As<ReplaceSymbolsInputState>() ||
         state.As<InGameShopInputState>() || state.As<EntityPickInputState>() || state.As<QuestionMarkInputState>();
}

}  // namespace

void StageEndMap::Describe(Description<StageEndMap>& type) {
  type.Base<SceneController>()
      .Members<&StageEndMap::_screens, &StageEndMap::_celebration, &StageEndMap::_stageNumberArea,
               &StageEndMap::_worldNumberArea, &StageEndMap::_finishLineArea, &StageEndMap::_mapArea,
               &StageEndMap::_route, &StageEndMap::_trail, &StageEndMap::_stop, &StageEndMap::_trailMark,
               &StageEndMap::_boat, &StageEndMap::_heroIcon, &StageEndMap::_fastCloseButton,
               &StageEndMap::_exitTransitionAnimation, &StageEndMap::_secondsToSail,
               &StageEndMap::_delayBeforeFakeFastCloseIfPlayerLevelUp, &StageEndMap::_delayShowVictoryScreen,
               &StageEndMap::_delayHideClose, &StageEndMap::_secondsToUncoverTheBoard>();
}

// The model is taken by value, so it lives in the coroutine and data stays usable across the
// waits. Only ReleasePlayerLevel is moved out of it.
Task<> StageEndMap::ShowUntilClose(StageEndMapModel model) {
  const StageCompletedData& data = *model.StageCompletedData;
  // Must be read before PayOut, during which a level-up can raise the shown level. The comparison
  // further down relies on the old value.
  const std::int32_t levelBefore = _needs->PlayerData.PlayerLevelIndex().Visual().Value();
  ShowHeading(data);
  _celebration->Show(data);
  co_await _celebration->PayOut(std::move(model.ReleasePlayerLevel));

  _mapArea->GetNode().SetActive(true);
  _heroIcon->SetPicture(_needs->Resources.GetHero(data.Hero).Sprite());
  LayOutStops(data);
  // If the player has just closed a level-up, the button that continues isn't shown again.
  if (_needs->PlayerData.PlayerLevelIndex().Visual().Value() != levelBefore) {
    _fastCloseButton->GetNode().SetActive(false);
    co_await Pause(_delayBeforeFakeFastCloseIfPlayerLevelUp);
  } else {
    // The handler captures this, so its subscription is tied to the page's lifetime.
    _fastCloseButton->Clicked.Add([this] { OnFastCloseButtonClicked(); }).AddTo(UntilDestroyed());
    co_await _fastClose.Wait();
  }
  co_await SailOn();
  _fastCloseButton->GetNode().SetActive(false);
}

void StageEndMap::OnFastCloseButtonClicked() {
  // The first click answers the wait in ShowUntilClose and ends here. A later one finds the answer
  // given, so it marks the map as skipped and hurries the first stop instead.
  if (_fastClose.Give()) return;
  _needs->Transition.SetMapIsSkip(true);
  _stops.front()->Skip();
}

void StageEndMap::ShowHeading(const StageCompletedData& data) const {
  // With 12 stages in the world, a new index of 11 still goes on and 12 doesn't. Exactly one of
  // the three areas below ends up active.
  const bool goesOn = data.NewStageIndex < _needs->GameData.WorldStagesCount();
  _stageNumberArea->SetActive(goesOn);
  _finishLineArea->SetActive(!goesOn && _needs->GameData.IsInTournament());
  _worldNumberArea->GetNode().Parent()->SetActive(!goesOn && !_needs->GameData.IsInTournament());
  _worldNumberArea->SetParams(data.WorldIndex + 1);
}

// Places the stops upwards, alternating between left and right. A stage is on the same side on every map.
void StageEndMap::LayOutStops(const StageCompletedData& data) {
  // The completed stage is the first stop. With 12 stages and a new index of 10, first is 9 and
  // left is 3: the completed stage and two more.
  const std::int32_t first = data.NewStageIndex - 1;
  const auto left = static_cast<std::int32_t>(_needs->GameData.WorldStagesCount()) - first;
  // The map area has only just been switched on, so the layout is brought up to date before the
  // route's size is read.
  RebuildLayout(GetNode());
  const Vector2 room = _route->Size();
  // A height of 700 gives 1 + 3 = 4 stops, and 500 gives 3. The lower bound of 2 keeps the
  // division by thatFit - 1 from dividing by zero.
  const std::int32_t thatFit = std::clamp(1 + static_cast<std::int32_t>(room.Y / RoomForAStop), 2, MostStops);
  const std::int32_t count = std::clamp(left, 1, thatFit);
  // With two stops the boat ends at the top one and needs room above it. For a height of 700 and
  // thatFit 4, two stops are (700 - 100) / 3 = 200 apart. With more stops the boat ends lower
  // down, and the full height is used.
  const float rise = (room.Y - (count > 2 ? 0 : HeightOfTheBoat)) / static_cast<float>(thatFit - 1);
  const auto placeOf = [&](std::int32_t stop) {
    if (count == 1) return Vector2{};
    // The side follows the stage's index and not its place on this map: even stages go left, odd
    // ones right. Heights are measured from the middle, so stop 0 is at -350 when the height is
    // 700.
    const float side = (first + stop) % 2 == 0 ? -0.5f : 0.5f;
    return Vector2{side * room.X, static_cast<float>(stop) * rise - room.Y / 2};
  };
  for (std::int32_t stop = 0; stop < count; ++stop) {
    StageEndMapItem& item = _stop.Instantiate(*_trail->Parent());
    item.GetNode().SetAnchoredPosition(placeOf(stop));
    item.Show(
        StageEndMapItemModel::Create(_needs->Resources, _needs->SpecialStages, data, _needs->GameData, first + stop));
    _stops.emplace_back(item);
    if (stop > 0) LayTrail(placeOf(stop - 1), placeOf(stop));
  }
  _boat->SetAnchoredPosition(placeOf(0));
}

void StageEndMap::LayTrail(Vector2 from, Vector2 to) {
  // Rounds the distance to whole gaps and leaves both ends free. A distance of 260 gives 5 gaps
  // and marks at 1/5 to 4/5 of the way; one gap or none gives no marks.
  const float marks = std::round(std::hypot(to.X - from.X, to.Y - from.Y) / TrailMarkSpacing);
  for (float mark = 1; mark < marks; ++mark)
    _trailMark.Instantiate(*_trail).SetAnchoredPosition(Lerp(from, to, mark / marks));
}

Task<> StageEndMap::SailOn() {
  // After a world's last stage there is only one stop, so the boat has nowhere to go and _stops[1]
  // doesn't exist.
  if (_stops.size() == 1) return Task<>::CompletedTask();
  const Vector2 nextStop = _stops[1]->GetNode().AnchoredPosition();
  return UnlessClosed(TweenAnchoredPosition(*_boat, nextStop, _secondsToSail).SetEase(Ease::InOutSine).Wait());
}

Task<> StageEndMap::PlayExitAnimation(bool isVictory) {
  // Taken before the first wait and kept until this coroutine ends, unless the exit transition
  // takes it over and lets go sooner.
  Hold mapIsUp = _needs->Transition.AcquireMapExitAnimation();
  if (isVictory) {
    _mapArea->SetBool("PlayLastStageAnimation", true);
    co_await AwaitFirstValue(_needs->Transition.FinishedShowingVictoryScreen());
  } else if (OpensAScreen(co_await AwaitNextValue(_needs->Loop.NextInputState()))) {
    co_await PlayExitTransition(std::move(mapIsUp));
  } else {
    co_await UnlessClosed(
        TweenTo(*_screens, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, _secondsToUncoverTheBoard).Wait());
  }
  _needs->Scenes.UnloadScene(SceneConsts::StageEndMap).Forget();
}

Task<> StageEndMap::PlayExitTransition(Hold mapIsUp) {
  co_await UnlessClosed(AwaitWithTimeLimit(_stops.front()->PlayExitAnimation(), LongestExit, /*logIfTimeout=*/false));
  _exitTransitionAnimation->GetNode().SetActive(true);
  // Fetched before the pause, so that an animation that finishes during it isn't missed.
  const Task<> finished = GetAwaitableFinishState(*_exitTransitionAnimation)->GetTaskPostLastUpdate();
  co_await Pause(_delayHideClose);
  mapIsUp.Dispose();
  // The exit animation isn't part of _screens, so it plays on after the rest of the page is
  // hidden.
  _screens->GetNode().SetActive(false);
  // Ignores taps for a moment, because the next page has waited behind this one, and the player hasn't seen it yet.
  RefuseHastyTaps().Forget();
  co_await finished;
}

Task<Weak<IStageEndMap>> ShowEndStageMap(ScenesController& scenes, StageEndMapModel model) {
  const auto map = co_await ShowSceneAs<StageEndMap>(scenes, SceneConsts::StageEndMap);
  co_await map->ShowUntilClose(std::move(model));
  // The result is weak because the scene owns the page and can be unloaded while the caller still
  // holds it.
  co_return Weak<StageEndMap>(*map);
}

}  // namespace client
