#include "client/run/loop/run_stopped_notice.h"

#include "platform/device/application_events.h"

namespace client {

platform::Task<> RunStoppedNotice::AskToPlayOn() {
  co_await Show();
  platform::TheApplicationEvents().WantsToRestart = true;
}

}  // namespace client
