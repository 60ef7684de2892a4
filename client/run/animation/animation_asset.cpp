/*
 * Runs authored animations as nested players: an asset plays its parts in turn, a part aims a leaf
 * collection at the acting item or at the targets, and the collection plays its leaves. On each
 * level a public Play checks whether anything should happen before it calls PlayInternal. The cast
 * is handed down by value, so a part can replace its targets without changing those of the next
 * part. An exception in a leaf is logged in PlayInner, whereas one that escapes a part is logged
 * by the asset and skips its remaining parts.
 */
#include "client/run/animation/animation_asset.h"

#include <algorithm>

#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/complex_events.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/game_time.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/assets.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

// ---- Conditions

class OnlyIfHasOthers final : public IAnimationCondition {
 public:
  bool ShouldPlay(const Cast& cast) const override { return !cast.Others.empty(); }

  static void Describe(Description<OnlyIfHasOthers>&) {}
};

// True if the item shows a counter, and will still have one after the event.
class CounterAnimationCondition final : public IAnimationCondition {
 public:
  bool ShouldPlay(const Cast& cast) const override {
    const Ref<const BaseEntityInstance> instance = cast.Context->Stage.SpinContext.GetEntity(cast.Root.InstanceId);
    // A missing entity makes the condition false even when _allowPlayIfCounterIsZero is set,
    // because this is tested first.
    if (!instance) {
      CrashlyticsBridge::LogException(
          Format("Unable to get counter for condition {0} {1}", ToString(), cast.Root.ToString()));
      return false;
    }
    const auto change = As<const engine::CounterChangedEvent>(cast.Context->CurrentHandlingEvent);
    // Both the present counter and the value that the event announces must be above zero. With a
    // counter of 1 and an event that sets it to 0, nothing plays; without a counter event, the 1
    // is enough.
    return _allowPlayIfCounterIsZero || (instance->Counter > 0 && (!change || change->NewCounterValue > 0));
  }

  static void Describe(Description<CounterAnimationCondition>& type) {
    type.Members<&CounterAnimationCondition::_allowPlayIfCounterIsZero>();
  }

 private:
  bool _allowPlayIfCounterIsZero = false;
};

// ---- Leaves

Task<> ILeafAnimation::Play(LeafCast cast) const {
  // Covers collections too, since they are leaves themselves. From is checked when the leaf's turn
  // comes, so an item that disappears during a sequence gets none of the later effects, while a
  // leaf already running must check for itself after a wait.
  return _muted || cast.From.IsGone() ? Task<>::CompletedTask() : PlayInternal(std::move(cast));
}

void ILeafAnimation::Describe(Description<ILeafAnimation>& type) {
  type.Members<&ILeafAnimation::_muted>().Tagged(AssetFolder{"gestures"});
}

namespace {

// Takes its parameters by value so that the coroutine keeps its own leaf and cast while it waits.
// The cast is copied on, not moved, because the handler still reads From.
Task<> PlayInner(Ref<const ILeafAnimation> leaf, LeafCast cast) {
  try {
    co_await leaf->Play(cast);
  } catch (const std::exception& error) {
    const Ptr<BaseItem> item = cast.From.Item();
    CrashlyticsBridge::LogException(error, Format("Unable to play {0} on {1} {2}", leaf ? leaf->ToString() : "nothing",
                                                  cast.From.ToString(), item ? item->Name() : ""));
  }
}

// Plays so many animations, either one after the other, or together with `stagger` seconds between their starts.
Task<> PlayEach(std::size_t count, std::function<Task<>(std::size_t)> play, bool isParallel, float stagger) {
  std::vector<Task<>> started;
  for (std::size_t index = 0; index < count; ++index) {
    started.push_back(play(index));
    if (isParallel) {
      // With three animations and a stagger of 0.2, the starts are meant for 0, 0.2 and 0.4
      // seconds. The delay also follows the last start, before the wait for all.
      co_await GameTime::DelayInTurn(stagger);
    } else {
      co_await started.back();
    }
  }
  co_await WhenAll(std::move(started));
}

}  // namespace

Task<> AnimationLeafCollection::PlayInternal(LeafCast cast) const {
  // The lambda refers to the cast in this coroutine's frame, which lives on because PlayEach is
  // awaited here. An element may be another collection, so a sequence can run inside a parallel
  // group.
  co_await PlayEach(
      _animations.size(), [&](std::size_t index) { return PlayInner(_animations[index], cast); }, _parallel,
      _parallelDelay);
}

void AnimationLeafCollection::Describe(Description<AnimationLeafCollection>& type) {
  type.Base<ILeafAnimation>()
      .Members<&AnimationLeafCollection::_parallel, &AnimationLeafCollection::_parallelDelay,
               &AnimationLeafCollection::_animations>()
      .Tagged(Shorthand{"_animations"});
}

// ---- Parts

Task<> IAnimationPlayer::Play(Cast cast) const {
  if (!_muted && (!_condition || _condition->ShouldPlay(cast))) co_await PlayInternal(std::move(cast));
}

void IAnimationPlayer::Describe(Description<IAnimationPlayer>& type) {
  type.Members<&IAnimationPlayer::_muted, &IAnimationPlayer::_condition>().Tagged(AssetFolder{"animations"});
}

// Plays its leaves either on the acting item, turned to its first target, or on each target, turned to the acting item.
class AnimationPart final : public IAnimationPlayer {
 public:
  static void Describe(Description<AnimationPart>& type) {
    type.Base<IAnimationPlayer>()
        .Members<&AnimationPart::_playOnOthers, &AnimationPart::_playOnOthersParallel,
                 &AnimationPart::_playOnOthersDelay, &AnimationPart::_useCells, &AnimationPart::_animationCollection>()
        .Tagged(Shorthand{"_animationCollection"});
  }

 private:
  Task<> PlayInternal(Cast cast) const override {
    // Declared outside the branch so that the spawned empty slots stay on the board until the
    // awaited animation has ended.
    DisposalList emptyCells;
    if (_useCells) {
      const auto event = As<const engine::BaseMultipleTargetsEvent>(cast.Context->CurrentHandlingEvent);
      if (!event || !event->TargetCellCoords()) co_return;
      cast.Others = EntitiesOn(*event->TargetCellCoords(), cast, emptyCells);
    }
    const auto playOnOther = [&](std::size_t index) {
      return _animationCollection->Play({cast.Others[index], cast.Root, cast.Context});
    };
    // Without targets the count is 0 and nothing plays. The return keeps the leaves from playing
    // on the acting item as well.
    if (_playOnOthers)
      co_return co_await PlayEach(cast.Others.size(), playOnOther, _playOnOthersParallel, _playOnOthersDelay);
    const auto first = cast.Others.empty() ? std::nullopt : std::optional(cast.Others.front());
    co_await _animationCollection->Play({cast.Root, first, cast.Context});
  }

  // Returns one entity for each cell, in the order of the cells. For cells (0,0) and (1,0) with
  // one target at (1,0), that is an empty slot followed by the target. A target on no listed cell
  // is dropped, and a cell listed twice gives two entries.
  static std::vector<AnimatedEntity> EntitiesOn(const std::vector<engine::SimpleVector2Int>& cells, const Cast& cast,
                                                DisposalList& emptyCells) {
    const AnimationStage& stage = cast.Context->Stage;
    std::vector<AnimatedEntity> entities;
    for (const engine::SimpleVector2Int cell : cells) {
      const auto other = std::ranges::find_if(cast.Others, [cell](const AnimatedEntity& entity) {
        return entity.SlotItem() && entity.SlotItem()->Coordinate() == cell;
      });
      if (other != cast.Others.end()) {
        entities.push_back(*other);
        continue;
      }
      SlotItemsController& items = stage.SlotItemsController;
      const Ref<EmptySlotItem> empty(
          &items.SpawnEmptySlot(stage.SlotMachine.GetSlotItemByIndexPosition(cell).Container()));
      emptyCells.Add(Hold([&items, empty] { items.DespawnEmptySlot(*empty); }));
      entities.emplace_back(*empty);
    }
    return entities;
  }

  bool _playOnOthers = false;
  // Matters only with _playOnOthers, as does the delay, which also needs this to be true.
  bool _playOnOthersParallel = false;
  float _playOnOthersDelay = 0;
  bool _useCells = false;  // the targets are the event's cells, including empty ones
  Ref<const AnimationLeafCollection> _animationCollection;
};

class ParallelAnimationPart final : public IAnimationPlayer {
 public:
  static void Describe(Description<ParallelAnimationPart>& type) {
    type.Base<IAnimationPlayer>().Members<&ParallelAnimationPart::_parts>().Tagged(Shorthand{"_parts"});
  }

 private:
  Task<> PlayInternal(Cast cast) const override {
    co_await PlayEach(_parts.size(), [&](std::size_t index) { return _parts[index]->Play(cast); }, true, 0);
  }

  std::vector<Ref<const IAnimationPlayer>> _parts;
};

// For an item that acts on one cell after the other. The engine sends an event for each cell and one at the end.
class ForEveryCellAnimation final : public IAnimationPlayer {
 public:
  // With _onEndOfAll set, every event counts. Otherwise an event without cell data, such as the
  // closing one, has nothing to show.
  bool ShowsEvent(const AnimationContext& context) const override {
    return _onEndOfAll || ExtraDataOf<CellPatternData>(context.CurrentHandlingEvent);
  }

  static void Describe(Description<ForEveryCellAnimation>& type) {
    type.Base<IAnimationPlayer>()
        .Members<&ForEveryCellAnimation::_activationAnimation, &ForEveryCellAnimation::_onEveryAttackAnimation,
                 &ForEveryCellAnimation::_onEndOfAll>();
  }

 private:
  Task<> PlayInternal(Cast cast) const override {
    const Ptr<const CellPatternData> cell = ExtraDataOf<CellPatternData>(cast.Context->CurrentHandlingEvent);
    // For three cells, the first event plays the activation and then the attack, the next two the
    // attack alone, and the closing event, which carries no cell data, _onEndOfAll. Each of the
    // three may be absent.
    if (cell && cell->IsFirst && _activationAnimation) co_await _activationAnimation->Play(cast);
    if (const auto& part = cell ? _onEveryAttackAnimation : _onEndOfAll) co_await part->Play(cast);
  }

  Ref<const IAnimationPlayer> _activationAnimation;
  Ref<const IAnimationPlayer> _onEveryAttackAnimation;
  Ref<const IAnimationPlayer> _onEndOfAll;
};

// ---- Assets

Ref<const AnimationAsset> AnimationAsset::Load(std::string_view name) { return LoadAsset<AnimationAsset>(name); }

// Decides from the event and the target ids, without a Cast. A leading ForEveryCellAnimation
// settles it alone; otherwise only OnlyIfHasOthers can make it false. A condition on the counter
// is left to Play, so true doesn't promise that something will be seen.
bool AnimationAsset::ShouldPlayFor(const AnimationContext& context,
                                   std::span<const engine::InstanceId> targetInstanceIds) const {
  if (!_parts.empty() && Is<ForEveryCellAnimation>(_parts.front())) return _parts.front()->ShowsEvent(context);
  return !Is<OnlyIfHasOthers>(_condition) || !targetInstanceIds.empty();
}

Task<> AnimationAsset::PlayInternal(Cast cast) const {
  try {
    for (const Ref<const IAnimationPlayer>& part : _parts) co_await part->Play(cast);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, Format("Unable to play animation asset {0}", ToString()));
  }
}

void AnimationAsset::Describe(Description<AnimationAsset>& type) {
  type.Base<IAnimationPlayer>().Members<&AnimationAsset::_parts, &AnimationAsset::_disableGlobalAnimations>();
}

// Takes the concrete classes; the abstract bases add their members through Base in each Describe.
void RegisterAnimationParts() {
  RegisterTypes<AnimationAsset, AnimationPart, ParallelAnimationPart, ForEveryCellAnimation, AnimationLeafCollection,
                OnlyIfHasOthers, CounterAnimationCondition>();
}

}  // namespace client
