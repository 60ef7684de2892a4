// Levels up every relic for which the player has the copies and the florins, at one tap, and tells what each has
// become. Where only one is due, its own sheet does.
#pragma once

#include "platform/scene/component.h"

namespace client {

class DescriptionParser;
class DueUpgrades;
class FactList;
class UiFader;

class UpgradeAll final : public platform::Component {
 public:
  void Inject(DueUpgrades& due, DescriptionParser& parser) {
    _due = due;
    _parser = parser;
  }

  static void Describe(platform::Description<UpgradeAll>& type);

 private:
  void Start() override;
  void OnClicked() { LevelUpAll().Forget(); }
  platform::Task<> LevelUpAll();
  void Close();

  platform::Weak<platform::Node> _button;
  platform::Weak<UiFader> _fader;
  platform::Weak<FactList> _facts;

  platform::Ptr<DueUpgrades> _due;
  platform::Ptr<DescriptionParser> _parser;
  bool _isUpgrading = false;
};

}  // namespace client
