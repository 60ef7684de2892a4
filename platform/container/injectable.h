// For objects that are created from files, whose constructors therefore cannot receive services. Such a class, and each
// of its described bases, may have a public `void Inject(const Needs&)`. The scope calls it with the services.
#pragma once

#include <concepts>

#include "platform/core/described.h"
#include "platform/core/object.h"

namespace platform {

class Scope;

// A tag in the description of an injectable class.
struct InjectableTag {
  Object& (*AsObject)(void* record);
};
struct Injector {
  void (*Inject)(Scope&, Object&);
};

namespace detail {

template <class Class, class... Parameters>
Class* ClassOfMember(void (Class::*)(Parameters...));
// The class that declares the Inject function of T.
template <class T>
using InjectedClass = std::remove_pointer_t<decltype(ClassOfMember(&T::Inject))>;

// Code that uses this must include scope.h.
template <class T, class AnyScope = Scope>
void InjectAs(AnyScope& scope, Object& object) {
  scope.Inject(static_cast<T&>(object));
}

}  // namespace detail

class Injectable {
 public:
  template <class T>
  static void Introduce(Description<T>& type) {
    type.Tagged(InjectableTag{[](void* record) -> Object& { return *static_cast<T*>(record); }});
    if constexpr (requires { requires std::same_as<detail::InjectedClass<T>, T>; }) {
      type.Tagged(Injector{&detail::InjectAs<T>});
    }
  }
};

}  // namespace platform
