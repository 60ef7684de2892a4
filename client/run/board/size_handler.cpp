/*
 * Turns changes of the board size into new or taller reels. Init feeds sizes to SyncSize, which
 * queues at the gate, decides between growing and rebuilding, and leaves the work on the reels to
 * ReSize.
 */
#include "client/run/board/size_handler.h"

#include "client/run/board/slot_reel.h"
#include "client/run/machine/transition_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/fader/game_event_system.h"
#include "platform/async/task_extensions.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using engine::SimpleVector2Int;

void SlotMachineSizeHandler::Init(const Observable<SimpleVector2Int>& boardSize) {
  // Yields no size while either flag is set. When the last one clears, the latest board size comes
  // through.
  const auto unlessHeld = [](SimpleVector2Int size, bool isDelayed, bool isHeld) {
    return isDelayed || isHeld ? std::nullopt : std::optional(size);
  };
  CombineLatest(unlessHeld, boardSize, _needs->Tutorial.IsEvolveBoardSizeDelayed(),
                _needs->Transition.HoldBoardSizeIncreaseAnimationStatusChange())
      .Subscribe([this](std::optional<SimpleVector2Int> size) {
        if (size) SyncSize(*size).Forget();
      })
      .AddTo(UntilDestroyed());
}

Task<> SlotMachineSizeHandler::SyncSize(SimpleVector2Int newSize) {
  const Hold turn = co_await _gate.Acquire();
  // Checked only after the wait for the gate, because the component or the size may have changed
  // meanwhile. After 5 by 4, a size of 5 by 3 is ignored, but 6 by 3 goes on and leads to a
  // rebuild.
  if (IsDestroyed() || (_lastSize && newSize.x <= _lastSize->x && newSize.y <= _lastSize->y)) co_return;
  const std::optional<SimpleVector2Int> oldSize = std::exchange(_lastSize, newSize);
  const Hold inputLock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  if (oldSize && newSize.x >= oldSize->x && newSize.y >= oldSize->y) {
    _growSound.Play2D();
    // ReSize is a plain function, so new reels are already in Reels() when Grown is raised. Only
    // their opening is awaited afterwards.
    const Task<> growth = ReSize(newSize, _reelGrowTime);
    Grown.Invoke();
    co_return co_await growth;
  }
  // Also reached by the first size, which finds no reels to destroy and raises no event.
  DestroyReels();
  co_await ReSize(newSize, 0);
  if (oldSize) Rebuilt.Invoke();
}

Task<> SlotMachineSizeHandler::ReSize(SimpleVector2Int newSize, float animationTime) {
  std::vector<Task<>> growths;
  for (const Weak<SlotReel>& reel : _reels) {
    if (std::ssize(reel->Slots()) < newSize.y) growths.push_back(reel->ModifySize(newSize.y, animationTime));
  }
  // Adds the missing reels on the right. From 5 by 4 to 6 by 5, the five old reels grow to 5 cells
  // and one reel with x = 5 is created.
  for (int x = static_cast<int>(_reels.size()); x < newSize.x; ++x) {
    SlotReel& reel = _reelTemplate.Instantiate(*_reelContainer);
    _reels.emplace_back(reel);
    growths.push_back(reel.Init(x, newSize.y, animationTime, *_reelViewContainer));
  }
  return WhenAll(std::move(growths));
}

void SlotMachineSizeHandler::DestroyReels() {
  // Empties the list as well, so that the next ReSize starts again at x = 0.
  for (const Weak<SlotReel>& reel : std::exchange(_reels, {})) reel->GetNode().Destroy();
}

void SlotMachineSizeHandler::Describe(Description<SlotMachineSizeHandler>& type) {
  using Self = SlotMachineSizeHandler;
  type.Members<&Self::_reelTemplate, &Self::_reelContainer, &Self::_reelViewContainer, &Self::_reelGrowTime,
               &Self::_growSound>();
}

}  // namespace client
