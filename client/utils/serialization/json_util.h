// JSON for small records of the client. If a text or a part of it can't be read, that is reported. Parts that can't be
// read keep their defaults. Only PopulateObject throws. Dates can have any ISO format.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/json.h"

namespace client {

class JsonUtil {
 public:
  enum class Legible { Nothing, Parts, All };
  template <class T>
  static Legible Read(std::string_view data, T& value) {
    return Read(data, platform::TypeOf<T>(), &value);
  }
  // Absent if the text isn't JSON or isn't a T.
  template <class T>
  static std::optional<T> TryDeserialize(std::string_view data) {
    T value{};
    return Read(data, value) == Legible::Nothing ? std::nullopt : std::optional<T>(std::move(value));
  }
  template <class T>
  static T Deserialize(std::string_view data) {
    return TryDeserialize<T>(data).value_or(T{});
  }

  // If it can't be written, logs that and returns nothing. By default the text is compact and contains no type names.
  template <class T>
  static std::optional<std::string> Serialize(const T& toSerialize,
                                              platform::JsonLayout layout = platform::JsonLayout::Wire) {
    return Write(platform::TypeOf<T>(), &toSerialize, layout);
  }

  // Throws if nothing can be read. Doesn't report parts.
  template <class T>
  static void PopulateObject(std::string_view data, T& target) {
    Populate(data, platform::TypeOf<T>(), &target);
  }

  // True for an object or an array.
  static bool IsValidJson(std::string_view strInput);

 private:
  // Returns the problems of parts.
  static std::string Populate(std::string_view data, const platform::Type& type, void* value);
  static Legible Read(std::string_view data, const platform::Type& type, void* value);
  static std::optional<std::string> Write(const platform::Type& type, const void* value, platform::JsonLayout layout);
};

}  // namespace client
