// Lists the saved reports. Each can take the place of the device's save, or be offered as if it were the server's.
#pragma once

#include <string>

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
  void OnLoadClicked(const std::string& report) const;
  void OnCloudClicked(const std::string& report);

  platform::Template<> _prefab;
  platform::Weak<platform::Node> _container;
  platform::Ptr<LoadPlayerCloudSave> _loadPlayerCloudSave;
  platform::Ptr<OverrideIDDeveloperController> _overrideIds;
};

}  // namespace client
