/*
 * Supplies the animation leaves that give cues instead of moving an item: they wait, flip
 * switches, change a counter's text, or start effects, sounds and reward flights. Their settings
 * are read through Describe, and PlayInternal is const, so what changes from one play to the next
 * arrives in the LeafCast: the acting item in From, an optional target in To, and a Context with
 * the present event and the Stage whose services do the work. The returned task decides how long
 * the caller waits; several leaves finish at once although what they started goes on.
 */
#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/animation_asset.h"
#include "client/run/animation/complex_events.h"
#include "client/run/animation/effects_controller.h"
#include "client/run/animation/leaves.h"
#include "client/run/animation/move_helper.h"
#include "client/run/items/slot_item.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/game_time.h"
#include "engine/foundations/math_utils.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

// ---- Timing

class WaitAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<WaitAnimation>& type) {
    // The shorthands nest: a bare number for this leaf becomes `_params`, whose own shorthand is
    // Duration, so 0.5 means half a second.
    type.Base<ILeafAnimation>().Members<&WaitAnimation::_params, &WaitAnimation::_ignoreTimeScale>().Tagged(
        Shorthand{"_params"});
  }

 private:
  Task<> PlayInternal(LeafCast) const override {
    // By default GameTime does the waiting; the flag swaps in a real-time delay that the game's
    // speed doesn't shorten. The ease in `_params` plays no part in either.
    return _ignoreTimeScale ? DelaySeconds(_params.Duration, true) : GameTime::DelayInTurn(_params.Duration);
  }

  AnimationParams _params;
  bool _ignoreTimeScale = false;
};

// Starts its leaves without waiting for them.
class DontWaitAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<DontWaitAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&DontWaitAnimation::_animation, &DontWaitAnimation::_alternativeWaitTime>()
        .Tagged(Shorthand{"_animation"});
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // The cast is moved into the call, so nothing below may use it.
    _animation->Play(std::move(cast)).Forget();
    if (_alternativeWaitTime > 0) co_await GameTime::DelayInTurn(_alternativeWaitTime);
  }

  Ref<const AnimationLeafCollection> _animation;
  // Seconds that this leaf lasts in place of its leaves' own time; at 0 it ends once they are
  // started. With 0.2 and leaves that take 1 second, the next step begins 0.8 seconds before they
  // are done.
  float _alternativeWaitTime = 0;
};

// Plays its leaves on the first symbol of one of these kinds, instead of on the acting item.
class PlayWithDifferentSourceAnimation final : public AnimationLeafCollection {
 public:
  static void Describe(Description<PlayWithDifferentSourceAnimation>& type) {
    type.Base<AnimationLeafCollection>().Members<&PlayWithDifferentSourceAnimation::_sourceOptions>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // The order of Symbols() decides which one is first, not the order of `_sourceOptions`.
    for (const auto& [id, symbol] : cast.Context->Stage.SpinContext.Symbols()) {
      if (std::ranges::count(_sourceOptions, symbol->Asset.FileStem()) == 0) continue;
      // A symbol of the spin may have no entity on the stage; the search then goes on to the next
      // match.
      if (const std::optional<AnimatedEntity> source = cast.Context->Stage.Find(id)) {
        // The qualified call plays the inherited leaves; an unqualified one would enter this
        // override again and never end. Only the source is replaced, target and context stay.
        return AnimationLeafCollection::PlayInternal({*source, cast.To, cast.Context});
      }
    }
    Log::Error(Format("Unable to play PlayWithDifferentSourceAnimation with group {0}, no symbol found",
                      _sourceOptions.empty() ? "" : _sourceOptions.front()));
    // Without a source the leaf counts as done, so an animation that waits for it still goes on.
    return Task<>::CompletedTask();
  }

  std::vector<std::string> _sourceOptions;  // kinds of symbols, by the names of their files
};

// ---- Switches

class PlayHighlightAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<PlayHighlightAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&PlayHighlightAnimation::_affectedTypes, &PlayHighlightAnimation::_hightLightMode>()
        .Tagged(Shorthand{"_hightLightMode"});
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // Items of other types are passed over without a message, so the leaf may stand in an
    // animation that different kinds of entities share.
    if (std::ranges::count(_affectedTypes, cast.From.EntityType) == 0) co_return;
    // Sets a lasting animator state and doesn't wait for its transition. The highlight stays until
    // a second leaf with the opposite mode clears it.
    cast.From.EntityAnimator().SetBool("Highlight", _hightLightMode);
  }

  std::vector<engine::EntityType> _affectedTypes{engine::EntityType::Relic, engine::EntityType::Symbol};
  bool _hightLightMode = false;
};

// Switches a symbol's idle animation on or off, for instance off before a leaf that needs the
// symbol still and on again afterwards. The acting entity has to be a symbol, since the call goes
// to its SlotItem.
class SetIdleTemplateAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<SetIdleTemplateAnimation>& type) {
    type.Base<ILeafAnimation>().Members<&SetIdleTemplateAnimation::_isActive>().Tagged(Shorthand{"_isActive"});
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    co_return cast.From.SlotItem()->SetIdleAnimationActive(_isActive);
  }

  bool _isActive = false;
};

// Hides the item container, or shows it again with `_unhide`. The two are separate leaves, so an
// animation that hides the items also needs a later leaf that brings them back.
class HideItemsAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<HideItemsAnimation>& type) {
    type.Base<ILeafAnimation>().Members<&HideItemsAnimation::_unhide>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    const ItemContainerHideForSymbolAnimation& items = cast.Context->Stage.ItemContainer;
    // Both calls merely set a trigger on the container's animator, so the leaf ends before the
    // items have disappeared. Put a wait after it if the next step needs the free place.
    co_return _unhide ? items.UnhideItems() : items.HideItems();
  }

  bool _unhide = false;
};

// Leaves the item out of the board-wide animations that follow, even if this leaf is muted.
class DisablePostAnimation final : public ILeafAnimation {
 public:
  // The other leaves here override PlayInternal alone. This one replaces Play as well and goes
  // straight to the work, so what the base class does around PlayInternal is skipped.
  Task<> Play(LeafCast cast) const override { return PlayInternal(std::move(cast)); }

  static void Describe(Description<DisablePostAnimation>& type) { type.Base<ILeafAnimation>(); }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // Adds the id at each play without looking for an earlier entry, so the list may hold the same
    // item twice.
    co_return cast.Context->DisableGlobalPostAnimation.push_back(cast.From.InstanceId);
  }
};

// Shows the counter's new value before the spin context has it.
class AnimateCounterNumberAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<AnimateCounterNumberAnimation>& type) { type.Base<ILeafAnimation>(); }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    const auto change = As<const engine::CounterChangedEvent>(cast.Context->CurrentHandlingEvent);
    // Only the text changes. The number comes from the event, because the spin context would still
    // give the old one.
    if (change) co_return cast.From.Item()->CounterTextForAnimations().SetText(std::to_string(change->NewCounterValue));
    CrashlyticsBridge::LogException(Format("Unable to play counter change animation on {0}, event is {1}",
                                           cast.From.ToString(), EventNameOf(*cast.Context)));
  }
};

// ---- Effects, sounds and rewards

class PlaySpecialEffectAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<PlaySpecialEffectAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&PlaySpecialEffectAnimation::_toPlay, &PlaySpecialEffectAnimation::_normalizedWaitTime>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // The position is read once, at the start; the effect doesn't follow an item that moves on.
    return cast.Context->Stage.EffectsController.PlayFx(_toPlay, cast.From.Transform().Position(),
                                                        /*ignoreTimescale=*/false, _normalizedWaitTime);
  }

  EffectType _toPlay = EffectType::None;
  // Fraction of the effect that the leaf waits for: at 0.5, an effect of 2 seconds holds up the
  // animation for 1 second.
  float _normalizedWaitTime = 0.5f;
};

// Plays up to two sounds: the linked one, if set, and one clip from a pack. The leaf ends at once
// unless `_waitForFxEnd` is set.
class PlaySoundAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<PlaySoundAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&PlaySoundAnimation::_waitForFxEnd, &PlaySoundAnimation::_sound,
                 &PlaySoundAnimation::_audioLinkType>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    if (_audioLinkType) cast.Context->Stage.AudioLinkManager.PlaySound(*_audioLinkType);
    // The leaf's own pack wins if it has clips; otherwise the pack in the context is taken, which
    // may be missing or empty. In that case no clip plays and there is nothing to wait for.
    const Ptr<const AudioClipFxPack> pack = _sound.HasClips() ? &_sound : cast.Context->Audio;
    const Ptr<OneShotAudioSource> source = pack && pack->HasClips() ? pack->Play2D() : nullptr;
    // Waits for the clip from the pack alone; the length of the linked sound isn't considered.
    if (_waitForFxEnd && source) co_await GameTime::DelayGameTime(source->Duration());
  }

  bool _waitForFxEnd = false;
  AudioClipFxPack _sound;                       // if it is missing, the item's own sound is played
  std::optional<AudioLinkType> _audioLinkType;  // played in addition
};

// Lets the florins or gems of the event fly to the top bar.
class GiveRewardsAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<GiveRewardsAnimation>& type) {
    type.Base<ILeafAnimation>().Members<&GiveRewardsAnimation::_awaitToFinishRewardFly>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    const std::optional<EventData> data = GetDataFromEvent(cast.Context->CurrentHandlingEvent);
    const std::string event = EventNameOf(*cast.Context);
    // Two things must be present before a flight can start: a number in the event, and the
    // resource that it counts. If either is missing, the leaf logs an error and ends, and the rest
    // of the animation isn't held up.
    if (!data) co_return Log::Error(Format(" Unable to get data from event {0}", event));
    if (!data->Resource) {
      co_return Log::Error(
          Format("{0}: was supposed to have resource type and amount but none was found:\n"
                 "Event: {1}, Resource Type: , Amount: {2}",
                 ToString(), event, data->Value));
    }
    const Ptr<IBoardRewardFlights> flights = cast.Context->Stage.RewardFlights;
    // A stage without reward flights is a normal case, so this ends without a message.
    if (!flights) co_return;
    // The flight is launched in both cases; the flag below decides only whether the leaf lasts as
    // long as the flight.
    const Task<> launch = flights->LaunchReward(*data->Resource, engine::CutToWhole<std::int32_t>(data->Value),
                                                cast.From.Transform().Position());
    if (_awaitToFinishRewardFly) co_await launch;
  }

  bool _awaitToFinishRewardFly = false;
};

// A new leaf class in this file has to be added to this list, because no header declares it and
// nothing else can register it.
void RegisterCueLeaves() {
  RegisterTypes<WaitAnimation, DontWaitAnimation, PlayWithDifferentSourceAnimation, PlayHighlightAnimation,
                SetIdleTemplateAnimation, HideItemsAnimation, DisablePostAnimation, AnimateCounterNumberAnimation,
                PlaySpecialEffectAnimation, PlaySoundAnimation, GiveRewardsAnimation>();
}

}  // namespace client
