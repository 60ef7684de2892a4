#pragma once

#include <algorithm>

#include "client/infra/content/data_holder.h"
#include "engine/module.h"
#include "platform/core/exception.h"
#include "platform/core/files.h"

namespace client {

// The game's own content, for a test that has an application but doesn't start the game.
struct LoadedContent : VarnholdResourceProvider {
  LoadedContent() {
    engine::RegisterTypes();
    SetData(VarnholdDataHolder::Read(platform::SourcePath("content")));
  }
};

// Finds an asset by its file's name without the ending, such as "duck_egg".
template <class T>
const T& AssetOfFile(const AssetList<T>& assets, std::string_view stem) {
  const auto found = std::ranges::find_if(assets, [&](const auto& asset) { return asset->FileStem() == stem; });
  if (found == assets.end()) throw platform::Exception("There is no " + std::string(stem));
  return **found;
}

}  // namespace client
