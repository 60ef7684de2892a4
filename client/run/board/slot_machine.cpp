#include "client/run/board/slot_machine.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/board/fake_spin.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/size_handler.h"
#include "client/run/board/slot_reel.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
#include "client/run/machine/spin_events.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/game_time.h"
#include "platform/async/task_extensions.h"
#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

namespace {

using Cells = std::vector<Weak<SlotReelItem>>;

Ptr<SlotReelItem> AnyOf(const Cells& cells) {
  return cells.empty() ? nullptr : cells[Random::Range(0, static_cast<std::int32_t>(cells.size()))].Get();
}

Ptr<SlotReelItem> AnyEmptyOf(Cells cells) {
  std::erase_if(cells, [](const Weak<SlotReelItem>& cell) { return static_cast<bool>(cell->Item()); });
  return AnyOf(cells);
}

}  // namespace

void SlotMachine::Start() {
  _slotMachineSizeHandler->Rebuilt
      .Add([this] {
        // A rebuilt board is filled at once, unless a real spin is under way, which brings its own symbols.
        if (!_isMidSpin.Value()) SpinSlots(_needs->FakeSpins.GenerateFakeSpinResult(), true).Forget();
      })
      .AddTo(UntilDestroyed());
  _slotMachineSizeHandler->Grown.Add([this] { Grown.Invoke(); }).AddTo(UntilDestroyed());
  _slotMachineSizeHandler->Init(_needs->GameData.BoardSize());
}

// ---- The spin

Task<> SlotMachine::SpinSlots(Ref<const SlotSpinResult> slotSpinResult, bool isFakeSpin) {
  _lastResult = slotSpinResult;
  if (isFakeSpin) co_return SetReels(*slotSpinResult);

  _isMidSpin.Set(true);
  const Hold midSpin([this] { _isMidSpin.Set(false); });
  {
    const Hold inputLock = GameEventSystemSingleton::instance()->LockGameEventSystem();
    const Hold rage = _needs->AnimationSpeed.ListenToRageGate.Acquire();
    co_await _slotMachineSizeHandler->SyncSize(slotSpinResult->Size);
    if (IsDestroyed()) throw ScopeClosed();
    SetReels(*slotSpinResult);
    SpinStarted.SafeInvoke();
    co_await SpinReels();
    if (IsDestroyed()) throw ScopeClosed();
    _needs->TutorialEvents.OnSpinEnded(slotSpinResult);
  }
  co_await _needs->Gains.AnimateGains(slotSpinResult, _startLogicDelay, _preGainDelay);
  _needs->TutorialEvents.OnAnimateGainEnded();
  SpinOccured.SafeInvoke();
}

void SlotMachine::SetReels(const SlotSpinResult& result) const {
  for (int index = 0; index < std::ssize(result.SlotItems); ++index) {
    GetSlotItemByIndexPosition({index % result.Size.x, index / result.Size.x}).BindItem(result.SlotItems[index]);
  }
}

Task<> SlotMachine::SpinReels() {
  const float stagger = _totalReelSpinDelay / static_cast<float>(Reels().size());
  const float shortest = GameTime::GetTimeInGameTimeScale(_reelSpinTime);
  const Weak<OneShotAudioSource> turning = _turnSound.Play2D({.Loop = true, .FadeInTime = shortest / 4});
  const Hold sound([turning, shortest] {
    if (turning) turning->FadeOut(shortest / 8);
  });
  std::vector<Task<>> spins;
  for (const Weak<SlotReel>& reel : Reels()) {
    spins.push_back(SpinReel(reel, _reelSpinTime + stagger * static_cast<float>(spins.size())));
  }
  co_await WhenAll(std::move(spins));
}

Task<> SlotMachine::SpinReel(Weak<SlotReel> reel, float spinTime) {
  for (const Ptr<SlotItem> item : reel->GetDisplayedItems()) item->SetCounterHidden(true);
  const Task<> turn = reel->Animate(spinTime, _easeType);
  co_await GameTime::DelayGameTime(spinTime * _reelLandsAt);
  if (reel) _stopSound.Play2D();
  co_await turn;
  if (!reel) co_return;
  for (const Ptr<SlotItem> item : reel->GetDisplayedItems()) item->SetCounterHidden(false);
}

// ---- Cells

engine::SimpleVector2Int SlotMachine::Size() const { return _needs->GameData.BoardSize().Value(); }

float SlotMachine::GrowTime() const { return _slotMachineSizeHandler->GrowTime(); }

const std::vector<Weak<SlotReel>>& SlotMachine::Reels() const { return _slotMachineSizeHandler->Reels(); }

void SlotMachine::AddSymbol(SlotItem& slotItem, Position position) const {
  SlotReelItem& cell = GetSlotItemByIndexPosition(position);
  if (cell.Item()) {
    Log::Error(
        Format("Created {0} when {1} is there {2}", slotItem.ToString(), cell.Item()->ToString(), position.ToString()));
  }
  cell.BindItem(slotItem);
}

Task<> SlotMachine::AddSymbolToEmptyLocation(Weak<SlotItem> slotItem) {
  const std::uint64_t use = slotItem->Use();
  co_await WaitUntil([this] { return !Reels().empty(); });
  if (!slotItem || slotItem->Use() != use) co_return;
  Cells cells;
  for (const Weak<SlotReel>& reel : Reels()) cells.insert(cells.end(), reel->Slots().begin(), reel->Slots().end());
  if (const Ptr<SlotReelItem> cell = AnyEmptyOf(std::move(cells))) {
    cell->BindItem(slotItem);
    _needs->TutorialEvents.AddSymbolToEmptyLocation(slotItem);
  }
}

void SlotMachine::RemoveFromReel(Position position) const { GetSlotItemByIndexPosition(position).BindItem(nullptr); }

bool SlotMachine::HasCell(Position position) const {
  return position.x >= 0 && position.x < std::ssize(Reels()) && position.y >= 0 &&
         position.y < std::ssize(Reels()[position.x]->Slots());
}

SlotReelItem& SlotMachine::GetSlotItemByIndexPosition(Position position) const {
  if (!HasCell(position)) throw Exception("The reels have no cell " + position.ToString());
  return Reels()[position.x]->GetSlotByIndex(position.y);
}

std::vector<Weak<SlotItem>> SlotMachine::Symbols() const {
  std::vector<Weak<SlotItem>> symbols;
  for (const Weak<SlotReel>& reel : Reels()) {
    for (const Weak<SlotReelItem>& cell : reel->Slots()) {
      if (cell->Item()) symbols.emplace_back(cell->Item());
    }
  }
  return symbols;
}

SlotReelItem& SlotMachine::GetBottomReelSpot() const {
  Cells bottomRow;
  for (const Weak<SlotReel>& reel : Reels()) bottomRow.push_back(reel->Slots().back());
  const Ptr<SlotReelItem> empty = AnyEmptyOf(bottomRow);
  return *(empty ? empty : AnyOf(bottomRow));
}

// ---- Places on the screen

Vector2 SlotMachine::GetSlotIndexPosition(Position position) const {
  return GetSlotItemByIndexPosition(position).GetNode().Position();
}

float SlotMachine::GetSlotCellYSize() const { return GetSlotItemByIndexPosition({0, 0}).GetNode().WorldRect().Height; }

Ptr<SpecialItem> SlotMachine::GetRelic(engine::InstanceId instanceId) const {
  return _needs->RelicPanel ? _needs->RelicPanel->GetSpecialItemIfExist(instanceId) : nullptr;
}

Vector2 SlotMachine::GetRelicPosition(engine::InstanceId instanceId) const {
  if (const Ptr<SpecialItem> relic = GetRelic(instanceId)) return relic->GetNode().Position();
  if (_needs->RelicPanel)
    CrashlyticsBridge::LogException(" Relic Slot Not Found. instance ID: " + instanceId.ToString());
  return GetItemsPanelPosition();
}

void SlotMachine::AddSymbolToFxContainer(BaseItem& item, bool addToBack) const {
  item.GetNode().SetParent(*_symbolsFxContainer, Keep::WorldPlacement);
  if (addToBack) item.GetNode().SetSiblingIndex(0);
}

void SlotMachine::Describe(Description<SlotMachine>& type) {
  type.Base<SingletonBase>()
      .Members<&SlotMachine::_slotMachineSizeHandler, &SlotMachine::_symbolsFxContainer, &SlotMachine::_itemsPanel,
               &SlotMachine::_reelSpinTime, &SlotMachine::_totalReelSpinDelay, &SlotMachine::_easeType,
               &SlotMachine::_reelLandsAt, &SlotMachine::_turnSound, &SlotMachine::_stopSound,
               &SlotMachine::_startLogicDelay, &SlotMachine::_preGainDelay, &SlotMachine::_extraEmptyItems>();
}

}  // namespace client
