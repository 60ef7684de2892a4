/*
 * Runs whole hosts with a small game whose only service, Diary, writes down the application events
 * that reach it. Diary notes its start and each event, and on disposal saves its last note in the
 * preferences, where the next host with the same home finds it. The tests check the journal and
 * the logged errors after the host is gone, so both are declared before it and outlive it.
 */
#include "platform/host/host.h"

#include <filesystem>

#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "platform/scene/scenes.h"
#include "platform/sound/audio_source.h"
#include "tests/support/recorded_log.h"

namespace platform {
namespace hosting {

using Journal = std::vector<std::string>;

struct Diary : IInitializable, IDisposable {
  explicit Diary(Journal& journal) : Notes(journal) {}
  void Initialize() override {
    ApplicationEvents& events = TheApplicationEvents();
    Notes.push_back("start " + PerApplication<Preferences>().GetString("last"));
    events.FocusChanged.Add([this](bool) { Notes.push_back("focus"); }).AddTo(Listening);
    events.PauseChanged.Add([this](bool) { Notes.push_back("pause"); }).AddTo(Listening);
    events.Quitting.Add([this] { Notes.push_back("quit"); }).AddTo(Listening);
    // An hour never passes in these tests, so this task is still waiting when the host ends. It
    // must neither write "woke" nor be reported.
    Doze(Application::Loop().Delay(std::chrono::hours(1))).Forget();
  }
  void Dispose() override { PerApplication<Preferences>().SetString(platform::OfDevice("last"), Notes.back()); }
  Task<> Doze(Task<> alarm) {
    co_await alarm;
    Notes.push_back("woke");
  }

  Journal& Notes;
  DisposalList Listening;
};

Game DiaryGame(Journal& journal) {
  return {"Diary", [&journal](const Launch&) {
            TheAssets().SetFolder("/nowhere");
            TheScenes().StartGlobal([&journal](Scope& scope) {
              scope.RegisterInstance(journal);
              scope.Register<Diary>();
            });
          }};
}

TEST(Host, IsSilentWhileHiddenAndDuringAnAdvertThatOutlastsIt) {
  Journal journal;
  Host host(DiaryGame(journal), {});
  host.Feed({WindowEvent::Kind::Paused});
  Hold advert = TheMixer().Pause();
  host.Feed({WindowEvent::Kind::Resumed});
  // The host and the advert each hold the sound. Resuming lets go of the host's hold only, so it
  // stays silent until the advert ends.
  EXPECT_TRUE(TheMixer().IsPaused());
  advert.Dispose();
  EXPECT_FALSE(TheMixer().IsPaused());
}

TEST(Host, EndsInOrderAndKeepsWhatWasWrittenLastButARestartSaysNothing) {
  const RecordedLog log;
  Journal journal;
  const Launch launch{testing::TempDir() + "host_" + std::to_string(getpid())};
  {
    const Host host(DiaryGame(journal), launch);
  }
  {
    const Host host(DiaryGame(journal), launch);
    TheApplicationEvents().WantsToRestart = true;
  }
  std::filesystem::remove_all(launch.Home);
  // The second start reads "quit", so the preferences were saved after Diary was disposed of. The
  // restart then adds no focus, pause or quit.
  EXPECT_THAT(journal, testing::ElementsAre("start ", "focus", "pause", "quit", "start quit"));
  EXPECT_THAT(log.Errors, testing::IsEmpty());
}

TEST(Host, NamesAScopeThatIsStillInUseAtTheEnd) {
  const RecordedLog log;
  Journal journal;
  TaskSource<> never;
  {
    const Host host(DiaryGame(journal), {});
    // Unlike the delay, this source outlives the host, so the task that waits for it still uses
    // the scope at the end.
    TheScenes().Global().Get<Diary>().Doze(never.Task()).Forget();
  }
  EXPECT_THAT(log.Errors, testing::ElementsAre(testing::HasSubstr("Global is still in use")));
}

}  // namespace hosting
}  // namespace platform
