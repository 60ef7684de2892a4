// Plays animation clips on the nodes below it. Parameters, which code sets, determine the clips.
// assets/animators/README.md explains how to write an animator:
//
//   Animator:
//     states:
//       opening: {seconds: 0.26, play: {scroll.scale: 1 0 > 1 1 OutBack}, marks: [Finished]}
//       closing: {when: Close, seconds: 0.15, play: {self.alpha: 1 > 0}}
//
// Animators are updated between the phases for update and late update. The first pose is set before the node is first
// drawn. If the node is deactivated, the state and the parameters are reset. Parameters that are set while it is
// inactive are lost. Hooks and called operations may use the animator freely.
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

// The format in files.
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

// Evaluated when the animator is first used.
struct AnimatorDefinition {
  OrderedMap<std::string, AnimatorState> States = {};
  std::vector<AnimatorLayer> Layers = {};  // additional layers; the first one is `States`
  OrderedMap<std::int32_t, std::vector<std::string>> Shows = {};
  std::string By = "StateAnimator";
  bool IsRealTime = false;
};

class Animator final : public Component, public AnimatorDefinition {
 public:
  explicit Animator(AnimatorDefinition definition = {});
  ~Animator() override;

  // These take effect at the next update. A trigger stays set until a transition uses it.
  void SetInteger(std::string_view parameter, std::int32_t value);
  void SetBool(std::string_view parameter, bool value) { SetInteger(parameter, value); }
  void SetTrigger(std::string_view parameter);
  std::int32_t GetInteger(std::string_view parameter);
  bool GetBool(std::string_view parameter) { return GetInteger(parameter) != 0; }

  // If a called operation sets 0, the clip stops exactly there.
  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  void SetLayerWeight(int layer, float weight);

  // The name is empty before the first update.
  AnimatorStateInfo CurrentState(int layer = 0);
  // Changes the state at once. The pose follows at the next update. Throws if there is no such state.
  void Play(std::string_view state, float normalizedTime = 0, int layer = 0);
  // Advances the animation by this time, independently of the clock.
  void Advance(float seconds);
  // Resets the state and the parameters.
  void Rebind();
  // The same, and also sets the first pose.
  void Reset();
  void SetCurrentAnimationNormalizedTime(float skipToNormalizedTime);
  // Plays a single clip forwards or backwards, for animators that do nothing else.
  Routine PlayClip(std::string state, bool isReversed, float speed, std::function<void()> onComplete = nullptr);

  // In the order of their states. They exist before the animator is active, and never change.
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
