// Trees that say something for each version of the game, with a level for each of its parts. The key "x" stands for any
// value of a part, and a leaf covers every version that begins with the way to it.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "client/utils/logs/error_reporting_filter.h"
#include "platform/core/date_time.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace client {

template <class T>
struct BaseNotationNode : platform::Object {
  virtual std::optional<T> GetValue(std::string_view partialVersion) const = 0;
};

template <class T>
struct LeafNotationNode : BaseNotationNode<T> {
  std::optional<T> Value;

  std::optional<T> GetValue(std::string_view) const override { return Value; }
};

template <class T>
struct LinkedNotationNode : BaseNotationNode<T> {
  static constexpr const char* Wildcard = "x";
  static constexpr char Separator = '.';

  platform::OrderedMap<std::string, platform::Ref<BaseNotationNode<T>>> NotationNodes;

 protected:
  // What the child of that key says of all but the version's first part.
  std::optional<T> AskChild(const std::string& key, std::string_view version) const {
    const auto* const child = NotationNodes.Find(key);
    const std::size_t end = version.find(Separator);
    return child && *child ? (*child)->GetValue(end == version.npos ? "" : version.substr(end + 1)) : std::nullopt;
  }
  static std::string HeadOf(std::string_view version) {
    return std::string(version.substr(0, version.find(Separator)));
  }
};

// Until when a version's reports are wanted.
struct DateTimeNotationNodes final : LeafNotationNode<platform::DateTime> {
  static void Describe(platform::Description<DateTimeNotationNodes>& type);
};

// Where both the wildcard and the exact key have a date, the later counts.
struct LinkedDateTimeNotationNodes final : LinkedNotationNode<platform::DateTime> {
  std::optional<platform::DateTime> GetValue(std::string_view partialVersion) const override;
  static void Describe(platform::Description<LinkedDateTimeNotationNodes>& type);
};

// Which of its errors are not.
struct RemoteFiltersNotationNodes final : LeafNotationNode<RemoteFilters> {
  static void Describe(platform::Description<RemoteFiltersNotationNodes>& type);
};

// The wildcard wins over the exact key.
struct LinkedRemoteFiltersNotationNodes final : LinkedNotationNode<RemoteFilters> {
  std::optional<RemoteFilters> GetValue(std::string_view partialVersion) const override;
  static void Describe(platform::Description<LinkedRemoteFiltersNotationNodes>& type);
};

void RegisterNotationNodes();

}  // namespace client
