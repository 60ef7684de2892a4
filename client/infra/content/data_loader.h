// Brings content into the client at start-up. It ships with the game, so nothing is downloaded or waited for.
#pragma once

#include <string>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"

namespace platform {
class ICrashReporting;
}

namespace client {

class UserCardAnalyticContext;
class VarnholdResourceProvider;

class DataLoader final : public platform::Scoped {
 public:
  struct Options {
    std::string Folder;  // the game's own content/ if empty
    // Without it the engine starts a new player in the first ordinary world.
    bool HasTutorial = true;
  };

  DataLoader(VarnholdResourceProvider& resourceProvider, UserCardAnalyticContext& userCard,
             platform::ICrashReporting& crashReporting)
      : _resourceProvider(resourceProvider), _userCard(userCard), _crashReporting(crashReporting) {}

  // Throws an AssetError that lists what is wrong, file by file, and then leaves the provider empty.
  void Load(const Options& options);

 private:
  platform::Task<> TellCrashReporting(std::string economyTitle);

  VarnholdResourceProvider& _resourceProvider;
  UserCardAnalyticContext& _userCard;
  platform::ICrashReporting& _crashReporting;
};

}  // namespace client
