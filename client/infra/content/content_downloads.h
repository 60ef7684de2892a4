// Downloads content from a web server. The server has one catalogue, a JSON object with the SHA-256 of a bundle for
// each label. It is empty if nothing is newer than the content of the build. A bundle has its SHA-256 as its name, and
// contains the text of each file by its path.
//
//   https://host/content/live/1/catalogue.json    for the build with the bundle version 1
//   https://host/content/live/1/9f86d081….json
#pragma once

#include <chrono>
#include <cstdint>

#include "platform/core/described.h"
#include "platform/services/content_system.h"

namespace platform {
class IWebClient;
struct Launch;
}  // namespace platform

namespace client {

struct ServiceSettings;

class ContentDownloads final : public platform::IContentSystem {
 public:
  struct Needs {
    platform::IWebClient& Web;
    const ServiceSettings& Settings;
    const platform::Launch& CurrentLaunch;
  };
  explicit ContentDownloads(const Needs& needs);

  void SetWebRequestOverride(std::function<std::string(std::string url)> rewrite) override {
    _rewrite = std::move(rewrite);
  }
  void SetExceptionHandler(std::function<void(const std::string& operation, const std::exception&)> handler) override {
    _onException = std::move(handler);
  }

  platform::Task<std::vector<std::string>> CheckForCatalogUpdates() override;
  platform::Task<> UpdateCatalogs(std::vector<std::string> catalogs) override;
  platform::Task<> LoadAssets(std::string label, std::function<void(const Files&)> onLoaded) override;
  void Clear() override;

 private:
  using Texts = platform::OrderedMap<std::string, std::string>;

  // The downloads that are stored in the game's home.
  struct Cache {
    std::int32_t BundleVersion = 0;  // content for another build may not fit
    Texts Catalog;                   // digests by label
    Texts Bundles;                   // by digest

    static void Describe(platform::Description<Cache>& type);
  };

  platform::Task<std::string> Download(std::string file, std::chrono::milliseconds patience);
  Texts ReadTexts(const std::string& file, const std::string& json) const;
  [[noreturn]] void Fail(const std::string& operation, const std::string& reason) const;
  void Load();
  void Store() const;

  const Needs _needs;
  std::string _address;  // empty if there is no server
  std::string _file;     // empty if downloads aren't stored
  Cache _cache;
  Texts _newCatalog;
  std::function<std::string(std::string url)> _rewrite;
  std::function<void(const std::string& operation, const std::exception&)> _onException;
};

}  // namespace client
