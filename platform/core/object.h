// The base class of all objects that are held by counted references (Ref), or to which log messages refer.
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

  // A text for logs and validation messages. By default, this is the name of the class.
  virtual std::string ToString() const;

  // False for an object on the stack, and until the first reference is created.
  bool IsCounted() const {
    const std::int32_t references = _references.load(std::memory_order_relaxed);
    return references != 0 && references != NoneOfUnshared;
  }

  static void* operator new(std::size_t size);
  static void operator delete(void* memory, std::size_t size) noexcept;

 protected:
  Object() = default;
  // Copying an object doesn't copy its reference count.
  Object(const Object&) noexcept {}
  Object& operator=(const Object&) noexcept { return *this; }

 private:
  template <class T>
  friend class Ref;
  friend class UnsharedObject;

  // The references of an unshared object are counted from this number, so that the sign shows which kind it is.
  static constexpr std::int32_t NoneOfUnshared = std::numeric_limits<std::int32_t>::min();

  void AddReference() const {
    // Before there is a reference, only the thread that has created the object knows it, so no atomic operation is
    // needed.
    const std::int32_t before = _references.load(std::memory_order_relaxed);
    if (before <= 0) {
      _references.store(before + 1, std::memory_order_relaxed);
    } else {
      _references.fetch_add(1, std::memory_order_relaxed);
    }
  }

  void RemoveReference() const {
    // If there is only one reference, no atomic operation is needed, because no other thread can add one.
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

// An object that only one thread uses at a time. Its references are counted without atomic operations. This matters for
// objects that are created by the hundred, because those operations would take most of their time.
class UnsharedObject : public Object {
 protected:
  UnsharedObject() { _references.store(NoneOfUnshared, std::memory_order_relaxed); }
  UnsharedObject(const UnsharedObject&) noexcept : UnsharedObject() {}
  UnsharedObject& operator=(const UnsharedObject&) = default;
};

}  // namespace platform
