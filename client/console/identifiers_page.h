// Shows all ids of the player and the build, to copy or share. The log says only which of them was copied, because some
// are enough to download the player's save.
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
  struct Needs {
    PlayerIdentity& Identity;
    const VarnholdResourceProvider& Resources;
    platform::ISharing& Sharing;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<DevConsolePlayerDataController>& type);

 private:
  void Awake() override;
  void OnEnable() override;
  // Pairs of a title and a value.
  std::vector<std::pair<std::string, std::string>> GetData() const;
  std::string GetAsText() const;
  void Copy(const std::string& title, const std::string& text) const;

  platform::Weak<platform::Node> _content;
  platform::Weak<platform::Button> _copyAll;
  platform::Weak<platform::Button> _share;
  platform::Template<> _rowDataPrefab;

  platform::Late<Needs> _needs;
};

}  // namespace client
