#include "client/run/machine/safety_net.h"

#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"

namespace client {

using platform::Task;

namespace {

void Report(const Task<>& failed, std::string name) {
  try {
    failed.Result();
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, std::move(name));
  }
}

}  // namespace

SafetyNet::SafetyNet(ScenesController& scenes) : _scenes(scenes), _openBefore(scenes.OpenedScenesIndex().Items()) {}

Task<bool> SafetyNet::Carries(Task<> step, std::string name) const {
  co_await step.End();
  if (platform::Lifetime::Current()->IsClosed()) throw platform::ScopeClosed();
  if (!step.IsFaulted() && !step.IsCancelled()) co_return true;
  if (!step.IsEndedByClosing()) Report(step, std::move(name));
  co_await UnlessClosed(_scenes.UnloadPopupsExcept(_openBefore));
  co_return false;
}

}  // namespace client
