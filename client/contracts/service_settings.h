// Where the outside world is, and the keys to it: assets/data/settings.yaml, which explains each. What is left empty is
// never contacted.
#pragma once

#include <string>

#include "platform/core/described.h"
#include "platform/core/object.h"

namespace client {

struct ServiceSettings final : platform::Object {
  std::string PrdUrl;
  std::string DevUrl;
  std::string LocalUrl;
  std::string PingIpAddress;
  std::string HttpGetAddress;
  std::string HttpsGetAddress;
  std::string RemoteTimeServer;
  std::string SupportEmail;
  std::string DiscordLink;
  std::string RedditLink;
  std::string PrivacyPolicyLink;
  std::string ContentFolder;
  std::string ContentBundlesUrl;  // not in the file either: where data/build_info.yaml names none
  bool HasTutorial = true;        // not in the file: whoever starts the game may leave it out
  std::string ReportAddress;
  std::string ConfigurationAddress;
  std::string AdsGameId;
  std::string Dev2DevKey;
  std::string RecordingApiKey;
  std::string LiveOpsGameId;
  std::string LiveOpsGameToken;
  std::string ConsoleAccessDigest;

  static void Describe(platform::Description<ServiceSettings>& type);
};

}  // namespace client
