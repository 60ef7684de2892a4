// The log's last warnings and errors, for bug reports.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class ILinkOpener;
}

namespace client {

class DebugLogHistory {
 public:
  static constexpr std::size_t MaxLogLines = 50;
  // In reports, one of these comes before the extra data.
  static constexpr std::string_view ExtraDataMarkerV1 = "Extra data:";
  static constexpr std::string_view ExtraDataMarkerV2 = "Extra data2:";

  // Records until Clear is called or the application ends.
  static void Register();
  static void Clear();

  // The oldest first. Repeated lines occur only once.
  static std::vector<std::string> LogHistory();
  // Both return base64url.
  static std::string GetLogHistory();
  static std::string GetReportString(std::string_view extraData);

  // Opens a mail that the player can complete.
  static void SendReport(platform::ILinkOpener& opener, std::string_view version, std::string_view supportEmail,
                         std::string_view extraData);
};

}  // namespace client
