// JSON schemas, with which editors complete and check the files that people write. Each file format has its own writer,
// which describes what the reader of this format accepts for each type. This is the one for JSON.
//
// Include this file only in .cpp files.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/description.h"

namespace platform {

// The schema of a file that contains a value of one of these types.
std::string JsonSchemaOf(std::span<const TypeGetter> files);

// The registered classes whose objects such a reference can contain.
std::vector<const RecordType*> ClassesFor(const ReferenceType& type);

// Builds the text of a schema.
class Schema {
 public:
  using Properties = std::map<std::string, std::string, std::less<>>;

  static std::string OneOfNames(const std::vector<std::string_view>& names);
  // `rules` are additional conditions.
  static std::string AnyOf(const std::vector<std::string>& schemas, std::string_view rules = {});
  // Other properties are not allowed.
  static std::string Object(const Properties& properties, std::string_view rules = {});

  // Refers to a definition, which is created when it is first needed. So records may contain themselves.
  std::string Refer(std::string_view name, FunctionRef<std::string()> define);
  // Returns the complete schema, with one line for each definition.
  std::string ToString(std::string_view root) const;

 private:
  Properties _definitions;
};

}  // namespace platform
