#include "client/utils/extensions/reflection_utils.h"

namespace client {

using platform::RecordType;

bool ReflectionUtils::IsDeriving(const RecordType& child, const std::type_info& parent) {
  return child.CppType() == parent || std::ranges::any_of(child.Bases(), [&](const RecordType::BaseClass& base) {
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
  std::erase(types, platform::FindType(baseType));
  return types;
}

}  // namespace client
