/*
 * Builds a JSON schema as text from the registered component types and the types of their members.
 * Of() picks a fragment for each kind of type and calls itself for elements, optional values and
 * map values. Nodes, components and records are filed by name in the one shared Schema, through
 * Refer, and their users receive what Refer returns. SceneSchema wraps the description of a node
 * in the settings of a scene file.
 */
#include "platform/scene/scene_schema.h"

#include <fmt/format.h>

#include <cctype>

#include "platform/core/schema.h"
#include "platform/core/type_name.h"
#include "platform/scene/component_type.h"
#include "platform/scene/registered_components.h"

namespace platform {

namespace {

constexpr const char* Anything = "{}";
constexpr const char* Nothing = R"({"type": "null"})";
constexpr const char* AnyText = R"({"type": "string"})";
constexpr const char* AnythingButAMap = R"({"not": {"type": "object"}})";
// A parameter such as "$colour" in a template.
constexpr const char* Parameter = R"({"type": "string", "pattern": "\\$"})";

// The usual spelling in files, for example "payButton" for "_payButton".
std::string NameInFiles(std::string_view member) {
  // Removes one underscore at most and changes only the first letter, so "_maxHP" becomes "maxHP".
  // OfEnumeration uses it for values too, where "Left" becomes "left".
  std::string name(member.substr(member.starts_with('_') ? 1 : 0));
  name[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(name[0])));
  return name;
}

// Describes what YamlReader accepts.
class YamlSchema {
 public:
  std::string OfNode() {
    // A node contains nodes through "children" and "override", so this function is reached again
    // while it is still describing a node. Going through Refer is what ends that recursion;
    // building the text directly would never finish.
    return _schema.Refer("node", [this] {
      Schema::Properties settings{{"name", AnyText}, {"active", Anything}, {"children", Nodes()},
                                  {"use", AnyText},  {"with", Anything},   {"override", Overrides()},
                                  {"if", Anything},  {"unless", Anything}, {"slot", Anything}};
      for (const char* const place : {"anchor", "pivot", "at", "size", "width", "height", "inset", "scale", "rotation"})
        settings.emplace(place, AnythingButAMap);
      // Must run before the components are added, so that the list holds only the built-in
      // settings. Each name ends with "|", which joins the list to the "[A-Z].*" in the pattern
      // below; that part lets component names through.
      std::string names;
      for (const auto& [name, schema] : settings) names += name + "|";
      for (const ComponentType* const type : RegisteredComponents()) settings.emplace(type->Name, OfComponent(*type));
      // The parameters of the used template are also allowed here. Their names start with a lower-case letter.
      const std::string rules =
          fmt::format(R"("patternProperties": {{"^[a-z]": {{}}}}, "if": {{"not": {{"required": ["use"]}}}}, )"
                      R"("then": {{"propertyNames": {{"pattern": "^({}[A-Z].*)$"}}}})",
                      names);
      // With these rules a misspelt "pivto" is refused on a plain node, but accepted beside "use",
      // where it could be a parameter of the template. Besides a map, a node may be a plain string
      // or null.
      return Schema::AnyOf({R"({"type": ["string", "null"]})", Schema::Object(settings, rules)});
    });
  }

  std::string ToString(std::string_view root) const { return _schema.ToString(root); }

 private:
  std::string Nodes() { return Schema::AnyOf({fmt::format(R"({{"type": "array", "items": {}}})", OfNode()), Nothing}); }
  std::string Overrides() { return fmt::format(R"({{"type": "object", "additionalProperties": {}}})", OfNode()); }

  std::string OfComponent(const ComponentType& type) {
    // The prefix keeps this entry apart from those of OfRecord, which lack the "enabled" setting
    // and the choices `false` and parameter.
    return _schema.Refer("component " + type.Name, [&] {
      std::vector<std::string> choices{Nothing, R"({"const": false})", Parameter};
      AddFields(type.Record, {{"enabled", Anything}}, choices);
      return Schema::AnyOf(choices);
    });
  }

  std::string OfRecord(const RecordType& type) {
    return _schema.Refer(FullTypeName(type.CppType()), [&] {
      std::vector<std::string> choices{Nothing};
      AddFields(&type, {}, choices);
      return Schema::AnyOf(choices);
    });
  }

  // Appends the map notation of a type to `choices`, which already holds what the caller allows
  // besides it. `type` may be null; then only the given `fields` are described.
  void AddFields(const RecordType* type, Schema::Properties fields, std::vector<std::string>& choices) {
    // For a type tagged with ReadBy the members are not consulted. Anything is accepted, which
    // makes the other choices irrelevant.
    if (type && type->FindTag<ReadBy>()) return choices.push_back(Anything);
    const Shorthand* const shorthand = type ? type->FindTag<Shorthand>() : nullptr;
    for (const RecordType::Member& member : type ? type->Members() : std::span<const RecordType::Member>()) {
      fields.emplace(NameInFiles(member.Name), Of(member.Type()));
      // The value of the shorthand member may stand for the whole record. If that member is an
      // integer called `_amount`, both `5` and `{amount: 5}` are accepted.
      if (shorthand && IsSameName(shorthand->Member, member.Name)) choices.push_back(Of(member.Type()));
    }
    choices.push_back(Schema::Object(fields));
  }

  std::string Of(const Type& type) {
    switch (type.Kind) {
      case TypeKind::Boolean:
        return Schema::AnyOf({R"({"type": "boolean"})", Parameter});
      case TypeKind::Integer:
        return Schema::AnyOf({R"({"type": "integer"})", Parameter});
      case TypeKind::Real:
        return Schema::AnyOf({R"({"type": "number"})", Parameter});
      case TypeKind::Text:
        // Wider than a string, so that an unquoted number such as `label: 5` passes as text.
        return AnythingButAMap;
      case TypeKind::Enumeration:
        return OfEnumeration(static_cast<const EnumerationType&>(type));
      case TypeKind::Coded:
        // A template may also be written directly where it is used.
        return LinkType::Of(type) ? OfNode() : AnythingButAMap;
      case TypeKind::Any:
        return Anything;
      case TypeKind::Optional:
        return Schema::AnyOf({Of(static_cast<const OptionalType&>(type).Element()), Nothing});
      case TypeKind::List: {
        // A single element may be written without brackets: a list of integers accepts `3` as well
        // as `[3, 4]`, and also null.
        const std::string element = Of(static_cast<const ListType&>(type).Element());
        return Schema::AnyOf({fmt::format(R"({{"type": "array", "items": {}}})", element), element, Nothing});
      }
      case TypeKind::Map:
        return fmt::format(R"({{"type": ["object", "null"], "additionalProperties": {}}})",
                           Of(static_cast<const MapType&>(type).Value()));
      case TypeKind::Record:
        return OfRecord(static_cast<const RecordType&>(type));
      case TypeKind::Reference:
        return OfReference(static_cast<const ReferenceType&>(type));
    }
    return {};
  }

  // Editors suggest the spelling of the code. The reader also accepts the other case for the first letter.
  static std::string OfEnumeration(const EnumerationType& type) {
    std::vector<std::string_view> names;
    std::vector<std::string> otherNames;
    for (const EnumerationType::Value& value : type.Values) {
      names.push_back(value.Name);
      otherNames.push_back(NameInFiles(value.Name));
    }
    // The values "Left" and "Right" are offered by name, and the pattern "^(left|right)$" admits
    // their other spelling without suggesting it. Numbers and parameters are allowed as well.
    return Schema::AnyOf({Schema::OneOfNames(names), R"({"type": "integer"})", Parameter,
                          fmt::format(R"({{"type": "string", "pattern": "^({})$"}})", fmt::join(otherNames, "|"))});
  }

  // Allowed are the path of an asset, the name of a class, and a class with its fields. If there is only one possible
  // class, its name may be left out.
  std::string OfReference(const ReferenceType& type) {
    std::vector<std::string> choices{R"({"type": ["string", "null"]})"};
    if (type.Declared()) choices.push_back(OfRecord(*type.Declared()));
    Schema::Properties classes;
    for (const RecordType* const record : ClassesFor(type))
      classes.emplace(ShortTypeName(record->CppType()), OfRecord(*record));
    // The key of the map selects the class and its value holds the fields, as in `{Coin: {worth:
    // 3}}`, so more than one key would be ambiguous. Without any candidate class this choice is
    // left out.
    if (!classes.empty()) choices.push_back(Schema::Object(classes, R"("maxProperties": 1)"));
    return Schema::AnyOf(choices);
  }

  Schema _schema;
};

}  // namespace

std::string SceneSchema() {
  YamlSchema schema;
  // OfNode runs while the argument is being built, so every definition is already in the schema
  // when ToString writes it.
  return schema.ToString(Schema::Object({{"number", R"({"type": "integer"})"},
                                         {"parent", R"({"type": ["string", "array"]})"},
                                         {"active", R"({"type": "boolean"})"},
                                         {"inject", R"({"type": "boolean"})"},
                                         {"with", R"({"type": ["object", "null"]})"},
                                         {"root", schema.OfNode()}}));
}

}  // namespace platform
