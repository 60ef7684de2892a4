#include "platform/motion/state_behaviour.h"

#include <map>

namespace platform {
namespace {

// Not PerApplication, because it is filled before it is used and never changes, like the index of descriptions.
std::map<std::string, std::function<Ref<StateBehaviour>()>, std::less<>>& TheMarks() {
  static std::map<std::string, std::function<Ref<StateBehaviour>()>, std::less<>> marks;
  return marks;
}

}  // namespace

void RegisterMark(std::string name, std::function<Ref<StateBehaviour>()> make) {
  TheMarks().try_emplace(std::move(name), std::move(make));
}

Ref<StateBehaviour> MakeMark(std::string_view name) {
  const auto mark = TheMarks().find(name);
  return mark == TheMarks().end() ? nullptr : mark->second();
}

}  // namespace platform
