/*
 * Builds one table, on first use, from the registered record types: a number for each component
 * type and each of its bases, and a bit for each pair in which the first can be used as the
 * second. BuildTable fills the table and Codes() together. Lookups make sure that this has
 * happened before they read either, and afterwards both are only read, so threads need no lock.
 */
#include "engine/model/entity/component_type_cache.h"

#include <fmt/format.h>

#include <unordered_map>
#include <vector>

#include "platform/core/exception.h"
#include "platform/core/type.h"
#include "platform/core/type_name.h"

namespace engine {

namespace {

// The address of a type's name identifies the type, because there is only one such text for each type.
std::unordered_map<const char*, int>& Codes() {
  static std::unordered_map<const char*, int> codes;
  return codes;
}

// Visits every class and interface that a component of this type can be used as, including its own.
void VisitBases(const platform::RecordType& type, platform::FunctionRef<void(const std::type_info&)> visit) {
  // A base that is reached by two paths is visited twice, so visitors must tolerate repeats. A
  // base without a record is reported by its type alone and ends the walk there.
  visit(type.CppType());
  for (const platform::RecordType::BaseClass& base : type.Bases()) {
    base.Record ? VisitBases(*base.Record, visit) : visit(*base.CppType);
  }
}

bool IsComponent(const platform::RecordType& type) {
  bool isComponent = false;
  VisitBases(type, [&](const std::type_info& base) { isComponent = isComponent || base == typeid(IGameComponent); });
  return isComponent;
}

}  // namespace

std::atomic<const GameComponentTypeCache::TypeTable*> GameComponentTypeCache::_table;

const GameComponentTypeCache::TypeTable& GameComponentTypeCache::BuildTable() {
  // Initialising a local static runs the lambda once, even if several threads arrive together; the
  // others wait for it.
  static const TypeTable built = [] {
    TypeTable table;
    // Occupies number 0, so real types start at 1 and a component can use 0 for "not looked up
    // yet".
    table.Types.push_back(nullptr);
    std::vector<const platform::RecordType*> components;
    for (const platform::RecordType* const type : platform::RegisteredTypes()) {
      if (!IsComponent(*type)) continue;
      components.push_back(type);
      VisitBases(*type, [&table](const std::type_info& base) {
        // A base shared by many components, such as IGameComponent, is inserted only the first
        // time. Types grows only together with Codes(), which keeps each number equal to its index
        // in Types.
        if (Codes().emplace(base.name(), static_cast<int>(table.Types.size())).second) table.Types.push_back(&base);
      });
    }
    // The size of a row depends on the final number of types, which is why the bits need a second
    // pass. 130 entries give 130 / 64 + 1 = 3 words for each row.
    table.WordsOfType = table.Types.size() / 64 + 1;
    table.Assignable.resize(table.Types.size() * table.WordsOfType);
    for (const platform::RecordType* const type : components) {
      const auto concrete = static_cast<std::size_t>(Codes().at(type->CppType().name()));
      VisitBases(*type, [&](const std::type_info& base) {
        const auto query = static_cast<std::size_t>(Codes().at(base.name()));
        // With 3 words in a row, concrete type 2 and query 70 set bit 6 of word 2 * 3 + 1 = 7.
        table.Assignable[concrete * table.WordsOfType + query / 64] |= std::uint64_t{1} << query % 64;
      });
    }
    return table;
  }();
  // Pairs with the acquire in Table(): a thread that sees this pointer also sees the finished
  // table and codes.
  _table.store(&built, std::memory_order_release);
  return built;
}

int GameComponentTypeCache::GetHashCodeForType(const std::type_info& type) {
  Initialize();
  const auto found = Codes().find(type.name());
  if (found == Codes().end()) {
    throw platform::ArgumentException(
        fmt::format("Type {} not registered in GameComponentTypeCache. Ensure Initialize() was called and the type is "
                    "discoverable.",
                    platform::FullTypeName(type)),
        "type");
  }
  return found->second;
}

GameComponentTypeCache::TypeFilter GameComponentTypeCache::FilterOf(int concreteComponentTypeHash) {
  const TypeTable& table = Table();
  const std::size_t first = static_cast<std::size_t>(concreteComponentTypeHash) * table.WordsOfType;
  TypeFilter filter = FilterBitOf(concreteComponentTypeHash);
  // Combining the words of the row folds the numbers modulo 64, just as FilterBitOf does: type 70
  // is bit 6 of the second word, and its filter bit is 6 too.
  for (std::size_t word = 0; word < table.WordsOfType; ++word) filter |= table.Assignable[first + word];
  return filter;
}

const std::type_info& GameComponentTypeCache::GetTypeFromHashCode(int hashCode) {
  // 0 is refused as well, because its entry is a null pointer.
  if (hashCode <= 0 || hashCode >= static_cast<int>(Table().Types.size())) {
    throw platform::ArgumentException(fmt::format("Hash code {} not found in GameComponentTypeCache.", hashCode),
                                      "hashCode");
  }
  return *Table().Types[static_cast<std::size_t>(hashCode)];
}

}  // namespace engine
