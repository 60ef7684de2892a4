/*
 * Downloads a catalogue and bundles from a web server and keeps them in a cache that is also
 * written to the home folder. The constructor restores the cache, CheckForCatalogUpdates fetches
 * the newest catalogue into _newCatalog, UpdateCatalogs makes it the current one, and LoadAssets
 * passes on the files of the bundle that it names for a label. Without a check before it,
 * UpdateCatalogs would adopt an empty catalogue. Unsuccessful answers, wrong digests and bad JSON
 * end in Fail, which tells the handler and throws.
 */
#include "client/infra/content/content_downloads.h"

#include <fmt/format.h>

#include <filesystem>

#include "client/contracts/service_settings.h"
#include "client/utils/data/build_info_asset.h"
#include "platform/core/digest.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "platform/host/host.h"
#include "platform/web/web_client.h"

namespace client {

using namespace platform;

namespace {

constexpr char CatalogName[] = "live";
constexpr char CatalogFile[] = "catalogue.json";
// The game's start waits for the catalogue. If a bundle takes long, the game starts without it.
constexpr std::chrono::seconds CatalogPatience{5};
constexpr std::chrono::minutes BundlePatience{10};

}  // namespace

ContentDownloads::ContentDownloads(const Needs& needs)
    : _needs(needs),
      _file(needs.CurrentLaunch.Home.empty() ? "" : needs.CurrentLaunch.Home + "/content_downloads.json") {
  // The build's address goes before that of the settings. The version must be set before Load,
  // which compares the stored one with it.
  const Ref<const BuildInfoAsset> build = BuildInfoAsset::Instance();
  _address = build->ContentBundlesUrl.empty() ? _needs.Settings.ContentBundlesUrl : build->ContentBundlesUrl;
  _cache.BundleVersion = build->BundleVersion;
  Load();
}

Task<std::vector<std::string>> ContentDownloads::CheckForCatalogUpdates() {
  if (_address.empty()) co_return {};
  _newCatalog = ReadTexts(CatalogFile, co_await Download(CatalogFile, CatalogPatience));
  // Equal catalogues count as no update, which spares the caller UpdateCatalogs and the file a
  // rewrite.
  if (_newCatalog == _cache.Catalog) co_return {};
  co_return {CatalogName};
}

Task<> ContentDownloads::UpdateCatalogs(std::vector<std::string> /*catalogs*/) {
  _cache.Catalog = _newCatalog;
  // Drops bundles that the new catalogue no longer names, so the file doesn't grow with each
  // update. With bundles a and b stored and a catalogue of b and c, b stays, and LoadAssets
  // downloads c when it is asked for.
  Texts stillNamed;
  for (const auto& [label, digest] : _cache.Catalog) {
    if (const std::string* const bundle = _cache.Bundles.Find(digest)) stillNamed.Set(digest, *bundle);
  }
  _cache.Bundles = std::move(stillNamed);
  Store();
  co_return;
}

Task<> ContentDownloads::LoadAssets(std::string label, std::function<void(const Files&)> onLoaded) {
  if (!_cache.Catalog.Contains(label)) co_return;
  const std::string digest = _cache.Catalog.At(label);
  std::string bundle = _cache.Bundles.Contains(digest) ? _cache.Bundles.At(digest) : "";
  // One comparison covers a missing and a damaged bundle, as both are downloaded.
  if (Sha256Hex(bundle) != digest) {
    bundle = co_await Download(digest + ".json", BundlePatience);
    if (Sha256Hex(bundle) != digest) Fail(digest, "The bundle isn't whole");
    _cache.Bundles.Set(digest, bundle);
    Store();
  }
  // What onLoaded throws ends this task, but the bundle is stored by then and needn't be
  // downloaded again.
  onLoaded(ReadTexts(digest, bundle));
}

void ContentDownloads::Clear() {
  _cache.Catalog.Clear();
  _cache.Bundles.Clear();
  std::error_code ignored;  // there may be no file
  std::filesystem::remove(_file, ignored);
}

Task<std::string> ContentDownloads::Download(std::string file, std::chrono::milliseconds patience) {
  std::string url = fmt::format("{}/{}/{}/{}", _address, CatalogName, _cache.BundleVersion, file);
  if (_rewrite) url = _rewrite(std::move(url));
  const WebResponse answer = co_await _needs.Web.Send({.Url = std::move(url), .Timeout = patience});
  if (!answer.IsSuccessful()) Fail(file, fmt::format("The server answers {} {}", answer.StatusCode, answer.Error));
  co_return answer.Body;
}

ContentDownloads::Texts ContentDownloads::ReadTexts(const std::string& file, const std::string& json) const {
  Texts texts;
  try {
    const auto problems = ReadJson(json, texts);
    if (problems.empty()) return texts;
    // This exception isn't a JsonSyntaxError, so the catch below doesn't report it a second time.
    Fail(file, problems[0].Path + ": " + problems[0].Message);
  } catch (const JsonSyntaxError& error) {
    Fail(file, error.Message());
  }
}

void ContentDownloads::Fail(const std::string& operation, const std::string& reason) const {
  const Exception exception(operation + ": " + reason);
  if (_onException) _onException(operation, exception);
  throw exception;
}

void ContentDownloads::Load() {
  if (_file.empty() || !std::filesystem::exists(_file)) return;
  // Read into a local value, so that a file that is damaged or from another bundle version leaves
  // _cache as it was.
  Cache cache;
  try {
    if (!ReadJson(ReadFile(_file), cache).empty() || cache.BundleVersion != _cache.BundleVersion) return;
  } catch (const Exception&) {
    return;  // damaged bundles are downloaded again
  }
  _cache = std::move(cache);
}

void ContentDownloads::Store() const {
  if (!_file.empty()) ReplaceFile(_file, WriteJson(_cache, JsonLayout::Compact));
}

void ContentDownloads::Cache::Describe(Description<Cache>& type) {
  type.Member<&Cache::BundleVersion>("BundleVersion")
      .Member<&Cache::Catalog>("Catalog")
      .Member<&Cache::Bundles>("Bundles");
}

}  // namespace client
