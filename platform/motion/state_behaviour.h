// Code that goes along with a state of an animator. Each animator has its own.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/core/ref.h"

namespace platform {

class Animator;
class Problems;

struct AnimatorStateInfo {
  std::string_view Name;
  int Layer = 0;
  float Length = 0;  // seconds
  // Plays of the clip so far. It grows beyond 1 whether the clip loops or not; without a length it begins there.
  float NormalizedTime = 0;
};

// What can be said of a state without playing it.
struct StateOutlook {
  float Length = 0;
  bool EndsByItself = false;
  bool CanBeLeft = false;  // by itself or by a parameter
};

class StateBehaviour : public Object {
 public:
  // "opening of OutOfSpins/scroll"
  std::string ToString() const override { return Place; }
  std::string Place;

  virtual void OnStateEnter(Animator&, const AnimatorStateInfo&) {}
  virtual void OnStateUpdate(Animator&, const AnimatorStateInfo&) {}
  // Not when the animator is deactivated or rebound.
  virtual void OnStateExit(Animator&, const AnimatorStateInfo&) {}
  virtual void OnDestroy() {}

  // For one that code looks up and waits for: an animator has each tag once, on a state that can be reached.
  virtual std::string Tag() const { return {}; }
  virtual void Check(const StateOutlook&, Problems&) const {}
};

// Lets files ask for a behaviour with its usual settings by one word: `marks: [Finished]`. Part of registering types.
void RegisterMark(std::string name, std::function<Ref<StateBehaviour>()> make);
// Absent for an unknown word.
Ref<StateBehaviour> MakeMark(std::string_view name);

}  // namespace platform
