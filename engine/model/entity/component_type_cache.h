// Numbers for component types, so that asking what a component is compares integers: one table says which type can be
// used as which. Numbers live as long as the process and are never stored.
#pragma once

#include <atomic>
#include <cstdint>
#include <typeinfo>
#include <vector>

#include "engine/model/entity/component.h"

namespace engine {

class GameComponentTypeCache {
 public:
  // Numbers every registered component type; happens by itself on first use.
  static void Initialize() { Table(); }

  // Throws ArgumentException for a type that is not registered.
  static int GetHashCodeForType(const std::type_info& type);
  static const std::type_info& GetTypeFromHashCode(int hashCode);

  // Whether a component of the concrete type can be used as the queried one. Both numbers come from here.
  static bool IsTypeAssignableFrom(int concreteComponentTypeHash, int queryTypeHash) {
    return concreteComponentTypeHash == queryTypeHash ||
           Table().IsAssignable(static_cast<std::size_t>(concreteComponentTypeHash),
                                static_cast<std::size_t>(queryTypeHash));
  }

  // A set of types in one word. Types share bits, so only that one is missing is certain.
  using TypeFilter = std::uint64_t;
  static TypeFilter FilterBitOf(int typeHash) { return TypeFilter{1} << (typeHash & 63); }
  // Everything that a component of the type can be used as.
  static TypeFilter FilterOf(int concreteComponentTypeHash);

  // The number of T, looked up once.
  template <class T>
  static int HashCodeOf() {
    static const int code = GetHashCodeForType(typeid(T));
    return code;
  }

 private:
  struct TypeTable {
    std::vector<const std::type_info*> Types;  // by number; 0 means no type
    std::vector<std::uint64_t> Assignable;     // for each concrete type a bit for each query, in whole words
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
