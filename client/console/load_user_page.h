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
  struct Needs {
    LoadPlayerCloudSave& CloudSave;
    OverrideIDDeveloperController& OverrideIds;
  };
  void Inject(const Needs& needs) { _needs = needs; }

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
  platform::Late<Needs> _needs;
};

}  // namespace client
