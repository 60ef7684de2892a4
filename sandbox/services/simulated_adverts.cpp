/*
 * Plays the part of an advert network: calls are written to the journal, and their results arrive
 * as events in a later frame. Load marks a type in _loaded, Show takes one outcome from the
 * script, if there is one, and starts Play, and Play uses up the load and reports how the advert
 * ended. A rewarded video becomes ready only after Initialize and then reloads itself after each
 * showing, while an interstitial needs a new LoadInterstitial each time.
 */
#include "sandbox/services/simulated_adverts.h"

#include <fmt/format.h>

#include "platform/async/answer.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/scenes.h"
#include "platform/scene/template.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "sandbox/services/sheet.h"

namespace sandbox {

using platform::AdType;
using platform::Application;
using platform::Node;
using platform::Task;
using platform::TheScenes;
using platform::Weak;

namespace {

const char* NameOfAdvert(AdType type) { return type == AdType::RewardedVideo ? "RewardedVideo" : "Interstitial"; }

platform::AdImpression ImpressionOf(AdType type) {
  return {.AdUnit = NameOfAdvert(type),
          .Revenue = 0.01,
          .Network = "simulated",
          .Country = "ZZ",
          .Precision = "estimated",
          .AB = "A",
          .SegmentName = "everybody",
          .InstanceName = "sandbox"};
}

}  // namespace

void SimulatedAdverts::TrackNetworkState(bool isTracked) {
  _journal.Write("TrackNetworkState", {{"tracked", fmt::to_string(isTracked)}});
}

void SimulatedAdverts::SetMetaData(std::string_view key, std::string_view value) {
  _journal.Write("SetMetaData", {{"key", key}, {"value", value}});
}

void SimulatedAdverts::Initialize(std::string_view) {
  _journal.Write("InitializeAdverts");
  Start().Forget();
}

void SimulatedAdverts::OnApplicationPause(bool isPaused) {
  _journal.Write("PauseAdverts", {{"paused", fmt::to_string(isPaused)}});
}

void SimulatedAdverts::LoadInterstitial() {
  _journal.Write("LoadInterstitial");
  Load(AdType::Interstitial).Forget();
}

void SimulatedAdverts::Show(AdType type, std::string_view placement) {
  _journal.Write("ShowAdvert", {{"type", NameOfAdvert(type)}, {"placement", placement}});
  const std::optional<Outcome> scripted = TakeNext(Script);
  // An empty optional equals no Outcome, so an empty script never throws here. A scripted Throw
  // leaves Show itself before Play starts, so the caller gets the exception and no event follows.
  if (scripted == Outcome::Throw) throw platform::Exception("The simulated advert has crashed");
  Play(type, scripted).Forget();
}

Task<> SimulatedAdverts::Start() {
  co_await Application::Loop().NextFrame();
  InitializationCompleted.SafeInvoke();
  co_await Load(AdType::RewardedVideo);
}

Task<> SimulatedAdverts::Load(AdType type) {
  co_await Application::Loop().NextFrame();
  // _loaded is a set, so two loads of one type still allow one showing. Without fill, only
  // interstitials report the failure; a video just stays unready.
  if (HasFill) {
    _loaded.insert(type);
    BecameReady.SafeInvoke(type);
  } else if (type == AdType::Interstitial) {
    InterstitialLoadFailed.SafeInvoke({"No adverts to show", 1});
  }
}

Task<> SimulatedAdverts::Play(AdType type, std::optional<Outcome> scripted) {
  co_await Application::Loop().NextFrame();
  const platform::AdImpression details = ImpressionOf(type);
  // The order of these checks matters. Silence sends no event even if nothing is loaded, and a
  // missing load is reported with code 1 even if the script says Fail. All three exits leave
  // _loaded as it was.
  if (scripted == Outcome::Silence) co_return;
  if (!IsReady(type)) co_return ShowFailed.SafeInvoke({"No adverts to show", 1}, details);
  if (scripted == Outcome::Fail) co_return ShowFailed.SafeInvoke({"The simulated advert is broken", 2}, details);

  // Erased before Opened, so a listener that asks IsReady for this type already gets false.
  _loaded.erase(type);
  Opened.SafeInvoke(type, details);
  // Interstitials succeed only when they end. The game continues at that time, because no phone stops it meanwhile.
  const Outcome outcome = scripted ? *scripted : co_await ShowNotice(type);
  // Skip leads to Closed alone. A scripted outcome shows no page, so Opened and Closed then follow
  // each other without a wait.
  if (outcome == Outcome::Watch) Succeeded.SafeInvoke(type, details);
  Closed.SafeInvoke(type, details);
  if (type == AdType::RewardedVideo) co_await Load(type);
}

Task<SimulatedAdverts::Outcome> SimulatedAdverts::ShowNotice(AdType type) {
  const Weak<Node> page = platform::Template<>("sandbox/advert").Instantiate(Node::World(), TheScenes().Global());
  const platform::Hold shown([page] {
    if (page) page->Destroy();
  });
  const auto notices = page->Find("notices")->Children();
  // Takes turns: with 3 notices, the calls show 0, 1, 2 and then 0 again. The template needs at
  // least one notice, because the count is the divisor.
  notices[_noticesShown++ % notices.size()]->SetActive(true);

  platform::Answer<> leaving;
  const auto leave = page->Find("leave")->Get<platform::Button>();
  // An interstitial has no button to leave, so it runs to the end and gives Watch.
  leave->GetNode().SetActive(type == AdType::RewardedVideo);
  const platform::Subscription taps = leave->Clicked.Add([&leaving] { leaving.Give(); });
  // With 4 seconds the label counts 4, 3, 2, 1. A tap ends the current wait at once, and the
  // condition then stops the loop, so a tap in the last second still counts as Skip.
  for (int left = Seconds; left > 0 && !leaving.IsGiven(); --left) {
    page->Find("countdown/label")->Get<platform::Label>()->SetText(std::to_string(left));
    co_await platform::WhenAny({Application::Loop().Delay(std::chrono::seconds(1)), leaving.Wait()});
  }
  co_return leaving.IsGiven() ? Outcome::Skip : Outcome::Watch;
}

}  // namespace sandbox
