// Levels up every relic for which the player has the copies and the florins, and tells what they have become. Before
// that it shows them, a hero's own first on their page, and the price. Where only one is due, its own sheet does.
#pragma once

#include <vector>

#include "client/state/equipment/due_upgrades.h"
#include "platform/scene/component.h"

namespace platform {
class Label;
}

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
  std::string PictureOf(const EquipmentAsset& relic) const;
  void ShowButton();
  platform::Task<> LevelUpAll();
  void Close();

  platform::Weak<platform::Node> _button;
  platform::Weak<VxTextTemplate> _offer;
  platform::Weak<platform::Label> _which;
  platform::Weak<platform::Node> _order;  // told where it matters who comes first
  platform::Weak<UiFader> _fader;
  platform::Weak<FactList> _facts;

  platform::Ptr<DueUpgrades> _due;
  platform::Ptr<const HeroesVisualContext> _heroes;
  platform::Ptr<DescriptionParser> _parser;
  bool _isUpgrading = false;
};

}  // namespace client
