// Brings content into the client at start-up. An A/B test names the balance that a player gets, and a tester in debug
// mode may name another. Where it can't be had in time, or is faulty, the game starts with what ships.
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
  DataLoader(platform::IContentSystem& contentSystem, HasInternetCached& hasInternet, const ServiceSettings& settings,
             VarnholdResourceProvider& resourceProvider, UserCardAnalyticContext& userCard,
             platform::ICrashReporting& crashReporting);

  // Throws only for what ships: an AssetError that lists what is wrong, file by file.
  platform::Task<> Load();

  // The override takes the place of the third part from the end: "/a/b/c/d/e" becomes "/a/b/X/d/e".
  static std::string ModifyPathWithOverride(std::string_view originalPath, std::string_view pathOverride);

 private:
  platform::Task<> HandleAbTesting();
  platform::Task<> OverrideLoadingPath();
  platform::Task<> LoadDataHolder();
  void HandleAssetLoaded(const platform::IContentSystem::Files& files);
  void SetDataHolderData(std::unique_ptr<VarnholdDataHolder> dataHolder);
  platform::Task<> TellCrashReporting(std::string economyTitle);

  platform::IContentSystem& _contentSystem;
  HasInternetCached& _hasInternet;
  const ServiceSettings& _settings;
  VarnholdResourceProvider& _resourceProvider;
  UserCardAnalyticContext& _userCard;
  platform::ICrashReporting& _crashReporting;
  bool _didSetDataHolderData = false;
};

}  // namespace client
