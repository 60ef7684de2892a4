/*
 * Looks up a stored notification by id and type before its reward is given, and takes it out of
 * the player's list afterwards. Claim calls the two functions in that order, with the handler in
 * between.
 */
#include "engine/api/claimable_notifications.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "engine/model/player/player.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::Ref;

Ref<IClaimableNotification> FindClaimable(IGameContainer& container, const Player& player, const platform::Guid& id,
                                          const std::type_info& type) {
  auto& debug = container.GetInstance<IDebug>();
  // The list may contain null entries, which are skipped.
  const auto found = std::ranges::find_if(player.ClaimableNotifications,
                                          [&](const auto& claimable) { return claimable && claimable->Id == id; });
  if (found == player.ClaimableNotifications.end()) {
    debug.Log("can't find Claimable notification of type " + platform::ShortTypeName(type), DebugMessageType::Error);
    return nullptr;
  }
  // The types must be identical, so a derived type is refused too. Claim relies on this when it
  // casts the result without a further check.
  if (const IClaimableNotification& notification = **found; typeid(notification) != type) {
    debug.Log(fmt::format("notification is of type {}, but was called inside a controller expecting notification of "
                          "type {}",
                          platform::ShortTypeName(typeid(notification)), platform::ShortTypeName(type)),
              DebugMessageType::Error);
    return nullptr;
  }
  return *found;
}

void RemoveClaimable(Player& player, const Ref<IClaimableNotification>& notification) {
  // If the handler has already removed the entry, this does nothing.
  std::erase(player.ClaimableNotifications, notification);
}

}  // namespace engine
