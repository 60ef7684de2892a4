// JSON schemas, by which editors complete and check what people write. Each notation has a writer of its own, which
// says of every described type what its reader would take: here the one for JSON.
//
// Include this in .cpp files only.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/description.h"

namespace platform {

// Of a file that holds a value of any of these types.
std::string JsonSchemaOf(std::span<const TypeGetter> files);

// The registered classes of which such a reference may hold an object.
std::vector<const RecordType*> ClassesFor(const ReferenceType& type);

// The text of a schema, piece by piece.
class Schema {
 public:
  using Properties = std::map<std::string, std::string, std::less<>>;

  static std::string OneOfNames(const std::vector<std::string_view>& names);
  // Rules are whatever else is to be said.
  static std::string AnyOf(const std::vector<std::string>& schemas, std::string_view rules = {});
  // With no other properties.
  static std::string Object(const Properties& properties, std::string_view rules = {});

  // Refers to a definition, which is written when it is first needed: records may hold themselves.
  std::string Refer(std::string_view name, FunctionRef<std::string()> define);
  // The whole, with a line for each definition.
  std::string ToString(std::string_view root) const;

 private:
  Properties _definitions;
};

}  // namespace platform
