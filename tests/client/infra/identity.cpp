/*
 * Checks how a player's accounts and ids are gathered at login and what is still known at the next
 * start. The fixture builds a scope of services, and calling Start again closes it and builds
 * another, which stands for a restart of the game. The social network, the game service and the
 * journal belong to the fixture and live through that. Tests fire the platform's sign-in by hand
 * and move time by frames, so waits and timeouts take no real time.
 */
#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/user_card.h"
#include "client/infra/identity/external_ids.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/identity/player_identity.h"
#include "client/utils/module.h"
#include "platform/container/scope.h"
#include "sandbox/services/simulated_analytics.h"
#include "sandbox/services/simulated_sign_in.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using namespace std::chrono_literals;

// Authenticate does nothing, so the platform stays silent until a test invokes AuthStatusChanged.
struct SlowGameService : platform::IPlatformGameService {
  bool IsAvailable() const override { return true; }
  void Authenticate() override {}
};

struct Identity : testing::Test {
  Identity() { Start(); }
  ~Identity() override { Services->Close(); }

  // The old scope is closed before the new one is made, so two sets of services never run side by
  // side. Whatever a test finds again afterwards was kept outside the scope.
  void Start() {
    if (Services) Services->Close();
    Services = platform::Make<platform::Scope>();
    Services->RegisterInstance(Journal);
    Services->Register<platform::IAttribution, sandbox::SimulatedAttribution>();
    Services->RegisterInstance<platform::ISocialNetwork>(Network);
    Services->RegisterInstance<platform::IPlatformGameService>(GameService);
    Services->Register<OverrideIDDeveloperController>();
    Services->Register<UserCardAnalyticContext>();
    InfraIdentityModule.InstallGlobal(*Services);
    Services->Start();
  }
  LoginContext& Login() { return Services->Get<LoginContext>(); }
  engine::IdentifiersCollection Ids() { return Login().GetIdentifiersCollection().Result(); }

  platform::RecordedLog Logged;
  platform::Application Running;
  sandbox::Journal Journal;
  // Built from Journal, which therefore has to be declared above it.
  sandbox::SimulatedSocialNetwork Network{Journal};
  SlowGameService GameService;
  platform::Ref<platform::Scope> Services;
};

TEST_F(Identity, TheLoginWaitsForThePlatformAndTakesEveryAccountThatSignsIn) {
  const auto wait = Login().WaitForExternalLoginsWithTimeout();
  platform::RunFrames(5, 1s);
  EXPECT_FALSE(wait.IsCompleted());
  GameService.AuthStatusChanged.SafeInvoke({platform::LocalPlayerAuthStatus::Authenticated, "account"});
  platform::RunFrames();
  EXPECT_TRUE(wait.IsCompleted());
  EXPECT_EQ(Ids().PlatformId, "account");
  EXPECT_EQ(Ids().FacebookId, std::nullopt);

  int signIns = 0;
  // The count is 1 after one sign-in, so subscribing doesn't itself trigger the callback.
  const auto listening = Login().FacebookChangeId().Subscribe([&](platform::Unit) { ++signIns; });
  Services->Get<FacebookIdManager>().RequestFacebookLogin().Result();
  EXPECT_EQ(signIns, 1);
  EXPECT_EQ(Ids().FacebookId, "simulated-social-account");
  EXPECT_THAT(Logged.Errors, testing::IsEmpty());
}

// After 29 seconds the login still waits, and after 31 it has gone on without a platform id. The
// timeout is logged, with the manager that hadn't finished, and doesn't fail the login.
TEST_F(Identity, ASilentPlatformHoldsTheLoginUpForHalfAMinute) {
  const auto wait = Login().WaitForExternalLoginsWithTimeout();
  platform::RunFrames(29, 1s);
  EXPECT_FALSE(wait.IsCompleted());
  platform::RunFrames(2, 1s);
  wait.Result();
  EXPECT_THAT(Logged.Errors, testing::ElementsAre(testing::HasSubstr("AuthFinished is not set yet"),
                                                  testing::HasSubstr("00:00:30 seconds\nPlatformIdManager: False")));
  EXPECT_EQ(Ids().PlatformId, std::nullopt);
}

TEST_F(Identity, TheAutomaticSignInFindsAnEarlierOneUntilThePlayerHasLoggedOut) {
  // The platform's answer has to be repeated for each start, because SlowGameService never gives
  // one by itself.
  const auto idAtTheNextStart = [&] {
    Start();
    GameService.AuthStatusChanged.SafeInvoke({platform::LocalPlayerAuthStatus::Authenticated, "account"});
    Services->Get<FacebookIdManager>().StartAutoLogin().Result();
    return Ids().FacebookId;
  };
  Services->Get<FacebookIdManager>().RequestFacebookLogin().Result();
  EXPECT_EQ(idAtTheNextStart(), "simulated-social-account");
  // Network outlives the restart, so the next automatic sign-in meets a player who has logged out.
  // That yields no id and no error, unlike the unreachable network further down.
  Network.LogOut();
  EXPECT_EQ(idAtTheNextStart(), std::nullopt);
  EXPECT_THAT(Logged.Errors, testing::IsEmpty());

  Network.NextResult = {.Error = "unreachable"};
  EXPECT_EQ(idAtTheNextStart(), std::nullopt);
  EXPECT_THAT(Logged.Errors, testing::Contains(testing::HasSubstr("automatically: unreachable")));
}

// After the restart nobody has signed in, yet the id is there, so it comes from what was stored.
// The second turn shows that "rook" replaces the stored "wren".
TEST_F(Identity, ASignInLeadsToItsAccountUntilSomebodyElseSignsIn) {
  for (const char* const name : {"wren", "rook"}) {
    Network.NextResult.UserId = name;
    Services->Get<FacebookIdManager>().RequestFacebookLogin().Result();
    Start();
    EXPECT_EQ(Ids().FacebookId, name);
    EXPECT_FALSE(Services->Get<FacebookIdManager>().IsLoggedInSuccessfully());
  }
}

TEST_F(Identity, DeviceAndPlayerAreKnownAgainAtTheNextStart) {
  const std::string device = Ids().DeviceId;
  const platform::Guid player = platform::Guid::New();
  Services->Get<PlayerIdentity>().OnServerPlayerIdChange(player);
  Start();
  // A default id from the server neither overwrites the last known player nor counts as a real
  // user.
  Services->Get<PlayerIdentity>().OnServerPlayerIdChange({});

  // Without this, two empty device ids would pass as the same device.
  EXPECT_NE(device, "");
  EXPECT_EQ(Ids().DeviceId, device);
  EXPECT_EQ(Services->Get<PlayerIdentity>().LastKnownPlayerId(), player.ToString());
  EXPECT_FALSE(Services->Get<PlayerIdentity>().DidGetRealUserFromServer().Value());
}

}  // namespace
}  // namespace client
