#include "engine/model/entity/component_type_cache.h"

#include <fmt/format.h>

#include <unordered_map>
#include <vector>

#include "platform/exception.h"
#include "platform/type.h"
#include "platform/type_name.h"

namespace engine {

namespace {

struct TypeTable {
  std::unordered_map<const char*, int> Codes;  // a type has one name text, so its address will do
  std::vector<const std::type_info*> Types;    // by code; 0 means no type
  std::vector<std::vector<bool>> Assignable;   // [concrete][query]
};

// Every class and interface that a component can be used as, itself included.
void VisitBases(const platform::RecordType& type, platform::FunctionRef<void(const std::type_info&)> visit) {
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

TypeTable BuildTable() {
  TypeTable table;
  table.Types.push_back(nullptr);
  const auto codeOf = [&table](const std::type_info& type) {
    const auto [entry, isNew] = table.Codes.emplace(type.name(), static_cast<int>(table.Types.size()));
    if (isNew) table.Types.push_back(&type);
    return static_cast<std::size_t>(entry->second);
  };
  std::vector<const platform::RecordType*> components;
  for (const platform::RecordType* const type : platform::RegisteredTypes()) {
    if (!IsComponent(*type)) continue;
    components.push_back(type);
    VisitBases(*type, [&](const std::type_info& base) { codeOf(base); });
  }
  table.Assignable.assign(table.Types.size(), std::vector<bool>(table.Types.size()));
  for (const platform::RecordType* const type : components) {
    const std::size_t code = codeOf(type->CppType());
    VisitBases(*type, [&](const std::type_info& base) { table.Assignable[code][codeOf(base)] = true; });
  }
  return table;
}

const TypeTable& Table() {
  static const TypeTable table = BuildTable();
  return table;
}

}  // namespace

void GameComponentTypeCache::Initialize() { Table(); }

int GameComponentTypeCache::Count() { return static_cast<int>(Table().Types.size()); }

int GameComponentTypeCache::GetHashCodeForType(const std::type_info& type) {
  const auto found = Table().Codes.find(type.name());
  if (found == Table().Codes.end()) {
    throw platform::ArgumentException(
        fmt::format("Type {} not registered in GameComponentTypeCache. Ensure Initialize() was called and the type is "
                    "discoverable.",
                    platform::FullTypeName(type)),
        "type");
  }
  return found->second;
}

const std::type_info& GameComponentTypeCache::GetTypeFromHashCode(int hashCode) {
  if (hashCode <= 0 || hashCode >= Count()) {
    throw platform::ArgumentException(fmt::format("Hash code {} not found in GameComponentTypeCache.", hashCode),
                                      "hashCode");
  }
  return *Table().Types[static_cast<std::size_t>(hashCode)];
}

bool GameComponentTypeCache::IsTypeAssignableFrom(int concreteComponentTypeHash, int queryTypeHash) {
  if (concreteComponentTypeHash == queryTypeHash) return true;
  const auto& assignable = Table().Assignable;
  const auto concrete = static_cast<std::size_t>(concreteComponentTypeHash);
  const auto query = static_cast<std::size_t>(queryTypeHash);
  return concrete < assignable.size() && query < assignable.size() && assignable[concrete][query];
}

}  // namespace engine
