// Described values as JSON text and back.
//
// Every object, maps included, begins with the member "$type", which names its type, so that each reference comes back
// as what it was. An absent value is left out; a member that is already being written further up is left out as well.
//
// Reading fills what is there: members without text keep what the constructor gave them. A value that does not fit (a
// wrong kind, an unknown type name, an unknown enumeration value) is left out and listed as a problem, and the rest is
// read. Text that is no JSON at all throws JsonSyntaxError before anything is changed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/description.h"
#include "platform/exception.h"

namespace platform {

class JsonSyntaxError : public Exception {
 public:
  using Exception::Exception;
};

// Finds the type that a saved name stands for; null when there is none.
class ITypeBinder {
 public:
  virtual ~ITypeBinder() = default;
  virtual const RecordType* BindToType(std::string_view module, std::string_view name) const = 0;
};

struct JsonSettings {
  const ITypeBinder* Binder = nullptr;  // the registered types by their own names when absent
  bool Indented = true;
};

struct JsonProblem {
  std::string Path;  // "Progress.HeroCatalog._heroesData.Knight"
  std::string Message;
};

std::string WriteJson(const Type& type, const void* value, const JsonSettings& settings = {});
std::vector<JsonProblem> ReadJson(std::string_view text, const Type& type, void* value,
                                  const JsonSettings& settings = {});

template <class T>
std::string WriteJson(const T& value, const JsonSettings& settings = {}) {
  return WriteJson(TypeOf<T>(), &value, settings);
}

template <class T>
std::vector<JsonProblem> ReadJson(std::string_view text, T& value, const JsonSettings& settings = {}) {
  return ReadJson(text, TypeOf<T>(), &value, settings);
}

}  // namespace platform
