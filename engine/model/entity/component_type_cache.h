// Numbers for component types, so that asking what a component is compares integers: one table says which type can be
// used as which. Numbers live as long as the process and are never stored.
#pragma once

#include <typeinfo>

#include "engine/model/entity/component.h"

namespace engine {

class GameComponentTypeCache {
 public:
  // Numbers every registered component type; happens by itself on first use.
  static void Initialize();

  // Throws ArgumentException for a type that is not registered.
  static int GetHashCodeForType(const std::type_info& type);
  static const std::type_info& GetTypeFromHashCode(int hashCode);
  static int Count();

  // Whether a component of the concrete type can be used as the queried one.
  static bool IsTypeAssignableFrom(int concreteComponentTypeHash, int queryTypeHash);

  // The number of T, looked up once.
  template <class T>
  static int HashCodeOf() {
    static const int code = GetHashCodeForType(typeid(T));
    return code;
  }
};

}  // namespace engine
