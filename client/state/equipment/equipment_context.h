// Updates the player's relics with each answer, before the call returns. Code that only reads them should use
// IEquipmentContext.
//
// For each answer, events are raised in this order: relics that were added or removed, the number of relics that can be
// upgraded, relics that were replaced.
#pragma once

#include <cstdint>

#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_observer.h"
#include "platform/device/preferences.h"

namespace engine {
struct EquipmentMetaInstanceDTO;
}

namespace client {

class IMetaEngineBridge;
class VarnholdResourceProvider;

class EquipmentContext final : public IEquipmentContext, public IPlayerObserver {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
  };

  ~EquipmentContext() override;
  void Inject(const Needs& needs) { _needs = needs; }

  const OwnedEquipment& Owned() const override { return _owned; }
  const platform::ReadOnlyReactiveProperty<std::int32_t>& TotalUpgradeableEquipmentAmount() const override {
    return _totalUpgradeableEquipmentAmount;
  }
  const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const override { return _isFeatureUnlocked; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  using Relics = platform::OrderedMap<EquipmentMetaGuidId, platform::Ptr<const engine::EquipmentMetaInstanceDTO>>;

  void Update(const Relics& newOwned);
  std::int32_t CountUpgradeable() const;

  platform::Late<Needs> _needs;
  OwnedEquipment _owned;
  platform::ReactiveProperty<std::int32_t> _totalUpgradeableEquipmentAmount;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
};

// The number of new relics that the player hasn't looked at yet, stored on the device. No code increases it any more.
// The relics' tab resets it.
class EquipmentAcknowledgedContext {
 public:
  static constexpr platform::StoredKey UnacknowledgedEquipmentCountKey =
      platform::OfPlayer("unacknowledgedEquipmentCount");

  EquipmentAcknowledgedContext();

  const platform::ReadOnlyReactiveProperty<std::int32_t>& UnacknowledgedEquipmentCount() const {
    return _unacknowledgedEquipmentCount;
  }
  void AcknowledgedSeenAllEquipment();

 private:
  platform::ReactiveProperty<std::int32_t> _unacknowledgedEquipmentCount;
};

}  // namespace client
