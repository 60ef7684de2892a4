// Levels up every relic of the page in view for which the player has the copies and the florins, each by one level, and
// tells what they have become. Its button names their number and the price. Where only one is due, its own sheet does.
#pragma once

#include <vector>

#include "client/state/equipment/due_upgrades.h"
#include "platform/scene/component.h"

namespace client {

class DescriptionParser;
class FactList;
class HeroesVisualContext;
class UiFader;
class VxTextTemplate;

class UpgradeAll final : public platform::Component {
 public:
  void Inject(DueUpgrades& due, const HeroesVisualContext& page, DescriptionParser& parser) {
    _due = due;
    _page = page;
    _parser = parser;
  }

  static void Describe(platform::Description<UpgradeAll>& type);

 private:
  void Start() override;
  void OnClicked() { LevelUpAll().Forget(); }
  std::vector<DueUpgrades::Relic> Due() const;
  void ShowButton();
  platform::Task<> LevelUpAll();
  void Close();

  platform::Weak<platform::Node> _button;
  platform::Weak<VxTextTemplate> _offer;
  platform::Weak<UiFader> _fader;
  platform::Weak<FactList> _facts;

  platform::Ptr<DueUpgrades> _due;
  platform::Ptr<const HeroesVisualContext> _page;
  platform::Ptr<DescriptionParser> _parser;
  bool _isUpgrading = false;
};

}  // namespace client
