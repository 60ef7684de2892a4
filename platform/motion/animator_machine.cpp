/*
 * Runs a layered state machine frame by frame and writes the blended result to channels of nodes
 * and components. For each layer, Advance asks TakeTransition for a next state, switches with
 * Enter, and moves the clock and makes the timed calls in RunClip; ShowPose then mixes the layers
 * and writes what has changed. Hooks and clip calls may lead back into Play or Rewind, so
 * Layer::Visit is compared after them, and the outer code gives up if it differs. The layers share
 * one fade.
 */
#include "platform/motion/animator_machine.h"

#include <algorithm>
#include <cmath>

#include "platform/sound/audio_source.h"

namespace platform {

void AnimatorMachine::SetWeight(int layer, float weight) {
  _layers.at(layer).Weight = std::clamp(weight, 0.0f, 1.0f);
  _isPoseStale = true;
}

void AnimatorMachine::Rewind() {
  for (AnimatorParameters::Parameter& parameter : Parameters.All) parameter.Value = 0, parameter.IsTrigger = false;
  for (Layer& layer : _layers) {
    layer.Current = layer.Chosen = nullptr;
    ++layer.Visit;
  }
  _fadeLeft = 0;
}

AnimatorStateInfo AnimatorMachine::InfoOf(const Layer& layer) const {
  if (!layer.Current) return {};
  const float length = layer.Current->Seconds;
  // A state without length counts as finished from the start: 1 at once, and 1.5 after half a
  // second. The index comes from the address, so the layer must be an element of _layers.
  return {layer.Current->Name, static_cast<int>(&layer - _layers.data()), length,
          static_cast<float>(length > 0 ? layer.Time / length : 1 + layer.Time)};
}

void AnimatorMachine::Tell(Animator& animator, Layer& layer,
                           void (StateBehaviour::*hook)(Animator&, const AnimatorStateInfo&)) {
  const State* const state = layer.Current;
  if (!state) return;
  for (const Ref<StateBehaviour>& behaviour : state->Behaviours) {
    if (layer.Current == state) RunGuarded([&] { (*behaviour.*hook)(animator, InfoOf(layer)); });
  }
}

void AnimatorMachine::Enter(Animator& animator, Layer& layer, const State& state, float normalizedTime) {
  const bool isFirst = !layer.Current;
  const std::uint64_t visit = layer.Visit;
  Tell(animator, layer, &StateBehaviour::OnStateExit);
  // The exit hook has itself started another state or rewound the machine, and that later decision
  // wins.
  if (layer.Visit != visit) return;

  ++layer.Visit;
  layer.Current = &state;
  layer.Time = static_cast<double>(normalizedTime) * state.Seconds;
  // Calls before the starting point are skipped.
  const float loops = state.Loop ? std::floor(normalizedTime) : 0;
  // Starting a loop at 2.25 with calls at 0 and 0.5: two whole loops count 4, and the call at 0
  // lies before 0.25, so CallsMade is 5. A call exactly at the starting point is still made.
  layer.CallsMade =
      static_cast<std::size_t>(loops) * state.Calls.size() +
      (std::ranges::lower_bound(state.Calls, normalizedTime - loops, {}, &ClipCall::Time) - state.Calls.begin());
  _isPoseStale = _hasEnteredState = true;
  // Without a fade of its own, a state on the first layer ends a running fade, while one on a
  // higher layer leaves it alone. Starting from Shown lets an interrupted fade continue without a
  // jump.
  if (!isFirst && (state.Fade > 0 || &layer == &_layers.front())) {
    _fadeLeft = _fadeSeconds = state.Fade;
    for (Output& output : _outputs) output.FadingFrom = output.Shown;
  }
  if (state.Sound) PlaySoundOnce(state.Sound);
  Tell(animator, layer, &StateBehaviour::OnStateEnter);
}

void AnimatorMachine::Play(Animator& animator, std::string_view name, float normalizedTime, int index) {
  Layer& layer = _layers.at(index);
  const State& state = FindState(layer, name);
  // If the state is already active, only its time changes, so there must be no exit.
  if (layer.Current == &state) layer.Current = nullptr;
  Enter(animator, layer, state, normalizedTime > 0 ? std::min(normalizedTime, 1e6f) : 0);
}

const AnimatorMachine::State* AnimatorMachine::TakeTransition(Layer& layer) {
  // A condition without a trigger counts only when it becomes true. So its state may lead to other states while it
  // stays true.
  const auto holding =
      std::ranges::find_if(layer.States, [this](const State& state) { return state.When.Holds(Parameters); });
  const State* const chosen = holding == layer.States.end() ? nullptr : &*holding;
  if (std::exchange(layer.Chosen, chosen) != chosen && chosen && chosen != layer.Current) return chosen;
  if (!layer.Current) return &layer.States.front();

  // These apply from whichever state is current. The transitions of the current state itself come
  // last.
  for (const State& state : layer.States) {
    if (state.When.TakeTriggers(Parameters)) return &state;
  }
  for (const auto& [next, condition] : layer.Current->To) {
    if (condition.Holds(Parameters) || condition.TakeTriggers(Parameters)) return next;
  }
  return nullptr;
}

void AnimatorMachine::RunClip(Animator& animator, Layer& layer, float seconds) {
  const State& state = *layer.Current;
  const std::uint64_t visit = layer.Visit;
  const double until = std::max(layer.Time + seconds, 0.0);
  // A clip that does not loop still needs a pose in the step that crosses its end: with a length
  // of 1 second, the step from 0.9 to 1.1 does, the next one does not.
  if (seconds != 0 && (state.Loop || std::min(layer.Time, until) < state.Seconds)) _isPoseStale = true;

  while (!state.Calls.empty() && animator.Speed() > 0 && (state.Loop || layer.CallsMade < state.Calls.size())) {
    const ClipCall& call = state.Calls[layer.CallsMade % state.Calls.size()];
    // With two calls, CallsMade 5 means call 1 of loop 2. At 0.5 of a clip of 2 seconds, it is due
    // at (2 + 0.5) * 2 = 5 seconds.
    const double time = (static_cast<double>(layer.CallsMade / state.Calls.size()) + call.Time) * state.Seconds;
    if (time > until) break;
    ++layer.CallsMade;
    layer.Time = time;
    call.Run();
    // If the call has stopped the animator, the time stays at that call and later calls wait. If
    // it has changed the state, Time already belongs to the new one.
    if (layer.Visit != visit || animator.Speed() == 0) return;
  }
  layer.Time = until;
}

void AnimatorMachine::Advance(Animator& animator, float seconds) {
  // Checked before the subtraction, so that the frame in which the fade reaches 0 still writes the
  // final values.
  _isPoseStale |= _fadeLeft > 0;
  _fadeLeft -= std::min(std::abs(seconds), _fadeLeft);

  for (Layer& layer : _layers) {
    // The limit is for conditions that activate each other without end. They continue in the next frame.
    std::size_t transitions = 0;
    while (animator.GetNode().IsActive() && transitions <= layer.States.size()) {
      const State* const next = TakeTransition(layer);
      if (!next) break;
      Enter(animator, layer, *next);
      ++transitions;
    }
    if (!layer.Current) continue;

    // After a transition, the new state first shows its beginning for one frame.
    const std::uint64_t visit = layer.Visit;
    RunClip(animator, layer, transitions > 0 ? 0 : seconds);
    if (layer.Visit == visit) Tell(animator, layer, &StateBehaviour::OnStateUpdate);
    if (layer.Visit == visit && layer.Current->Then && layer.Time >= layer.Current->Seconds && animator.Speed() > 0) {
      Enter(animator, layer, *layer.Current->Then);
    }
  }
  if (_isPoseStale) ShowPose();
}

void AnimatorMachine::ShowPose() {
  _isPoseStale = false;
  const bool hasEnteredState = std::exchange(_hasEnteredState, false);
  // The loop checks HasStarted(), because writing a value may deactivate the animator's own node.
  for (std::size_t i = 0; i < _outputs.size() && HasStarted(); ++i) {
    Output& output = _outputs[i];
    ChannelValue value = output.AtRest;
    bool isDriven = false;
    for (const Layer& layer : _layers) {
      const State* const state = layer.Current;
      if (!state || i >= state->Tracks.size() || !state->Tracks[i] || layer.Weight == 0) continue;
      const float time = InfoOf(layer).NormalizedTime;
      const ChannelValue sample =
          state->Tracks[i]->Sample(output.Channel, state->Loop ? time - std::floor(time) : time);
      value = output.Channel.Mix(value, sample, layer.Weight);
      isDriven = true;
    }
    if (_fadeLeft > 0) {
      // Values that cannot be blended change at the start of the fade.
      const ChannelValue& from = output.Channel.IsBlended() ? output.FadingFrom : value;
      // With 0.1 of 0.4 seconds left, the progress is 0.75, which OutQuad turns into 0.9375.
      value = output.Channel.Mix(from, value, Evaluate(Ease::OutQuad, 1 - _fadeLeft / _fadeSeconds));
    }
    // After a state change, driven channels are written even if they equal Shown, since other code
    // may have changed the target in between.
    if (value == output.Shown && !(isDriven && hasEnteredState)) continue;
    output.Shown = value;
    output.Channel.Write(value);
  }
}

}  // namespace platform
