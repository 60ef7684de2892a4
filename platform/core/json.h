// Converts described values to JSON text and back.
//
// Each object, including maps, starts with the member "$type", which contains the name of its type. So each reference
// is restored with the right type. If only one type is possible, the name is ignored, so such a record can be renamed
// without losing saved data. Absent values are left out, and so are members that refer to an object around them.
//
// Reading only sets the members that are in the text. Others keep the values from the constructor. If a value is
// invalid (a wrong kind, an unknown type name or an unknown enumeration value), it is left out and listed as a problem,
// and the rest is read. If the text is not valid JSON, a JsonSyntaxError is thrown before anything is changed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace platform {

class JsonSyntaxError : public Exception {
 public:
  using Exception::Exception;
};

struct JsonProblem {
  std::string Path;  // "Progress.HeroCatalog._heroesData.Knight"
  std::string Message;
};

// A tag with the former name of a class, which older texts contain. Only for classes without derived ones. The class is
// saved under its new name.
struct FormerName {
  std::string_view FullName;
};

// Wire is for servers, which don't know our types: without type names and spaces, and with null for absent members.
enum class JsonLayout : std::uint8_t { Indented, Compact, Wire };

// Ignore is for saves, because those of other versions contain unknown members. Report is for files that people write,
// because there such members are misspelled.
enum class UnknownMembers : std::uint8_t { Ignore, Report };

std::string WriteJson(const Type& type, const void* value, JsonLayout layout = JsonLayout::Indented);
std::vector<JsonProblem> ReadJson(std::string_view text, const Type& type, void* value,
                                  UnknownMembers unknownMembers = UnknownMembers::Ignore);

template <class T>
std::string WriteJson(const T& value, JsonLayout layout = JsonLayout::Indented) {
  return WriteJson(TypeOf<T>(), &value, layout);
}

template <class T>
std::vector<JsonProblem> ReadJson(std::string_view text, T& value) {
  return ReadJson(text, TypeOf<T>(), &value);
}

// Returns the value as it would be after saving and loading. Members that are not saved have the values from the
// constructor.
template <class T>
T SerializationClone(const T& source) {
  T clone{};
  ReadJson(WriteJson(source, JsonLayout::Compact), clone);
  return clone;
}

}  // namespace platform
