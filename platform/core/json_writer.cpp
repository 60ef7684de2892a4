/*
 * Turns a value into JSON text by walking it recursively along its runtime type description.
 * WriteJson lends a per-thread buffer to a JsonWriter, whose Write picks a method by the kind of
 * type; lists, maps and records come back to Write for their contents. Open, NextLine and Close
 * share the nesting depth, so each Open needs its Close. Objects reached through references are
 * kept on a path, which lists, maps and records consult to leave out a reference back to one of
 * them. The wire layout drops type names and spacing, but writes absent members as null.
 */
#include <charconv>
#include <cmath>

#include "platform/core/json.h"

namespace platform {

namespace {

// Makes one text: construct it, call Write once, then Take. A second Write would append its value
// directly behind the first, without a separator.
class JsonWriter {
 public:
  // Replaces the content of `text`.
  JsonWriter(JsonLayout layout, std::string text)
      : _indented(layout == JsonLayout::Indented), _isWire(layout == JsonLayout::Wire), _text(std::move(text)) {
    // The buffer arrives with the previous text still in it. Clearing removes the characters but
    // not the memory, which is the point of passing it in.
    _text.clear();
  }

  void Write(const Type& type, const void* value) {
    switch (type.Kind) {
      case TypeKind::Boolean:
        _text += *static_cast<const bool*>(value) ? "true" : "false";
        break;
      case TypeKind::Integer:
        WriteInteger(static_cast<const IntegerType&>(type), value);
        break;
      case TypeKind::Real:
        // Both widths are kept apart, because the shortest digits depend on the type: 0.1f gives
        // 0.1, but the same number widened to double would give 0.10000000149011612.
        type.Size == sizeof(float) ? WriteReal(*static_cast<const float*>(value))
                                   : WriteReal(*static_cast<const double*>(value));
        break;
      case TypeKind::Text:
        WriteText(*static_cast<const std::string*>(value));
        break;
      case TypeKind::Enumeration:
        // As a value, an enumeration is written as its number. Its name is used only when it is a
        // map key, in WriteKey.
        WriteNumber(As<std::int32_t>(value));
        break;
      case TypeKind::Coded:
        WriteCoded(static_cast<const CodedType&>(type), value);
        break;
      case TypeKind::Any:
        WriteAny(*static_cast<const Value*>(value));
        break;
      case TypeKind::Optional: {
        const auto& optional = static_cast<const OptionalType&>(type);
        const void* const element = optional.Get(value);
        element ? Write(optional.Element(), element) : void(_text += "null");
        break;
      }
      case TypeKind::Reference:
        WriteReference(static_cast<const ReferenceType&>(type), value);
        break;
      case TypeKind::List:
        WriteList(static_cast<const ListType&>(type), value);
        break;
      case TypeKind::Map:
        WriteMap(static_cast<const MapType&>(type), value);
        break;
      case TypeKind::Record:
        WriteRecord(static_cast<const RecordType&>(type), value);
        break;
    }
  }

  // Moves the text out, so this must be the last call.
  std::string Take() { return std::move(_text); }

 private:
  template <class T>
  void WriteNumber(T number) {
    char digits[32];
    // Without a format, to_chars writes the shortest digits that give the same number when read
    // back, regardless of the locale. The longest results are 20 characters for a 64-bit integer
    // and 24 for a double, so the buffer suffices and the error code is not checked.
    _text.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
  }

  // Size and sign must come from the type, as the bytes don't tell: a single byte 0xFF is -1 if
  // signed and 255 if not.
  void WriteInteger(const IntegerType& type, const void* value) {
    switch (type.Size) {
      case 1:
        type.IsSigned ? WriteNumber<int>(As<std::int8_t>(value)) : WriteNumber<int>(As<std::uint8_t>(value));
        break;
      case 2:
        type.IsSigned ? WriteNumber(As<std::int16_t>(value)) : WriteNumber(As<std::uint16_t>(value));
        break;
      case 4:
        type.IsSigned ? WriteNumber(As<std::int32_t>(value)) : WriteNumber(As<std::uint32_t>(value));
        break;
      default:
        type.IsSigned ? WriteNumber(As<std::int64_t>(value)) : WriteNumber(As<std::uint64_t>(value));
        break;
    }
  }

  template <class T>
  static T As(const void* value) {
    return *static_cast<const T*>(value);
  }

  template <class T>
  void WriteReal(T number) {
    // JSON has no literals for these numbers, so they become strings.
    if (!std::isfinite(number)) {
      _text += std::isnan(number) ? "\"NaN\"" : number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
      return;
    }
    // The search below must start at this number, because earlier text may contain a dot or an e.
    // 3 becomes 3.0, while 1e+20 stays as it is.
    const std::size_t begin = _text.size();
    WriteNumber(number);
    // Adds ".0" to whole numbers, so that they are read as fractions again.
    if (_text.find_first_of(".e", begin) == std::string::npos) _text += ".0";
  }

  void WriteText(std::string_view text) {
    static constexpr char hex[] = "0123456789abcdef";
    _text += '"';
    // The start of the run that has not been copied yet. Runs are copied whole when a character
    // needs an escape: for a"b, the quote at index 1 first copies a, then sets this to 2, and b is
    // copied after the loop.
    std::size_t plain = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
      // Where char is signed, bytes from 0x80 would be negative and look like control characters.
      // As unsigned they pass through unchanged, which keeps UTF-8 intact.
      const unsigned char letter = static_cast<unsigned char>(text[i]);
      if (letter >= 0x20 && letter != '"' && letter != '\\') continue;
      _text.append(text, plain, i - plain);
      plain = i + 1;
      switch (letter) {
        case '"':
          _text += "\\\"";
          break;
        case '\\':
          _text += "\\\\";
          break;
        case '\n':
          _text += "\\n";
          break;
        case '\r':
          _text += "\\r";
          break;
        case '\t':
          _text += "\\t";
          break;
        default:
          _text.append("\\u00").append(1, hex[letter >> 4]).append(1, hex[letter & 15]);
          break;
      }
    }
    _text.append(text, plain, text.size() - plain);
    _text += '"';
  }

  void WriteCoded(const CodedType& type, const void* value) {
    // Room for the longest code and its two quotes. The code is written in place and is not
    // escaped, so it must not contain quotes, backslashes or control characters.
    char text[CodedType::MaxLength + 2];
    text[0] = '"';
    char* const end = type.Write(value, text + 1);
    *end = '"';
    _text.append(text, end + 1);
  }

  void WriteAny(const Value& value) {
    std::visit(
        [this]<class T>(const T& held) {
          if constexpr (std::is_same_v<T, std::monostate>) {
            _text += "null";
          } else {
            // Each alternative has its own type description, so a held value is written exactly
            // like a member of that type.
            Write(TypeOf<T>(), &held);
          }
        },
        value);
  }

  void WriteReference(const ReferenceType& type, const void* value) {
    if (type.IsAbsent(value)) {
      _text += "null";
      return;
    }
    const ObjectView object = type.View(value);
    if (!object.Record) ThrowUnregistered(object);
    // The address stays on the path only while the object's contents are written. An object that
    // is referenced twice side by side is therefore written twice.
    _path.push_back(object.Address);
    WriteRecord(*object.Record, object.Address);
    _path.pop_back();
  }

  void WriteList(const ListType& type, const void* list) {
    if (type.Count(list) == 0) {
      _text += "[]";
      return;
    }
    const Type& element = type.Element();
    Open('[');
    bool isFirst = true;
    type.ForEach(list, [&](const void* value) {
      // Must come before NextLine, or a skipped element would leave a comma behind. The text then
      // has fewer elements than the list.
      if (IsBeingWritten(element, value)) return;
      NextLine(isFirst);
      Write(element, value);
    });
    Close(']');
  }

  void WriteMap(const MapType& type, const void* map) {
    const Type& key = type.Key();
    const Type& value = type.Value();
    Open('{');
    bool isFirst = true;
    // The type name counts as the first entry, so an empty map is {} only in the wire layout.
    if (!_isWire) {
      NextLine(isFirst);
      _text += "\"$type\": \"";
      AppendTypeName(type);
      _text += '"';
    }
    type.ForEach(map, [&](const void* entryKey, const void* entryValue) {
      if (IsBeingWritten(value, entryValue)) return;
      NextLine(isFirst);
      WriteKey(key, entryKey);
      EndKey();
      Write(value, entryValue);
    });
    Close('}');
  }

  // JSON keys must be strings. Text and coded values bring their own quotes, while an integer gets
  // them here: 7 becomes "7".
  void WriteKey(const Type& type, const void* key) {
    switch (type.Kind) {
      case TypeKind::Text:
      case TypeKind::Coded:
        Write(type, key);
        break;
      case TypeKind::Enumeration: {
        const auto number = As<std::int32_t>(key);
        for (const EnumerationType::Value& named : static_cast<const EnumerationType&>(type).Values) {
          if (named.Number == number) return WriteText(named.Name);
        }
        // A number without a name is still saved, as decimal text.
        WriteText(std::to_string(number));
        break;
      }
      case TypeKind::Integer:
        _text += '"';
        Write(type, key);
        _text += '"';
        break;
      default:
        // Reached only when an entry is written, so an empty map with such a key type causes no
        // error.
        throw Exception("Values of this type cannot be keys in saved text");
    }
  }

  void WriteRecord(const RecordType& type, const void* record) {
    Open('{');
    bool isFirst = true;
    if (!_isWire && !type.FullName().empty()) {
      NextLine(isFirst);
      _text.append("\"$type\": \"").append(type.FullName()).append("\"");
    }
    for (const RecordType::Member& member : type.Members()) {
      if (!member.IsSaved) continue;
      const Type& memberType = member.Type();
      // Members are found by their byte offset, so `record` must point to the start of an object
      // of exactly this type.
      const void* const value = static_cast<const std::byte*>(record) + member.Offset;
      // An absent member is left out, except on the wire, where Write makes it null. A reference
      // to an object on the path is left out in every layout.
      if ((!_isWire && IsAbsent(memberType, value)) || IsBeingWritten(memberType, value)) continue;
      NextLine(isFirst);
      _text.append("\"").append(member.Name).append("\"");
      EndKey();
      Write(memberType, value);
    }
    Close('}');
  }

  // Looks only at the outermost level: an optional that holds an absent reference counts as
  // present and is written as null.
  static bool IsAbsent(const Type& type, const void* value) {
    switch (type.Kind) {
      case TypeKind::Optional:
        return !static_cast<const OptionalType&>(type).Get(value);
      case TypeKind::Reference:
        return static_cast<const ReferenceType&>(type).IsAbsent(value);
      case TypeKind::Any:
        return std::holds_alternative<std::monostate>(*static_cast<const Value*>(value));
      default:
        return false;
    }
  }

  bool IsBeingWritten(const Type& type, const void* value) const {
    if (type.Kind == TypeKind::Any) {
      const auto* const object = std::get_if<Ref<Object>>(static_cast<const Value*>(value));
      return object && IsBeingWritten(TypeOf<Ref<Object>>(), object);
    }
    if (type.Kind != TypeKind::Reference) return false;
    const auto& reference = static_cast<const ReferenceType&>(type);
    if (reference.IsAbsent(value)) return false;
    // A linear search is enough, because the path is only as long as the references are nested.
    return std::find(_path.begin(), _path.end(), reference.View(value).Address) != _path.end();
  }

  // Containers have no names. This text describes their elements, for people and for renaming old types.
  void AppendTypeName(const Type& type) {
    // For example, a map from text to lists of 4-byte integers gives
    // Dictionary[[String],[List[[Int32]]]], Standard.
    switch (type.Kind) {
      case TypeKind::Boolean:
        _text += "Boolean";
        break;
      case TypeKind::Integer:
        // The sign is not part of the name: signed and unsigned 4-byte integers are both Int32.
        _text.append("Int").append(std::to_string(type.Size * 8));
        break;
      case TypeKind::Real:
        _text += type.Size == sizeof(float) ? "Single" : "Double";
        break;
      case TypeKind::Text:
      case TypeKind::Coded:
        _text += "String";
        break;
      case TypeKind::Enumeration:
        _text += "Enum";
        break;
      case TypeKind::Any:
        _text += "Object";
        break;
      case TypeKind::Optional:
        AppendTypeName(static_cast<const OptionalType&>(type).Element());
        break;
      case TypeKind::Reference: {
        const RecordType* const declared = static_cast<const ReferenceType&>(type).Declared();
        declared ? AppendTypeName(*declared) : void(_text += "Object");
        break;
      }
      case TypeKind::List:
        _text += "List[[";
        AppendTypeName(static_cast<const ListType&>(type).Element());
        _text += "]]";
        break;
      case TypeKind::Map:
        _text += "Dictionary[[";
        AppendTypeName(static_cast<const MapType&>(type).Key());
        _text += "],[";
        AppendTypeName(static_cast<const MapType&>(type).Value());
        _text += "]], Standard";
        break;
      case TypeKind::Record:
        // Only the name is added and members are not visited, so a record that refers to its own
        // type cannot cause endless recursion.
        _text += static_cast<const RecordType&>(type).FullName();
        break;
    }
  }

  void Open(char bracket) {
    _text += bracket;
    _depth += 1;
  }

  // The comma is written before an entry rather than after it, so that skipped entries need no
  // correction. Each container has its own `isFirst`.
  void NextLine(bool& isFirst) {
    if (!isFirst) _text += ',';
    isFirst = false;
    BreakLine();
  }

  void EndKey() {
    _text += ':';
    if (!_isWire) _text += ' ';
  }

  void Close(char bracket) {
    // Reduced before the line break, so that the bracket lines up with the line that opened it.
    _depth -= 1;
    BreakLine();
    _text += bracket;
  }

  void BreakLine() {
    if (!_indented) return;
    _text += '\n';
    _text.append(2 * _depth, ' ');
  }

  // At most one of these two flags is set. With neither, the text is on one line but still has
  // type names and a space after each colon.
  bool _indented;
  bool _isWire;
  std::string _text;
  std::size_t _depth = 0;
  std::vector<const void*> _path;  // the objects that are being written, starting with the outermost
};

}  // namespace

std::string WriteJson(const Type& type, const void* value, JsonLayout layout) {
  // Each thread keeps the largest buffer that it has used. Otherwise a large text would need new memory from the system
  // page by page, which takes longer than writing it.
  thread_local std::string room;
  // If Write throws, the buffer is lost with the writer, and the next call on this thread starts
  // with a new one.
  JsonWriter writer(layout, std::move(room));
  writer.Write(type, value);
  room = writer.Take();
  // This copies, because a thread_local variable is not moved from on return. The buffer stays
  // here for the next call.
  return room;
}

}  // namespace platform
