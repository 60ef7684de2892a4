/*
 * Fills C++ values from a Yaml tree, guided by their type tables. Read picks a method by the kind
 * of type, and the methods for lists, maps, references and records call Read again for the values
 * inside. A failure is listed in Problems with its place instead of stopping the work, so one pass
 * can report many errors. Records are finished in a fixed order: given members first, then links
 * that the file left out, then Complete.
 */
#include "platform/scene/yaml_reader.h"

#include <fmt/format.h>

#include <cctype>
#include <charconv>
#include <cmath>
#include <cstring>

#include "platform/core/type_name.h"
#include "platform/scene/assets.h"
#include "platform/scene/node.h"

namespace platform {

namespace {

// Succeeds only if the number uses up the whole text: "12px" stops at "p" and fails, as do a
// leading space or "+". The value is written only on success, so a failure leaves the old one.
template <class T>
bool ParseWhole(std::string_view text, void* value) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  std::memcpy(value, &number, sizeof number);
  return true;
}

// The exact type makes from_chars check the range: with one byte, "200" fits unsigned but not
// signed, and "-1" fails for unsigned.
template <class Signed>
bool ParseInteger(std::string_view text, bool isSigned, void* value) {
  return isSigned ? ParseWhole<Signed>(text, value) : ParseWhole<std::make_unsigned_t<Signed>>(text, value);
}

bool ParseInteger(std::string_view text, const IntegerType& type, void* value) {
  if (type.Size == 1) return ParseInteger<std::int8_t>(text, type.IsSigned, value);
  if (type.Size == 2) return ParseInteger<std::int16_t>(text, type.IsSigned, value);
  if (type.Size == 4) return ParseInteger<std::int32_t>(text, type.IsSigned, value);
  return ParseInteger<std::int64_t>(text, type.IsSigned, value);
}

// The order matters: "12" becomes a whole number, while "1.5" fails there at the point and becomes
// a real one. Quotes make no difference, because the tree doesn't keep them.
Value ParseAny(const std::string& text) {
  if (text == "true" || text == "false") return text == "true";
  if (std::int64_t whole = 0; ParseWhole<std::int64_t>(text, &whole)) return whole;
  if (double real = 0; ParseWhole<double>(text, &real)) return real;
  return text;
}

// The registered classes with this name in files.
std::vector<const RecordType*> ClassesNamed(std::string_view name) {
  // The index grows with the list of registered types, so types registered after the first call
  // are still found. This relies on new types being appended at the end.
  static std::size_t indexed = 0;
  static std::unordered_map<std::string, std::vector<const RecordType*>> byName;
  // Class names start with a capital, so ordinary text such as "hello" is turned away before the
  // index is touched.
  if (name.empty() || !std::isupper(static_cast<unsigned char>(name.front()))) return {};
  for (const std::vector<const RecordType*> types = RegisteredTypes(); indexed < types.size(); ++indexed) {
    // Classes from different namespaces can share a short name, so each name keeps a list and the
    // caller tries them in turn.
    if (types[indexed]->CanCreate()) byName[ShortTypeName(types[indexed]->CppType())].push_back(types[indexed]);
  }
  const auto found = byName.find(std::string(name));
  return found == byName.end() ? std::vector<const RecordType*>() : found->second;
}

}  // namespace

bool LinkType::Refuse(std::string_view, void*) { return false; }

// The address of Refuse in Read marks a link type. Each LinkType must therefore keep it there, and
// no other CodedType may use it, or the cast would be wrong.
const LinkType* LinkType::Of(const Type& type) {
  const bool isLink = type.Kind == TypeKind::Coded && static_cast<const CodedType&>(type).Read == &Refuse;
  return isLink ? &static_cast<const LinkType&>(type) : nullptr;
}

// Only one underscore and the case of the first letter are ignored, so "paybutton" differs from
// "payButton". An empty name, or a lone "_", equals nothing.
bool IsSameName(std::string_view left, std::string_view right) {
  if (left.starts_with('_')) left.remove_prefix(1);
  if (right.starts_with('_')) right.remove_prefix(1);
  const auto initial = [](std::string_view name) { return std::tolower(static_cast<unsigned char>(name.front())); };
  return !left.empty() && !right.empty() && initial(left) == initial(right) && left.substr(1) == right.substr(1);
}

bool YamlReader::Complain(const Yaml& where, std::string_view message) {
  Problems.AddAt(where.Place(), message);
  return false;
}

Ptr<Node> YamlReader::FindNode(const Yaml& name) {
  if (Here && name.Text == "self") return Here;
  // At Top, "parent" has no special meaning and is searched for like any other name, so a link
  // can't leave the tree being created.
  if (Here && name.Text == "parent" && Here != Top) return Here->Parent();
  // Climbs from Here up to and including Top. Each node is compared by its own name before the
  // search below it.
  for (Ptr<Node> node = Here; node && !name.Text.empty(); node = node == Top ? nullptr : node->Parent()) {
    if (node->Name() == name.Text) return node;
    if (const Ptr<Node> found = node->Find(name.Text)) return found;
  }
  Complain(name, fmt::format("there is no node \"{}\"", name.Text));
  return nullptr;
}

// The try block covers the whole function, and nested values go through Read too. An exception is
// therefore caught at the innermost value being read, and its siblings are still read.
bool YamlReader::Read(const Yaml& yaml, const Type& type, void* value) try {
  switch (type.Kind) {
    case TypeKind::Optional: {
      const auto& optional = static_cast<const OptionalType&>(type);
      bool fits = true;
      // Emptied first, so a value of kind Nothing leaves the optional empty and counts as success.
      optional.Reset(value);
      if (!yaml.IsNothing())
        optional.Set(value, [&](void* inner) { return fits = Read(yaml, optional.Element(), inner); });
      return fits;
    }
    case TypeKind::Coded:
      return ReadCoded(yaml, static_cast<const CodedType&>(type), value);
    case TypeKind::List:
      return ReadList(yaml, static_cast<const ListType&>(type), value);
    case TypeKind::Map:
      return ReadMap(yaml, static_cast<const MapType&>(type), value);
    case TypeKind::Reference:
      return ReadReference(yaml, static_cast<const ReferenceType&>(type), value);
    case TypeKind::Record:
      return ReadRecord(yaml, static_cast<const RecordType&>(type), value);
    // Nothing also gets here, with empty text: a string becomes empty, but a number or a Boolean
    // is refused.
    default:
      return yaml.IsList() || yaml.IsMap() ? Complain(yaml, "a single value belongs here")
                                           : ReadScalar(yaml, type, value);
  }
} catch (const AssetError& error) {
  // An AssetError is included as it is, while other exceptions get the place of this value.
  Problems.Include(error);
  return false;
} catch (const Exception& error) {
  return Complain(yaml, error.Message());
}

bool YamlReader::ReadScalar(const Yaml& yaml, const Type& type, void* value) {
  const std::string& text = yaml.Text;
  const auto refuse = [&](std::string_view expected) {
    return Complain(yaml, fmt::format("\"{}\" is not {}", text, expected));
  };
  if (type.Kind == TypeKind::Boolean) {
    if (text != "true" && text != "false") return refuse("true or false");
    *static_cast<bool*>(value) = text == "true";
  } else if (type.Kind == TypeKind::Integer) {
    return ParseInteger(text, static_cast<const IntegerType&>(type), value) || refuse("a whole number that fits");
  } else if (type.Kind == TypeKind::Real) {
    return (type.Size == sizeof(float) ? ParseWhole<float>(text, value) : ParseWhole<double>(text, value)) ||
           refuse("a number");
  } else if (type.Kind == TypeKind::Enumeration) {
    std::vector<std::string_view> names;
    for (const EnumerationType::Value& named : static_cast<const EnumerationType&>(type).Values) {
      // memcpy returns its destination, so the comparison is true and only serves to copy and
      // return in one statement.
      if (IsSameName(named.Name, text)) return std::memcpy(value, &named.Number, sizeof named.Number) != nullptr;
      names.push_back(named.Name);
    }
    // A number is stored without being compared with the named values.
    return ParseWhole<std::int32_t>(text, value) || refuse(fmt::format("one of {}", fmt::join(names, ", ")));
  } else if (type.Kind == TypeKind::Any) {
    *static_cast<Value*>(value) = yaml.IsNothing() ? Value() : ParseAny(text);
  } else {
    *static_cast<std::string*>(value) = text;
  }
  return true;
}

bool YamlReader::ReadCoded(const Yaml& yaml, const CodedType& type, void* value) {
  if (const LinkType* const link = LinkType::Of(type)) {
    // An empty link is left untouched here. GuessLinks deals with it once the other members are
    // read.
    if (!yaml.IsNothing()) link->Fill(value, yaml, *this);
    return true;
  }
  std::string text = yaml.Text;
  // Joins the words with spaces, so [600, 140] reaches the type's own parser as "600 140".
  for (const Yaml& word : yaml.Items) text += (text.empty() ? "" : " ") + word.Text;
  return (!yaml.IsMap() && type.Read(text, value)) ||
         Complain(yaml, fmt::format("\"{}\" is no value for {}", text, yaml.Key.empty() ? "this list" : yaml.Key));
}

bool YamlReader::ReadList(const Yaml& yaml, const ListType& type, void* list) {
  type.Clear(list);
  // Nothing has no items and gives an empty list. Any other value that isn't a list, even a map,
  // is viewed as a list of one.
  for (const Yaml& item : yaml.IsList() || yaml.IsNothing() ? std::span(yaml.Items) : std::span(&yaml, 1)) {
    type.Add(list, [&](void* element) { return Read(item, type.Element(), element); });
  }
  return true;
}

bool YamlReader::ReadMap(const Yaml& yaml, const MapType& type, void* map) {
  if (!yaml.IsMap() && !yaml.IsNothing()) return Complain(yaml, "keys with values belong here");
  type.Clear(map);
  for (const Yaml& entry : yaml.Items) {
    // The key is wrapped as a scalar with the line of its entry, so it can be read like any value
    // and its errors show the right place.
    const Yaml name{Yaml::Kind::Scalar, {}, entry.Key, {}, entry.File, entry.Line};
    type.Add(map,
             [&](void* key, void* value) { return Read(name, type.Key(), key) && Read(entry, type.Value(), value); });
  }
  return true;
}

bool YamlReader::ReadReference(const Yaml& yaml, const ReferenceType& type, void* reference) {
  if (yaml.IsNothing()) return type.Set(reference, nullptr);
  const auto set = [&](const Ref<Object>& object) { return type.Set(reference, object); };
  if (type.IsShared && yaml.IsScalar()) {
    const std::string path = AssetPath(yaml.Text, type.Declared());
    // An existing asset takes precedence over a class or a short notation with the same text.
    if (TheAssets().Exists(path))
      return set(TheAssets().Load(path, type.Declared())) || Complain(yaml, path + " holds another kind of asset");
    const bool hasNotation =
        type.Declared() && (type.Declared()->FindTag<ReadBy>() || type.Declared()->FindTag<Shorthand>());
    // Without a notation or a matching class, the text can only have been meant as a path, so the
    // missing asset is reported rather than a missing class.
    if (!hasNotation && ClassesNamed(yaml.Text).empty()) return Complain(yaml, "there is no asset " + path);
  }
  return static_cast<bool>(ReadObject(yaml, type.Declared(), set));
}

Ref<Object> YamlReader::ReadObject(const Yaml& yaml, const RecordType* declared,
                                   FunctionRef<bool(const Ref<Object>&)> fits) {
  const auto read = [&](const RecordType& type, const Yaml& members) -> Ref<Object> {
    const Ref<Object> object = type.Create();
    // The object is offered to the reference before its members are read. A class that doesn't fit
    // is dropped here without listing problems about its members.
    if (!fits(object)) return nullptr;
    // Member offsets count from the start of the complete object, which may differ from the
    // address of its Object base. The cast to void* yields that start.
    ReadRecord(members, type, dynamic_cast<void*>(object.Get()));
    return object;
  };
  // {Button: {text: Hi}} has one entry, so "Button" is tried as a class and its value as the
  // members. For {text: Hi}, "text" names no class, and the whole map goes to the declared one.
  const bool isOneEntry = yaml.IsMap() && yaml.Items.size() == 1;
  const std::string& name = isOneEntry ? yaml.Items.front().Key : yaml.Text;
  const Yaml noMembers{Yaml::Kind::Nothing, {}, {}, {}, yaml.File, yaml.Line};
  for (const RecordType* const type : ClassesNamed(name)) {
    if (const Ref<Object> object = read(*type, isOneEntry ? yaml.Items.front() : noMembers)) return object;
  }
  if (declared && declared->CanCreate()) return read(*declared, yaml);
  Complain(yaml, name.empty() ? "a class must be named here" : fmt::format("\"{}\" is no class that fits here", name));
  return nullptr;
}

bool YamlReader::ReadRecord(const Yaml& yaml, const RecordType& type, void* record) {
  const ReadBy* const notation = type.FindTag<ReadBy>();
  if (!notation) return ReadMembers(yaml, type, record);
  // The class's own function takes over completely. It may call ReadMembers, which ignores this
  // tag and so doesn't lead back here.
  notation->Read(record, yaml, *this);
  return true;
}

bool YamlReader::ReadMembers(const Yaml& yaml, const RecordType& type, void* record) {
  std::vector<std::string_view> given;
  const auto readMember = [&](std::string_view name, const Yaml& value) {
    const auto member =
        std::ranges::find_if(type.Members(), [&](const auto& other) { return IsSameName(other.Name, name); });
    if (member == type.Members().end())
      return Complain(value, fmt::format("{} has no field \"{}\"", ShortTypeName(type.CppType()), name));
    // Records the declared name, not the spelling in the file, so GuessLinks can compare exactly.
    // A link written as ~ counts as not given and may still be guessed.
    if (!value.IsNothing()) given.push_back(member->Name);
    return Read(value, member->Type(), static_cast<std::byte*>(record) + member->Offset);
  };
  const Shorthand* const shorthand = type.FindTag<Shorthand>();
  if (yaml.IsMap()) {
    for (const Yaml& entry : yaml.Items) readMember(entry.Key, entry);
  } else if (!yaml.IsNothing()) {
    if (!shorthand) return Complain(yaml, fmt::format("the fields of {} belong here", ShortTypeName(type.CppType())));
    readMember(shorthand->Member, yaml);
  }
  // Also runs when the value is Nothing: the members keep their defaults, but required links must
  // still be found. Complete comes last, so that it sees all of them.
  GuessLinks(yaml, type, record, given);
  type.Complete(record);
  return true;
}

void YamlReader::GuessLinks(const Yaml& yaml, const RecordType& type, void* record,
                            std::span<const std::string_view> given) {
  for (const RecordType::Member& member : type.Members()) {
    const LinkType* const link = LinkType::Of(member.Type());
    if (!link || std::ranges::count(given, member.Name) != 0) continue;
    bool isOptional = false;
    type.ForEachTag(typeid(Optional),
                    [&](const void* tag) { isOptional |= static_cast<const Optional*>(tag)->Member == member.Name; });
    // An optional link is left as it is, without a guess. A required one needs a node to guess
    // from, so outside a node it is always reported.
    if (isOptional || (Here && link->Guess(static_cast<std::byte*>(record) + member.Offset, member.Name, *Here)))
      continue;
    Complain(yaml, fmt::format("{} needs \"{}\"", ShortTypeName(type.CppType()), member.Name));
  }
}

}  // namespace platform
