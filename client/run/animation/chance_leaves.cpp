// These leaves show random outcomes. They read the outcome from the event, because the engine has drawn it already.
#include <algorithm>
#include <cmath>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/animation/complex_events.h"
#include "client/run/animation/leaves.h"
#include "client/run/animation/move_helper.h"
#include "client/run/animation/template_animation.h"
#include "client/run/items/slot_item.h"
#include "client/utils/extensions/entity_extensions.h"
#include "client/utils/time/game_time.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/systems/unique/dice.h"
#include "engine/model/primitives/direction.h"
#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

// Shows random faces of a die in place of the item's picture, and ends with the one that was rolled.
class DiceAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<DiceAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&DiceAnimation::_sprites, &DiceAnimation::_variants, &DiceAnimation::_numberDisplays,
                 &DiceAnimation::_params>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    const Ptr<const engine::IGameEvent> event = cast.Context->CurrentHandlingEvent;
    if (!ExtraDataOf<std::int32_t>(event) && !ExtraDataOf<float>(event)) {
      co_return Log::Error(Format("Unable to play dice animation at {0}", EventNameOf(*cast.Context)));
    }
    if (_sprites.size() < 2 || _numberDisplays < 2) throw Exception("A die needs two faces and two displays");
    const int rolled = engine::CutToWhole<int>(GetDataFromEvent(event)->Value);
    const std::string variant = VariantOf(*cast.From.Item()->BaseEntityInstance());
    const std::string outcome = _sprites.at(rolled - 1) + variant;
    const int faces = FacesOf(cast.From);
    for (int display = 0, face = 0; display < _numberDisplays; ++display) {
      face = (face + Random::Range(1, faces)) % faces;
      cast.From.Item()->Icon().SetPicture(_sprites[face] + variant);
      co_await GameTime::DelayGameTime(_params.Duration / static_cast<float>(_numberDisplays - 1));
      if (cast.From.IsGone()) co_return;
    }
    cast.From.Item()->Icon().SetPicture(outcome);
  }

  // All faces that the die can roll, because fewer would give the outcome away.
  int FacesOf(const AnimatedEntity& item) const {
    const Ptr<const SlotItem> symbol = item.SlotItem();
    const Ptr<const engine::DiceComponent> die =
        symbol ? GetComponents<engine::DiceComponent>(symbol->SymbolInstance().Asset.EntityMetadata(),
                                                      symbol->SymbolInstance().IsUpgraded)
               : nullptr;
    const int pictures = static_cast<int>(_sprites.size());
    return die ? std::min(die->MaxValue, pictures) : pictures;
  }

  std::string VariantOf(const BaseEntityInstance& die) const {
    const std::string* const variant = _variants.Find(die.BaseAsset.NonLocalizedName());
    return variant ? "." + *variant : "";
  }

  std::vector<std::string> _sprites;               // beginning with the face for 1
  OrderedMap<std::string, std::string> _variants;  // other pictures of the faces, for dice that look different
  int _numberDisplays = 5;
  AnimationParams _params;
};

// Turns the item's picture, which ends pointing in the direction that was drawn.
class SpinnerAnimation final : public ILeafAnimation {
 public:
  static void Describe(Description<SpinnerAnimation>& type) {
    type.Base<ILeafAnimation>()
        .Members<&SpinnerAnimation::_spinsBeforeChoosing, &SpinnerAnimation::_imageRotation, &SpinnerAnimation::_arrow,
                 &SpinnerAnimation::_params>();
  }

 private:
  Task<> PlayInternal(LeafCast cast) const override {
    const auto direction = ExtraDataOf<engine::DirectionType>(cast.Context->CurrentHandlingEvent);
    if (!direction) co_return Log::Error(Format("Unable to play spinner animation at {0}", EventNameOf(*cast.Context)));
    Image& icon = cast.From.Item()->Icon();
    if (!_arrow.empty()) icon.SetPicture(_arrow);
    const float start = cast.From.Transform().LocalRotation().Z + _imageRotation;
    const auto clockwise = static_cast<float>(45 * static_cast<int>(*direction) + 360 * _spinsBeforeChoosing);
    icon.GetNode().SetLocalRotation({0, 0, start});
    co_await SetupTween(TweenRotation(icon.GetNode(), {0, 0, start - clockwise}, _params.Duration), Ease::OutSine);
  }

  int _spinsBeforeChoosing = 0;
  float _imageRotation = 45;  // the angle at which the picture points up
  std::string _arrow;         // shown instead of a picture that points in no direction
  AnimationParams _params;
};

// A wheel of fortune that stays over its item until the next spin.
class RouletteTemplateAnimationInstance final : public TemplateAnimationInstanceBase {
 public:
  void Setup(float addedAngles) { _addedAngles = addedAngles; }

  Task<> Play(LeafCast cast) override {
    cast.Context->Stage.SpinContext.NewSpinStarted()
        .SubscribeOnce([this] { GetNode().Destroy(); })
        .AddTo(UntilDestroyed());
    _wheel->SetLocalRotation({0, 0, static_cast<float>(Random::Range(0, 360))});
    const float end = _addedAngles + static_cast<float>(_spinAmount * 360);
    co_await SetupTween(TweenRotation(*_wheel, {0, 0, end}, _spinTime), _spinEase);
    if (!IsDestroyed() && !cast.From.IsGone()) GetNode().SetParent(cast.From.Transform(), Keep::WorldPlacement);
  }

  static void Describe(Description<RouletteTemplateAnimationInstance>& type) {
    using Self = RouletteTemplateAnimationInstance;
    type.Base<TemplateAnimationInstanceBase>()
        .Members<&Self::_spinAmount, &Self::_spinTime, &Self::_spinEase, &Self::_wheel>();
  }

 private:
  int _spinAmount = 20;
  float _spinTime = 0.5f;
  Ease _spinEase = Ease::OutSine;
  Weak<Node> _wheel;
  float _addedAngles = 0;
};

// Stops a wheel of eight slices on the drawn multiplier, or on the nearest one that it has.
class RouletteAnimation final : public TemplateAnimation {
 public:
  static void Describe(Description<RouletteAnimation>& type) {
    type.Base<TemplateAnimation>().Members<&RouletteAnimation::_slices>();
  }

 private:
  static constexpr float SliceDegrees = 45;

  Task<> PlayInternal(LeafCast cast) const override {
    const Ptr<const float> multiplier = ExtraDataOf<float>(cast.Context->CurrentHandlingEvent);
    if (!multiplier)
      co_return Log::Error(Format("Unable to play spinner animation at {0}", EventNameOf(*cast.Context)));
    const float shown = ClampToOptions(*multiplier);
    std::vector<int> fitting;
    for (int slice = 0; slice < std::ssize(_slices); ++slice) {
      if (_slices[slice] == shown) fitting.push_back(slice);
    }
    const int slice = fitting.at(Random::Range(0, static_cast<int>(fitting.size())));
    auto& wheel = *As<RouletteTemplateAnimationInstance>(CreateInstance(cast));
    wheel.Setup(static_cast<float>(slice) * SliceDegrees);
    co_await wheel.Play(cast);
  }

  float ClampToOptions(float multiplier) const {
    if (_slices.empty()) throw Exception("A wheel needs slices");
    float best = std::ranges::max(_slices);
    for (const float option : _slices) {
      if (std::abs(option - multiplier) < std::abs(best - multiplier)) best = option;
    }
    return best;
  }

  std::vector<float> _slices;  // multipliers of the slices, clockwise from the top
};

void RegisterChanceLeaves() {
  RegisterComponents<RouletteTemplateAnimationInstance>();
  RegisterTypes<DiceAnimation, SpinnerAnimation, RouletteAnimation>();
}

}  // namespace client
