// Functions for lists that the standard library lacks. If there is no element to return, they return T().
#pragma once

#include <iterator>
#include <utility>
#include <vector>

#include "platform/core/random.h"

namespace client {

template <class T>
T GetLast(const std::vector<T>& list) {
  return list.empty() ? T() : list.back();
}
// Throws if the index is negative.
template <class T>
T ElementAtOrLast(const std::vector<T>& list, int index) {
  return list.empty() || index >= std::ssize(list) ? GetLast(list) : list.at(index);
}
// Leaves out absent and destroyed elements.
template <class T>
std::vector<T> SkipNull(std::vector<T> list) {
  std::erase_if(list, [](const T& element) { return !element; });
  return list;
}

// Does nothing if the index is outside of the list.
template <class T>
T PopAt(std::vector<T>& list, int index) {
  if (index < 0 || index >= std::ssize(list)) return T();
  T element = std::move(list[index]);
  list.erase(list.begin() + index);
  return element;
}

template <class T>
T GetRandom(const std::vector<T>& list) {
  return ElementAtOrLast(list, platform::Random::Range(0, static_cast<int>(list.size())));
}
template <class T>
T PopRandom(std::vector<T>& list) {
  return PopAt(list, platform::Random::Range(0, static_cast<int>(list.size())));
}

}  // namespace client
