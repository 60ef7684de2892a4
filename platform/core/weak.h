// What lives longer holds what lives shorter by Weak<T>: it keeps nothing alive, tests absent once the thing has been
// destroyed, and throws when it is used then.
//
// It can name a Mortal (a node, a component, a scope), and whatever lies in memory that a Mortal has claimed: a service
// is absent once its scope has closed.
#pragma once

#include <concepts>
#include <cstddef>
#include <type_traits>
#include <typeinfo>

#include "platform/core/ref.h"

namespace platform {

class Mortal;

// Stays behind when a Mortal goes, for those who still ask after it.
struct Life final : Object {
  const Mortal* Body = nullptr;  // none once it has been freed
  bool IsOver = false;
};

// An object that is destroyed at a moment of its own, and freed only when its last user lets go of it.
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
  mutable Ref<Life> _life;  // made when first asked for
  bool _isDestroyed = false;
};

// Says that a plain object belongs to a Mortal, which is how services need no base class. Each thread knows only the
// claims that it made.
struct MemoryClaim {
  Mortal* Keeper;
  const std::type_info* Type;
  std::size_t Size;
};
void ClaimMemory(const void* object, MemoryClaim claim);
void ReleaseMemory(const void* object);
const MemoryClaim* FindClaim(const void* address);
// Throws for memory that nobody has claimed.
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

  // Keeps its memory for a while; absent if it is destroyed already.
  Ref<T> Lock() const { return *this ? Ref<T>(_life->Body, _pointer) : nullptr; }

  // All that are absent are equal.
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
