// Where the game's servers are. The program knows no address of its own: the application fills these in before the
// first login, and what it leaves empty is never contacted.
//
//   container.GetInstance<ApiClientSettings>().BaseUrl = addresses.GetBackEndBaseUrl(BackEndUrlType::LocalUrl);
#pragma once

#include <cstdint>
#include <string>

namespace engine {

struct ApiClientSettings {
  std::string BaseUrl;  // "https://host", without a path

  // Without a server the game is played on the device alone, and nothing waits for one.
  bool HasServer() const { return !BaseUrl.empty(); }
};

enum class BackEndUrlType : std::int32_t { PrdUrl, DevUrl, LocalUrl };

struct BackEndBaseUrlProvider {
  std::string PrdUrl;
  std::string DevUrl;
  std::string LocalUrl;

  const std::string& GetBackEndBaseUrl(BackEndUrlType type) const;
};

// Whom to ask whether there is an internet.
struct ConnectivitySettings {
  std::string PingIpAddress;
  std::string HttpGetAddress;  // a page that answers 204
  std::string HttpsGetAddress;
};

}  // namespace engine
