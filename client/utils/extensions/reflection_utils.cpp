/*
 * Answers questions about inheritance from the registered type records, and finds a member of an
 * object by its name. IsDeriving climbs through the base classes, and both list functions filter
 * the registered types with it.
 */
#include "client/utils/extensions/reflection_utils.h"

#include <fmt/core.h>

#include "platform/core/type_name.h"

namespace client {

using platform::RecordType;

bool ReflectionUtils::IsDeriving(const RecordType& child, const std::type_info& parent) {
  return child.CppType() == parent || std::ranges::any_of(child.Bases(), [&](const RecordType::BaseClass& base) {
           // A base with a record is searched further, so grandparents are found. One without a
           // record is only compared itself.
           return base.Record ? IsDeriving(*base.Record, parent) : *base.CppType == parent;
         });
}

std::vector<const RecordType*> ReflectionUtils::FindDerivedTypes(const std::type_info& baseType) {
  std::vector<const RecordType*> types = platform::RegisteredTypes();
  std::erase_if(types, [&](const RecordType* type) { return !IsDeriving(*type, baseType); });
  return types;
}

std::vector<const RecordType*> ReflectionUtils::GetDerivedTypes(const std::type_info& baseType) {
  std::vector<const RecordType*> types = FindDerivedTypes(baseType);
  // IsDeriving is true for the type itself, so it has to be taken out here.
  std::erase(types, platform::FindType(baseType));
  return types;
}

const void* PrivateFieldUtils::AddressOf(const platform::Type& owner, const void* obj, std::string_view propName,
                                         const platform::Type& expected) {
  const auto& record = static_cast<const RecordType&>(owner);
  const auto member = std::ranges::find(record.Members(), propName, &RecordType::Member::Name);
  // Types are compared by address, without conversion. A member of another type counts as not
  // found.
  if (member == record.Members().end() || &member->Type() != &expected) {
    throw platform::ArgumentException(
        fmt::format("Field {0} was not found in Type {1}", propName, platform::FullTypeName(record.CppType())),
        "propName");
  }
  // The offset is in bytes, and obj must point to an object of the owner's type.
  return static_cast<const char*>(obj) + member->Offset;
}

}  // namespace client
