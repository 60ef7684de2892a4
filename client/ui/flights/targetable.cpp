/*
 * Connects targets with whatever flies to them or asks for them. A target adds itself to the
 * holder when it is injected, and lookups search the holder's list. Visibility has two levels of
 * requests: those in the holder are for a type, and each target turns them into a single hold on
 * itself. That hold and the holds of flights are counted together, and their status switches the
 * view on and off.
 */
#include "client/ui/flights/targetable.h"

#include <algorithm>
#include <ranges>

#include "client/utils/animation/awaitable_state.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

std::optional<TargetableType> GetTargetableType(ClientRewardType rewardType) {
  switch (rewardType) {
    case ClientRewardType::HardCurrency:
      return TargetableType::HardCurrency;
    case ClientRewardType::Entity:
      return TargetableType::Entity;
    case ClientRewardType::EntityPick:
      return TargetableType::EntityPick;
    case ClientRewardType::SoftCurrency:
      return TargetableType::SoftCurrency;
    case ClientRewardType::EquipmentChest:
      return TargetableType::EquipmentChest;
    case ClientRewardType::Equipment:
      return TargetableType::Equipment;
    case ClientRewardType::SeasonPassCurrency:
      return TargetableType::SeasonPassCurrency;
    case ClientRewardType::InGameResourceGainBooster:
      return TargetableType::InGameBooster;
    case ClientRewardType::PiggyBankCurrency:
      return TargetableType::PiggyBank;
    case ClientRewardType::MidRunShopCurrency:
      return TargetableType::MidRunShopCurrency;
    case ClientRewardType::Experience:
      return TargetableType::HeroExperience;
    case ClientRewardType::RemoveToken:
    case ClientRewardType::RerollToken:
      return TargetableType::Inventory;
    case ClientRewardType::SpinToken:
      return TargetableType::SpinButton;
    case ClientRewardType::GuaranteedPicker:
      return TargetableType::GuaranteedPicker;
    // These rewards have no place on the screen, so a lookup by reward returns null for them
    // without logging an error.
    case ClientRewardType::RemoveInterstitialAds:
    case ClientRewardType::RemoveRewardAds:
      break;
  }
  return std::nullopt;
}

void Targetable::Describe(Description<Targetable>& type) {
  type.Members<&Targetable::_types, &Targetable::_showAccordingToAcquired, &Targetable::_pulseAnimationReplacement,
               &Targetable::_target>()
      .Tagged(Optional{"_pulseAnimationReplacement"})
      .Tagged(Optional{"_target"});
}

void Targetable::Inject(const Needs& needs) {
  TargetableProviderHolder& holder = needs.Targets;
  holder.AddTarget(*this);
  const auto sync = [this, &holder] {
    // One hold stands for all types of the target. If two of them are asked for and one request
    // ends, the other still keeps the target shown.
    const bool isAskedFor =
        std::ranges::any_of(_types, [&](TargetableType type) { return holder.IsAskedFor(type).Value(); });
    // ShowAcquire runs before the old hold is replaced, so a target that stays asked for isn't
    // hidden in between.
    _askedFor = isAskedFor ? ShowAcquire() : Hold();
  };
  // Skips the current value of each type, because the single call of sync below covers them all.
  for (const TargetableType type : _types) holder.IsAskedFor(type).Skip(1).Subscribe(sync).AddTo(UntilDestroyed());
  sync();
  if (!_showAccordingToAcquired) return;
  // Subscribed after sync, so the first value already includes the requests for its types, and a
  // target that is asked for isn't hidden first.
  _showing = HasShowRequests().Subscribe([this](bool hasShowRequests) {
    if (!IsDestroyed()) SetViewActive(hasShowRequests);
  });
}

bool Targetable::Receives(TargetableType type) const { return std::ranges::count(_types, type) > 0; }

void Targetable::AddChild(Node& other) const { other.SetParent(Anchor(), Keep::WorldPlacement); }

Task<> Targetable::DoPulseAnimation() {
  if (std::exchange(_isInPulse, true)) co_return;
  // Resets the flag however the coroutine ends, even by an exception. Otherwise the target could
  // not pulse again.
  const Hold pulsing([this] { _isInPulse = false; });
  co_await (_pulseAnimationReplacement ? PlayReplacement() : Swell());
}

Task<> Targetable::Swell() {
  // Grows to 1.2 and returns to 1, in 0.05 seconds each. The node may be destroyed between the two
  // halves, so each checks first.
  for (const float size : {RewardTargetPulseMaxSize, 1.0f}) {
    if (IsDestroyed()) co_return;
    co_await TweenScale(GetNode(), {size, size, size}, RewardTargetPulseTime / 2).SetClock(Clock::Real);
  }
}

Task<> Targetable::PlayReplacement() {
  // This copy lives in the coroutine, so it can be checked after each await even if the component
  // is gone by then.
  const Weak<Animator> animator = _pulseAnimationReplacement;
  animator->GetNode().SetActive(true);
  animator->Reset();
  co_await Application::Loop().NextFrame();
  if (!animator) co_return;
  const AwaitableMark exit = GetAwaitableExitState(*animator);
  if (exit && animator->GetNode().IsActive()) co_await *exit;
  if (!exit) Log::Error("could not play pulseAnimationReplacement for target " + GetNode().Name());
  if (animator) animator->GetNode().SetActive(false);
}

void TargetableProviderHolder::AddTarget(Targetable& target) {
  // Removes destroyed targets, so that the list doesn't keep growing, and the target itself, so
  // that adding it again makes it the newest instead of a duplicate.
  std::erase_if(_targets, [&](const Weak<Targetable>& known) { return !known || known.Get() == &target; });
  _targets.emplace_back(target);
}

Weak<Targetable> TargetableProviderHolder::GeFlyTarget(TargetableType type, bool logError) const {
  // If A and then B were added for the same type, B is found while it exists, and A again once B
  // is destroyed.
  for (const Weak<Targetable>& target : _targets | std::views::reverse) {
    if (target && target->Receives(type)) return target;
  }
  if (logError) Log::Error("Unable to find target for " + platform::ToString(type));
  return nullptr;
}

Weak<Targetable> TargetableProviderHolder::GeFlyTarget(ClientRewardType rewardType) const {
  const std::optional<TargetableType> type = GetTargetableType(rewardType);
  return type ? GeFlyTarget(*type) : nullptr;
}

}  // namespace client
