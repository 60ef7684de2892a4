// Fills described values from YAML. What doesn't fit is listed as a problem, and the rest is read.
//
//   members        by name, with or without a leading "_" or capital; lists and maps replace what was there
//   enumerations   by name or number
//   coded values   as text, or as a list of its words: [600, 140]
//   lists          a single value stands for a list of one
//   Ref<T>         {Class: {members}}, a bare Class, or only the members where T itself is meant
//   Ref<const T>   the same, or the path of an asset, which all its users share
//
// Include this in .cpp files only.
#pragma once

#include <string_view>

#include "platform/core/description.h"
#include "platform/scene/problems.h"
#include "platform/scene/yaml.h"

namespace platform {

class Node;
class YamlReader;

// Tags of descriptions.

// A reference or template that a file may leave out.
struct Optional {
  std::string_view Member;
};

// The member that a bare value sets: `Label: Hello` for `Label: {text: Hello}`.
struct Shorthand {
  std::string_view Member;
};

// For a class with a notation of its own: `ReadBy::Of<&Clip::Read>()`, with `void Read(const Yaml&, YamlReader&)`.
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

// The folder of assets/ in which this class's files lie, so that paths need not repeat it. All of them are validated.
struct AssetFolder {
  std::string_view Name;
};

// The table of a value that names something in a scene or among the templates. Only this reader can fill one.
struct LinkType : CodedType {
  static bool Refuse(std::string_view text, void* value);
  static const LinkType* Of(const Type& type);

  void (*Fill)(void* link, const Yaml& yaml, YamlReader& reader);
  // Where the file says nothing; false if that leaves it empty.
  bool (*Guess)(void* link, std::string_view member, Node& node);
};

// "_payButton", "payButton" and "PayButton" are one name.
bool IsSameName(std::string_view left, std::string_view right);

class YamlReader {
 public:
  explicit YamlReader(platform::Problems& problems) : Problems(problems) {}

  // False, with a problem listed, if the value doesn't fit at all.
  bool Read(const Yaml& yaml, const Type& type, void* value);
  template <class T>
  bool Read(const Yaml& yaml, T& value) {
    return Read(yaml, TypeOf<T>(), &value);
  }
  // The usual way, also for a record that is ReadBy something else.
  bool ReadMembers(const Yaml& yaml, const RecordType& type, void* record);
  // An object of the class that the value names, or else of the declared one.
  Ref<Object> ReadObject(const Yaml& yaml, const RecordType* declared, FunctionRef<bool(const Ref<Object>&)> fits);

  // Always false.
  bool Complain(const Yaml& where, std::string_view message);

  // "self", "parent", or the nearest node of that name or path: below this node, then below each of its ancestors.
  Ptr<Node> FindNode(const Yaml& name);

  platform::Problems& Problems;
  // While a node's components are read: that node, and the top of what is being built.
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
