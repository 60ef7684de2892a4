// Provides content that is newer than that in the game. Catalogues list it. The catalogues and the downloaded content
// are kept when the game ends.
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
  // The text of each file, by path.
  using Files = OrderedMap<std::string, std::string>;

  virtual ~IContentSystem() = default;

  // `rewrite` is called with the address of each request and returns the address to use.
  virtual void SetWebRequestOverride(std::function<std::string(std::string url)> rewrite) = 0;
  // The handler is called for each error, before the task that waits for the operation fails.
  virtual void SetExceptionHandler(
      std::function<void(const std::string& operation, const std::exception&)> handler) = 0;

  // Returns the names of the catalogues that have changed on the server.
  virtual Task<std::vector<std::string>> CheckForCatalogUpdates() = 0;
  // Downloads these catalogues and uses them from now on. Downloaded content that they no longer list is deleted.
  virtual Task<> UpdateCatalogs(std::vector<std::string> catalogs) = 0;
  // Calls `onLoaded` for each bundle with this label, and downloads it first if necessary. If there is nothing newer,
  // `onLoaded` is not called.
  virtual Task<> LoadAssets(std::string label, std::function<void(const Files&)> onLoaded) = 0;
  // Deletes all catalogues and downloads.
  virtual void Clear() = 0;
};

}  // namespace platform
