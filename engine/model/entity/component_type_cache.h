// Gives each type of component a number, so that type checks only compare integers. A table says which type can be used
// as which. The numbers are valid until the process ends, and are never stored.
#pragma once

#include <atomic>
#include <cstdint>
#include <typeinfo>
#include <vector>

#include "engine/model/entity/component.h"

namespace engine {

class GameComponentTypeCache {
 public:
  // Numbers all registered types of components. It is called automatically when needed.
  static void Initialize() { Table(); }

  // Throws ArgumentException for a type that is not registered.
  static int GetHashCodeForType(const std::type_info& type);
  static const std::type_info& GetTypeFromHashCode(int hashCode);

  // Whether a component of the concrete type can be used as the queried type. Both numbers must come from this class.
  static bool IsTypeAssignableFrom(int concreteComponentTypeHash, int queryTypeHash) {
    return concreteComponentTypeHash == queryTypeHash ||
           Table().IsAssignable(static_cast<std::size_t>(concreteComponentTypeHash),
                                static_cast<std::size_t>(queryTypeHash));
  }

  // A set of types in 64 bits. Several types share a bit, so it can only prove that a type is missing.
  using TypeFilter = std::uint64_t;
  static TypeFilter FilterBitOf(int typeHash) { return TypeFilter{1} << (typeHash & 63); }
  // The set of all types that a component of this type can be used as.
  static TypeFilter FilterOf(int concreteComponentTypeHash);

  // The number of type T. It is looked up only once.
  template <class T>
  static int HashCodeOf() {
    static const int code = GetHashCodeForType(typeid(T));
    return code;
  }

 private:
  struct TypeTable {
    std::vector<const std::type_info*> Types;  // by number; 0 means no type
    // One bit for each pair of a concrete type and a queried type; each concrete type starts a new word.
    std::vector<std::uint64_t> Assignable;
    std::size_t WordsOfType = 0;

    bool IsAssignable(std::size_t concrete, std::size_t query) const {
      return Assignable[concrete * WordsOfType + query / 64] >> query % 64 & 1;
    }
  };

  static const TypeTable& Table() {
    const TypeTable* const table = _table.load(std::memory_order_acquire);
    return table ? *table : BuildTable();
  }
  static const TypeTable& BuildTable();

  static std::atomic<const TypeTable*> _table;
};

}  // namespace engine
