/*
 * Looks up the value for a version such as 1.4.2 by going down the tree, where each linked node
 * passes the rest of the version to a child. The two kinds of tree differ in how they rank the
 * wildcard.
 */
#include "client/reporting/crashes/notation_nodes.h"

#include "platform/core/description.h"

namespace client {

std::optional<platform::DateTime> LinkedDateTimeNotationNodes::GetValue(std::string_view partialVersion) const {
  // An unset optional is less than any date, so a missing branch loses without a special case. If
  // "x" leads to day 10 and "1" to day 20, version 1.4 gets day 20; with "x" alone it gets day 10.
  return std::max(AskChild(Wildcard, partialVersion), AskChild(HeadOf(partialVersion), partialVersion));
}

std::optional<RemoteFilters> LinkedRemoteFiltersNotationNodes::GetValue(std::string_view partialVersion) const {
  // The key is chosen before going down, and there is no way back. If "x" exists but has nothing
  // for the rest of the version, the result is unset, whatever the exact key holds.
  return AskChild(NotationNodes.Contains(Wildcard) ? Wildcard : HeadOf(partialVersion), partialVersion);
}

void DateTimeNotationNodes::Describe(platform::Description<DateTimeNotationNodes>& type) {
  type.Named("Client.CrashReport.Compatibility.Data.DateTimeNotationNodes", "Game")
      .Member<&DateTimeNotationNodes::Value>("Value");
}

void LinkedDateTimeNotationNodes::Describe(platform::Description<LinkedDateTimeNotationNodes>& type) {
  type.Named("Client.CrashReport.Compatibility.Data.LinkedDateTimeNotationNodes", "Game")
      .Member<&LinkedDateTimeNotationNodes::NotationNodes>("NotationNodes");
}

void RemoteFiltersNotationNodes::Describe(platform::Description<RemoteFiltersNotationNodes>& type) {
  type.Named("Client.CrashReport.Compatibility.Data.RemoteFiltersNotationNodes", "Game")
      .Member<&RemoteFiltersNotationNodes::Value>("Value");
}

void LinkedRemoteFiltersNotationNodes::Describe(platform::Description<LinkedRemoteFiltersNotationNodes>& type) {
  type.Named("Client.CrashReport.Compatibility.Data.LinkedRemoteFiltersNotationNodes", "Game")
      .Member<&LinkedRemoteFiltersNotationNodes::NotationNodes>("NotationNodes");
}

void RegisterNotationNodes() {
  platform::RegisterTypes<DateTimeNotationNodes, LinkedDateTimeNotationNodes, RemoteFiltersNotationNodes,
                          LinkedRemoteFiltersNotationNodes>();
}

}  // namespace client
