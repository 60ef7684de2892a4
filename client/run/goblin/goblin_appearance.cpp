/*
 * Stages the goblin's entrance: Play mutes the music, lets the board scene run and then opens the
 * screens that present and explain the goblin. PlayOnTheBoard shakes the machine, clears a spot if
 * the goblin isn't on the board yet and starts its spawn animation. All pauses go through Wait,
 * which ignores the time scale and ends the entrance if this component is destroyed.
 */
#include "client/run/goblin/goblin_appearance.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/board_animations.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_machine.h"
#include "client/run/goblin/goblin_screens.h"
#include "client/run/items/slot_item.h"
#include "client/run/stage/stage_progress_bar.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/dto/game_dto.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

Task<> LootGoblinAppearAnimationController::Play() {
  // A spin may have destroyed the goblin before its entrance could play.
  const auto& goblin = _needs->GameData.OptionalLootGoblinData().Value();
  if (goblin && !_needs->Stage.SpinContext.GetSymbol(goblin->LootGoblinInstanceId)) co_return;
  Hold silence = _needs->Settings.OverrideMusicVolume(0);
  co_await PlayOnTheBoard();
  // Takes the hold by value, so the coroutine owns it: the music returns once the first screen is
  // closed, before the explanation opens, or when the coroutine ends by an exception.
  const auto introduce = [](LootGoblinScreensController& screens, Hold muted) -> Task<> {
    co_await screens.OpenAppear();
    muted.Dispose();
    co_await screens.OpenExplain(/*isFromFirstAppear=*/true);
  };
  // The hold is moved only when the errand starts. If the scene can't be shown, it is still in
  // Play and ends with it.
  co_await LootGoblinScreensController::ShowGoblinScreen(
      _needs->Scenes, [&](LootGoblinScreensController& screens) { return introduce(screens, std::move(silence)); });
}

Task<> LootGoblinAppearAnimationController::PlayOnTheBoard() {
  const Hold inputLock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  const engine::InstanceId id = _needs->GameData.OptionalLootGoblinData().Value()->LootGoblinInstanceId;
  const Ref<const SymbolInstance> symbol = _needs->Stage.SpinContext.GetSymbol(id);
  if (!symbol) throw Exception("The goblin is not among the run's symbols");
  co_await PlaySlotMachineGlitch();

  // A spin may have put the goblin on the board already.
  if (!_needs->Stage.Find(id)) {
    const Weak<SlotReelItem> spot = _needs->Stage.SlotMachine.GetBottomReelSpot();
    // The fade isn't awaited itself; the wait of the same length covers it. The item is looked up
    // again afterwards, because the spot may have lost it meanwhile.
    if (spot->Item()) spot->Item()->FadeOutEffect(_existingSymbolFadeTime).Forget();
    co_await Wait(_existingSymbolFadeTime);
    if (spot->Item()) spot->Item()->GetNode().SetActive(false);
    spot->BindItem(_needs->Stage.SlotItemsController.Create(symbol));
  }
  const EntityVisualData& look = symbol->Asset.VisualData();
  // The symbol's own spawn animation is preferred to the common one. It isn't awaited: the wait
  // below alone decides how long the board is seen before the screen opens.
  BoardAnimations::OwnOr(look.SpawnAnimation, BoardAnimations::Load()->Spawn)
      ->Play({_needs->Stage.Find(id).value(), {}, Make<AnimationContext>(_needs->Stage, nullptr, look.SpawnSoundParam)})
      .Forget();
  co_await Wait(_waitBeforeShowingGoblinAppearScreen);
}

Task<> LootGoblinAppearAnimationController::PlaySlotMachineGlitch() {
  constexpr float Reach = 22;
  constexpr int Vibrato = 24;
  _glitchSound.Play2D();
  _needs->StageBar.PlayGlitchAnimation();
  Node& board = _needs->Stage.SlotMachine.GetNode();
  const float seconds = _delayBetweenMachineAnimationAndSymbolFade;
  // Keeps the resting position from the start and adds the offset to it each time, so that the
  // shifts don't add up and the board doesn't wander off. Only the horizontal position shakes.
  const auto shudder = [&board, rest = board.AnchoredPosition(), seconds](float fraction) {
    board.SetAnchoredPosition(rest + Vector2{Reach * Punch(fraction, seconds, Vibrato, 1), 0});
  };
  // Runs on the real clock like the wait below; on a scaled clock the two would drift apart.
  Tween(seconds, shudder).SetEase(Ease::Linear).SetClock(Clock::Real).SetTarget(board);
  return Wait(seconds);
}

Task<> LootGoblinAppearAnimationController::Wait(float seconds) {
  co_await DelaySeconds(seconds, /*ignoreTimeScale=*/true);
  // Callers can use their members after each wait without a check of their own, because a
  // destroyed component never gets past this line.
  if (IsDestroyed()) throw ScopeClosed();
}

void LootGoblinAppearAnimationController::Describe(Description<LootGoblinAppearAnimationController>& type) {
  using Self = LootGoblinAppearAnimationController;
  type.Members<&Self::_delayBetweenMachineAnimationAndSymbolFade, &Self::_existingSymbolFadeTime,
               &Self::_waitBeforeShowingGoblinAppearScreen, &Self::_glitchSound>();
}

}  // namespace client
