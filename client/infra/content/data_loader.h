// Brings content into the client at start-up. It ships with the game, so nothing is downloaded or waited for.
#pragma once

#include <memory>
#include <string>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"

namespace platform {
class ICrashReporting;
}

namespace client {

class UserCardAnalyticContext;
class VarnholdResourceProvider;
struct VarnholdDataHolder;

class DataLoader final : public platform::Scoped {
 public:
  DataLoader(VarnholdResourceProvider& resourceProvider, UserCardAnalyticContext& userCard,
             platform::ICrashReporting& crashReporting)
      : _resourceProvider(resourceProvider), _userCard(userCard), _crashReporting(crashReporting) {}

  // Throws an AssetError that lists what is wrong, file by file.
  static std::unique_ptr<VarnholdDataHolder> Read(const std::string& folder);
  // Without the tutorial the engine starts a new player in the first ordinary world.
  void Load(std::unique_ptr<VarnholdDataHolder> content, bool hasTutorial);

 private:
  platform::Task<> TellCrashReporting(std::string economyTitle);

  VarnholdResourceProvider& _resourceProvider;
  UserCardAnalyticContext& _userCard;
  platform::ICrashReporting& _crashReporting;
};

}  // namespace client
