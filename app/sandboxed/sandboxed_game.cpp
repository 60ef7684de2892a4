#include "app/sandboxed/sandboxed_game.h"

#include <fstream>
#include <memory>
#include <optional>

#include "client/contracts/service_settings.h"
#include "client/startup/game.h"
#include "platform/async/application.h"
#include "platform/container/scope.h"
#include "platform/web/curl_web_client.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/message_pictures.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_analytics.h"
#include "sandbox/services/simulated_device.h"
#include "sandbox/services/simulated_diagnostics.h"
#include "sandbox/services/simulated_live_ops.h"
#include "sandbox/services/simulated_notifications.h"
#include "sandbox/services/simulated_sign_in.h"
#include "sandbox/services/simulated_store.h"

namespace app {

using namespace platform;
using namespace sandbox;

namespace {

// Requests fail while the device is offline. Those that are under way when the game ends are cancelled.
class Network final : public IWebClient, public IDisposable {
 public:
  explicit Network(const Launch& launch) {
    // Being offline is nothing more than having no client: Send and RequestsInFlight test the
    // pointer.
    if (!launch.IsOffline) _client = std::make_unique<CurlWebClient>(Application::Loop());
  }
  // Afterwards the pointer is empty, so a late Send fails as it does offline instead of reaching a
  // destroyed client.
  void Dispose() override { _client.reset(); }

  Task<WebResponse> Send(WebRequest request, CancellationToken token) override {
    return _client ? _client->Send(std::move(request), std::move(token)) : Fail();
  }
  std::size_t RequestsInFlight() const override { return _client ? _client->RequestsInFlight() : 0; }

 private:
  static Task<WebResponse> Fail() {
    // The failure comes a frame later, as an answer does, and not within the caller's own call.
    // Otherwise a caller that tries again at once would go round without a frame between.
    co_await Application::Loop().NextFrame();
    // The failure is an error text in an ordinary response, not an exception.
    co_return WebResponse{.Headers = {}, .Body = {}, .Error = "There is no network"};
  }

  std::unique_ptr<CurlWebClient> _client;
};

// The empty case matters: joining the parts anyway would turn server.json into /server.json, at
// the root of the disk.
std::string FileIn(const std::string& home, const std::string& name) { return home.empty() ? "" : home + "/" + name; }

// Scopes get references to the members of this class, so it must outlive each scope that it is
// bound to.
class Surroundings {
 public:
  // The journal, the server and the notifications take their files from the home of the first
  // launch. What Bind creates takes them from the home of the launch at hand.
  Surroundings(const std::string& home, SampleMessages samples)
      : _samples(samples),
        _journal(FileIn(home, "journal.jsonl")),
        _server(FileIn(home, "server.json"), PaintMessagePicture),
        _notifications(_journal, FileIn(home, "notifications.txt")) {}

  // Called once for each start, with that start's fresh scope and settings.
  void Bind(Scope& global, client::ServiceSettings& settings, const Launch& launch) {
    BindServices(global, launch);
    BindMerchants(global, launch);
    BindLiveOps(global, launch);
    global.Register<IWebClient, Network>();
    if (settings.PrdUrl.empty()) StandIn(global, settings);
    // The file needs no protection of its own, because anybody who can write it can also write the save beside it.
    if (settings.ConsoleAccessDigest.empty())
      std::ifstream(FileIn(launch.Home, "console_digest")) >> settings.ConsoleAccessDigest;
  }

 private:
  void BindServices(Scope& global, const Launch& launch) {
    global.RegisterInstance(_journal);
    // These outlive the scope, so that errors are reported until the very end.
    global.RegisterInstance<ICrashReporting>(_crashReporting);
    global.RegisterInstance<IGeneralAnalytics>(_generalAnalytics);
    global.RegisterAs<SimulatedAttribution, IAttribution>();
    global.RegisterAs<SimulatedGameAnalytics, IGameAnalytics>();
    global.RegisterAs<SimulatedSessionRecording, ISessionRecording>();
    global.RegisterAs<SimulatedRemoteConfig, IRemoteConfig>();
    global.RegisterAs<SimulatedLinkOpener, ILinkOpener>();
    global.RegisterAs<SimulatedSharing, ISharing>();
    global.RegisterAs<SimulatedHaptics, IHaptics>();
    global.RegisterAs<SimulatedAppReview, IAppReview>();
    // The same object is registered as itself and as its interface. The interface is what the game
    // needs, and the concrete type gives tests and the tour the controls of the simulation.
    global.RegisterInstance(_notifications);
    global.RegisterInstance<ILocalNotifications>(_notifications);
    // Unlike the members, this belongs to the scope and is made anew at each start. The session
    // file is what carries over.
    SimulatedSocialNetwork& socialNetwork = global.Own<SimulatedSocialNetwork>(_journal);
    socialNetwork.AsksFirst = true;
    socialNetwork.KeepSessionIn(FileIn(launch.Home, "social_session"));
    global.RegisterInstance<ISocialNetwork>(socialNetwork);
  }

  static void BindMerchants(Scope& global, const Launch& launch) {
    SimulatedStore& store = global.Own<SimulatedStore>(FileIn(launch.Home, "receipts.txt"));
    global.RegisterInstance(store);
    global.RegisterInstance<IStore>(store);
    SimulatedAdverts& adverts = global.Own<SimulatedAdverts>();
    // Offline there is no advert to show.
    adverts.HasFill = !launch.IsOffline;
    global.RegisterInstance(adverts);
    global.RegisterInstance<IAdMediation>(adverts);
  }

  void BindLiveOps(Scope& global, const Launch& launch) {
    SimulatedLiveOps& liveOps = global.Own<SimulatedLiveOps>(FileIn(launch.Home, "live_ops.json"), _server.Url());
    liveOps.SendsSamples = _samples == SampleMessages::Sent;
    // Offline, live operations report a connection error from the start, in keeping with Network,
    // which has no client then.
    if (launch.IsOffline) liveOps.Status = LiveOpsStatus::ConnectionError;
    global.RegisterInstance(liveOps);
    global.RegisterInstance<ILiveOps>(liveOps);
  }

  // Points each service address at the one server, so it makes no difference which of the three
  // environments the game picks.
  void StandIn(Scope& global, client::ServiceSettings& settings) {
    global.RegisterInstance(_server);
    settings.PrdUrl = settings.DevUrl = settings.LocalUrl = _server.Url();
    settings.HttpGetAddress = settings.HttpsGetAddress = settings.RemoteTimeServer = _server.ConnectivityUrl();
    settings.ReportAddress = _server.ReportsUrl();
    settings.ContentBundlesUrl = _server.ContentUrl();
    settings.ConfigurationAddress = _server.Url();
    // The ending .invalid is reserved and never resolves, so mail and links from a sandboxed game
    // reach nobody.
    settings.SupportEmail = "support@quillmere.invalid";
    settings.DiscordLink = "https://chat.quillmere.invalid";
    settings.RedditLink = "https://forum.quillmere.invalid";
    settings.PrivacyPolicyLink = "https://quillmere.invalid/privacy";
    // The stand-in server follows the game's clock, because the robot changes it.
    const auto keepTime = [this] { _server.SetTime(Application::Loop().UtcNow()); };
    // Sets the clock at once, so that a request before the first frame's input doesn't find the
    // server at another time.
    keepTime();
    // The scope holds the registration for each frame, which ties it to this start; the next start
    // makes its own. The id tells it apart from other values of the same type.
    global.RegisterValue(Application::Loop().EveryFrame(FramePhase::Input, keepTime), Only::WithId("ServerClock"));
  }

  SampleMessages _samples;
  // Members are built in this order and destroyed in reverse. The journal must stay above the
  // notifications, crash reporting and analytics, which are given it when they are built.
  Journal _journal;
  StandInServer _server;
  SimulatedNotifications _notifications;
  SimulatedCrashReporting _crashReporting{_journal};
  SimulatedGeneralAnalytics _generalAnalytics{_journal};
};

}  // namespace

Game SandboxedGame(Tutorial tutorial, SampleMessages samples) {
  // The surroundings are shared, because the game and its callbacks are copied, as in
  // app/quillmere.cpp, and the copies must use one server and one journal. The optional is empty
  // at first, because the home is known only at launch.
  return client::Quillmere([tutorial, samples, surroundings = std::make_shared<std::optional<Surroundings>>()](
                               Scope& global, client::ServiceSettings& settings, const Launch& launch) {
    // Later starts skip this and meet the server as the last one left it.
    if (!*surroundings) surroundings->emplace(launch.Home, samples);
    (*surroundings)->Bind(global, settings, launch);
    // Set at each start, because the settings are handed in anew.
    settings.HasTutorial = tutorial == Tutorial::Played;
  });
}

}  // namespace app
