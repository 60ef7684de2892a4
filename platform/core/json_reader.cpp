/*
 * Parses JSON text into a document, then copies it into a described value in memory. ReadJson()
 * first calls ParseDocument(), where a DocumentBuilder collects the parser's events on a stack of
 * values. Only if that succeeds does a JsonReader start. Its Read() chooses a method by the kind
 * of the type, and the methods for nested values lead back to Read(). Invalid values are added to
 * one list of problems while the reading goes on, and a chain of Step objects supplies the path of
 * each.
 */
#include <fmt/format.h>

#include <algorithm>
#include <boost/json.hpp>
#include <boost/json/basic_parser_impl.hpp>
#include <charconv>
#include <limits>

#include "platform/core/json.h"

namespace platform {

namespace {

namespace json = boost::json;

constexpr std::string_view TypeNameKey = "$type";

// The lambda takes unsigned char, because std::tolower is undefined for the negative values that a
// plain char can have.
bool EqualsIgnoringCase(std::string_view left, std::string_view right) {
  return std::equal(left.begin(), left.end(), right.begin(), right.end(),
                    [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}

// Creates the document like Boost's parse(), but reads fractions with other code. Boost's parser often rounds the last
// digit wrongly, and a run must continue with exactly the saved numbers.
struct DocumentBuilder {
  static constexpr std::size_t max_object_size = json::object::max_size();
  static constexpr std::size_t max_array_size = json::array::max_size();
  static constexpr std::size_t max_key_size = json::string::max_size();
  static constexpr std::size_t max_string_size = json::string::max_size();
  using Text = json::string_view;
  using Error = json::error_code;

  // The parser stops if a handler returns false. The pushes below return nothing, so the comma
  // operator supplies the true.
  bool on_document_begin(Error&) { return true; }
  bool on_document_end(Error&) { return true; }
  bool on_object_begin(Error&) { return true; }
  // The stack replaces the last values with one object. For {"a":1,"b":2} it holds a, 1, b and 2,
  // and a count of 2 turns these into a single value.
  bool on_object_end(std::size_t count, Error&) { return Values.push_object(count), true; }
  bool on_array_begin(Error&) { return true; }
  bool on_array_end(std::size_t count, Error&) { return Values.push_array(count), true; }
  // Parts of a key or text gather on the stack until push_key() or push_string() adds the rest and
  // completes them.
  bool on_key_part(Text part, std::size_t, Error&) { return Values.push_chars(part), true; }
  bool on_key(Text rest, std::size_t, Error&) { return Values.push_key(rest), true; }
  bool on_string_part(Text part, std::size_t, Error&) { return Values.push_chars(part), true; }
  bool on_string(Text rest, std::size_t, Error&) { return Values.push_string(rest), true; }
  // Parts of numbers can be ignored, because ParseDocument() hands over the whole text in one call
  // and on_double() gets the number complete.
  bool on_number_part(Text, Error&) { return true; }
  bool on_int64(std::int64_t number, Text, Error&) { return Values.push_int64(number), true; }
  bool on_uint64(std::uint64_t number, Text, Error&) { return Values.push_uint64(number), true; }
  bool on_double(double number, Text text, Error&) {
    // Keeps the old value if the number is out of range.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return Values.push_double(number), true;
  }
  bool on_bool(bool value, Error&) { return Values.push_bool(value), true; }
  bool on_null(Error&) { return Values.push_null(), true; }
  bool on_comment_part(Text, Error&) { return true; }
  bool on_comment(Text, Error&) { return true; }

  json::value_stack Values;
};

json::value ParseDocument(std::string_view text, json::storage_ptr memory) {
  json::parse_options options;
  // Deeper nesting is a syntax error. This also limits the recursion of Read(), which follows the
  // nesting of the document.
  options.max_depth = 256;
  // Accepted, because one invalid character in a name must not make the whole save unreadable.
  options.allow_invalid_utf8 = true;
  json::basic_parser<DocumentBuilder> parser(options);
  // The document is built in this memory and still refers to it after release(), so the memory
  // must outlive the returned value.
  parser.handler().Values.reset(std::move(memory));
  json::error_code error;
  // The false means that no more text follows, so an unfinished document is an error.
  const std::size_t end = parser.write_some(false, text.data(), text.size(), error);
  // The parser stops without an error after a complete value. For "{} x" it ends at 3 of 4
  // letters, and the remainder makes the text invalid.
  if (!error && end < text.size()) error = json::error::extra_data;
  if (error) throw JsonSyntaxError(fmt::format("The text is not JSON from letter {} on: {}", end, error.message()));
  return parser.handler().Values.release();
}

class JsonReader {
 public:
  explicit JsonReader(UnknownMembers unknownMembers) : _unknownMembers(unknownMembers) {}

  // Returns false if the value is invalid. An existing value is then unchanged, and a new one must be dropped.
  bool Read(const Type& type, void* value, const json::value& source) {
    switch (type.Kind) {
      case TypeKind::Boolean:
        if (!source.is_bool()) return Refuse(source, "true or false");
        *static_cast<bool*>(value) = source.get_bool();
        return true;
      case TypeKind::Integer:
        return ReadInteger(static_cast<const IntegerType&>(type), value, source);
      case TypeKind::Real:
        return ReadReal(type, value, source);
      case TypeKind::Text:
        if (!source.is_string()) return Refuse(source, "a text");
        *static_cast<std::string*>(value) = std::string_view(source.get_string());
        return true;
      case TypeKind::Enumeration:
        return ReadEnumeration(static_cast<const EnumerationType&>(type), value, source);
      case TypeKind::Coded:
        if (!source.is_string() || !static_cast<const CodedType&>(type).Read(source.get_string(), value)) {
          return Refuse(source, "a text of a certain form");
        }
        return true;
      case TypeKind::Any:
        return ReadAny(*static_cast<Value*>(value), source);
      case TypeKind::Optional:
        return ReadOptional(static_cast<const OptionalType&>(type), value, source);
      case TypeKind::Reference:
        return ReadReference(static_cast<const ReferenceType&>(type), value, source);
      case TypeKind::List:
        return ReadList(static_cast<const ListType&>(type), value, source);
      case TypeKind::Map:
        return ReadMap(static_cast<const MapType&>(type), value, source);
      case TypeKind::Record:
        if (!source.is_object()) return Refuse(source, "an object");
        return ReadRecord(static_cast<const RecordType&>(type), value, source.get_object());
    }
    return false;
  }

  // Moves the list out, so it is to be called once, after the reading.
  std::vector<JsonProblem> TakeProblems() { return std::move(_problems); }

 private:
  // The current place in the document, for messages. The steps are linked on the stack, and are converted to text only
  // when it is needed.
  struct Step {
    // A Step must be a local variable, because it enters itself as the innermost one and its
    // destructor restores the one around it. Steps therefore have to end in the reverse order.
    Step(JsonReader& reader, std::string_view name) : Reader(reader), Name(name), Outer(reader._step) {
      reader._step = this;
    }
    Step(JsonReader& reader, std::size_t index) : Reader(reader), Index(index), Outer(reader._step) {
      reader._step = this;
    }
    ~Step() { Reader._step = Outer; }
    JsonReader& Reader;
    // Refers to the key in the document without copying it. An empty name stands for a step into a
    // list, and then Index counts.
    std::string_view Name;
    std::size_t Index = 0;
    Step* Outer;
  };

  // Goes from the innermost step outwards and puts each name in front. For the third item of a
  // list, "Count" becomes "[2].Count" and then "Items[2].Count", because no dot is put before a
  // bracket.
  std::string Path() const {
    std::string path;
    for (const Step* step = _step; step; step = step->Outer) {
      const std::string name = step->Name.empty() ? fmt::format("[{}]", step->Index) : std::string(step->Name);
      const bool isJoined = path.empty() || path.front() == '[';
      path = name + (isJoined ? "" : ".") + path;
    }
    return path;
  }

  // Returns false in every case, so that a caller can report a problem and fail in one statement.
  bool Report(std::string message) {
    _problems.push_back({Path(), std::move(message)});
    return false;
  }

  bool Refuse(const json::value& source, std::string_view expected) {
    std::string found = json::serialize(source);
    // Keeps the message short: 57 letters and three dots make 60.
    if (found.size() > 60) found = found.substr(0, 57) + "...";
    return Report(fmt::format("expected {}, found {}", expected, found));
  }

  template <class T>
  bool StoreInteger(void* value, const json::value& source) {
    const auto store = [value](auto number) {
      // Compares correctly between signed and unsigned types, so 300 is refused for 8 bits and -1
      // for any unsigned type. The target is written only after this check.
      if (!std::in_range<T>(number)) return false;
      *static_cast<T*>(value) = static_cast<T>(number);
      return true;
    };
    switch (source.kind()) {
      case json::kind::int64:
        return store(source.get_int64());
      case json::kind::uint64:
        return store(source.get_uint64());
      case json::kind::double_: {
        const double number = source.get_double();
        // Accepts 3.0 and 1e3 but not 2.5. The limit is below 2^63, about 9.22e18, because
        // converting a larger number to 64 bits would be undefined. It also stops an infinity,
        // which equals its own floor.
        return number == std::floor(number) && std::abs(number) < 9e18 && store(static_cast<std::int64_t>(number));
      }
      default:
        return false;
    }
  }

  bool StoreInteger(const IntegerType& type, void* value, const json::value& source) {
    switch (type.Size) {
      case 1:
        return type.IsSigned ? StoreInteger<std::int8_t>(value, source) : StoreInteger<std::uint8_t>(value, source);
      case 2:
        return type.IsSigned ? StoreInteger<std::int16_t>(value, source) : StoreInteger<std::uint16_t>(value, source);
      case 4:
        return type.IsSigned ? StoreInteger<std::int32_t>(value, source) : StoreInteger<std::uint32_t>(value, source);
      default:
        return type.IsSigned ? StoreInteger<std::int64_t>(value, source) : StoreInteger<std::uint64_t>(value, source);
    }
  }

  bool ReadInteger(const IntegerType& type, void* value, const json::value& source) {
    return StoreInteger(type, value, source) || Refuse(source, fmt::format("a whole number of {} bits", type.Size * 8));
  }

  bool ReadReal(const Type& type, void* value, const json::value& source) {
    double number = 0;
    if (source.is_number()) {
      // Also converts whole numbers, so 1 is as good as 1.0. JSON has no notation for the three
      // special values below, so they come as texts.
      number = source.to_number<double>();
    } else if (source.is_string() && source.get_string() == "NaN") {
      number = std::numeric_limits<double>::quiet_NaN();
    } else if (source.is_string() && source.get_string() == "Infinity") {
      number = std::numeric_limits<double>::infinity();
    } else if (source.is_string() && source.get_string() == "-Infinity") {
      number = -std::numeric_limits<double>::infinity();
    } else {
      return Refuse(source, "a number");
    }
    if (type.Size == sizeof(float)) {
      *static_cast<float*>(value) = static_cast<float>(number);
    } else {
      *static_cast<double*>(value) = number;
    }
    return true;
  }

  bool ReadEnumeration(const EnumerationType& type, void* value, const json::value& source) {
    // Accepts numbers and names, because saves contain numbers, and authors of content prefer names.
    std::int64_t number = 0;
    const bool isNumber = StoreInteger<std::int64_t>(&number, source);
    // A number counts only if it is listed, so one without a name is refused. The result is stored
    // as 32 bits, so the enumeration must have this size in memory.
    for (const EnumerationType::Value& named : type.Values) {
      if (isNumber ? named.Number == number : source.is_string() && source.get_string() == named.Name) {
        *static_cast<std::int32_t*>(value) = named.Number;
        return true;
      }
    }
    return Refuse(source, "a known value");
  }

  // Ids and dates are returned as texts, because nothing shows their type.
  bool ReadAny(Value& value, const json::value& source) {
    switch (source.kind()) {
      case json::kind::null:
        value = std::monostate();
        return true;
      case json::kind::bool_:
        value = source.get_bool();
        return true;
      case json::kind::int64:
        value = source.get_int64();
        return true;
      case json::kind::double_:
        value = source.get_double();
        return true;
      case json::kind::string:
        value = std::string(source.get_string());
        return true;
      case json::kind::array:
        // An array can only become a set of 32-bit numbers here. The set replaces the old value
        // first and is then filled in place.
        return Read(TypeOf<OrderedSet<std::int32_t>>(), &value.emplace<OrderedSet<std::int32_t>>(), source);
      case json::kind::object: {
        Ref<Object> object;
        // Reads into a local reference, so the old value survives if the object is invalid.
        if (!Read(TypeOf<Ref<Object>>(), &object, source)) return false;
        value = std::move(object);
        return true;
      }
      // Only unsigned numbers arrive here. The parser uses them for whole numbers above 2^63 - 1,
      // which don't fit the signed type.
      default:
        return Refuse(source, "a whole number of 64 bits");
    }
  }

  bool ReadOptional(const OptionalType& type, void* optional, const json::value& source) {
    if (source.is_null()) {
      type.Reset(optional);
      return true;
    }
    bool isRead = false;
    // The callback's result tells Set() whether the value is valid, and isRead carries the same
    // answer to the caller.
    type.Set(optional, [&](void* value) { return isRead = Read(type.Element(), value, source); });
    return isRead;
  }

  bool ReadReference(const ReferenceType& type, void* reference, const json::value& source) {
    if (source.is_null()) return type.Set(reference, nullptr);
    if (!source.is_object()) return Refuse(source, "an object");
    const json::object& members = source.get_object();

    // Null if the declaration names no record type. Then the text has to name one.
    const RecordType* record = type.Declared();
    if (const std::optional<std::string_view> name = TypeNameOf(members)) {
      if (!record || record->FullName() != *name) {
        const RecordType* named = FindType(*name);
        // Current names are tried first, so a type that now has this name wins over one that had
        // it formerly.
        if (!named) named = FindRenamedType(*name);
        // If only one type is possible, it is used for any name.
        if (!named && record && record->FullName().empty() && record->CanCreate() && !HasDerivedTypes(*record)) {
          named = record;
        }
        // With several possible types, a guess could create the wrong one, so the object is
        // refused.
        if (!named) return Report(fmt::format("no type is called \"{}\" in any module.cpp", *name));
        record = named;
      }
    }
    if (!record) return Report("the object does not say its type");

    // If the constructor has created an object, it is filled, so that its other members keep their values.
    if (!type.IsAbsent(reference) && !type.IsShared) {
      const ObjectView existing = type.View(reference);
      // An object of another type isn't filled. The code below creates one of the right type and
      // puts it in its place.
      if (existing.Record == record) {
        return ReadRecord(*record, const_cast<void*>(existing.Address), members);
      }
    }
    if (!record->CanCreate()) return Report(fmt::format("\"{}\" cannot be created", record->FullName()));
    const Ref<Object> object = record->Create();
    // The offsets of members count from the start of the complete object. The Object part may lie
    // elsewhere in it, and dynamic_cast to void* finds that start. The reference is set only
    // afterwards, so it keeps its old object if the record rejects its members.
    if (!ReadRecord(*record, dynamic_cast<void*>(object.Get()), members)) return false;
    return type.Set(reference, object) || Report(fmt::format("\"{}\" does not belong here", record->FullName()));
  }

  // Searches the bases recursively. A type doesn't count as derived from itself.
  static bool Derives(const RecordType& type, const RecordType& base) {
    return std::ranges::any_of(type.Bases(), [&base](const RecordType::BaseClass& one) {
      return one.Record && (one.Record == &base || Derives(*one.Record, base));
    });
  }
  static bool HasDerivedTypes(const RecordType& base) {
    return std::ranges::any_of(RegisteredTypes(), [&base](const RecordType* type) { return Derives(*type, base); });
  }

  static const RecordType* FindRenamedType(std::string_view name) {
    for (const RecordType* const record : RegisteredTypes()) {
      const FormerName* const former = record->FindTag<FormerName>();
      if (former && former->FullName == name) return record;
    }
    return nullptr;
  }

  // The name counts only if it is the first member.
  static std::optional<std::string_view> TypeNameOf(const json::object& members) {
    // In {"Health":5,"$type":"Knight"} the name is not found, because it comes second. The
    // returned view points into the document.
    if (members.empty() || members.begin()->key() != TypeNameKey || !members.begin()->value().is_string()) return {};
    return std::string_view(members.begin()->value().get_string());
  }

  bool ReadList(const ListType& type, void* list, const json::value& source) {
    if (!source.is_array()) return Refuse(source, "a list");
    const Type& element = type.Element();
    std::size_t index = 0;
    for (const json::value& item : source.get_array()) {
      // Counts the items of the text, not those of the list. In [1,"x",3] the problem is at [1],
      // and 3 is still read as [2], even though the list has dropped an item before it.
      const Step step(*this, index++);
      type.Add(list, [&](void* value) { return Read(element, value, item); });
    }
    // True even if items were refused. Each has been reported, and the others are kept.
    return true;
  }

  bool ReadMap(const MapType& type, void* map, const json::value& source) {
    if (!source.is_object()) return Refuse(source, "an object");
    const Type& keyType = type.Key();
    const Type& valueType = type.Value();
    for (const json::key_value_pair& entry : source.get_object()) {
      // The type name is an entry of the text but not of the map.
      if (entry.key() == TypeNameKey) continue;
      const Step step(*this, entry.key());
      type.Add(map, [&](void* key, void* value) {
        // The key comes first. If it is invalid, the value isn't read, so the entry gives only the
        // problem of its key.
        return ReadKey(keyType, key, entry.key()) && Read(valueType, value, entry.value());
      });
    }
    return true;
  }

  bool ReadKey(const Type& type, void* key, std::string_view text) {
    switch (type.Kind) {
      case TypeKind::Text:
        *static_cast<std::string*>(key) = text;
        return true;
      case TypeKind::Coded:
        return static_cast<const CodedType&>(type).Read(text, key) || Report("the key has the wrong form");
      case TypeKind::Enumeration:
        for (const EnumerationType::Value& named : static_cast<const EnumerationType&>(type).Values) {
          if (named.Name != text) continue;
          *static_cast<std::int32_t*>(key) = named.Number;
          return true;
        }
        return Report("the key names no known value");
      case TypeKind::Integer: {
        std::int64_t number = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        // The whole text must be a number: for "12a" the conversion stops after 12, and the end
        // doesn't match. StoreInteger() then checks the range, so "300" is refused as a key of 8
        // bits.
        if (error == std::errc() && end == text.data() + text.size() &&
            StoreInteger(static_cast<const IntegerType&>(type), key, number)) {
          return true;
        }
        return Report("the key is no whole number in range");
      }
      default:
        return Report("values of this type cannot be keys");
    }
  }

  // Returns false if the record rejects its members.
  bool ReadRecord(const RecordType& type, void* record, const json::object& source) {
    const std::span<const RecordType::Member> members = type.Members();
    std::size_t expected = 0;  // members usually have the same order as when they were written
    for (const json::key_value_pair& entry : source) {
      const std::string_view key = entry.key();
      const RecordType::Member* const member = FindMember(members, key, expected);
      if (!member) {
        if (_unknownMembers == UnknownMembers::Report && key != TypeNameKey) {
          Report(fmt::format("no member is called \"{}\"", key));
        }
        continue;
      }
      // The next search starts right behind this member, so keys in the order of the members are
      // each found at the first comparison.
      expected = static_cast<std::size_t>(member - members.data()) + 1;
      const Step step(*this, key);
      // The record must be the address of the complete object, because the offset counts from
      // there.
      void* const value = static_cast<std::byte*>(record) + member->Offset;
      const Type& memberType = member->Type();
      // Without this, the entries of the text would be added to those from the constructor. Null
      // or a plain number doesn't clear anything, so the default remains if such a value is
      // refused.
      if (member->ReplacesDefault && entry.value().is_structured()) Clear(memberType, value);
      // The result isn't needed: a refused member has already been reported, and the other members
      // must still be read.
      Read(memberType, value, entry.value());
    }
    try {
      // Runs after all members of the text have been handled, because the record may judge them
      // together. If it throws, the problem gets the path of the record itself, as the steps of
      // its members have ended.
      type.Complete(record);
      return true;
    } catch (const Exception& exception) {
      return Report(exception.Message());
    }
  }

  static const RecordType::Member* FindMember(std::span<const RecordType::Member> members, std::string_view key,
                                              std::size_t expected) {
    // Searches from the expected place to the end, then from the start. With the members A, B and
    // C, the search after B tries C, then A and B. Members that are not saved are treated as
    // unknown.
    for (std::size_t i = expected; i < members.size(); ++i) {
      if (members[i].IsSaved && members[i].Name == key) return &members[i];
    }
    for (std::size_t i = 0; i < std::min(expected, members.size()); ++i) {
      if (members[i].IsSaved && members[i].Name == key) return &members[i];
    }
    // The type name is normally no member, so this avoids the slower search below for each object.
    if (key == TypeNameKey) return nullptr;
    for (const RecordType::Member& member : members) {
      // Comes last, so an exact name wins if two members differ only in case. Otherwise "health"
      // also finds "Health".
      if (member.IsSaved && EqualsIgnoringCase(member.Name, key)) return &member;
    }
    return nullptr;
  }

  static void Clear(const Type& type, void* value) {
    if (type.Kind == TypeKind::List) static_cast<const ListType&>(type).Clear(value);
    if (type.Kind == TypeKind::Map) static_cast<const MapType&>(type).Clear(value);
  }

  UnknownMembers _unknownMembers;
  // The innermost step, or null at the outermost value, whose path is empty.
  Step* _step = nullptr;
  std::vector<JsonProblem> _problems;
};

}  // namespace

std::vector<JsonProblem> ReadJson(std::string_view text, const Type& type, void* value, UnknownMembers unknownMembers) {
  // Declared before the document, so that it is destroyed after it. The size of the text is only
  // the first estimate, and the resource takes more memory if necessary.
  json::monotonic_resource memory(text.size());
  const json::value document = ParseDocument(text, &memory);
  JsonReader reader(unknownMembers);
  // The result can be ignored, because a refused outermost value is also in the list of problems.
  reader.Read(type, value, document);
  return reader.TakeProblems();
}

}  // namespace platform
