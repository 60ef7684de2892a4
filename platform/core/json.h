// Described values as JSON text and back.
//
// Every object, maps included, begins with the member "$type", which names its type, so that each reference comes back
// as what it was. Where only one type can stand the name is not looked at, and a record may be renamed without losing
// what is saved. An absent value is left out; so is a member that is already being written further up.
//
// Reading fills what is there: members without text keep what the constructor gave them. A value that does not fit (a
// wrong kind, an unknown type name, an unknown enumeration value) is left out and listed as a problem, and the rest is
// read. Text that is no JSON at all throws JsonSyntaxError before anything is changed.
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

// A tag on a class without derived ones: older texts call it so. It is written under today's name.
struct FormerName {
  std::string_view FullName;
};

// Wire is for servers, which know nothing of our types: no type names and no spaces, and an absent member is null.
enum class JsonLayout : std::uint8_t { Indented, Compact, Wire };

// Saves of other versions have members that nobody reads; in text written by hand they are misspellings.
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

// The value as it would be after saving and loading: what isn't saved is as its constructor makes it.
template <class T>
T SerializationClone(const T& source) {
  T clone{};
  ReadJson(WriteJson(source, JsonLayout::Compact), clone);
  return clone;
}

}  // namespace platform
