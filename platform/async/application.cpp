/*
 * Publishes the running application through one pointer, which the static functions use to reach
 * its loop and lifetime.
 */
#include "platform/async/application.h"

#include <atomic>

namespace platform {

namespace {

std::atomic<Application*> runningApplication = nullptr;

// Ptr makes a missing application throw here.
Application& RunningApplication() { return *Ptr<Application>(runningApplication.load()); }

}  // namespace

Application::Application() { runningApplication = this; }

Application::~Application() {
  End();
  // The pointer is still set at this point, so destructors of the state's objects can use the
  // static functions.
  _state.reset();
  runningApplication = nullptr;
}

bool Application::Exists() { return runningApplication != nullptr; }

MainLoop& Application::Loop() { return RunningApplication()._loop; }

Lifetime& Application::GetLifetime() { return *RunningApplication()._lifetime; }

void Application::End() {
  GetLifetime().Close();
  Loop().EndAllWaits();
}

}  // namespace platform
