// Lists the saved reports. A tester can load each of them as the device's save, or as if it came from the server.
#pragma once

#include <vector>

#include "client/console/saved_user_reports.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class LoadPlayerCloudSave;
class OverrideIDDeveloperController;

class DevConsoleLoadUserController final : public platform::Component {
 public:
  void Inject(LoadPlayerCloudSave& cloudSave, OverrideIDDeveloperController& overrideIds) {
    _loadPlayerCloudSave = cloudSave;
    _overrideIds = overrideIds;
  }

  void Open() { GetNode().SetActive(true); }
  void Close() { GetNode().SetActive(false); }
  platform::Event<> CloudSaveLoaded;

  static void Describe(platform::Description<DevConsoleLoadUserController>& type);

 private:
  void Awake() override;
  void OnLoadClicked(SavedUserReportsRawReport& report) const;
  void OnCloudClicked(SavedUserReportsRawReport& report);

  platform::Template<> _prefab;
  platform::Weak<platform::Node> _container;
  std::vector<SavedUserReportsRawReport> _reports;
  platform::Ptr<LoadPlayerCloudSave> _loadPlayerCloudSave;
  platform::Ptr<OverrideIDDeveloperController> _overrideIds;
};

}  // namespace client
