/*
 * Loads the build's record by its fixed asset name, and maps the underscored keys of its file to
 * the members, so callers need neither the name nor the keys.
 */
#include "client/utils/data/build_info_asset.h"

#include "platform/scene/assets.h"

namespace client {

platform::Ref<const BuildInfoAsset> BuildInfoAsset::Instance() {
  return platform::LoadAsset<BuildInfoAsset>("build_info");
}

void BuildInfoAsset::Describe(platform::Description<BuildInfoAsset>& type) {
  type.Member<&BuildInfoAsset::Version>("_version")
      .Member<&BuildInfoAsset::BundleVersion>("_bundleVersion")
      .Member<&BuildInfoAsset::ContentBundlesUrl>("_contentBundlesUrl");
}

}  // namespace client
