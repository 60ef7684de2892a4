#include "engine/contracts/context.h"

#include <atomic>

namespace engine {

namespace {

// Each thread uses its own range of numbers, so that no number is used twice in the process.
std::uint64_t NextActivation() {
  static std::atomic<std::uint64_t> threads = 0;
  thread_local std::uint64_t last = 0;
  if (last == 0) last = ++threads << 40;
  return ++last;
}

}  // namespace

void IGameSpinContext::SetActiveComponent(const IGameComponent& component) {
  _activeComponent = &component;
  _activation = NextActivation();
}

platform::Guid IGameSpinContext::ActiveComponentEventId() const {
  static const platform::Guid process = platform::Guid::New();
  return _activation == 0 ? platform::Guid() : platform::Guid(process.High(), _activation);
}

}  // namespace engine
