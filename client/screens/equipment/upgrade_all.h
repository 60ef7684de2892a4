// Levels up at one tap all relics for which the player has the copies and the florins, and tells what they have become.
// Before that it shows them and the price, and a tap on one leaves it out or puts it first.
#pragma once

#include <vector>

#include "client/state/equipment/due_upgrades.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class CanvasGroup;
}  // namespace platform

namespace client {

class DescriptionParser;
class EquipmentAsset;
class FactList;
class HeroesVisualContext;
class UiFader;
class VxTextTemplate;

class UpgradeAll final : public platform::Component {
 public:
  void Inject(DueUpgrades& due, const HeroesVisualContext& heroes, DescriptionParser& parser) {
    _due = due;
    _heroes = heroes;
    _parser = parser;
  }

  static void Describe(platform::Description<UpgradeAll>& type);

 private:
  void Start() override;
  void OnClicked() { LevelUpAll().Forget(); }
  DueUpgrades::Plan Plan() const;
  void ShowChoices();
  void ShowPlan();
  void Toggle(const platform::Guid& relic);
  platform::Task<> LevelUpAll();
  void Close();

  platform::Weak<platform::Node> _panel;
  platform::Weak<VxTextTemplate> _offer;
  platform::Weak<platform::Node> _hint;
  platform::Weak<platform::Node> _choices;
  platform::Template<platform::Button> _choice;
  platform::Weak<UiFader> _fader;
  platform::Weak<FactList> _facts;

  platform::Ptr<DueUpgrades> _due;
  platform::Ptr<const HeroesVisualContext> _heroes;
  platform::Ptr<DescriptionParser> _parser;
  DueUpgrades::Wishes _wishes;
  std::vector<std::pair<platform::Guid, platform::Weak<platform::CanvasGroup>>> _shown;
  bool _isUpgrading = false;
};

}  // namespace client
