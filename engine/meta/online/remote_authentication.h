// Connects the save on this device with the player's account on the server. The player may use several devices.
//
// The server takes a save only if it was built on the one in the account: each upload has the next number, and the
// server refuses numbers that it has already. If it refuses a save, another device has uploaded one meanwhile. Then the
// two are compared, as at each login, and the one with more progress replaces the other completely. If that is the
// account's, it is returned to the caller or offered to the client.
//
// An account never receives another player's save.
//
// Errors are logged, unless the server just didn't answer, and change nothing.
#pragma once

#include <chrono>
#include <optional>
#include <vector>

#include "engine/meta/online/identifiers.h"
#include "platform/async/cancellation.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace platform {
class MainLoop;
}

namespace engine {

class ClientMessageQueueService;
class GameContextProvider;
class GameMetadataController;
class IDebug;
class IdentityApiClient;
class IGameContainer;
class IGameDataAccess;
class INotificationService;
class Player;
class PlayerMigrationController;
struct ApiClientSettings;
namespace wire {
struct LoginResponse;
}

class RemoteAuthenticationService {
 public:
  using PlayerOrNone = platform::Task<platform::Ref<Player>>;

  RemoteAuthenticationService(IdentityApiClient& identityClient, const ApiClientSettings& settings,
                              const GameMetadataController& content, IGameDataAccess& dataAccess, IDebug& debug,
                              PlayerMigrationController& migration, ClientMessageQueueService& messages,
                              INotificationService& notifications, const GameContextProvider& contextProvider,
                              platform::MainLoop& loop, IGameContainer& container)
      : _identityClient(identityClient),
        _settings(settings),
        _content(content),
        _dataAccess(dataAccess),
        _debug(debug),
        _migration(migration),
        _messages(messages),
        _notifications(notifications),
        _contextProvider(contextProvider),
        _loop(loop),
        _container(container) {}
  ~RemoteAuthenticationService() { _closing.Cancel(); }

  // Signs in, or creates an account if the server doesn't know the player. Returns the player to continue with: this
  // one, or the one from the server if that is newer. Returns nothing if this fails or takes too long, and then keeps
  // trying in the background. If a newer save is found there, it is offered in a RemoteSaveSyncRequiredNotification.
  // The same happens with another player's save if the device was signed in before or this player has progressed
  // further.
  PlayerOrNone TryLogin(IdentifiersCollection identifiers, platform::Ref<Player> player);
  // For a game that was put away, because the player may have used another device meanwhile. Returns true if the next
  // start will continue with the save from there.
  platform::Task<bool> TryLoginAgain();
  // For a save that the server has refused. Uploads go on afterwards if this device's save is the one that stays.
  platform::Task<> CompareSaves(platform::CancellationToken token);
  // Called when an offer is accepted. Returns the account's present save, because the player may have played on
  // elsewhere since the offer.
  PlayerOrNone FindNewest(platform::Ref<Player> offered);

  // For a player who is signed in and has got a stronger id, by which the account is found from now on. If that id
  // already has an account with a newer save, this save is offered in the same way. Returns nothing if this fails or
  // the player isn't signed in yet, and then tries again in the background.
  PlayerOrNone TryPromote(IdentifiersCollection identifiers, platform::Ref<Player> player,
                          platform::CancellationToken cancellationToken);

  // The id of the account, if the player has signed in since the program started.
  std::optional<platform::Guid> GetRemotePlayerId() const { return _remoteIdentity; }
  // Where this device's save is uploaded. Absent if the account has a save with more progress.
  std::optional<platform::Guid> AccountForUploads() const { return _mayUpload ? _remoteIdentity : std::nullopt; }
  // Called by AdoptSave. The device counts as signed in to the save's account only after this.
  void OnSaveAdopted();

 private:
  struct Session {
    platform::Guid Account;
    std::int32_t SaveNumber = 0;  // the save number in the account
    IdentifiersCollection Identifiers;
    platform::Ref<Player> Save = {};
  };

  PlayerOrNone PreformForegroundLogin(IdentifiersCollection identifiers, platform::Ref<Player> player,
                                      platform::CancellationToken token);
  // Cancels the latest login, and returns the token for the next one.
  platform::CancellationToken ReplaceLogin();
  void BeginBackgroundLogin(std::chrono::seconds pause);
  platform::Task<> PreformBackgroundLogin(std::chrono::seconds pause, platform::CancellationToken token);
  PlayerOrNone SignInWithStoredPlayer(IdentifiersCollection identifiers, platform::CancellationToken token);
  // The player may have signed in to a social account since the last login.
  platform::Task<IdentifiersCollection> PresentIdentifiers() const;
  PlayerOrNone PreformForegroundIdentityPromotion(IdentifiersCollection identifiers, platform::Ref<Player> player,
                                                  platform::CancellationToken token);
  PlayerOrNone Register(IdentifiersCollection identifiers, platform::Ref<Player> player);
  PlayerOrNone NoneIfFailed(PlayerOrNone attempt);

  platform::Ref<Player> EnterAccount(const wire::LoginResponse& account, const IdentifiersCollection& identifiers,
                                     platform::Ref<Player> player);
  void KeepSave(const Session& session, bool replacesAnother);
  bool HasSignInLapsed(const IdentifiersCollection& identifiers) const;
  platform::Ref<Player> HydrateCompressedRemotePlayer(std::string_view rawPlayer, std::int32_t version);
  void TryAddFacebookLoginRewards(Player& player, const IdentifiersCollection& identifiers);
  void SetLocalIdentityState(const Session& session);

  IdentityApiClient& _identityClient;
  const ApiClientSettings& _settings;
  const GameMetadataController& _content;
  IGameDataAccess& _dataAccess;
  IDebug& _debug;
  PlayerMigrationController& _migration;
  ClientMessageQueueService& _messages;
  INotificationService& _notifications;
  const GameContextProvider& _contextProvider;
  platform::MainLoop& _loop;
  IGameContainer& _container;
  platform::CancellationSource _closing;
  platform::CancellationSource _latestLogin;  // cancelled when the next one begins
  std::optional<platform::Guid> _remoteIdentity;
  std::optional<IdentifiersCollection> _identifiersOfAccount;  // those that have led to it
  bool _mayUpload = true;
  std::optional<Session> _awaitingAdoption;
  std::vector<platform::Ref<Player>> _offers;  // saves from accounts, which the player may accept late
};

}  // namespace engine
