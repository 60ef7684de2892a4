// The addresses of all outside services, and the keys for them. assets/data/settings.yaml explains each setting. A
// service without an address is never contacted.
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
  std::string ContentBundlesUrl;  // not in the file; used if data/build_info.yaml has none
  bool HasTutorial = true;        // not in the file; the program's main may set it to false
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
