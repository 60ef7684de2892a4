// A relic beside the board. It follows the spin context for as long as it is spawned:
//
//   SpecialItem& item = pool.Spawn(relic, slot);
#pragma once

#include "client/run/items/base_item.h"
#include "client/ui/states/state_animator.h"
#include "platform/scene/pool.h"

namespace client {

class EquipmentAsset;
class EquipmentInstance;
class SpinContext;

// Whether the player can use the relic now. Relics that are used by hand can be used once before each spin, if there is
// a symbol for them. Their counter holds the uses since the last spin.
bool AwaitsUse(const EquipmentInstance& relic, const SpinContext& run);

enum class GameItemAnimationType : std::int32_t { NormalItem, ActivateAbleItem, PermaItem, GenericPermaItem };
constexpr auto ValuesOf(GameItemAnimationType) {
  using enum GameItemAnimationType;
  return platform::Enumeration<NormalItem, ActivateAbleItem, PermaItem, GenericPermaItem>;
}

class GameItemAnimator final : public StateAnimator<GameItemAnimationType> {};

class SpecialItem final : public BaseItem {
 public:
  struct Needs {
    SpinContext& Spin;
  };

  class EquipmentPool;

  void Inject(const Needs& needs) { _needs = needs; }

  const EquipmentAsset& Asset() const;
  void SetData(platform::Ref<const EquipmentInstance> instance);
  // Updates the counter and the marks from the spin context.
  void Sync();
  void PlayShowAnimation() const;
  void OnDespawned() override;

  static void Describe(platform::Description<SpecialItem>& type);

 private:
  void OnDestroy() override { _onChangeDisposable.Dispose(); }
  platform::Task<> ShowInformation(IBoardInformation& information) override;

  platform::Weak<platform::Image> _rim;
  platform::Weak<GameItemAnimator> _view;
  platform::Weak<platform::Node> _upgradeIdicator;
  platform::Weak<platform::Node> _disabledIndicator;

  platform::Late<Needs> _needs;
  platform::Subscription _onChangeDisposable;
};

// Each run's scope has one pool.
class SpecialItem::EquipmentPool final {
 public:
  struct Needs {
    platform::Pool<SpecialItem>& Copies;
  };
  explicit EquipmentPool(const Needs& needs) : _needs(needs) {}

  SpecialItem& Spawn(platform::Ref<const EquipmentInstance> instance, platform::Node& parent);
  void Despawn(SpecialItem& item);

 private:
  const Needs _needs;
};

}  // namespace client
