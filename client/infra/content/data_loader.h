// Loads the content when the game starts. An A/B test decides which version of the balance a player gets, and testers
// can choose another in debug mode. If that version is faulty or doesn't arrive in time, the game starts with the
// content of the build.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/services/content_system.h"

namespace platform {
class ICrashReporting;
}

namespace client {

class HasInternetCached;
class UserCardAnalyticContext;
class VarnholdResourceProvider;
struct ServiceSettings;
struct VarnholdDataHolder;

class DataLoader final : public platform::Scoped {
 public:
  struct Needs {
    platform::IContentSystem& ContentSystem;
    HasInternetCached& Internet;
    const ServiceSettings& Settings;
    VarnholdResourceProvider& Resources;
    UserCardAnalyticContext& UserCard;
    platform::ICrashReporting& CrashReporting;
  };
  explicit DataLoader(const Needs& needs);

  // Throws only if the content of the build is wrong: an AssetError that lists all problems by file.
  platform::Task<> Load();

  // Replaces the third part from the end by the override: "/a/b/c/d/e" becomes "/a/b/X/d/e".
  static std::string ModifyPathWithOverride(std::string_view originalPath, std::string_view pathOverride);

 private:
  platform::Task<> HandleAbTesting();
  platform::Task<> OverrideLoadingPath();
  platform::Task<> LoadDataHolder();
  void HandleAssetLoaded(const platform::IContentSystem::Files& files);
  void SetDataHolderData(std::unique_ptr<VarnholdDataHolder> dataHolder);
  platform::Task<> TellCrashReporting(std::string economyTitle);

  const Needs _needs;
  bool _didSetDataHolderData = false;
};

}  // namespace client
