// Chooses one of several ways to act on a state.
#pragma once

#include <span>
#include <utility>
#include <vector>

#include "platform/core/ref.h"

namespace engine {

template <class T>
class IStrategy : public platform::Object {
 public:
  // Changes the state in place and returns nothing.
  virtual void Execute(T& state) = 0;
};

template <class T>
class BaseStrategyPicker {
 public:
  explicit BaseStrategyPicker(std::vector<platform::Ref<IStrategy<T>>> strategies)
      : _strategies(std::move(strategies)) {}
  virtual ~BaseStrategyPicker() = default;

  std::span<const platform::Ref<IStrategy<T>>> Strategies() const { return _strategies; }
  // The state is const, so choosing can't change it through this reference. The result is a
  // reference too, so an implementation has no null to return when the list is empty or nothing
  // fits.
  virtual IStrategy<T>& PickStrategy(const T& state) = 0;

 private:
  std::vector<platform::Ref<IStrategy<T>>> _strategies;
};

}  // namespace engine
