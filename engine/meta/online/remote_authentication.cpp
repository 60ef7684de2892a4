#include "engine/meta/online/remote_authentication.h"

#include <fmt/format.h>

#include <tuple>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/settings.h"
#include "engine/meta/save/player_migration.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/account.h"
#include "engine/model/player/player.h"
#include "platform/async/main_loop.h"
#include "platform/async/time_limit.h"
#include "platform/core/base64.h"
#include "platform/core/json.h"

namespace engine {

using platform::CancellationToken;
using platform::Make;
using platform::Ref;
using platform::Task;

namespace {

// Between two logins in the background.
constexpr std::chrono::seconds FirstPause{8};
constexpr std::chrono::seconds LongestPause{64};

// Hides an id for the log.
std::string_view Masked(std::string_view id) { return id.empty() ? "" : "***"; }

// The progress counts more than the number of uploads, because the save is also uploaded when the game is only put
// away. What has changed here since the last one counts as one upload.
bool WasPlayedMoreElsewhere(const Player& player, std::int32_t lastNumberSynced, const wire::LoginResponse& account) {
  const auto progress = [](const Player& save, std::int32_t uploads) {
    const PlayerXpData& level = save.Progress.XpData;
    const platform::DateTime start = save.StartOfSessionUtc;
    return std::tuple(level.Level, level.Xp, save.Cooldown.SpinCounter, uploads, start);
  };
  try {
    const Ref<Player> theirs = ReadCompressedSave(platform::FromBase64(account.SaveFile.value_or("")));
    if (theirs && theirs->Id == player.Id) {
      return progress(*theirs, account.Version) > progress(player, std::min(player.SaveNumber(), lastNumberSynced + 1));
    }
  } catch (const std::exception&) {
    // A save that can't be read is replaced by this one as soon as this one has its number.
  }
  return player.SaveNumber() < account.Version;
}

wire::LoginV2Request LoginRequestOf(const IdentifiersCollection& identifiers) {
  return {identifiers.DeviceId, identifiers.PlatformId, identifiers.FacebookId};
}

}  // namespace

Task<Ref<Player>> RemoteAuthenticationService::TryLogin(IdentifiersCollection identifiers, Ref<Player> player) {
  if (!_settings.HasServer()) co_return nullptr;
  const CancellationToken replaced = ReplaceLogin();
  const platform::TimeLimit limit(_loop, ToDuration(_content.ServerCommunicationConfig().LoginMaxWaitTime), replaced);
  const Ref<Player> synced = co_await NoneIfFailed(PreformForegroundLogin(identifiers, player, limit.Token()));
  if (!synced && !replaced.IsCancelled()) BeginBackgroundLogin(FirstPause);
  if (!synced || synced == player) co_return synced;
  // Decides whether to ask before another player's save replaces this one. That is the case if the device was signed in
  // before, or if this player has progressed further. Players who have only just begun are not asked, even if the
  // device was signed in: in that case the save was lost, and is restored now.
  const bool isTold = synced->Id != player->Id && player->SaveNumber() > 0 &&
                      (_dataAccess.GetExternalIdTypeUsedToLogin() || player->SaveNumber() > synced->SaveNumber());
  if (!isTold) co_return synced;
  _messages.PushMessage(Make<RemoteSaveSyncRequiredNotification>(synced, synced->SaveNumber()));
  co_return player;
}

Task<bool> RemoteAuthenticationService::TryLoginAgain() {
  const Ref<Player> player = _dataAccess.GetPlayerState();
  const Ref<Player> synced = co_await TryLogin(co_await PresentIdentifiers(), player);
  co_return (synced && synced != player);
}

Task<> RemoteAuthenticationService::CompareSaves(CancellationToken token) {
  const platform::LinkedCancellation stop{token, _latestLogin.Token()};
  // The present ids may lead to another account, whose save is on offer then. It stays so.
  const IdentifiersCollection identifiers = _identifiersOfAccount.value_or(co_await PresentIdentifiers());
  const std::optional<Session> offered = _awaitingAdoption;
  _mayUpload = false;
  const Ref<Player> synced = co_await NoneIfFailed(SignInWithStoredPlayer(identifiers, stop.Token()));
  if (!synced) _mayUpload = true;  // the next upload will be refused, too, and lead here again
  if (offered) _awaitingAdoption = offered;
}

Task<Ref<Player>> RemoteAuthenticationService::FindNewest(Ref<Player> offered) {
  if (!std::ranges::count(_offers, offered)) co_return offered;
  co_await TryLoginAgain();
  co_return _awaitingAdoption ? _awaitingAdoption->Save : _dataAccess.GetPlayerState();
}

Task<Ref<Player>> RemoteAuthenticationService::TryPromote(IdentifiersCollection identifiers, Ref<Player> player,
                                                          CancellationToken cancellationToken) {
  if (!_remoteIdentity) {
    _debug.Log("tried to promote before being logged in", DebugMessageType::Error);
    // Starts after one second, because the player has just signed in and shouldn't have to wait for the usual pause.
    if (_settings.HasServer()) BeginBackgroundLogin(std::chrono::seconds(1));
    co_return nullptr;
  }
  // Ends a login with the former ids. If its answer came after this one, the device would be signed in to the former
  // account again, and would upload the other player's save there.
  ReplaceLogin();
  const Ref<Player> synced =
      co_await NoneIfFailed(PreformForegroundIdentityPromotion(identifiers, player, cancellationToken));
  if (!synced) BeginBackgroundLogin(FirstPause);
  co_return synced;
}

Task<Ref<Player>> RemoteAuthenticationService::NoneIfFailed(Task<Ref<Player>> attempt) {
  const CancellationToken closing = _closing.Token();
  try {
    co_return co_await attempt;
  } catch (const platform::CancelledException&) {
    closing.ThrowIfCancelled();
  } catch (const std::exception& exception) {
    _debug.Log(fmt::format("Failed to login in the foreground. {}", exception.what()), DebugMessageType::Error);
  }
  co_return nullptr;
}

Task<Ref<Player>> RemoteAuthenticationService::PreformForegroundLogin(IdentifiersCollection identifiers,
                                                                      Ref<Player> player, CancellationToken token) {
  const auto [type, externalId] = identifiers.GetHighestLevelIdentifiers();
  if (const std::optional<ExternalIdType> previous = _dataAccess.GetExternalIdTypeUsedToLogin();
      previous && type < *previous) {
    _debug.Log(fmt::format("requestId used to login is {} while previously it was {}", platform::ToString(type),
                           platform::ToString(*previous)),
               DebugMessageType::Error);
  }

  const auto response = co_await _identityClient.Login(LoginRequestOf(identifiers), token);
  if (response.IsSuccessful()) co_return EnterAccount(response.RequireData(), identifiers, player);
  if (response.StatusCode == HttpStatus::Unauthorized) co_return co_await Register(identifiers, player);
  if (response.StatusCode != HttpStatus::NoAnswer) {
    _debug.Log(fmt::format("Failed to login player with external id: {}, external id type: {}, status code: {}",
                           Masked(externalId), platform::ToString(type), HttpStatusName(response.StatusCode)),
               DebugMessageType::Error);
  }
  co_return nullptr;
}

CancellationToken RemoteAuthenticationService::ReplaceLogin() {
  std::exchange(_latestLogin, platform::CancellationSource()).Cancel();
  return _latestLogin.Token();
}

void RemoteAuthenticationService::BeginBackgroundLogin(std::chrono::seconds pause) {
  PreformBackgroundLogin(pause, ReplaceLogin()).Forget();
}

Task<> RemoteAuthenticationService::PreformBackgroundLogin(std::chrono::seconds pause, CancellationToken token) {
  const platform::LinkedCancellation stop{token, _closing.Token()};
  while (true) {
    co_await _loop.Delay(pause, stop.Token());
    if (_dataAccess.GetLastSavedState().PlayerRawData.empty()) {
      _debug.Log("failed to get last saved state", DebugMessageType::Error);
      continue;
    }
    if (co_await NoneIfFailed(SignInWithStoredPlayer(co_await PresentIdentifiers(), stop.Token()))) co_return;
    pause = std::clamp(2 * pause, FirstPause, LongestPause);
  }
}

// Uses a copy, because another request may be changing the stored player meanwhile.
Task<Ref<Player>> RemoteAuthenticationService::SignInWithStoredPlayer(IdentifiersCollection identifiers,
                                                                      CancellationToken token) {
  Ref<Player> copy;
  platform::ReadJson(_dataAccess.GetLastSavedState().PlayerRawData, copy);
  const Ref<Player> synced = co_await PreformForegroundLogin(identifiers, copy, token);
  if (synced && synced != copy)
    _messages.PushMessage(Make<RemoteSaveSyncRequiredNotification>(synced, synced->SaveNumber()));
  co_return synced;
}

Task<IdentifiersCollection> RemoteAuthenticationService::PresentIdentifiers() const {
  return _container.GetInstance<IIdentifiersCollectionProvider>().GetIdentifiersCollection();
}

Task<Ref<Player>> RemoteAuthenticationService::PreformForegroundIdentityPromotion(IdentifiersCollection identifiers,
                                                                                  Ref<Player> player,
                                                                                  CancellationToken token) {
  const auto response = co_await _identityClient.Login(LoginRequestOf(identifiers), token);
  if (response.IsSuccessful()) {
    const wire::LoginResponse& account = response.RequireData();
    const Ref<Player> synced = EnterAccount(account, identifiers, player);
    if (synced != player) _messages.PushMessage(Make<RemoteSaveSyncRequiredNotification>(synced, account.Version));
    co_return synced;
  }
  if (response.StatusCode == HttpStatus::Unauthorized) {
    _debug.Log("tried to promote player but the player doesn't exist", DebugMessageType::Error);
  } else if (response.StatusCode != HttpStatus::NoAnswer) {
    _debug.Log(fmt::format("Failed to promote player with external id: {}, status code: {}",
                           Masked(identifiers.PlatformId.value_or("")), HttpStatusName(response.StatusCode)),
               DebugMessageType::Error);
  }
  co_return nullptr;
}

// Has no time limit, because the server may already have created the account when the limit is reached. The next login
// connects a social account with it.
Task<Ref<Player>> RemoteAuthenticationService::Register(IdentifiersCollection identifiers, Ref<Player> player) {
  const auto response = co_await _identityClient.Register(
      {identifiers.DeviceId, identifiers.PlatformId, std::nullopt, ComputeCompressedSave(*player)}, _closing.Token());
  if (response.Data && !response.Data->InternalId.IsEmpty()) {
    TryAddFacebookLoginRewards(*player, identifiers);
    // The server stores this first copy as number 0, which other devices would take for an older save. So the save is
    // uploaded again.
    KeepSave({response.Data->InternalId, 0, identifiers}, /*replacesAnother=*/true);
    co_return player;
  }
  if (!response.IsSuccessful() && response.StatusCode != HttpStatus::NoAnswer) {
    std::vector<std::string> entries;
    for (const auto& [type, id] : identifiers.GetIdentifiers()) {
      entries.push_back(fmt::format("type: {} value: {}", platform::ToString(type), Masked(id)));
    }
    _debug.Log(fmt::format("failed to register user with the following identifiers: {}", fmt::join(entries, ", ")),
               DebugMessageType::Error);
  }
  co_return nullptr;
}

Ref<Player> RemoteAuthenticationService::EnterAccount(const wire::LoginResponse& account,
                                                      const IdentifiersCollection& identifiers, Ref<Player> player) {
  if (account.Id.IsEmpty()) throw platform::Exception("The server's answer names no account");
  const bool isForeign = _dataAccess.GetRemoteIdentity() != account.Id;
  const bool holdsAnotherPlayer = isForeign && [&] {
    const Ref<Player> theirs = ReadCompressedSave(platform::FromBase64(account.SaveFile.value_or("")));
    return theirs && theirs->Id != player->Id;
  }();
  if (holdsAnotherPlayer && HasSignInLapsed(identifiers)) {
    _remoteIdentity = _dataAccess.GetRemoteIdentity();
    return player;
  }
  // Another device has uploaded a save since this one did.
  const std::int32_t synced = _dataAccess.GetLastSaveNumberSynced();
  const bool hasRival = isForeign || synced < account.Version;
  // If the account contains another player's save, that one is always used, because progress can only be compared for
  // the same player.
  if (hasRival && (holdsAnotherPlayer || WasPlayedMoreElsewhere(*player, synced, account))) {
    const Ref<Player> theirs =
        HydrateCompressedRemotePlayer(platform::FromBase64(account.SaveFile.value_or("")), account.Version);
    TryAddFacebookLoginRewards(*theirs, identifiers);
    _offers.push_back(theirs);
    _awaitingAdoption = Session{account.Id, account.Version, identifiers, theirs};
    // Until the other save is adopted, the device stays signed in to its former account. The current progress is
    // uploaded there, unless it is the same account.
    _remoteIdentity = _dataAccess.GetRemoteIdentity();
    if (!isForeign) _mayUpload = false;
    return theirs;
  }
  TryAddFacebookLoginRewards(*player, identifiers);
  KeepSave({account.Id, account.Version, identifiers}, /*replacesAnother=*/hasRival);
  return player;
}

// Connects this device's save with the account, and uploads it unless the account has it already.
void RemoteAuthenticationService::KeepSave(const Session& session, bool replacesAnother) {
  _awaitingAdoption.reset();
  SetLocalIdentityState(session);
  const Ref<Player> stored = _dataAccess.GetPlayerState();
  if (!replacesAnother && stored->SaveNumber() <= session.SaveNumber) return;
  stored->IncrementSaveNumber(std::max(0, session.SaveNumber - stored->SaveNumber()));
  QueueUpload(*stored, _container.GetInstance<ClientServerSyncAgent>());
  _dataAccess.SetPlayerState(stored);
}

void RemoteAuthenticationService::OnSaveAdopted() {
  if (const auto session = std::exchange(_awaitingAdoption, std::nullopt)) SetLocalIdentityState(*session);
}

// True if the device seems to have lost its sign-in. The device's own id leads to the account of the first player on
// this device, and earlier versions of the game knew only this id after a restart.
bool RemoteAuthenticationService::HasSignInLapsed(const IdentifiersCollection& identifiers) const {
  const ExternalIdType signedInWith = identifiers.GetHighestLevelIdentifiers().Type;
  return _dataAccess.GetRemoteIdentity() &&
         (signedInWith == ExternalIdType::Anonymous || signedInWith < _dataAccess.GetExternalIdTypeUsedToLogin());
}

Ref<Player> RemoteAuthenticationService::HydrateCompressedRemotePlayer(std::string_view rawPlayer,
                                                                       std::int32_t version) {
  const Ref<Player> saved = ReadCompressedSave(rawPlayer);
  PlayerMigrationController::NotificationList compensations;
  const Ref<Player> player = saved ? _migration.TryMigratePlayerSaveData(*saved, compensations) : nullptr;
  if (!player) throw platform::Exception("failed to migrate player cloud save data");
  // A damaged text without members can be read without an error, and gives a player who has never played.
  if (player->SaveNumber() < version) throw platform::Exception("The cloud save is older than the server says");
  for (const Ref<INotification>& compensation : compensations.Items()) _notifications.Add(compensation);
  return player;
}

// The mark and the reward are in the same save. So the player gets the reward only once, whichever save is used in the
// end.
void RemoteAuthenticationService::TryAddFacebookLoginRewards(Player& player, const IdentifiersCollection& identifiers) {
  if (!identifiers.FacebookId || player.IsSyncedWithFacebook) return;
  const GameContext context = _contextProvider.GetGameContext(nullptr, nullptr);
  player.ClaimableNotifications.push_back(Make<FacebookLoginRewardsNotification>(
      _content.ServerCommunicationConfig().FirstFacebookLoginReward->CreateConcreteRewards(context)));
  player.IsSyncedWithFacebook = true;
}

void RemoteAuthenticationService::SetLocalIdentityState(const Session& session) {
  _dataAccess.SetRemoteIdentity(session.Account);
  _dataAccess.SetExternalIdTypeUsedToLogin(session.Identifiers.GetHighestLevelIdentifiers().Type);
  _dataAccess.SetLastSaveNumberSynced(session.SaveNumber);
  _remoteIdentity = session.Account;
  _identifiersOfAccount = session.Identifiers;
  _mayUpload = true;
}

}  // namespace engine
