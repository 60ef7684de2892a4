#include "platform/host/host.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/motion/module.h"
#include "platform/scene/scenes.h"
#include "platform/sound/audio_source.h"
#include "platform/sound/module.h"
#include "platform/ui/input/module.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/module.h"

namespace platform {

namespace {

void LogUnobserved(std::exception_ptr error) {
  try {
    std::rethrow_exception(error);
  } catch (const CancelledException&) {
  } catch (const ScopeClosed&) {
  } catch (...) {
    Log::Exception(error);
  }
}

void Change(bool& state, const Event<bool>& changed, bool value) {
  if (std::exchange(state, value) != value) changed.SafeInvoke(value);
}

// Returns freed memory to the system. Each thread keeps what it has freed, and after a few runs this is a third of the
// game's memory.
void ReturnFreeMemory() {
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

}  // namespace

void RegisterStageComponents() {
  RegisterUiComponents();
  RegisterInputComponents();
  RegisterMotionComponents();
  RegisterSoundComponents();
}

Host::Host(const Game& game, const Launch& launch, const std::function<void()>& prepare) : _application(std::in_place) {
  _formerHandler = SetUnobservedTaskHandler(LogUnobserved);
  try {
    RegisterStageComponents();
    Application::Loop().SetLongestScaledStep(std::chrono::milliseconds(50));
    Preferences& preferences = PerApplication<Preferences>();
    if (!launch.Home.empty()) {
      _homeLock.emplace(launch.Home);
      preferences.Open(launch.Home + "/preferences");
    }
    PerApplication<Pointer>();
    _watching = TheScenes().SceneLoaded.Add([this](Scene& scene) {
      std::erase_if(_scenes, [](const WatchedScene& other) { return !other.Life->Body; });
      _scenes.push_back({scene.Name(), scene.GetLife()});
    });
    if (prepare) prepare();
    game.Start(launch);
    _scenes.push_back({"Global", TheScenes().Global().GetLife()});
  } catch (...) {
    End();
    throw;
  }
}

Host::~Host() {
  ApplicationEvents& events = TheApplicationEvents();
  if (!events.WantsToRestart) {
    Feed({WindowEvent::Kind::FocusLost});
    Feed({WindowEvent::Kind::Paused});
    events.IsQuitting = true;
    events.Quitting.SafeInvoke();
  }
  End();
}

void Host::End() {
  TheScenes().CloseAll();
  Application::End();
  PerApplication<Preferences>().Save();
  for (const WatchedScene& scene : _scenes) {
    if (scene.Life->Body) Log::Error("The scope of " + scene.Name + " is still in use at the end");
  }
  _watching.Dispose();
  _silence.Dispose();
  _application.reset();
  SetUnobservedTaskHandler(_formerHandler);
}

void Host::Feed(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  ApplicationEvents& events = TheApplicationEvents();
  if (event.What == FocusLost || event.What == FocusGained) {
    Change(events.HasFocus, events.FocusChanged, event.What == FocusGained);
  } else if (event.What == Paused || event.What == Resumed) {
    Change(events.IsPaused, events.PauseChanged, event.What == Paused);
    _silence = events.IsPaused ? TheMixer().Pause() : Hold();
    if (!events.IsPaused) return;
    // The system of a phone may end a paused program at any time, and it starts with those that use most memory.
    PerApplication<Preferences>().Save();
    ReturnFreeMemory();
  } else if (event.What == Quit) {
    events.WantsToQuit = true;
  } else {
    TheInput().Feed(event);
  }
}

void Host::SetPlaneSize(Vector2 size) { Node::World().SetSize(size); }

void Host::RunFrame(MainLoop::Duration delta) { Application::Loop().RunFrame(delta); }

bool Host::IsOver() const { return TheApplicationEvents().WantsToQuit || TheApplicationEvents().WantsToRestart; }

}  // namespace platform
