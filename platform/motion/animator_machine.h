// The running form of an animator's definition, which refers to its nodes. Only for this folder.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/motion/animator.h"
#include "platform/motion/clip.h"
#include "platform/motion/parameters.h"

namespace platform {

class AnimatorMachine {
 public:
  // Errors in the definition are listed, and the wrong parts are left out.
  AnimatorMachine(const AnimatorDefinition& definition, Node& root, Problems& problems);
  // Reports tags that are never reached, because code would wait for them forever.
  void CheckBehaviours(Problems& problems) const;

  AnimatorParameters Parameters;
  std::vector<Ref<StateBehaviour>> Behaviours;

  bool HasStarted() const { return _layers.front().Current != nullptr; }
  AnimatorStateInfo CurrentState(int layer) const { return InfoOf(_layers.at(layer)); }
  void SetWeight(int layer, float weight);

  void Play(Animator& animator, std::string_view state, float normalizedTime, int layer);
  void Advance(Animator& animator, float seconds);
  void Rewind();

 private:
  struct State {
    std::string Name;
    float Seconds = 0;
    bool Loop = false;
    float Fade = 0;
    Ref<const AudioClip> Sound;
    Condition When;
    const State* Then = nullptr;
    std::vector<std::pair<const State*, Condition>> To;
    // By the index of the channel; may contain fewer entries than there are channels.
    std::vector<std::optional<Track>> Tracks;
    std::vector<ClipCall> Calls;  // sorted by time
    std::vector<Ref<StateBehaviour>> Behaviours;
  };

  struct Layer {
    std::vector<State> States;
    float Weight = 1;
    const State* Current = nullptr;
    const State* Chosen = nullptr;  // the first state whose `when` was true at the last check
    double Time = 0;                // time in the current state, in seconds
    std::size_t CallsMade = 0;      // in all loops of the clip together
    // Changes with each new state, so that code which calls a hook notices if the hook has changed the state.
    std::uint64_t Visit = 0;
  };

  struct Output {
    platform::Channel Channel;
    ChannelValue AtRest;
    ChannelValue Shown;
    ChannelValue FadingFrom;
  };

  // Defined in animator_building.cpp.
  void AddLayer(const OrderedMap<std::string, AnimatorState>& states, float weight, Node& root, Problems& problems);
  void BuildState(State& state, const AnimatorState& authored, const Layer& layer, Node& root, Problems& problems);
  static const State& FindState(const Layer& layer, std::string_view name);

  AnimatorStateInfo InfoOf(const Layer& layer) const;
  void Tell(Animator& animator, Layer& layer, void (StateBehaviour::*hook)(Animator&, const AnimatorStateInfo&));
  void Enter(Animator& animator, Layer& layer, const State& state, float normalizedTime = 0);
  const State* TakeTransition(Layer& layer);
  void RunClip(Animator& animator, Layer& layer, float seconds);
  void ShowPose();

  std::vector<Layer> _layers;
  std::vector<Output> _outputs;
  float _fadeSeconds = 0;
  float _fadeLeft = 0;
  bool _isPoseStale = true;
  bool _hasEnteredState = false;  // since the pose was last set
};

}  // namespace platform
