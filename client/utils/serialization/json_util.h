// JSON for the client's own small records. A broken document is reported and never throws out of a read. Dates are read
// in any ISO form.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/json.h"

namespace client {

class JsonUtil {
 public:
  // Absent for text that is no JSON, or as a whole no T. A single member that doesn't fit keeps its default.
  template <class T>
  static std::optional<T> TryDeserialize(std::string_view data) {
    T value{};
    return Read(data, platform::TypeOf<T>(), &value) ? std::optional<T>(std::move(value)) : std::nullopt;
  }
  template <class T>
  static T Deserialize(std::string_view data) {
    return TryDeserialize<T>(data).value_or(T{});
  }

  // Absent, and logged, when it cannot be written. The default is compact and has no type names.
  template <class T>
  static std::optional<std::string> Serialize(const T& toSerialize,
                                              platform::JsonLayout layout = platform::JsonLayout::Wire) {
    return Write(platform::TypeOf<T>(), &toSerialize, layout);
  }

  // Throws where TryDeserialize would report.
  template <class T>
  static void PopulateObject(std::string_view data, T& target) {
    Populate(data, platform::TypeOf<T>(), &target);
  }

  // An object or an array.
  static bool IsValidJson(std::string_view strInput);

 private:
  static void Populate(std::string_view data, const platform::Type& type, void* value);
  static bool Read(std::string_view data, const platform::Type& type, void* value);
  static std::optional<std::string> Write(const platform::Type& type, const void* value, platform::JsonLayout layout);
};

}  // namespace client
