// The changes that these leaves make to an item stay until another leaf undoes them or the next spin begins.
#include <algorithm>
#include <cmath>

#include "client/run/animation/animation_asset.h"
#include "client/run/animation/leaves.h"
#include "client/run/animation/move_helper.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/utils/scene/node_extensions.h"
#include "client/utils/time/game_time.h"
#include "platform/core/log.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

// Moves the item to the target and, by default, back again within the same leaf. To play something
// in between, switch `_moveBack` off and add a MoveBackAnimation later.
class MoveToAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<MoveToAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&MoveToAnimation::_moveBack, &MoveToAnimation::_relativeDistanceFromTarget,
                 &MoveToAnimation::_absoluteDistanceFromTarget, &MoveToAnimation::_params,
                 &MoveToAnimation::_moveBackParams>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // A cast without a target is a mistake in the animation and is logged. A target that has since
    // been removed can happen in play, so that ends quietly.
    if (!cast.To) co_return Log::Error(Format("Unable to move to null target {0}", cast.From.ToString()));
    if (cast.To->IsGone()) co_return;
    co_await AnimateMove(cast.From, cast.To->Transform().Position(), _params, _relativeDistanceFromTarget,
                         _absoluteDistanceFromTarget);
    // The item may have been removed during the first move, so it is checked again after the wait.
    // The cast is held by value and therefore still valid here.
    if (_moveBack && !cast.From.IsGone()) co_await AnimateMoveBack(cast.From, _moveBackParams);
  }

  bool _moveBack = true;
  // Multiples of the item's own size: 0.5 stops half an item before the target, and 0 goes all the
  // way.
  float _relativeDistanceFromTarget = 0;
  Vector2 _absoluteDistanceFromTarget;
  AnimationParams _params;
  AnimationParams _moveBackParams;
};

// Returns the item to the OriginalPosition stored in its cast, wherever earlier leaves have left
// it.
class MoveBackAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<MoveBackAnimation>& type) {
    type.Base<ILeafAnimation>().Members<&MoveBackAnimation::_params>().Tagged(Shorthand{"_params"});
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override { return AnimateMoveBack(cast.From, _params); }

  AnimationParams _params;
};

// Lifts a symbol above all reels, or puts it back.
class ChangeCanvasAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<ChangeCanvasAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&ChangeCanvasAnimation::_moveBackToReel, &ChangeCanvasAnimation::_backOfFrontCanvas>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    const Ptr<SlotItem> item = cast.From.SlotItem();
    // Only symbols change their canvas. For other entities the request is noted and the leaf ends.
    if (!item) co_return Log::Info(Format("Requested changing canvas for {0}", cast.From.ToString()));
    if (_moveBackToReel) {
      // Keeping the world placement prevents a visible jump, since the reel and the upper
      // container may differ in position and scale.
      item->GetNode().SetParent(*cast.From.OriginalParent, Keep::WorldPlacement);
    } else {
      cast.Context->Stage.SlotMachine.AddSymbolToFxContainer(*item, _backOfFrontCanvas);
    }
  }

  bool _moveBackToReel = false;
  // Matters only when the symbol is lifted; the way back to the reel doesn't read it.
  bool _backOfFrontCanvas = false;
};

// Scales an item or its counter text. `_uniform` chooses between one pair of numbers for both axes
// and a separate pair with its own ease for each axis; the fields of the other choice are then
// unused.
class ScaleAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<ScaleAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&ScaleAnimation::_animateCounter, &ScaleAnimation::_params, &ScaleAnimation::_uniform,
                 &ScaleAnimation::_isRelative, &ScaleAnimation::_fromUniform, &ScaleAnimation::_toUniform,
                 &ScaleAnimation::_easeUniform, &ScaleAnimation::_from, &ScaleAnimation::_to, &ScaleAnimation::_easeX,
                 &ScaleAnimation::_easeY>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // Only this combination is measured against the item's original parent. The others below work
    // on the local scale of the node.
    if (_uniform && !_isRelative && !_animateCounter) return ScaleFromRest(cast.From);
    Node& node = _animateCounter ? cast.From.Item()->CounterTextForAnimations().GetNode() : cast.From.Transform();
    // The present scale must be read before the start value overwrites it. With a present scale of
    // 0.5 and `_toUniform` 1.2, a relative animation ends at 0.6, an absolute one at 1.2.
    const Vector3 unit = _isRelative ? node.LocalScale() : Vector3{1, 1, 1};
    if (_uniform) {
      const float start = _fromUniform * unit.Y, end = _toUniform * unit.Y;
      node.SetLocalScale({start, start, 1});
      return SetupTween(TweenScale(node, {end, end, 1}, _params.Duration), _easeUniform);
    }
    node.SetLocalScale({_from * unit.Y, 1});
    // Both axes take the same Duration, so it is enough to wait for the Y tween and let this one
    // run unattended.
    SetupTween(TweenScaleX(node, _to.X * unit.X, _params.Duration), _easeX).Forget();
    return SetupTween(TweenScaleY(node, _to.Y * unit.X, _params.Duration), _easeY);
  }

  // The scale is relative to the item's place and not to its parent, because the next event may lift the item above the
  // reels or destroy it before this animation ends.
  Task<> ScaleFromRest(const AnimatedEntity& item) const {
    // `home` is the original parent from the cast, so a change of parent during the tween doesn't
    // alter the measure. Going from 0 to 1, the item has half of its home's world scale at `way`
    // 0.5.
    const auto show = [&node = item.Transform(), symbol = item.Item(), home = item.OriginalParent, from = _fromUniform,
                       to = _toUniform](float way) {
      // An item that is leaving is no longer touched, so this tween can't disturb the scale it has
      // while it leaves.
      if (home && !(symbol && symbol->IsLeaving())) SetGlobalScale(node, home->WorldScale() * std::lerp(from, to, way));
    };
    // Applies the start value at once; otherwise the item could be seen at its old scale until the
    // tween's first step.
    show(0);
    return SetupTween(Tween(_params.Duration, show).SetTarget(item.Transform()), _easeUniform);
  }

  bool _animateCounter = false;
  AnimationParams _params;  // its ease is ignored
  bool _uniform = false;
  bool _isRelative = true;
  float _fromUniform = 0;
  float _toUniform = 1;
  TweenEase _easeUniform;
  Vector2 _from;
  Vector2 _to{1, 1};
  TweenEase _easeX;
  TweenEase _easeY;
};

// Turns the picture, in addition to any other rotation.
class RotateAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<RotateAnimation>& type) {
    type.Base<ILeafAnimation>().Members<&RotateAnimation::_degrees, &RotateAnimation::_params>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    // Turns by an amount and not to an angle, so a picture that is already tilted keeps its tilt:
    // from 10 degrees, a turn of 90 ends at 100.
    return SetupTween(TweenRotationBy(cast.From.Item()->Icon().GetNode(), {0, 0, _degrees}, _params.Duration),
                      _params.Ease);
  }

  // A full turn by default, which leaves the picture as it was before.
  float _degrees = 360;
  AnimationParams _params;
};

// Settings of a shake. Only the largest part of Power is used, as the angle of the punch.
struct PunchParameters {
  Vector3 Power{0, 0, 25};
  float Duration = 0.35f;
  int Vibrato = 20;
  float Elasticity = 0.3f;

  static void Describe(Description<PunchParameters>& type) {
    type.Members<&PunchParameters::Power, &PunchParameters::Duration, &PunchParameters::Vibrato,
                 &PunchParameters::Elasticity>();
  }
};

// Shakes the picture about the Z axis. With `_allowOnSkeletalAnimation`, a symbol that has an idle
// container shakes that container instead; everything else falls back to the icon.
class ShakeAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<ShakeAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&ShakeAnimation::_buffPunchAnimation, &ShakeAnimation::_allowOnSkeletalAnimation>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    if (!cast.From.Item()) co_return;  // an empty cell has nothing to shake
    const Ptr<SlotItem> symbol = _allowOnSkeletalAnimation ? cast.From.SlotItem() : nullptr;
    Node& node = symbol && symbol->IdleContainer() ? *symbol->IdleContainer() : cast.From.Item()->Icon().GetNode();
    const auto& [power, seconds, vibrato, elasticity] = _buffPunchAnimation;
    // The axis in which the strength was entered makes no difference: {25, 0, 0} and {0, 0, 25}
    // both give 25 degrees about Z.
    const float strength = std::max({power.X, power.Y, power.Z});
    co_await GameTime::UseGameTimeScale(PunchRotation(node, {0, 0, strength}, {seconds, vibrato, elasticity}));
  }

  PunchParameters _buffPunchAnimation;
  bool _allowOnSkeletalAnimation = false;
};

// Sets a part of the item to one colour at once and then blends it to another. The part comes from
// PartOf, so a derived leaf changes what is coloured and inherits the settings and the blend.
class ChangeColorAnimation : public ILeafAnimation {
 public:
  static void Describe(Description<ChangeColorAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&ChangeColorAnimation::_from, &ChangeColorAnimation::_to, &ChangeColorAnimation::_params>();
  }

 private:
  virtual Graphic& PartOf(const BaseItem& item) const { return item.Icon(); }

  Task<> PlayInternal(LeafCast cast) const override {
    Graphic& part = PartOf(*cast.From.Item());
    // The blend begins at `_from` whatever colour the part had, so a differing colour changes
    // abruptly here.
    part.SetColor(_from);
    return SetupTween(TweenTo(part, &Graphic::Color, &Graphic::SetColor, _to, _params.Duration), _params.Ease);
  }

  Color _from;
  Color _to;
  AnimationParams _params;
};

// Does the same for the counter's text. It has no settings of its own, and its files use those of
// the base class.
class SetCounterColorAnimation final : public ChangeColorAnimation {
 public:
  static void Describe(Description<SetCounterColorAnimation>& type) { type.Base<ChangeColorAnimation>(); }

 private:
  Graphic& PartOf(const BaseItem& item) const override { return item.CounterTextForAnimations(); }
};

// PunchParameters isn't in the list because it is a setting inside ShakeAnimation and not a leaf.
// A new leaf class has to be added here.
void RegisterMotionLeaves() {
  RegisterTypes<MoveToAnimation, MoveBackAnimation, ChangeCanvasAnimation, ScaleAnimation, RotateAnimation,
                ShakeAnimation, ChangeColorAnimation, SetCounterColorAnimation>();
}

}  // namespace client
