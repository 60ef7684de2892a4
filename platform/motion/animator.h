// Plays clips on the nodes below it, chosen by parameters that code sets. assets/animators/README.md tells how to write
// one:
//
//   Animator:
//     states:
//       opening: {seconds: 0.26, play: {scroll.scale: 1 0 > 1 1 OutBack}, marks: [Finished]}
//       closing: {when: Close, seconds: 0.15, play: {self.alpha: 1 > 0}}
//
// It runs between update and late update, and takes its first pose before it is first drawn. Deactivating its node
// makes it forget state and parameters, and those set meanwhile are lost. Hooks and called operations may use it
// freely.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/ordered_map.h"
#include "platform/motion/state_behaviour.h"
#include "platform/scene/component.h"

namespace platform {

class AnimatorMachine;
class AudioClip;

// As files write it.
struct AnimatorState {
  std::string When = {};
  float Seconds = 0;
  bool Loop = false;
  float Fade = 0;
  OrderedMap<std::string, std::string> Play = {};
  std::vector<std::string> Calls = {};
  Ref<const AudioClip> Sound = {};
  std::string Then = {};
  OrderedMap<std::string, std::string> To = {};
  std::vector<std::string> Marks = {};
  std::vector<Ref<StateBehaviour>> Behaviours = {};

  static void Describe(Description<AnimatorState>& type);
};

struct AnimatorLayer {
  OrderedMap<std::string, AnimatorState> States = {};
  float Weight = 1;

  static void Describe(Description<AnimatorLayer>& type);
};

// Read when the animator is first used.
struct AnimatorDefinition {
  OrderedMap<std::string, AnimatorState> States = {};
  std::vector<AnimatorLayer> Layers = {};  // over the first, which States is
  OrderedMap<std::int32_t, std::vector<std::string>> Shows = {};
  std::string By = "StateAnimator";
  bool IsRealTime = false;
};

class Animator final : public Component, public AnimatorDefinition {
 public:
  explicit Animator(AnimatorDefinition definition = {});
  ~Animator() override;

  // These take effect at its next update. A trigger stays set until a transition uses it.
  void SetInteger(std::string_view parameter, std::int32_t value);
  void SetBool(std::string_view parameter, bool value) { SetInteger(parameter, value); }
  void SetTrigger(std::string_view parameter);
  std::int32_t GetInteger(std::string_view parameter);
  bool GetBool(std::string_view parameter) { return GetInteger(parameter) != 0; }

  // 0 from inside a called operation stops the clip right there.
  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  void SetLayerWeight(int layer, float weight);

  // No name before its first update.
  AnimatorStateInfo CurrentState(int layer = 0);
  // At once; the pose follows at the next update. An unknown state throws.
  void Play(std::string_view state, float normalizedTime = 0, int layer = 0);
  // Moves on by so many seconds, whatever the clock says.
  void Advance(float seconds);
  // Forgets state and parameters.
  void Rebind();
  // The same, and takes its first pose.
  void Reset();
  void SetCurrentAnimationNormalizedTime(float skipToNormalizedTime);
  // One clip from either end, for an animator that does nothing else.
  Routine PlayClip(std::string state, bool isReversed, float speed, std::function<void()> onComplete = nullptr);

  // In the order of their states. They are there before it wakes, and stay the same.
  template <class T>
  std::vector<Ref<T>> GetBehaviours() {
    std::vector<Ref<T>> found;
    for (const Ref<StateBehaviour>& behaviour : AllBehaviours()) {
      if (Ref<T> typed = behaviour.As<T>()) found.push_back(std::move(typed));
    }
    return found;
  }

  void Check(Problems& problems) const override;
  static void Describe(Description<Animator>& type);

 private:
  friend class RunningAnimators;

  void OnEnable() override;
  void OnDisable() override;
  AnimatorMachine& Machine();
  std::vector<Ref<StateBehaviour>> AllBehaviours();

  float _speed = 1;
  bool _isInList = false;
  std::unique_ptr<AnimatorMachine> _machine;
};

}  // namespace platform
