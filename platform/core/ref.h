// Checked pointers. `T&` is never absent; `Ptr<T>` borrows something that may be absent; `Ref<T>` also keeps it alive.
// Using an absent one throws, so a missing thing in content or a save spoils one item and not the process.
#pragma once

#include <concepts>
#include <cstddef>
#include <type_traits>
#include <utility>

#include "platform/core/object.h"

namespace platform {

// Takes the text of a function template's signature, since the type itself may only be declared where it is used.
[[noreturn]] void ThrowAbsent(const char* signature);

template <class T>
class Ref;

// Borrows; whoever lends it keeps it alive.
template <class T>
class Ptr {
 public:
  constexpr Ptr() = default;
  constexpr Ptr(std::nullptr_t) {}
  constexpr Ptr(T* pointer) : _pointer(pointer) {}
  constexpr Ptr(T& object) : _pointer(&object) {}
  template <std::convertible_to<T*> U>
  constexpr Ptr(U pointer) : _pointer(pointer) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  constexpr Ptr(Ptr<U> other) : _pointer(other.Get()) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Ptr(const Ref<U>& reference) : _pointer(reference.Get()) {}

  constexpr T* Get() const { return _pointer; }
  constexpr explicit operator bool() const { return _pointer != nullptr; }
  T& operator*() const {
    if (!_pointer) ThrowAbsent(__PRETTY_FUNCTION__);
    return *_pointer;
  }
  T* operator->() const { return &**this; }

  // Both name the same object.
  friend constexpr bool operator==(Ptr left, Ptr right) { return left._pointer == right._pointer; }

 private:
  T* _pointer = nullptr;
};

// Keeps a counted object alive. T may be any base of the object, an Object or not, or a part of it.
template <class T>
class Ref {
 public:
  constexpr Ref() = default;
  constexpr Ref(std::nullptr_t) {}
  // Not constrained to objects: T may only be declared where references to it are first used.
  explicit Ref(T* object) : Ref(object, object) {}
  // A part of `owner`, which is kept alive instead.
  Ref(const Object* owner, T* part) : _pointer(part), _owner(owner) {
    if (_owner) _owner->AddReference();
  }
  Ref(const Ref& other) : Ref(other._owner, other._pointer) {}
  Ref(Ref&& other) noexcept
      : _pointer(std::exchange(other._pointer, nullptr)), _owner(std::exchange(other._owner, nullptr)) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(const Ref<U>& other) : Ref(other._owner, other._pointer) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(Ref<U>&& other) noexcept
      : _pointer(std::exchange(other._pointer, nullptr)), _owner(std::exchange(other._owner, nullptr)) {}
  ~Ref() {
    if (_owner) _owner->RemoveReference();
  }
  Ref& operator=(Ref other) noexcept {
    std::swap(_pointer, other._pointer);
    std::swap(_owner, other._owner);
    return *this;
  }

  T* Get() const { return _pointer; }
  explicit operator bool() const { return _pointer != nullptr; }
  T& operator*() const {
    if (!_pointer) ThrowAbsent(__PRETTY_FUNCTION__);
    return *_pointer;
  }
  T* operator->() const { return &**this; }

  // The same object seen as another of its types; absent when it is none.
  template <class U>
  Ref<U> As() const {
    U* const pointer = dynamic_cast<U*>(_pointer);
    return pointer ? Ref<U>(_owner, pointer) : Ref<U>();
  }

  friend bool operator==(const Ref& left, const Ref& right) { return left._pointer == right._pointer; }

 private:
  template <class U>
  friend class Ref;

  T* _pointer = nullptr;
  const Object* _owner = nullptr;
};

template <class T, class... Arguments>
Ref<T> Make(Arguments&&... arguments) {
  static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__, "Objects are not aligned beyond the default");
  return Ref<T>(new T(std::forward<Arguments>(arguments)...));
}

// The same object seen as another of its types; absent when it is none.
template <class T, class U>
Ptr<T> As(Ptr<U> object) {
  return Ptr<T>(dynamic_cast<T*>(object.Get()));
}
template <class T, class U>
Ptr<T> As(const Ref<U>& object) {
  return Ptr<T>(dynamic_cast<T*>(object.Get()));
}
template <class T, class U>
  requires std::is_polymorphic_v<U>  // so not the reference itself
Ptr<T> As(U& object) {
  return Ptr<T>(dynamic_cast<T*>(&object));
}

template <class T, class U>
bool Is(const U& object) {
  return static_cast<bool>(As<const T>(object));
}

}  // namespace platform
