/*
 * Checks that each loaded asset of this type has an id that no other one shares. CheckAll compares
 * every asset with all others through AssertSetupValidity, so two assets with the same id are each
 * tested and each name the other.
 */
#include "client/utils/scene/identifiable_asset.h"

#include <fmt/format.h>

#include "platform/scene/assets.h"

namespace client {

using namespace platform;

void IdentifiableAsset::Describe(Description<IdentifiableAsset>& type) { type.Member<&IdentifiableAsset::_id>("_id"); }

void IdentifiableAsset::AssertSetupValidity() const {
  // Used in the message only if this asset isn't among the loaded ones; otherwise its path
  // replaces it.
  std::string name = ToString();
  std::vector<std::string> others;
  for (const auto& [path, asset] : TheAssets().Loaded()) {
    const Ptr<const IdentifiableAsset> other = As<const IdentifiableAsset>(asset);
    if (other.Get() == this) {
      name = path;
    } else if (other && other->_id == _id) {
      others.push_back(path);
    }
  }
  if (!others.empty()) throw Exception(fmt::format("{} duplicate IDs with: {}", name, fmt::join(others, ", ")));
}

void IdentifiableAsset::CheckAll(Problems& problems) {
  for (const auto& [path, loaded] : TheAssets().Loaded()) {
    const Ptr<const IdentifiableAsset> asset = As<const IdentifiableAsset>(loaded);
    if (!asset) continue;
    problems.Place = TheAssets().Document(path).Place();
    // Handled apart, or all assets without an id would count as duplicates of each other. The new
    // id is only suggested, not stored.
    if (asset->_id == Guid()) {
      problems.Add(fmt::format("Detected null ID, generating new id for {}: write {}", path, Guid::New().ToString()));
    } else {
      problems.Guard([asset] { asset->AssertSetupValidity(); });
    }
  }
}

}  // namespace client
