// Changes an image's colour or picture by several conditions. Each condition is a class that a screen derives,
// registers as a type and lists in its scene. It may have an Inject. When one of them changes, the view starts with the
// scene's value and applies all conditions that are true, in their order.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/color.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
}

namespace client {

template <class TValue>
class BaseAtomicViewAffector : public platform::Object, public platform::Injectable {
 public:
  const platform::ReadOnlyReactiveProperty<bool>& IsAffectingView() const { return _isAffectingView; }
  const platform::ReadOnlyReactiveProperty<TValue>& EffectValue() const { return _value; }

  void Initialize() { InitInternal(); }
  void Dispose() {
    DisposeInternal();
    Disposable.Dispose();
  }

 protected:
  virtual void InitInternal() {}
  virtual void DisposeInternal() {}
  void SetIsAffectingView(bool isAffecting) { _isAffectingView.Set(isAffecting); }
  void SetValue(TValue value) { _value.Set(std::move(value)); }

  platform::DisposalList Disposable;

 private:
  platform::ReactiveProperty<bool> _isAffectingView;
  platform::ReactiveProperty<TValue> _value;
};

template <class TValue>
class BaseDynamicView : public platform::Component {
 protected:
  virtual TValue Read() const = 0;
  virtual void Write(TValue value) = 0;
  virtual TValue Combine(const TValue& /*soFar*/, const TValue& wanted) const { return wanted; }

  std::vector<platform::Ref<BaseAtomicViewAffector<TValue>>> ViewAffectors;
  platform::Weak<platform::Image> VisualElement;

 private:
  void Awake() override {
    _originalValue = Read();
    for (const auto& affector : ViewAffectors) affector->Initialize();
    for (const auto& affector : ViewAffectors) {
      affector->EffectValue().Subscribe([this](const TValue&) { ApplyOnView(); }).AddTo(UntilDestroyed());
      affector->IsAffectingView().Subscribe([this](bool) { ApplyOnView(); }).AddTo(UntilDestroyed());
    }
  }

  void OnDestroy() override {
    for (const auto& affector : ViewAffectors) affector->Dispose();
  }

  void ApplyOnView() {
    TValue value = _originalValue;
    for (const auto& affector : ViewAffectors) {
      if (affector->IsAffectingView().Value()) value = Combine(value, affector->EffectValue().Value());
    }
    Write(std::move(value));
  }

  TValue _originalValue;
};

class ImageColorChanger final : public BaseDynamicView<platform::Color> {
 public:
  static void Describe(platform::Description<ImageColorChanger>& type);

 private:
  platform::Color Read() const override;
  void Write(platform::Color color) override;
  platform::Color Combine(const platform::Color& soFar, const platform::Color& wanted) const override;

  bool _toMultiplyBetweenOptions = false;
};

// The values are names of pictures.
class ImageSpriteChanger final : public BaseDynamicView<std::string> {
 public:
  static void Describe(platform::Description<ImageSpriteChanger>& type);

 private:
  std::string Read() const override;
  void Write(std::string picture) override;
};

}  // namespace client
