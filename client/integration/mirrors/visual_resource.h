// A number with two values: the true one from the engine's last answer, and the one on the screen. Both change
// together, unless an animation holds the block and changes the shown one itself:
//
//   const Hold block = coins.BlockVisualUpdate().Acquire();
//   ...apply the answer, let the coins fly...
//   coins.SetOnlyVisual(coins.Data().Value());
//
// If the values differ when the last hold ends, that is logged as an error, and the shown one is corrected.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/reactive/property.h"

namespace client {

// T may be std::int64_t, std::int32_t, bool or std::optional<std::int32_t>.
template <class T>
class VisualResource {
 public:
  VisualResource();
  VisualResource(const VisualResource&) = delete;
  ~VisualResource();

  SharedResourceAccess& BlockVisualUpdate();
  const platform::ReadOnlyReactiveProperty<T>& Data() const;
  const platform::ReadOnlyReactiveProperty<T>& Visual() const;
  void SetOnlyVisual(T visualValue);
  // Works even while the block is held.
  void SyncVisualToData();
  // Keeps the shown value. When the last of these holds ends, it becomes the true one without an error.
  platform::Hold HoldShownValue();
  // Shows the true value at once, even if such holds still exist.
  void EndHoldsOfShownValue();

  // To be called only by the owner.
  void SetData(T value);
  // Logs and corrects a wrong shown value. Does nothing while the block is held.
  void Validate();
  // Returns a function that calls Validate later. It may be called even after the resource is destroyed.
  std::function<void()> Validator() const;

 private:
  struct State;
  platform::Ref<State> _state;
};

// Keeps the shown values of all these resources. When the hold ends, they are updated in this order.
template <class... Values>
platform::Hold HoldShownValues(VisualResource<Values>&... resources) {
  platform::DisposalList holds;
  (holds.Add(resources.HoldShownValue()), ...);
  return std::move(holds).AsSubscription();
}

// The resources that an answer has changed. Code that animates the answer must call Dispose when it is done. If it is
// destroyed without that, nothing happens.
class VisualValidation {
 public:
  void Add(std::function<void()> validate) { _validators.push_back(std::move(validate)); }
  void Add(VisualValidation other);
  // Checks the values. Only the first call has an effect.
  void Dispose();

 private:
  std::vector<std::function<void()>> _validators;
};

}  // namespace client
