#include <fmt/core.h>

#include <algorithm>
#include <set>

#include "platform/motion/animator_machine.h"
#include "platform/scene/problems.h"

namespace platform {
namespace {

// Creates a state for each number, and a first one that shows nothing.
OrderedMap<std::string, AnimatorState> StatesThatShow(const AnimatorDefinition& definition) {
  AnimatorState nothing;
  for (const auto& [number, nodes] : definition.Shows) {
    for (const std::string& node : nodes) nothing.Play[node + ".active"] = "false";
    nothing.When += fmt::format("{}{} != {}", nothing.When.empty() ? "" : " and ", definition.By, number);
  }
  OrderedMap<std::string, AnimatorState> states{{"shows", nothing}};
  for (const auto& [number, nodes] : definition.Shows) {
    AnimatorState showing{.When = fmt::format("{} = {}", definition.By, number), .Play = nothing.Play};
    for (const std::string& node : nodes) showing.Play[node + ".active"] = "true";
    states.Set(fmt::format("shows {}", number), std::move(showing));
  }
  return states;
}

}  // namespace

AnimatorMachine::AnimatorMachine(const AnimatorDefinition& definition, Node& root, Problems& problems) {
  AddLayer(definition.States, 1, root, problems);
  for (const AnimatorLayer& layer : definition.Layers) AddLayer(layer.States, layer.Weight, root, problems);
  if (!definition.Shows.IsEmpty()) AddLayer(StatesThatShow(definition), 1, root, problems);
}

void AnimatorMachine::AddLayer(const OrderedMap<std::string, AnimatorState>& states, float weight, Node& root,
                               Problems& problems) {
  Layer& layer = _layers.emplace_back();
  layer.Weight = weight;
  // All states are created first, because they refer to each other.
  for (const auto& [name, authored] : states) layer.States.emplace_back().Name = name;
  for (State& state : layer.States) BuildState(state, states.At(state.Name), layer, root, problems);
  if (layer.States.empty()) layer.States.emplace_back().Name = "idle";
}

void AnimatorMachine::BuildState(State& state, const AnimatorState& authored, const Layer& layer, Node& root,
                                 Problems& problems) {
  const auto attempt = [&](std::string_view what, FunctionRef<void()> build) {
    try {
      build();
    } catch (const Exception& error) {
      problems.Add(fmt::format("Animator state '{}', {}: {}", state.Name, what, error.Message()));
    }
  };

  attempt("seconds", [&] {
    const bool isTimed = authored.Seconds >= 0.001f;
    if (!isTimed && (authored.Seconds != 0 || authored.Loop)) throw Exception("that is no length for it");
    state.Seconds = authored.Seconds;
    state.Loop = authored.Loop;
  });
  state.Fade = authored.Fade;
  state.Sound = authored.Sound;
  attempt("when", [&] { state.When = Condition(authored.When, Parameters); });
  if (!authored.Then.empty()) attempt("then", [&] { state.Then = &FindState(layer, authored.Then); });
  for (const auto& [next, condition] : authored.To) {
    attempt("to", [&] { state.To.emplace_back(&FindState(layer, next), Condition(condition, Parameters)); });
  }

  for (const auto& [target, keys] : authored.Play) {
    attempt(target, [&] {
      const Channel channel(root, target);
      const Track track(channel, keys);
      const std::size_t index = std::ranges::find(_outputs, channel, &Output::Channel) - _outputs.begin();
      if (index == _outputs.size()) _outputs.push_back({channel, channel.Read(), channel.Read(), {}});
      state.Tracks.resize(_outputs.size());
      state.Tracks[index] = track;
    });
  }
  for (const std::string& text : authored.Calls) {
    attempt(text, [&] {
      const ClipCall call(root, text);
      state.Calls.insert(std::ranges::upper_bound(state.Calls, call.Time, {}, &ClipCall::Time), call);
    });
  }

  state.Behaviours = authored.Behaviours;
  for (const std::string& name : authored.Marks) {
    state.Behaviours.push_back(MakeMark(name));
    if (!state.Behaviours.back()) attempt(name, [] { throw Exception("there is no such mark"); });
  }
  std::erase(state.Behaviours, nullptr);
  for (const Ref<StateBehaviour>& behaviour : state.Behaviours) {
    behaviour->Place = state.Name + " of " + root.ToString();
    Behaviours.push_back(behaviour);
  }
}

const AnimatorMachine::State& AnimatorMachine::FindState(const Layer& layer, std::string_view name) {
  const auto state = std::ranges::find(layer.States, name, &State::Name);
  if (state == layer.States.end()) throw Exception(fmt::format("there is no state '{}'", name));
  return *state;
}

void AnimatorMachine::CheckBehaviours(Problems& problems) const {
  std::set<std::string> tags;
  for (const Layer& layer : _layers) {
    std::vector<const State*> reachable;
    const auto reach = [&reachable](const State* state) {
      if (state && std::ranges::count(reachable, state) == 0) reachable.push_back(state);
    };
    reach(&layer.States.front());
    for (const State& state : layer.States) reach(state.When.IsEmpty() ? nullptr : &state);
    for (std::size_t i = 0; i < reachable.size(); ++i) {
      reach(reachable[i]->Then);
      for (const auto& [next, condition] : reachable[i]->To) reach(next);
    }

    for (const State& state : layer.States) {
      const bool anotherCutsIn = std::ranges::any_of(
          layer.States, [&state](const State& other) { return &other != &state && !other.When.IsEmpty(); });
      const StateOutlook outlook{state.Seconds, state.Then != nullptr,
                                 state.Then || !state.To.empty() || anotherCutsIn};
      for (const Ref<StateBehaviour>& behaviour : state.Behaviours) {
        behaviour->Check(outlook, problems);
        const std::string tag = behaviour->Tag();
        if (tag.empty()) continue;
        if (!tags.insert(tag).second) problems.Add(fmt::format("The animator has {} twice", tag));
        if (std::ranges::count(reachable, &state) == 0) {
          problems.Add(fmt::format("Nothing leads to the state '{}', which has {}", state.Name, tag));
        }
      }
    }
  }
}

}  // namespace platform
