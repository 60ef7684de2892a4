// A number that is kept twice: as the engine last answered it, and as the screen shows it. The two move together unless
// an animation holds the block and moves the shown one itself:
//
//   const Hold block = coins.BlockVisualUpdate().Acquire();
//   ...apply the answer, let the coins fly...
//   coins.SetOnlyVisual(coins.Data().Value());
//
// When the last holder lets go, a shown value that hasn't arrived is logged as an error and corrected.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/reactive/property.h"

namespace client {

// Of std::int64_t, std::int32_t, bool or std::optional<std::int32_t>.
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
  // Also while the block is held.
  void SyncVisualToData();
  // Holds the block, and lets the shown one catch up without complaint when the last of these holds ends.
  platform::Hold HoldShownValue();
  // Ends these holds for all their holders: what they waited for has been told.
  void EndHoldsOfShownValue();

  // For its owner.
  void SetData(T value);
  // Does nothing while the block is held.
  void Validate();
  // Validate, for later: it may outlive the resource.
  std::function<void()> Validator() const;

 private:
  struct State;
  platform::Ref<State> _state;
};

// The screen goes on showing what it shows of these, and they catch up in this order.
template <class... Values>
platform::Hold HoldShownValues(VisualResource<Values>&... resources) {
  platform::DisposalList holds;
  (holds.Add(resources.HoldShownValue()), ...);
  return std::move(holds).AsSubscription();
}

// The shown values that an answer has touched. Whoever animates the answer disposes this when done; dropping it does
// nothing.
class VisualValidation {
 public:
  void Add(std::function<void()> validate) { _validators.push_back(std::move(validate)); }
  void Add(VisualValidation other);
  // Acts once.
  void Dispose();

 private:
  std::vector<std::function<void()>> _validators;
};

}  // namespace client
