// Ties the save on this device to the player's account on the server. Of a player's two saves the one with the higher
// number wins, as a whole; an account never gets another player's. Nothing here stores a player: a save that is to take
// the place of the device's own is handed to the caller, or offered to the client.
//
// A failure is logged, unless the server merely did not answer, and changes nothing.
#pragma once

#include <chrono>
#include <optional>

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

  // Signs in, or opens an account for a player whom the server doesn't know. Gives the player to go on with: this one,
  // or the server's if that is newer. Gives none when that fails or takes too long, and then keeps trying in the
  // background; a newer save that turns up there is offered in a RemoteSaveSyncRequiredNotification, as is another
  // player's to one who has an account already or has got further.
  PlayerOrNone TryLogin(IdentifiersCollection identifiers, platform::Ref<Player> player,
                        platform::CancellationToken cancellationToken = {});

  // For a player who is signed in and has gained a stronger id, by which the account is found from now on. If that id
  // has an account with a newer save already, the save is offered likewise. For one who isn't signed in yet it
  // gives none, and the background login tries again soon.
  PlayerOrNone TryPromote(IdentifiersCollection identifiers, platform::Ref<Player> player,
                          platform::CancellationToken cancellationToken);

  // The account's id, once the player has been signed in since this start of the game.
  std::optional<platform::Guid> GetRemotePlayerId() const { return _remoteIdentity; }
  // See AdoptSave. Only from then on is the device signed in to the account that the save is from.
  void OnSaveAdopted();

 private:
  struct Session {
    platform::Guid Account;
    std::int32_t SaveNumber = 0;  // that the account has
    ExternalIdType SignedInWith;
  };

  PlayerOrNone PreformForegroundLogin(IdentifiersCollection identifiers, platform::Ref<Player> player,
                                      platform::CancellationToken token);
  void BeginBackgroundLogin(const IdentifiersCollection& identifiers, std::chrono::seconds pause);
  platform::Task<> PreformBackgroundLogin(IdentifiersCollection lastKnown, std::chrono::seconds pause,
                                          platform::CancellationToken token);
  PlayerOrNone SignInWithStoredPlayer(IdentifiersCollection lastKnown, std::string rawPlayer,
                                      platform::CancellationToken token);
  PlayerOrNone PreformForegroundIdentityPromotion(IdentifiersCollection identifiers, platform::Ref<Player> player,
                                                  platform::CancellationToken token);
  PlayerOrNone Register(IdentifiersCollection identifiers, platform::Ref<Player> player);
  PlayerOrNone NoneIfFailed(PlayerOrNone attempt);

  platform::Ref<Player> EnterAccount(const wire::LoginResponse& account, const IdentifiersCollection& identifiers,
                                     platform::Ref<Player> player);
  bool HasSignInLapsed(ExternalIdType signedInWith) const;
  Session FormerSession() const;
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
  platform::CancellationSource _backgroundLogin;  // only the latest login's goes on
  std::optional<platform::Guid> _remoteIdentity;
  std::optional<Session> _awaitingAdoption;
};

}  // namespace engine
