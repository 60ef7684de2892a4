// Sets described values from YAML. Invalid values are listed as problems, and the rest is read.
//
//   members        by name; a leading "_" and the case of the first letter don't matter; lists and maps are replaced
//   enumerations   by name or number
//   coded values   as text, or as a list of its words: [600, 140]
//   lists          a single value is treated as a list with one element
//   Ref<T>         {Class: {members}}, only a Class, or only the members if the class is T
//   Ref<const T>   the same, or the path of an asset, which all users share
//
// Include this file only in .cpp files.
#pragma once

#include <string_view>

#include "platform/core/description.h"
#include "platform/scene/problems.h"
#include "platform/scene/yaml.h"

namespace platform {

class Node;
class YamlReader;

// Tags for descriptions.

// A reference or a template that files don't have to set.
struct Optional {
  std::string_view Member;
};

// The member that is set if the value is not a map: `Label: Hello` is short for `Label: {text: Hello}`.
struct Shorthand {
  std::string_view Member;
};

// For a class with a format of its own: `ReadBy::Of<&Clip::Read>()`, with `void Read(const Yaml&, YamlReader&)`.
struct ReadBy {
  template <auto Function>
  static ReadBy Of() {
    return {[](void* record, const Yaml& yaml, YamlReader& reader) { CallOn(record, Function, yaml, reader); }};
  }

  void (*Read)(void* record, const Yaml& yaml, YamlReader& reader);

 private:
  template <class Class>
  static void CallOn(void* record, void (Class::*read)(const Yaml&, YamlReader&), const Yaml& yaml,
                     YamlReader& reader) {
    (static_cast<Class*>(record)->*read)(yaml, reader);
  }
};

// The folder in assets/ that contains the files of this class, so that paths don't have to contain it. All files in it
// are validated.
struct AssetFolder {
  std::string_view Name;
};

// The type table of a value that refers to a node, a component or a template. Only this reader can set such values.
struct LinkType : CodedType {
  static bool Refuse(std::string_view text, void* value);
  static const LinkType* Of(const Type& type);

  void (*Fill)(void* link, const Yaml& yaml, YamlReader& reader);
  // Sets the value if the file doesn't. Returns false if it is still empty.
  bool (*Guess)(void* link, std::string_view member, Node& node);
};

// Treats "_payButton", "payButton" and "PayButton" as equal.
bool IsSameName(std::string_view left, std::string_view right);

class YamlReader {
 public:
  explicit YamlReader(platform::Problems& problems) : Problems(problems) {}

  // Returns false and lists a problem if the value is completely invalid.
  bool Read(const Yaml& yaml, const Type& type, void* value);
  template <class T>
  bool Read(const Yaml& yaml, T& value) {
    return Read(yaml, TypeOf<T>(), &value);
  }
  // Reads the members in the usual way, even if the class has a ReadBy tag.
  bool ReadMembers(const Yaml& yaml, const RecordType& type, void* record);
  // Creates an object of the class that the value names, or else of the declared one.
  Ref<Object> ReadObject(const Yaml& yaml, const RecordType* declared, FunctionRef<bool(const Ref<Object>&)> fits);

  // Lists a problem and returns false.
  bool Complain(const Yaml& where, std::string_view message);

  // Finds "self", "parent", or the nearest node with this name or path. It first searches below this node, then below
  // each of its ancestors.
  Ptr<Node> FindNode(const Yaml& name);

  platform::Problems& Problems;
  // While the components of a node are read, `Here` is that node, and `Top` is the top node that is being created.
  Ptr<Node> Here;
  Ptr<Node> Top;
  bool IsValidating = false;

 private:
  bool ReadScalar(const Yaml& yaml, const Type& type, void* value);
  bool ReadCoded(const Yaml& yaml, const CodedType& type, void* value);
  bool ReadList(const Yaml& yaml, const ListType& type, void* list);
  bool ReadMap(const Yaml& yaml, const MapType& type, void* map);
  bool ReadReference(const Yaml& yaml, const ReferenceType& type, void* reference);
  bool ReadRecord(const Yaml& yaml, const RecordType& type, void* record);
  void GuessLinks(const Yaml& yaml, const RecordType& type, void* record, std::span<const std::string_view> given);
};

}  // namespace platform
