// Weak<T> refers to an object without keeping it alive. It becomes absent when the object is destroyed, and using it
// then throws.
//
// T can be a Mortal, such as a node, a component or a scope. It can also be any object in memory that a Mortal has
// claimed. For example, a service becomes absent when its scope has closed.
#pragma once

#include <concepts>
#include <cstddef>
#include <type_traits>
#include <typeinfo>

#include "platform/core/ref.h"

namespace platform {

class Mortal;

// Remains after a Mortal is freed, so that weak references can still check it.
struct Life final : Object {
  const Mortal* Body = nullptr;  // null after it has been freed
  bool IsOver = false;
};

// An object that can be destroyed before it is freed. It is freed when there are no more references to it.
class Mortal : public Object {
 public:
  Mortal(const Mortal&) = delete;
  Mortal& operator=(const Mortal&) = delete;
  ~Mortal() override;

  bool IsDestroyed() const { return _isDestroyed; }
  Ref<const Life> GetLife() const;

 protected:
  Mortal() = default;
  void MarkDestroyed();

 private:
  mutable Ref<Life> _life;  // created when it is first needed
  bool _isDestroyed = false;
};

// Declares that a plain object belongs to a Mortal. So services need no base class for weak references. Each thread
// knows only its own claims.
struct MemoryClaim {
  Mortal* Keeper;
  const std::type_info* Type;
  std::size_t Size;
};
void ClaimMemory(const void* object, MemoryClaim claim);
void ReleaseMemory(const void* object);
const MemoryClaim* FindClaim(const void* address);
// Throws if the memory is not claimed.
Ref<const Life> LifeOfClaimed(const void* address, const std::type_info& type);

template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Weak(U* object) : _pointer(object), _life(object ? LifeOf(*object) : nullptr) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Weak(U& object) : Weak(&object) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Weak(Ptr<U> object) : Weak(object.Get()) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Weak(const Ref<U>& object) : Weak(object.Get()) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Weak(const Weak<U>& other) : _pointer(other.Get()), _life(other._life) {}

  T* Get() const { return _life && !_life->IsOver ? _pointer : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  operator Ptr<T>() const { return Get(); }
  T& operator*() const { return *Ptr<T>(Get()); }
  T* operator->() const { return &**this; }

  // Returns a reference that keeps the object's memory. Absent if the object has already been destroyed.
  Ref<T> Lock() const { return *this ? Ref<T>(_life->Body, _pointer) : nullptr; }

  // All absent references are equal.
  friend bool operator==(const Weak& left, const Weak& right) { return left.Get() == right.Get(); }

 private:
  template <class U>
  friend class Weak;

  template <class U>
  static Ref<const Life> LifeOf(const U& object) {
    if constexpr (std::is_base_of_v<Mortal, U>) {
      return object.GetLife();
    } else {
      if constexpr (std::is_polymorphic_v<U>) {
        if (const auto* const mortal = dynamic_cast<const Mortal*>(&object)) return mortal->GetLife();
      }
      return LifeOfClaimed(&object, typeid(U));
    }
  }

  T* _pointer = nullptr;
  Ref<const Life> _life;
};

}  // namespace platform
