// Checked pointers. `T&` always refers to an object. `Ptr<T>` may be absent and doesn't keep the object alive. `Ref<T>`
// may be absent and keeps it alive. Using an absent pointer throws. So if something is missing in content or a save,
// only one item fails and not the whole program.
// `Late<T>` holds a value that is only set after the constructor. Using it earlier throws, too.
#pragma once

#include <concepts>
#include <cstddef>
#include <optional>
#include <type_traits>
#include <utility>

#include "platform/core/object.h"

namespace platform {

// Takes the signature of a function template and not the type, because the type may only be declared.
[[noreturn]] void ThrowAbsent(const char* signature);

template <class T>
class Ref;

// Refers to an object that other code keeps alive.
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

  // True if both refer to the same object.
  friend constexpr bool operator==(Ptr left, Ptr right) { return left._pointer == right._pointer; }

 private:
  T* _pointer = nullptr;
};

// Keeps a counted object alive. T may be any base class of the object, even if that doesn't derive from Object, or the
// type of a part of the object.
template <class T>
class Ref {
 public:
  constexpr Ref() = default;
  constexpr Ref(std::nullptr_t) {}
  // T is not restricted to objects, because it may only be declared where this class is used.
  explicit Ref(T* object) : Ref(object, object) {}
  // Refers to a part of `owner` and keeps `owner` alive.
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

  // The same object as another type. Absent if the object doesn't have this type.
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

template <class T>
class Late {
 public:
  void operator=(const T& value) { _value.emplace(value); }

  explicit operator bool() const { return _value.has_value(); }
  const T& operator*() const {
    if (!_value) ThrowAbsent(__PRETTY_FUNCTION__);
    return *_value;
  }
  const T* operator->() const { return &**this; }

 private:
  std::optional<T> _value;
};

template <class T, class... Arguments>
Ref<T> Make(Arguments&&... arguments) {
  static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__, "Objects are not aligned beyond the default");
  return Ref<T>(new T(std::forward<Arguments>(arguments)...));
}

// The same object as another type. Absent if the object doesn't have this type.
template <class T, class U>
Ptr<T> As(Ptr<U> object) {
  return Ptr<T>(dynamic_cast<T*>(object.Get()));
}
template <class T, class U>
Ptr<T> As(const Ref<U>& object) {
  return Ptr<T>(dynamic_cast<T*>(object.Get()));
}
template <class T, class U>
  requires std::is_polymorphic_v<U>  // excludes the reference itself
Ptr<T> As(U& object) {
  return Ptr<T>(dynamic_cast<T*>(&object));
}

template <class T, class U>
bool Is(const U& object) {
  return static_cast<bool>(As<const T>(object));
}

}  // namespace platform
