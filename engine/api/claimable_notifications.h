// A claimable notification is stored in the save, and the player gets its reward by claiming it with its id. Each kind
// has a function that gives the reward. If the function returns Ok, the notification is removed.
//
//   Ref<ClaimLevelUpNotificationResponse> LevelUpNotificationHandler(IGameContainer&, Player&,
//                                                                    const HeroLevelUpNotification&);
//
//   return ClaimNotification<LevelUpNotificationHandler>(_gameContainer, request);
#pragma once

#include <typeinfo>

#include "engine/api/command_utils.h"
#include "engine/model/notifications/notification.h"

namespace engine {

// Returns nothing, and logs it, if the player has no notification with that id, or one of another type.
platform::Ref<IClaimableNotification> FindClaimable(IGameContainer& container, const Player& player,
                                                    const platform::Guid& id, const std::type_info& type);
void RemoveClaimable(Player& player, const platform::Ref<IClaimableNotification>& notification);

template <auto Handler, class TNotificationType>
auto Claim(IGameContainer& container, Player& player, const BaseClaimNotificationRequest<TNotificationType>& request) {
  const auto notification = FindClaimable(container, player, request.Id, typeid(TNotificationType));
  using Response = std::remove_reference_t<decltype(*Handler(container, player, std::declval<TNotificationType&>()))>;
  if (!notification) return Refusal<Response>();
  const platform::Ref<Response> response = Handler(container, player, static_cast<TNotificationType&>(*notification));
  if (response->Result == ResponseResultType::Ok) RemoveClaimable(player, notification);
  return response;
}

template <auto Handler, class TNotificationType>
auto ClaimNotification(IGameContainer& container, BaseClaimNotificationRequest<TNotificationType> request) {
  return NonGameCommandWrapper(container, request, &Claim<Handler, TNotificationType>, SyncRemotely::Yes);
}

}  // namespace engine
