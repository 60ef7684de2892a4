/*
 * Searches the registered record types for subclasses and fields, and finds a field's address by
 * its name. The field search is recursive: it can go into the records held in lists and into base
 * classes, and collects everything in one result. The type queries walk up the base classes of
 * each registered type.
 */
#include "client/utils/spare/reflection_utils.h"

#include <fmt/core.h>

#include "platform/core/type_name.h"

namespace client {

using platform::RecordType;

namespace {

using Fields = std::vector<RecordType::Member>;

// `entered` prevents endless recursion for a type that contains itself.
void Collect(const RecordType& type, const ReflectionUtils::FieldSearch& search,
             std::vector<const RecordType*>& entered, Fields& found) {
  // `entered` is shared by the whole search, so a type that is reached in two ways adds its fields
  // only once.
  if (&type == search.TypeToStop || std::ranges::count(entered, &type) > 0) return;
  entered.push_back(&type);
  // Members of the bases come first in a type's members, so skipping that many leaves its own.
  // Bases without a record count as 0.
  std::size_t inherited = 0;
  for (const RecordType::BaseClass& base : type.Bases()) inherited += base.Record ? base.Record->Members().size() : 0;
  Fields own;
  std::ranges::copy_if(type.Members().subspan(inherited), std::back_inserter(own),
                       [&](const auto& field) { return !search.Condition || search.Condition(field); });
  found.insert(found.end(), own.begin(), own.end());

  // Only fields that passed the condition are followed. A rejected list therefore hides the
  // records in it, unless they are reached in another way.
  for (const RecordType::Member& field : own) {
    if (!search.OfListedRecords || field.Type().Kind != platform::TypeKind::List) continue;
    const platform::Type& element = static_cast<const platform::ListType&>(field.Type()).Element();
    if (element.Kind == platform::TypeKind::Record)
      Collect(static_cast<const RecordType&>(element), search, entered, found);
  }
  for (const RecordType::BaseClass& base : type.Bases()) {
    if (search.SearchInheritance && base.Record) Collect(*base.Record, search, entered, found);
  }
}

}  // namespace

// A type counts as deriving from itself. A base without a record is compared directly, but its own
// bases can't be followed.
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
  // FindDerivedTypes includes the base type itself if it is registered, so it is taken out here.
  std::erase(types, platform::FindType(baseType));
  return types;
}

std::vector<RecordType::Member> ReflectionUtils::GetAllFields(const RecordType& type, const FieldSearch& search) {
  Fields found;
  std::vector<const RecordType*> entered;
  Collect(type, search, entered, found);
  return found;
}

const void* PrivateFieldUtils::AddressOf(const platform::Type& owner, const void* obj, std::string_view propName,
                                         const platform::Type& expected) {
  // The cast is unchecked, so `owner` must be a record type, and `obj` must point to an object of
  // it.
  const auto& record = static_cast<const RecordType&>(owner);
  const auto member = std::ranges::find(record.Members(), propName, &RecordType::Member::Name);
  // Types are compared by address, so the field must have exactly the expected type. A wrong type
  // is reported like a missing field.
  if (member == record.Members().end() || &member->Type() != &expected) {
    throw platform::ArgumentException(
        fmt::format("Field {0} was not found in Type {1}", propName, platform::FullTypeName(record.CppType())),
        "propName");
  }
  return static_cast<const char*>(obj) + member->Offset;
}

}  // namespace client
