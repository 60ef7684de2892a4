// Code that runs with a state of an animator. Each animator has its own instance.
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
  // How often the clip has been played so far. The number also grows beyond 1 if the clip doesn't loop. For a state
  // without a length, it starts at 1.
  float NormalizedTime = 0;
};

// Facts about a state that are known without playing it.
struct StateOutlook {
  float Length = 0;
  bool EndsByItself = false;
  bool CanBeLeft = false;  // automatically or by a parameter
};

class StateBehaviour : public Object {
 public:
  // For example "opening of OutOfSpins/scroll".
  std::string ToString() const override { return Place; }
  std::string Place;

  virtual void OnStateEnter(Animator&, const AnimatorStateInfo&) {}
  virtual void OnStateUpdate(Animator&, const AnimatorStateInfo&) {}
  // Not called if the animator is deactivated or reset.
  virtual void OnStateExit(Animator&, const AnimatorStateInfo&) {}
  virtual void OnDestroy() {}

  // Code finds the behaviour by this tag and waits for it. An animator may contain each tag only once, on a state that
  // can be reached.
  virtual std::string Tag() const { return {}; }
  virtual void Check(const StateOutlook&, Problems&) const {}
};

// Allows files to add a behaviour with its default settings by a single word: `marks: [Finished]`. Call it when types
// are registered.
void RegisterMark(std::string name, std::function<Ref<StateBehaviour>()> make);
// Returns nothing if the word is unknown.
Ref<StateBehaviour> MakeMark(std::string_view name);

}  // namespace platform
