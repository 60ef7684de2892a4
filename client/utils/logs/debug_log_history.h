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
  // Reports have one of these in front of their extra data.
  static constexpr std::string_view ExtraDataMarkerV1 = "Extra data:";
  static constexpr std::string_view ExtraDataMarkerV2 = "Extra data2:";

  // Records from now until Clear or the application's end.
  static void Register();
  static void Clear();

  // Oldest first, each once.
  static std::vector<std::string> LogHistory();
  // These two are in base64url.
  static std::string GetLogHistory();
  static std::string GetReportString(std::string_view extraData);

  // Opens a mail for the player to finish.
  static void SendReport(platform::ILinkOpener& opener, std::string_view version, std::string_view supportEmail,
                         std::string_view extraData);
};

}  // namespace client
