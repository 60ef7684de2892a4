// The part of a relic's page that sells the next level.
#pragma once

#include "platform/reactive/event.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class Button;
class Label;
}  // namespace platform

namespace client {

class AnalyticsHandlers;
class EquipmentAsset;
class EquipmentInstance;
class IEquipmentContext;
class IMetaEngineBridge;
class IToastProvider;
class PlayerDataController;
class VxTextTemplate;

class RelicUpgrade final : public platform::Component {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    IToastProvider& Toasts;
    const IEquipmentContext& Equipment;
    AnalyticsHandlers& Analytics;
  };

  using Relic = platform::Ref<const EquipmentInstance>;

  void Inject(const Needs& needs) { _needs = needs; }

  // `relic` is absent if its next level can't be bought.
  void Offer(const EquipmentAsset& asset, const Relic& relic);
  // To be called when the page closes.
  void End() { _shownFlorins.Dispose(); }

  // Raised when the player taps the button but has too few florins.
  platform::Event<> LacksFlorins;

  static void Describe(platform::Description<RelicUpgrade>& type);

 private:
  void ShowPrice() const;
  platform::Task<> ShowRefill();
  void OnClickedUpgrade();
  platform::Task<> TryUpgradeEquipment(Relic relic);
  platform::Task<bool> LevelUp(const EquipmentInstance& relic);
  platform::Task<> ShowUpgradeEffectSequence();

  platform::Weak<platform::Button> _upgradeButton;
  platform::Weak<platform::Label> _upgradeCostText;
  platform::Weak<VxTextTemplate> _upgradeCounterDropText;
  platform::Weak<platform::Animator> _upgradeAnimator;
  float _upgradeEffectSeconds = 0.6f;

  platform::Late<Needs> _needs;

  platform::Ptr<const EquipmentAsset> _asset;
  Relic _relic;
  int _playingUpgrades = 0;      // several may overlap
  platform::Hold _shownFlorins;  // ends with the last of them
};

}  // namespace client
