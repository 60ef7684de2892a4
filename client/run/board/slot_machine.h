// The run's board: a row of reels, whose cells hold the views of symbols. A position is (column, row), counted from the
// upper left. Positions outside the reels throw. The scene of the run binds this class.
#pragma once

#include <optional>
#include <vector>

#include "client/run/board/slot_spin_result.h"
#include "client/utils/audio/audio_clip_fx_pack.h"
#include "client/utils/scene/singleton.h"
#include "platform/motion/ease.h"
#include "platform/reactive/property.h"

namespace client {

struct AnimationSpeedRageContext;
class BaseItem;
class FakeSlotSpinResultCreator;
class GameDataController;
class IRelicPanelController;
class SlotMachineSizeHandler;
class SlotReel;
class SlotReelItem;
class SpecialItem;
class TutorialGlobalEvents;

// Plays the events and gains of a spin after the reels have stopped.
class IShowGainsImplementation {
 public:
  virtual ~IShowGainsImplementation() = default;

  // Both delays are in game time: the first before the first event, the second after the totals.
  virtual platform::Task<> AnimateGains(platform::Ref<const SlotSpinResult> result, float startLogicDelay,
                                        float preGainDelay) = 0;
};

class SlotMachine final : public VxSingleton<SlotMachine> {
 public:
  struct Needs {
    GameDataController& GameData;
    IShowGainsImplementation& Gains;
    FakeSlotSpinResultCreator& FakeSpins;
    TutorialGlobalEvents& TutorialEvents;
    AnimationSpeedRageContext& AnimationSpeed;
    platform::Ptr<IRelicPanelController> RelicPanel;
  };

  using Position = engine::SimpleVector2Int;

  void Inject(const Needs& needs) { _needs = needs; }

  // A real spin turns the reels, with input locked, and ends when its gains have been shown. A fake one only places the
  // symbols, without delay. Only one spin may be under way.
  platform::Task<> SpinSlots(platform::Ref<const SlotSpinResult> slotSpinResult, bool isFakeSpin);
  platform::Ref<const SlotSpinResult> LastResult() const { return _lastResult; }
  platform::ReadOnlyReactiveProperty<bool> IsMidSpin() const { return _isMidSpin; }

  // The size of the run's board. The reels may still be growing to it.
  engine::SimpleVector2Int Size() const;
  float GrowTime() const;
  int ExtraEmptyItems() const { return _extraEmptyItems; }

  // If the cell has an item already, that is logged, and the new item replaces it.
  void AddSymbol(SlotItem& slotItem, Position position) const;
  // Waits until there are reels. If the board is full, the item stays invisible.
  platform::Task<> AddSymbolToEmptyLocation(platform::Weak<SlotItem> slotItem);
  // Empties the cell, but leaves the item's view in its place.
  void RemoveFromReel(Position position) const;
  // False while the reels are still growing to that cell.
  bool HasCell(Position position) const;
  SlotReelItem& GetSlotItemByIndexPosition(Position position) const;
  std::vector<platform::Weak<SlotItem>> Symbols() const;
  // A random cell of the lowest row, if possible an empty one.
  SlotReelItem& GetBottomReelSpot() const;

  // A position on the screen.
  platform::Vector2 GetSlotIndexPosition(Position position) const;
  float GetSlotCellYSize() const;
  // Absent if the panel doesn't show the relic. GetRelicPosition then returns the position of the whole panel.
  platform::Ptr<SpecialItem> GetRelic(engine::InstanceId instanceId) const;
  platform::Vector2 GetRelicPosition(engine::InstanceId instanceId) const;
  platform::Vector2 GetItemsPanelPosition() const { return _itemsPanel->WorldRect().Center(); }

  // The layer above all reels, for items that move between cells.
  platform::Node& SymbolsFxContainer() const { return *_symbolsFxContainer; }
  void AddSymbolToFxContainer(BaseItem& item, bool addToBack) const;

  platform::Event<> Grown;
  platform::Event<> SpinStarted;
  platform::Event<> SpinOccured;

  static void Describe(platform::Description<SlotMachine>& type);

 private:
  void Start() override;
  const std::vector<platform::Weak<SlotReel>>& Reels() const;
  void SetReels(const SlotSpinResult& result) const;
  platform::Task<> SpinReels();
  platform::Task<> SpinReel(platform::Weak<SlotReel> reel, float spinTime);

  platform::Weak<SlotMachineSizeHandler> _slotMachineSizeHandler;
  platform::Weak<platform::Node> _symbolsFxContainer;
  platform::Weak<platform::Node> _itemsPanel;
  float _reelSpinTime = 0.6f;
  float _totalReelSpinDelay = 0.2f;  // from the first reel's stop to the last one's
  platform::TweenEase _easeType = platform::Ease::OutSine;
  float _reelLandsAt = 1;  // the fraction of the spin time after which the stop is heard
  AudioClipFxPack _turnSound;
  AudioClipFxPack _stopSound;
  float _startLogicDelay = 0.5f;
  float _preGainDelay = 0.5f;
  int _extraEmptyItems = 5;

  platform::Late<Needs> _needs;
  platform::Ref<const SlotSpinResult> _lastResult;
  platform::ReactiveProperty<bool> _isMidSpin;
};

}  // namespace client
