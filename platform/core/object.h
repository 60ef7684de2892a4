// The root of everything that is held by counted reference (Ref) or named as the object a message is about.
#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <string>

namespace platform {

class Object {
 public:
  virtual ~Object() = default;

  // For people: logs and validation messages. The class's own name unless a class says more.
  virtual std::string ToString() const;

  // False on the stack, and before the first reference is taken.
  bool IsCounted() const {
    const std::int32_t references = _references.load(std::memory_order_relaxed);
    return references != 0 && references != NoneOfUnshared;
  }

  static void* operator new(std::size_t size);
  static void operator delete(void* memory, std::size_t size) noexcept;

 protected:
  Object() = default;
  // References belong to the object, not to its value.
  Object(const Object&) noexcept {}
  Object& operator=(const Object&) noexcept { return *this; }

 private:
  template <class T>
  friend class Ref;
  friend class UnsharedObject;

  // Those of an unshared object are counted from here, so that the sign tells the two kinds apart.
  static constexpr std::int32_t NoneOfUnshared = std::numeric_limits<std::int32_t>::min();

  void AddReference() const {
    // Until there is a reference, nobody but the object's maker knows it.
    const std::int32_t before = _references.load(std::memory_order_relaxed);
    if (before <= 0) {
      _references.store(before + 1, std::memory_order_relaxed);
    } else {
      _references.fetch_add(1, std::memory_order_relaxed);
    }
  }

  void RemoveReference() const {
    // A sole owner need not ask the other processors: nobody else can be about to add a reference.
    const std::int32_t before = _references.load(std::memory_order_acquire);
    if (before == 1 || before == NoneOfUnshared + 1) {
      delete this;
    } else if (before < 0) {
      _references.store(before - 1, std::memory_order_relaxed);
    } else if (_references.fetch_sub(1, std::memory_order_acq_rel) == 1) {
      delete this;
    }
  }

  mutable std::atomic<std::int32_t> _references{0};
};

// One that a single thread uses at a time. Counting its references asks no other processor: that would take longer than
// all else that is done with an object that comes and goes by the hundred.
class UnsharedObject : public Object {
 protected:
  UnsharedObject() { _references.store(NoneOfUnshared, std::memory_order_relaxed); }
  UnsharedObject(const UnsharedObject&) noexcept : UnsharedObject() {}
  UnsharedObject& operator=(const UnsharedObject&) = default;
};

}  // namespace platform
