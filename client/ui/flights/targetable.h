// The places on screen that rewards fly to. A node becomes one by saying what it receives:
//
//   Targetable: {types: [RemoveToken], target: icon, showAccordingToAcquired: false}
//
// Of several for one type the newest counts, so a screen's own counter stands in for the top bar's while it is loaded.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
}

namespace client {

enum class TargetableType : std::int32_t {
  HardCurrency,
  Entity,
  PermaItemChest,
  PermaItem,
  EntityPick,
  Energy,
  SoftCurrency,
  EquipmentChest,
  Equipment,
  HeroExperience,
  SeasonPassCurrency = 15,
  InGameBooster,
  PiggyBank,
  MidRunShopCurrency,
  GuaranteedPicker,
  SpinButton,
  // Features, when they are unlocked.
  Shop = 1000,
  DailyQuest,
  DailyReward,
  RelicTab,
  Achievements,
  Tournament,
  RetentionMilestones,
  ConsecutiveLogins,
  SeasonPass,
  Inventory = 2000,
};
constexpr auto ValuesOf(TargetableType) {
  using enum TargetableType;
  return platform::Enumeration<HardCurrency, Entity, PermaItemChest, PermaItem, EntityPick, Energy, SoftCurrency,
                               EquipmentChest, Equipment, HeroExperience, SeasonPassCurrency, InGameBooster, PiggyBank,
                               MidRunShopCurrency, GuaranteedPicker, SpinButton, Shop, DailyQuest, DailyReward,
                               RelicTab, Achievements, Tournament, RetentionMilestones, ConsecutiveLogins, SeasonPass,
                               Inventory>;
}

// Absent for what goes nowhere: being rid of adverts.
std::optional<TargetableType> GetTargetableType(ClientRewardType rewardType);

class TargetableProviderHolder;

// A derived class that has an Inject of its own describes itself with this as its base.
class Targetable : public platform::Component {
 public:
  static constexpr float RewardTargetPulseMaxSize = 1.2f;
  static constexpr float RewardTargetPulseTime = 0.1f;

  void Inject(TargetableProviderHolder& holder);

  bool Receives(TargetableType type) const;
  platform::Vector2 ScreenPosition() const { return Anchor().WorldRect().Center(); }
  // It stays where it is on the screen.
  void AddChild(platform::Node& other) const;

  // For as long as something is on its way here, or a price asks for what it counts.
  platform::Hold ShowAcquire() { return _acquired.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> HasShowRequests() const {
    return _acquired.OnSharedResourceAccessStatusChange();
  }
  // Does nothing during a pulse.
  platform::Task<> DoPulseAnimation();

  static void Describe(platform::Description<Targetable>& type);

 protected:
  virtual void SetViewActive(bool isActive) { GetNode().SetActive(isActive); }

 private:
  platform::Node& Anchor() const { return _target ? *_target : GetNode(); }
  platform::Task<> Swell();
  platform::Task<> PlayReplacement();

  std::vector<TargetableType> _types;
  bool _showAccordingToAcquired = true;  // it is hidden while nothing is on its way
  platform::Weak<platform::Animator> _pulseAnimationReplacement;
  platform::Weak<platform::Node> _target;  // where things land, if not in the middle

  SharedResourceAccess _acquired;
  platform::Subscription _showing;
  platform::Hold _askedFor;
  bool _isInPulse = false;
};

class TargetableProviderHolder {
 public:
  void AddTarget(Targetable& target);

  // Shows its counters, also one that comes later.
  platform::Hold AskFor(TargetableType type) { return _prices[type].Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsAskedFor(TargetableType type) {
    return _prices[type].OnSharedResourceAccessStatusChange();
  }

  platform::Weak<Targetable> GeFlyTarget(TargetableType type, bool logError = true) const;
  // Only a kind that should have one is logged.
  platform::Weak<Targetable> GeFlyTarget(ClientRewardType rewardType) const;

 private:
  std::vector<platform::Weak<Targetable>> _targets;  // the newest last
  std::map<TargetableType, SharedResourceAccess> _prices;
};

}  // namespace client
