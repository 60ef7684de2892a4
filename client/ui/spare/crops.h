// Components that show only a part of something. The size of the part is set by code or an animation.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"

namespace platform {
class Mask;
}

namespace client {

// Cuts a part from each side of its mask, as a fraction of the mask's size. Follows changes of that size.
class PercentageRectMask2D final : public platform::Component {
 public:
  platform::Insets Fractions() const { return {_left, _top, _right, _bottom}; }
  // These four take effect only when the component is active and enabled.
  void SetLeft(float fraction) { SetSide(_left, fraction); }
  void SetTop(float fraction) { SetSide(_top, fraction); }
  void SetRight(float fraction) { SetSide(_right, fraction); }
  void SetBottom(float fraction) { SetSide(_bottom, fraction); }
  // Takes effect at once.
  void Set(const platform::Insets& fractions);

  platform::Mask& GetRectMask2D() const { return *_rectMask2D; }

  // Raised with the new fractions when the crop has changed.
  platform::Event<platform::Insets> Changed;

  void OnFieldsChanged() override { Sync(); }
  static void Describe(platform::Description<PercentageRectMask2D>& type);

 private:
  void Update() override { Sync(); }
  void SetSide(float& side, float fraction);
  void Sync();

  platform::Weak<platform::Mask> _rectMask2D;
  float _left = 0;
  float _right = 0;
  float _top = 0;
  float _bottom = 0;
  platform::Insets _lastPadding;
};

// Applies the crop of one mask to others.
class PercentageRectMask2DShadow final : public platform::Component {
 public:
  static void Describe(platform::Description<PercentageRectMask2DShadow>& type);

 private:
  void Awake() override;

  platform::Weak<PercentageRectMask2D> _main;
  std::vector<platform::Weak<PercentageRectMask2D>> _followers;
};

enum class FillType : std::int32_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
constexpr auto ValuesOf(FillType) {
  using enum FillType;
  return platform::Enumeration<LeftToRight, RightToLeft, BottomToTop, TopToBottom>;
}

// Fills a picture by moving an edge of its node, because a sliced picture then keeps its border.
class NineSlicedFill final : public platform::Component {
 public:
  float FillAmount() const { return _fill; }
  void SetFillAmount(float fill);

  void OnFieldsChanged() override { SetFillAmount(_fill); }
  static void Describe(platform::Description<NineSlicedFill>& type);

 private:
  float _fill = 0.9f;
  FillType _type = FillType::LeftToRight;
};

}  // namespace client
