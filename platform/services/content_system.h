// Brings content that is newer than what ships with the game. Catalogues name it, and they outlast the game together
// with what has been downloaded.
#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/core/ordered_map.h"

namespace platform {

class IContentSystem {
 public:
  // The text of each file, by its path.
  using Files = OrderedMap<std::string, std::string>;

  virtual ~IContentSystem() = default;

  // Gets the address of each request, and answers with the one to use.
  virtual void SetWebRequestOverride(std::function<std::string(std::string url)> rewrite) = 0;
  // Hears of what fails, before whoever waits for it does.
  virtual void SetExceptionHandler(
      std::function<void(const std::string& operation, const std::exception&)> handler) = 0;

  // The names of the catalogues that are others on the server by now.
  virtual Task<std::vector<std::string>> CheckForCatalogUpdates() = 0;
  // Makes them the game's, and forgets the downloads that they no longer name.
  virtual Task<> UpdateCatalogs(std::vector<std::string> catalogs) = 0;
  // Calls back for each bundle under that label, which it downloads unless it has it: not at all if nothing is newer.
  virtual Task<> LoadAssets(std::string label, std::function<void(const Files&)> onLoaded) = 0;
  // Forgets catalogues and downloads.
  virtual void Clear() = 0;
};

}  // namespace platform
