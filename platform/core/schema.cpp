/*
 * Turns type descriptions into the text of a JSON schema. A recursive walk returns a piece of text
 * for each type, but records and references become named definitions, to which the pieces only
 * refer. The definitions collect in one Schema object, so its ToString must run after the walk has
 * seen all roots. Pieces are joined as plain text, so names and rules must already be valid inside
 * JSON.
 */
#include "platform/core/schema.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

#include "platform/core/type_name.h"

namespace platform {

namespace {

// Describes what ReadJson accepts.
class JsonSchema {
 public:
  std::string Of(const Type& type) {
    switch (type.Kind) {
      case TypeKind::Boolean:
        return R"({"type": "boolean"})";
      case TypeKind::Integer:
        return R"({"type": "integer"})";
      case TypeKind::Real:
        return R"({"type": "number"})";
      case TypeKind::Text:
      case TypeKind::Coded:
        return R"({"type": "string"})";
      case TypeKind::Enumeration:
        return Schema::OneOfNames(NamesOf(type));
      case TypeKind::Any:
        return "{}";
      case TypeKind::Optional:
        return Schema::AnyOf({Of(static_cast<const OptionalType&>(type).Element()), R"({"type": "null"})"});
      case TypeKind::List:
        return fmt::format(R"({{"type": "array", "items": {}}})", Of(static_cast<const ListType&>(type).Element()));
      case TypeKind::Map:
        return OfMap(static_cast<const MapType&>(type));
      case TypeKind::Record:
        return OfRecord(static_cast<const RecordType&>(type));
      case TypeKind::Reference:
        return OfReference(static_cast<const ReferenceType&>(type));
    }
    return {};
  }

  std::string ToString(std::string_view root) const { return _schema.ToString(root); }

 private:
  static std::vector<std::string_view> NamesOf(const Type& type) {
    std::vector<std::string_view> names;
    for (const auto& value : static_cast<const EnumerationType&>(type).Values) names.push_back(value.Name);
    return names;
  }

  std::string OfMap(const MapType& type) {
    std::vector<std::string_view> keys;
    if (type.Key().Kind == TypeKind::Enumeration) keys = NamesOf(type.Key());
    // The rule for property names also applies to "$type", so the list must contain it. An
    // enumeration without values leaves the list empty, and then the names are not restricted.
    if (!keys.empty()) keys.push_back("$type");
    return fmt::format(R"({{"type": "object", "properties": {{"$type": {{}}}}, "additionalProperties": {}{}}})",
                       Of(type.Value()), keys.empty() ? "" : R"(, "propertyNames": )" + Schema::OneOfNames(keys));
  }

  std::string OfRecord(const RecordType& type) {
    // Uses the name of the C++ type, because types that are never saved have no full name.
    return _schema.Refer(FullTypeName(type.CppType()), [&] {
      const bool isNamed = !type.FullName().empty();
      Schema::Properties members{{"$type", isNamed ? Schema::OneOfNames({type.FullName()}) : R"({"type": "string"})"}};
      for (const RecordType::Member& member : type.Members()) {
        if (member.IsSaved) members.emplace(member.Name, Of(member.Type()));
      }
      return Schema::Object(members);
    });
  }

  // The type's name may be left out only if there is one possible type.
  std::string OfReference(const ReferenceType& type) {
    const std::vector<const RecordType*> classes = ClassesFor(type);
    // Reference types that accept the same classes in the same order share one definition. The
    // first list gets "family 0", the next different one "family 1". The map doesn't move its
    // strings, so `family` stays valid while nested references add more.
    const std::string& family = _families.emplace(classes, fmt::format("family {}", _families.size())).first->second;
    return _schema.Refer(family, [&] {
      std::vector<std::string> choices{R"({"type": "null"})"};
      for (const RecordType* const record : classes) choices.push_back(OfRecord(*record));
      // A null still passes this rule, because "required" only restricts objects.
      return Schema::AnyOf(choices, classes.size() == 1 ? "" : R"("required": ["$type"])");
    });
  }

  Schema _schema;
  std::map<std::vector<const RecordType*>, std::string> _families;
};

}  // namespace

std::string JsonSchemaOf(std::span<const TypeGetter> files) {
  // One writer serves all files, so that they share their definitions.
  JsonSchema schema;
  std::vector<std::string> roots;
  for (const TypeGetter file : files) roots.push_back(schema.Of(file()));
  return schema.ToString(Schema::AnyOf(roots));
}

std::vector<const RecordType*> ClassesFor(const ReferenceType& type) {
  std::vector<const RecordType*> classes;
  // Tries each class with a real object, because Set tells whether the reference accepts it.
  // CanCreate must be checked first, because Create calls a pointer that may be null. The declared
  // class may also be registered, so the count keeps it from being listed twice.
  const auto consider = [&](const RecordType* record) {
    Ref<Object> reference;  // all references have the same layout
    if (record->CanCreate() && std::ranges::count(classes, record) == 0 && type.Set(&reference, record->Create()))
      classes.push_back(record);
  };
  if (type.Declared()) consider(type.Declared());
  for (const RecordType* const record : RegisteredTypes()) consider(record);
  return classes;
}

std::string Schema::AnyOf(const std::vector<std::string>& schemas, std::string_view rules) {
  return fmt::format(R"({{"anyOf": [{}]{}{}}})", fmt::join(schemas, ", "), rules.empty() ? "" : ", ", rules);
}

std::string Schema::OneOfNames(const std::vector<std::string_view>& names) {
  // The separator closes the quotes of one name and opens those of the next, so A and B give
  // {"enum": ["A", "B"]}.
  return fmt::format(R"({{"enum": ["{}"]}})", fmt::join(names, R"(", ")"));
}

std::string Schema::Object(const Properties& properties, std::string_view rules) {
  std::string listed;
  for (const auto& [name, schema] : properties) {
    listed += fmt::format(R"({}"{}": {})", listed.empty() ? "" : ", ", name, schema);
  }
  return fmt::format(R"({{"type": "object", "properties": {{{}}}, "additionalProperties": false{}{}}})", listed,
                     rules.empty() ? "" : ", ", rules);
}

std::string Schema::Refer(std::string_view name, FunctionRef<std::string()> define) {
  // Replaces other characters, because they would have to be escaped in references.
  std::string key(name);
  std::ranges::replace_if(key, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
  // The empty entry is made before `define` runs. If a record contains itself, the inner call
  // finds the entry and returns only the reference, so the recursion ends.
  if (_definitions.emplace(key, "").second) _definitions[key] = define();
  // For `engine::Game` this refers to "#/definitions/engine__Game".
  return fmt::format(R"({{"$ref": "#/definitions/{}"}})", key);
}

std::string Schema::ToString(std::string_view root) const {
  std::string definitions;
  for (const auto& [name, schema] : _definitions) {
    definitions += fmt::format("{}\n\"{}\": {}", definitions.empty() ? "" : ",", name, schema);
  }
  // The root is a complete object already, so it is put into a list instead of being merged with
  // the outer members.
  return fmt::format(
      "{{\"$schema\": \"http://json-schema.org/draft-07/schema#\",\n\"allOf\": [{}],\n\"definitions\": {{{}}}}}\n",
      root, definitions);
}

}  // namespace platform
