#include "client/integration/mirrors/visual_resource.h"

#include <fmt/core.h>

#include <exception>
#include <map>
#include <string>
#include <utility>

#include "platform/async/lifetime.h"
#include "platform/core/log.h"

namespace client {
namespace {

template <class T>
std::string ShownValueText(T value) {
  return fmt::format("{}", value);
}
std::string ShownValueText(std::optional<std::int32_t> value) { return value ? std::to_string(*value) : ""; }

}  // namespace

template <class T>
struct VisualResource<T>::State final : platform::Object {
  void Validate() {
    if (Block.IsUsed() || Data.Value() == Visual.Value()) return;
    // Doesn't report an animation that was interrupted, for example because its scene has closed.
    const platform::Ptr<platform::Lifetime> animating = platform::Lifetime::Current();
    if (std::uncaught_exceptions() == 0 && (!animating || !animating->IsClosed())) {
      platform::Log::Error(fmt::format("VisualResource Validate Failed, Data is {0}, Visual is {1}",
                                       ShownValueText(Data.Value()), ShownValueText(Visual.Value())));
    }
    Visual.Set(Data.Value());
  }

  platform::ReactiveProperty<T> Data;
  platform::ReactiveProperty<T> Visual;
  SharedResourceAccess Block;
  std::map<int, platform::Hold> HoldsOfShownValue;
  int LatestHold = 0;
  platform::Subscription Releases =
      Block.OnSharedResourceAccessStatusChange().Skip(1).Subscribe([this] { Validate(); });
};

template <class T>
VisualResource<T>::VisualResource() : _state(platform::Make<State>()) {}

template <class T>
VisualResource<T>::~VisualResource() = default;

template <class T>
SharedResourceAccess& VisualResource<T>::BlockVisualUpdate() {
  return _state->Block;
}

template <class T>
const platform::ReadOnlyReactiveProperty<T>& VisualResource<T>::Data() const {
  return _state->Data;
}

template <class T>
const platform::ReadOnlyReactiveProperty<T>& VisualResource<T>::Visual() const {
  return _state->Visual;
}

template <class T>
void VisualResource<T>::SetOnlyVisual(T visualValue) {
  _state->Visual.Set(visualValue);
}

template <class T>
void VisualResource<T>::SyncVisualToData() {
  _state->Visual.Set(_state->Data.Value());
}

template <class T>
platform::Hold VisualResource<T>::HoldShownValue() {
  const int hold = ++_state->LatestHold;
  _state->HoldsOfShownValue.emplace(hold, _state->Block.Acquire());
  return platform::Hold([state = _state, hold] {
    const auto own = state->HoldsOfShownValue.extract(hold);
    if (own && state->HoldsOfShownValue.empty()) state->Visual.Set(state->Data.Value());
  });
}

template <class T>
void VisualResource<T>::EndHoldsOfShownValue() {
  SyncVisualToData();
  std::exchange(_state->HoldsOfShownValue, {}).clear();
}

template <class T>
void VisualResource<T>::SetData(T value) {
  _state->Data.Set(value);
  if (!_state->Block.IsUsed()) SyncVisualToData();
}

template <class T>
void VisualResource<T>::Validate() {
  _state->Validate();
}

template <class T>
std::function<void()> VisualResource<T>::Validator() const {
  return [state = _state] { state->Validate(); };
}

template class VisualResource<std::int64_t>;
template class VisualResource<std::int32_t>;
template class VisualResource<bool>;
template class VisualResource<std::optional<std::int32_t>>;

void VisualValidation::Add(VisualValidation other) {
  for (std::function<void()>& validate : other._validators) Add(std::move(validate));
}

void VisualValidation::Dispose() {
  for (const std::function<void()>& validate : std::exchange(_validators, {})) validate();
}

}  // namespace client
