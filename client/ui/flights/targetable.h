// The places on the screen to which rewards fly. A node becomes a target by naming what it receives:
//
//   Targetable: {types: [RemoveToken], target: icon, showAccordingToAcquired: false}
//
// If several targets have the same type, the newest is used. So a screen's own counter replaces that of the top bar
// while the screen is loaded.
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
  // Features, for the moment when they are unlocked.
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

// Absent if the reward has no target, such as the removal of adverts.
std::optional<TargetableType> GetTargetableType(ClientRewardType rewardType);

class TargetableProviderHolder;

// If a derived class has its own Inject, its Describe must name this class as its base.
class Targetable : public platform::Component {
 public:
  static constexpr float RewardTargetPulseMaxSize = 1.2f;
  static constexpr float RewardTargetPulseTime = 0.1f;

  struct Needs {
    TargetableProviderHolder& Targets;
  };
  void Inject(const Needs& needs);

  bool Receives(TargetableType type) const;
  platform::Vector2 ScreenPosition() const { return Anchor().WorldRect().Center(); }
  // The node keeps its position on the screen.
  void AddChild(platform::Node& other) const;

  // Keeps the target visible while something flies to it or a price needs its counter.
  platform::Hold ShowAcquire() { return _acquired.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> HasShowRequests() const {
    return _acquired.OnSharedResourceAccessStatusChange();
  }
  // Does nothing if the target is pulsing already.
  platform::Task<> DoPulseAnimation();

  static void Describe(platform::Description<Targetable>& type);

 protected:
  virtual void SetViewActive(bool isActive) { GetNode().SetActive(isActive); }

 private:
  platform::Node& Anchor() const { return _target ? *_target : GetNode(); }
  platform::Task<> Swell();
  platform::Task<> PlayReplacement();

  std::vector<TargetableType> _types;
  bool _showAccordingToAcquired = true;  // hides the node while nothing flies to it
  platform::Weak<platform::Animator> _pulseAnimationReplacement;
  platform::Weak<platform::Node> _target;  // where things arrive; if absent, in the middle

  SharedResourceAccess _acquired;
  platform::Subscription _showing;
  platform::Hold _askedFor;
  bool _isInPulse = false;
};

class TargetableProviderHolder {
 public:
  void AddTarget(Targetable& target);

  // Shows all counters of this type, including those that are created later.
  platform::Hold AskFor(TargetableType type) { return _prices[type].Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsAskedFor(TargetableType type) {
    return _prices[type].OnSharedResourceAccessStatusChange();
  }

  platform::Weak<Targetable> GeFlyTarget(TargetableType type, bool logError = true) const;
  // Logs a missing target only if this type of reward should have one.
  platform::Weak<Targetable> GeFlyTarget(ClientRewardType rewardType) const;

 private:
  std::vector<platform::Weak<Targetable>> _targets;  // the newest one is last
  std::map<TargetableType, SharedResourceAccess> _prices;
};

}  // namespace client
