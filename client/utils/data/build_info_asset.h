#pragma once

#include <cstdint>
#include <string>

#include "platform/core/described.h"
#include "platform/core/ref.h"

namespace client {

// Information on this build: data/build_info.yaml.
struct BuildInfoAsset final : platform::Object {
  static platform::Ref<const BuildInfoAsset> Instance();

  std::string Version;  // such as "1.4.7"
  std::int32_t BundleVersion = 0;
  std::string ContentBundlesUrl;

  static void Describe(platform::Description<BuildInfoAsset>& type);
};

}  // namespace client
