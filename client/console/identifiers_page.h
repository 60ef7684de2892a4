// Every id that the player and the build are known by, to copy or to share. Some of them are all that it takes to fetch
// the player's save, so the log only says what was copied.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class ISharing;
}  // namespace platform

namespace client {

class PlayerIdentity;
class VarnholdResourceProvider;

class DevConsolePlayerDataController final : public platform::Component {
 public:
  void Inject(PlayerIdentity& playerIdentity, const VarnholdResourceProvider& resourceProvider,
              platform::ISharing& sharing);

  static void Describe(platform::Description<DevConsolePlayerDataController>& type);

 private:
  void Awake() override;
  void OnEnable() override;
  // Titles and values.
  std::vector<std::pair<std::string, std::string>> GetData() const;
  std::string GetAsText() const;
  void Copy(const std::string& title, const std::string& text) const;

  platform::Weak<platform::Node> _content;
  platform::Weak<platform::Button> _copyAll;
  platform::Weak<platform::Button> _share;
  platform::Template<> _rowDataPrefab;

  platform::Ptr<PlayerIdentity> _playerIdentity;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<platform::ISharing> _sharing;
};

}  // namespace client
