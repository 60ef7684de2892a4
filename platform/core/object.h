// The root of everything that is held by counted reference (Ref) or named as the object a message is about.
#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <string>

namespace platform {

class Object {
 public:
  virtual ~Object() = default;

  // For people: logs and validation messages. The class's own name unless a class says more.
  virtual std::string ToString() const;

  // False on the stack, and before the first reference is taken.
  bool IsCounted() const { return _references.load(std::memory_order_relaxed) != 0; }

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

  void AddReference() const {
    // Until there is a reference, nobody but the object's maker knows it.
    if (_references.load(std::memory_order_relaxed) == 0) {
      _references.store(1, std::memory_order_relaxed);
    } else {
      _references.fetch_add(1, std::memory_order_relaxed);
    }
  }

  void RemoveReference() const {
    // A sole owner need not ask the other processors: nobody else can be about to add a reference.
    if (_references.load(std::memory_order_acquire) == 1 || _references.fetch_sub(1, std::memory_order_acq_rel) == 1) {
      delete this;
    }
  }

  mutable std::atomic<std::uint32_t> _references{0};
};

}  // namespace platform
