// The addresses of the game's servers. The program contains no addresses. The application sets them before the first
// login, and servers without an address are never contacted.
//
//   container.GetInstance<ApiClientSettings>().BaseUrl = addresses.GetBackEndBaseUrl(BackEndUrlType::LocalUrl);
#pragma once

#include <cstdint>
#include <string>

namespace engine {

struct ApiClientSettings {
  std::string BaseUrl;  // "https://host", without a path

  // Without a server, the game runs on the device alone, and nothing waits for a server.
  bool HasServer() const { return !BaseUrl.empty(); }
};

enum class BackEndUrlType : std::int32_t { PrdUrl, DevUrl, LocalUrl };

struct BackEndBaseUrlProvider {
  std::string PrdUrl;
  std::string DevUrl;
  std::string LocalUrl;

  const std::string& GetBackEndBaseUrl(BackEndUrlType type) const;
};

// The addresses for checking the internet connection.
struct ConnectivitySettings {
  std::string PingIpAddress;
  std::string HttpGetAddress;  // a page that answers with status 204
  std::string HttpsGetAddress;
};

}  // namespace engine
