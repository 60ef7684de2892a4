/*
 * Puts small scenes beside items: a leaf copies a template, places and sorts the copy, may write a
 * number on it, and then plays it. The leaf classes hold the settings and create the copy in
 * CreateInstance; the components on the copy decide how it plays, how long the leaf waits and when
 * the copy is destroyed. A copy must be placed and initialized before Play, because a flying copy
 * takes its position as one end of its path. Once playing, a copy removes itself, so no leaf keeps
 * or cleans it up.
 */
#include "client/run/animation/template_animation.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/complex_events.h"
#include "client/run/animation/leaves.h"
#include "client/run/animation/move_helper.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/ui/rewards/reward_labels.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/scene/node_extensions.h"
#include "client/utils/time/game_time.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/motion/particles.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

// ---- Copies

void TemplateAnimationInstanceBase::Initialize(const AnimatedEntity& from) const {
  // With the flag off the copy has a world scale of 1 on all boards; with it on, it follows the
  // size of the item's cell.
  const float scale = _scaleToSymbolScale ? from.ScaleChangeFrom3X3Board : 1;
  SetGlobalScale(GetNode(), {scale, scale, 1});
  // Animators and particles get the game's speed once, at the start; a later change of speed isn't
  // passed on here.
  for (const Ptr<Animator> animator : GetNode().GetAllInChildren<Animator>()) animator->SetSpeed(GameTime::TimeScale());
  for (const Ptr<ParticleSystem> particles : GetNode().GetAllInChildren<ParticleSystem>()) {
    particles->SimulationSpeed = GameTime::TimeScale();
  }
}

void TemplateAnimationInstanceBase::Describe(Description<TemplateAnimationInstanceBase>& type) {
  type.Members<&TemplateAnimationInstanceBase::_scaleToSymbolScale, &TemplateAnimationInstanceBase::_sortingOrder>();
}

// A copy with two independent clocks: one ends the leaf, the other destroys the copy. With an
// animation time of 0.5 and a destroy time of 1, the next step starts while the copy stays for
// another half second.
class TimedTemplateAnimation : public TemplateAnimationInstanceBase {
 public:
  Task<> Play(LeafCast) override {
    // Started before the wait below, so both clocks begin together.
    DestroyInTime().Forget();
    return Wait(_animationTime, _ignoreTimescale);
  }

  static void Describe(Description<TimedTemplateAnimation>& type) {
    type.Base<TemplateAnimationInstanceBase>()
        .Members<&TimedTemplateAnimation::_animationTime, &TimedTemplateAnimation::_ignoreTimescale,
                 &TimedTemplateAnimation::_destroyTime, &TimedTemplateAnimation::_destroyIgnoreTimescale>();
  }

 protected:
  float _animationTime = 0;  // how long the leaf waits

 private:
  static Task<> Wait(float seconds, bool isRealTime) {
    // A time of zero or less always takes the real-time branch, so DelayGameTime gets only
    // positive numbers.
    return isRealTime || !(seconds > 0) ? DelaySeconds(seconds, true) : GameTime::DelayGameTime(seconds);
  }

  Task<> DestroyInTime() {
    co_await Wait(_destroyTime, _destroyIgnoreTimescale);
    // The copy may have gone during the wait, for instance together with its parent, and must not
    // be destroyed a second time.
    if (!IsDestroyed()) GetNode().Destroy();
  }

  bool _ignoreTimescale = false;
  float _destroyTime = 0;
  bool _destroyIgnoreTimescale = false;
};

// Flies in an arc from the other item to this one, or the other way; or from this item to the middle of the board.
class FlyingTemplateAnimation final : public TimedTemplateAnimation {
 public:
  Task<> Play(LeafCast cast) override {
    Node& node = GetNode();
    Node& board = cast.Context->Stage.SlotMachine.SymbolsFxContainer();
    // Moves the copy to the container above the reels but keeps its place in the world, because
    // the next line still reads its position.
    node.SetParent(board, Keep::WorldPlacement);
    // Without a target, the acting item's own original position takes its place.
    Vector2 start = cast.To.value_or(cast.From).OriginalPosition, end = node.Position();
    if (_leaves) std::swap(start, end);
    // Comes after the swap and replaces only the end, so `_leaves` still decides where the flight
    // to the middle begins.
    if (_toMiddle) end = board.WorldRect().Center();
    // The term 4 * way * (1 - way) is 0 at both ends and 1 halfway. For a distance of 400 and an
    // `_arc` of 0.25, the copy is 100 above the straight line at the middle.
    const auto fly = [&node, start, end, lift = (end - start).Length() * _arc](float way) {
      node.SetPosition(Lerp(start, end, way) + Vector2{0, 4 * lift * way * (1 - way)});
    };
    // Puts the copy at its start before it can be seen at the place where it was created.
    fly(0);
    // The flight lasts as long as the leaf waits by default, but it runs in game time even if
    // `_ignoreTimescale` makes the wait run in real time.
    SetupTween(Tween(_animationTime, fly).SetTarget(node), Ease::InOutSine).Forget();
    return TimedTemplateAnimation::Play(std::move(cast));
  }

  static void Describe(Description<FlyingTemplateAnimation>& type) {
    type.Base<TimedTemplateAnimation>()
        .Members<&FlyingTemplateAnimation::_leaves, &FlyingTemplateAnimation::_toMiddle,
                 &FlyingTemplateAnimation::_arc>();
  }

 private:
  bool _leaves = false;
  bool _toMiddle = false;
  float _arc = 0.25f;  // height of the arc, as a fraction of the distance
};

// A timed copy that shows a number. Both parts are optional in files, but one has to be set: the
// currency display is used if present, and otherwise the text.
class TextTimedTemplateAnimationInstance final : public TimedTemplateAnimation {
 public:
  void SetValue(const EventData& data) const {
    if (!_currencyItemDisplay) return _text->SetParams(data.Value);
    // Rounds to the nearest whole number, with halves going to the even one by default: 2.5 gives
    // 2 and 3.5 gives 4.
    const auto amount = static_cast<std::int64_t>(std::nearbyint(data.Value));
    if (!data.Resource) return _currencyItemDisplay->ShowBalance(amount);
    _currencyItemDisplay->Show(amount, *data.Resource);
  }

  static void Describe(Description<TextTimedTemplateAnimationInstance>& type) {
    type.Base<TimedTemplateAnimation>()
        .Members<&TextTimedTemplateAnimationInstance::_text,
                 &TextTimedTemplateAnimationInstance::_currencyItemDisplay>()
        .Tagged(Optional{"_text"})
        .Tagged(Optional{"_currencyItemDisplay"});
  }

 private:
  Weak<VxTextTemplate> _text;
  Weak<CurrencyItemDisplay> _currencyItemDisplay;  // shows the number in place of the text
};

// ---- Leaves

namespace {

// Nodes with equal orders keep their sequence.
void SortByOrder(Node& parent) {
  // The children are gathered before the first index is set, because moving one changes the
  // sequence being read. Nodes without the component, such as the items, count as 0. Orders 0, 1,
  // -1, 0 therefore become -1, 0, 0, 1, and a negative order puts a copy before its item.
  std::multimap<int, Ref<Node>> sorted;
  for (const Ref<Node>& child : parent.Children()) {
    const Ptr<TemplateAnimationInstanceBase> instance = child->Get<TemplateAnimationInstanceBase>();
    sorted.emplace(instance ? instance->SortingOrder() : 0, child);
  }
  int index = 0;
  for (const auto& [order, child] : sorted) child->SetSiblingIndex(index++);
}

}  // namespace

// Makes a copy that is ready to play but not started; the caller starts it with Play. By default
// it becomes a sibling of the acting item, at the item's position.
TemplateAnimationInstanceBase& TemplateAnimation::CreateInstance(const LeafCast& cast) const {
  const Ptr<SlotItem> symbol = cast.From.SlotItem();
  // A symbol may have a template of its own, found by the name of its file. Items that aren't
  // symbols, and symbols without an entry, use the common template.
  const Original* const own =
      symbol ? _perSymbolOverrideTemplate.Find(symbol->SymbolInstance().Asset.FileStem()) : nullptr;
  const Node& item = cast.From.Transform();
  const SlotMachine& board = cast.Context->Stage.SlotMachine;
  Node& parent = _createInItemContainer ? board.SymbolsFxContainer() : *item.Parent();
  TemplateAnimationInstanceBase& instance = (own ? *own : _template).Instantiate(parent);
  if (_stretchToParentRectTransform) instance.GetNode().SetSize(item.Size());
  instance.GetNode().SetPosition(_createInItemContainer ? board.GetItemsPanelPosition() : item.Position());
  SortByOrder(*item.Parent());
  // Has to come after the copy has its parent, since it sets the scale in the world and not
  // relative to the parent.
  instance.Initialize(cast.From);
  return instance;
}

void TemplateAnimation::Describe(Description<TemplateAnimation>& type) {
  type.Base<ILeafAnimation>()
      .Members<&TemplateAnimation::_template, &TemplateAnimation::_perSymbolOverrideTemplate,
               &TemplateAnimation::_stretchToParentRectTransform, &TemplateAnimation::_createInItemContainer>()
      .Tagged(Shorthand{"_template"});
}

// Tells where the number comes from: the event being handled, or the counter of the cast's target
// or source.
enum class TextSourceType : std::int32_t { EventData, TargetCounter, SourceCounter };
constexpr auto ValuesOf(TextSourceType) {
  return Enumeration<TextSourceType::EventData, TextSourceType::TargetCounter, TextSourceType::SourceCounter>;
}

// Shows a number on the copy of its template.
class TextTemplateAnimationPlayer final : public TemplateAnimation {
 public:
  static void Describe(Description<TextTemplateAnimationPlayer>& type) {
    type.Base<TemplateAnimation>().Members<&TextTemplateAnimationPlayer::_textSourceType>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    TemplateAnimationInstanceBase& instance = CreateInstance(cast);
    // The number is set before Play. If there is none, or the copy can't show one, an error is
    // logged and the copy still plays, so the animation keeps its timing.
    if (const auto text = As<TextTimedTemplateAnimationInstance>(instance); !text) {
      Log::Error(Format("Unable to set text for {0}", instance.ToString()));
    } else if (_textSourceType != TextSourceType::EventData) {
      text->SetValue(CounterOf(cast, instance));
    } else if (const std::optional<EventData> data = DataOf(*cast.Context)) {
      text->SetValue(*data);
    } else {
      Log::Error(Format("No cellMultipliedEvent for {0} animation, {1}", ToString(), EventNameOf(*cast.Context)));
    }
    return instance.Play(std::move(cast));
  }

  EventData CounterOf(const LeafCast& cast, const Component& instance) const {
    const bool isSource = _textSourceType == TextSourceType::SourceCounter;
    const std::optional<AnimatedEntity> entity = isSource ? cast.From : cast.To;
    // The counter is the one in the spin context, not the text on the board, which a leaf may
    // already have changed. A cast without a target ends in the error below.
    if (const auto counted = entity ? cast.Context->Stage.SpinContext.GetEntity(entity->InstanceId) : nullptr) {
      return {static_cast<float>(counted->Counter)};
    }
    Log::Error(Format("Unable to set {0} value for {1}", isSource ? "source" : "target", instance.ToString()));
    return {};
  }

  // Returns the event's own number. If it has none, returns that of the last effect that the event caused, or else the
  // newest multiplier that hasn't been shown yet.
  static std::optional<EventData> DataOf(const AnimationContext& context) {
    const Ptr<const engine::IGameEvent> event = context.CurrentHandlingEvent;
    if (const auto own = GetDataFromEvent(event)) return own;
    SpinContext& spin = context.Stage.SpinContext;
    // Effects are looked up by the id of the event that caused them. If none of them carries a
    // number, the search goes on below.
    if (const auto* const effects = event ? spin.RelatedEvents().Find(event->EventId) : nullptr) {
      for (const auto& effect : *effects | std::views::reverse) {
        if (const auto data = GetDataFromEvent(effect)) return data;
      }
    }
    if (spin.NumericValueEvent.empty()) return std::nullopt;
    // Taking the number also removes it, so a second call gives another result: with 2 and 3
    // waiting, the first shows 3 and the next shows 2. It is read first because pop_back destroys
    // the element.
    const EventData newest{spin.NumericValueEvent.back()};
    spin.NumericValueEvent.pop_back();
    return newest;
  }

  TextSourceType _textSourceType = TextSourceType::EventData;
};

// The copies' classes are components, which sit on nodes of the templates; the leaves are plain
// types in animation files. Each kind needs its own registration.
void RegisterTemplateLeaves() {
  RegisterComponents<TimedTemplateAnimation, FlyingTemplateAnimation, TextTimedTemplateAnimationInstance>();
  RegisterTypes<TemplateAnimation, TextTemplateAnimationPlayer>();
}

}  // namespace client
