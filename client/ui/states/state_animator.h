// Lets the looks of a screen depend on its own enumeration. The number of the state is given to the animator's
// parameter "StateAnimator", even if the state was set while the node was hidden:
//
//   class RunEndAnimator final : public StateAnimator<RunEnd> {};
//   {RunEndAnimator: , Animator: {shows: {0: [defeat], 1: [victory]}}}
#pragma once

#include <cstdint>
#include <string>

#include "client/utils/animation/animator_helpers.h"
#include "platform/core/type_name.h"

namespace client {

// The part that doesn't depend on the enumeration.
class StateAnimatorBase : public EnableAwareAnimator {
 public:
  static void Describe(platform::Description<StateAnimatorBase>& type);

 protected:
  void Show(std::int32_t state);

 private:
  std::string _animatorStateNameOverride;
};

class PlayerPrefsStateAnimatorBase : public StateAnimatorBase {
 public:
  static void Describe(platform::Description<PlayerPrefsStateAnimatorBase>& type);

 protected:
  bool DidShow(const std::string& enumeration, const std::string& state) const;
  void SetDidShow(const std::string& enumeration, const std::string& state) const;

 private:
  std::string KeyOf(const std::string& enumeration, const std::string& state) const;

  std::string _key;
};

template <platform::NamedEnumeration T, class Base = StateAnimatorBase>
class StateAnimator : public Base {
 public:
  T State() const { return _state; }
  virtual void SetState(T state) {
    _state = state;
    this->Show(static_cast<std::int32_t>(state));
  }

 private:
  T _state{};
};

// For animations that play only once on a device. The flag "IsFirstTime" + the state's name is set when the component
// is first enabled in that state. Components with the same `key` share this information.
template <platform::NamedEnumeration T>
class PlayerPrefsStateAnimator : public StateAnimator<T, PlayerPrefsStateAnimatorBase> {
 public:
  bool DidShowFirstTime(T state) const { return this->DidShow(Name(), platform::ToString(state)); }
  void SetDidShowFirstTime(T state) { this->SetDidShow(Name(), platform::ToString(state)); }

  void SyncAnimatorState() override {
    const T state = this->State();
    this->Animator().SetBool("IsFirstTime" + platform::ToString(state), !DidShowFirstTime(state));
    EnableAwareAnimator::SyncAnimatorState();
    SetDidShowFirstTime(state);
  }

 private:
  static std::string Name() { return platform::ShortTypeName(typeid(T)); }
};

enum class LockedFeature : std::int32_t { Locked = 1, Unlocked, PlayUnlock, Selected };
constexpr auto ValuesOf(LockedFeature) {
  using enum LockedFeature;
  return platform::Enumeration<Locked, Unlocked, PlayUnlock, Selected>;
}

// For buttons of features that can be unlocked.
class LockedFeaturesStateAnimator final : public PlayerPrefsStateAnimator<LockedFeature> {};

enum class QuestRerollStateType : std::int32_t { CanReroll, InProgress, QuestCompleted, CanClaim, OnCooldown };
constexpr auto ValuesOf(QuestRerollStateType) {
  using enum QuestRerollStateType;
  return platform::Enumeration<CanReroll, InProgress, QuestCompleted, CanClaim, OnCooldown>;
}

class QuestRerollAnimatorState final : public StateAnimator<QuestRerollStateType> {};

}  // namespace client
