#pragma once

#include <functional>
#include <optional>

namespace client {

// Created when it is first used, and kept until Invalidate is called.
template <class T>
class CachedValue {
 public:
  explicit CachedValue(std::function<T()> create, std::optional<T> initialValue = std::nullopt)
      : _create(std::move(create)), _value(std::move(initialValue)) {}

  const T& GetValue() {
    if (!_value) _value.emplace(_create());
    return *_value;
  }
  void SetValue(T value) { _value.emplace(std::move(value)); }
  void Invalidate() { _value.reset(); }

 private:
  std::function<T()> _create;
  std::optional<T> _value;
};

}  // namespace client
