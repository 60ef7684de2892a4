/*
 * Crops or fills by fractions of a size. PercentageRectMask2D turns its fractions into padding in
 * Sync and raises Changed, through which the shadow component hands the same fractions to its
 * followers; each computes padding from its own mask's size. NineSlicedFill works apart from them
 * and moves an anchor of its node.
 */
#include "client/ui/spare/crops.h"

#include "client/utils/extensions/value_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"

namespace client {

using platform::Description;
using platform::Insets;
using platform::Vector2;

void PercentageRectMask2D::SetSide(float& side, float fraction) {
  side = fraction;
  // The fraction is stored in any case, so the next Sync applies it.
  if (IsActiveAndEnabled()) Sync();
}

void PercentageRectMask2D::Set(const Insets& fractions) {
  _left = fractions.Left;
  _top = fractions.Top;
  _right = fractions.Right;
  _bottom = fractions.Bottom;
  Sync();
}

void PercentageRectMask2D::Sync() {
  const Vector2 size = _rectMask2D->GetNode().Size();
  const Insets padding{size.X * _left, size.Y * _top, size.X * _right, size.Y * _bottom};
  const auto stays = [&](float Insets::* side) {
    return FloatUtil::FloatEquals(padding.*side, _lastPadding.*side, 0.001f);
  };
  // Sync runs on every update, so this keeps Changed from being raised each time. It compares
  // paddings, not fractions: a left fraction of 0.25 is 50 at width 200 and 100 at width 400, so a
  // resize counts as a change.
  if (stays(&Insets::Left) && stays(&Insets::Top) && stays(&Insets::Right) && stays(&Insets::Bottom)) return;
  _lastPadding = padding;
  _rectMask2D->SetPadding(padding);
  Changed.SafeInvoke(Fractions());
}

void PercentageRectMask2D::Describe(Description<PercentageRectMask2D>& type) {
  type.Members<&PercentageRectMask2D::_rectMask2D, &PercentageRectMask2D::_left, &PercentageRectMask2D::_right,
               &PercentageRectMask2D::_top, &PercentageRectMask2D::_bottom>();
}

void PercentageRectMask2DShadow::Awake() {
  _main->Changed
      .Add([this](Insets fractions) {
        for (const auto& follower : _followers) follower->Set(fractions);
      })
      .AddTo(UntilDestroyed());
}

void PercentageRectMask2DShadow::Describe(Description<PercentageRectMask2DShadow>& type) {
  type.Members<&PercentageRectMask2DShadow::_main, &PercentageRectMask2DShadow::_followers>();
}

void NineSlicedFill::SetFillAmount(float fill) {
  _fill = fill;
  Vector2 min = GetNode().AnchorMin(), max = GetNode().AnchorMax();
  switch (_type) {
    case FillType::LeftToRight:
      max.X = fill;
      break;
    case FillType::RightToLeft:
      // A fill of 0.25 puts the left anchor at 0.75, which leaves the right quarter. The other
      // anchors keep their values.
      min.X = 1 - fill;
      break;
    case FillType::BottomToTop:
      max.Y = fill;
      break;
    case FillType::TopToBottom:
      min.Y = 1 - fill;
      break;
  }
  GetNode().SetAnchors(min, max);
}

void NineSlicedFill::Describe(Description<NineSlicedFill>& type) {
  type.Members<&NineSlicedFill::_fill, &NineSlicedFill::_type>();
}

}  // namespace client
