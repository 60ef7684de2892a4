// A tree with values for versions of the game. Each level of the tree stands for one part of the version number. The
// key "x" matches any value of a part. A leaf applies to all versions that begin with the keys on the way to it.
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
  // The value that the child with this key has for the rest of the version number.
  std::optional<T> AskChild(const std::string& key, std::string_view version) const {
    const auto* const child = NotationNodes.Find(key);
    const std::size_t end = version.find(Separator);
    return child && *child ? (*child)->GetValue(end == version.npos ? "" : version.substr(end + 1)) : std::nullopt;
  }
  static std::string HeadOf(std::string_view version) {
    return std::string(version.substr(0, version.find(Separator)));
  }
};

// The date until which reports of a version are wanted.
struct DateTimeNotationNodes final : LeafNotationNode<platform::DateTime> {
  static void Describe(platform::Description<DateTimeNotationNodes>& type);
};

// If both "x" and the exact key have a date, the later one is used.
struct LinkedDateTimeNotationNodes final : LinkedNotationNode<platform::DateTime> {
  std::optional<platform::DateTime> GetValue(std::string_view partialVersion) const override;
  static void Describe(platform::Description<LinkedDateTimeNotationNodes>& type);
};

// The errors of a version that aren't reported.
struct RemoteFiltersNotationNodes final : LeafNotationNode<RemoteFilters> {
  static void Describe(platform::Description<RemoteFiltersNotationNodes>& type);
};

// If both "x" and the exact key have filters, those of "x" are used.
struct LinkedRemoteFiltersNotationNodes final : LinkedNotationNode<RemoteFilters> {
  std::optional<RemoteFilters> GetValue(std::string_view partialVersion) const override;
  static void Describe(platform::Description<LinkedRemoteFiltersNotationNodes>& type);
};

void RegisterNotationNodes();

}  // namespace client
