/*
 * Builds the descriptions of records and keeps the index that finds them by saved name or C++
 * type. A description copies the members and completion steps of its bases, but visits their tags
 * only when asked. The index holds pointers to the descriptions and views of their names, so a
 * registered description must stay in place and keep its name.
 */
#include "platform/core/type.h"

#include <unordered_map>

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace platform {

namespace {

struct Registry {
  std::vector<const RecordType*> Types;
  std::unordered_map<std::string_view, const RecordType*> ByFullName;
  // The address of a type's name identifies the type, because the program is linked as one piece and has only one such
  // text for each type.
  std::unordered_map<const char*, const RecordType*> ByCppType;
};

Registry& TheRegistry() {
  static Registry registry;
  return registry;
}

}  // namespace

std::string_view RecordType::Module() const {
  // Skips the name and the ", " after it. In "A.B, C" the name has 3 characters, so the module
  // starts at 5. An empty name is handled first, because substr throws if it starts beyond the
  // end.
  return _fullName.empty() ? std::string_view() : std::string_view(_fullName).substr(_nameLength + 2);
}

void RecordType::SetName(std::string_view name, std::string_view module) {
  _fullName.append(name).append(", ").append(module);
  _nameLength = name.size();
}

void RecordType::AddBase(const RecordType& base, std::size_t offset) {
  _bases.push_back({base._cppType, &base});
  // These are copies, so the base must be described completely before this call. A member at 8 in
  // a base at 16 gets the offset 24.
  for (Member member : base._members) {
    member.Offset += static_cast<std::uint32_t>(offset);
    _members.push_back(member);
  }
  for (Step step : base._completion) {
    step.Offset += static_cast<std::uint32_t>(offset);
    _completion.push_back(step);
  }
}

void RecordType::Complete(void* record) const {
  for (const Step& step : _completion) step.Run(static_cast<std::byte*>(record) + step.Offset);
}

void RecordType::ForEachTag(const std::type_info& kind, FunctionRef<void(const void* tag)> visit) const {
  for (const TypeTag& tag : _tags) {
    if (*tag.Kind == kind) visit(tag.Value.get());
  }
  // Bases follow the class's own tags, so FindTag, which keeps the first one, prefers the class
  // itself.
  for (const BaseClass& base : _bases) {
    if (base.Record) base.Record->ForEachTag(kind, visit);
  }
}

void RegisterType(const RecordType& type) {
  Registry& registry = TheRegistry();
  // A description that is registered again is ignored here, before its own name could count as a
  // duplicate.
  if (!registry.ByCppType.emplace(type.CppType().name(), &type).second) return;
  registry.Types.push_back(&type);
  if (!type.FullName().empty() && !registry.ByFullName.emplace(type.FullName(), &type).second) {
    throw Exception("Two types are saved as " + type.FullName());
  }
}

const RecordType* FindType(std::string_view fullName) {
  const Registry& registry = TheRegistry();
  const auto found = registry.ByFullName.find(fullName);
  return found == registry.ByFullName.end() ? nullptr : found->second;
}

const RecordType* FindType(const std::type_info& cppType) {
  const Registry& registry = TheRegistry();
  const auto found = registry.ByCppType.find(cppType.name());
  return found == registry.ByCppType.end() ? nullptr : found->second;
}

void ThrowUnregistered(const ObjectView& object) {
  throw Exception(FullTypeName(*object.CppType) + " is listed in no module.cpp");
}

std::vector<const RecordType*> RegisteredTypes() { return TheRegistry().Types; }

}  // namespace platform
