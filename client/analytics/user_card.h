// A few values about the player and the player's origin, which all analytics services get as user properties.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/container/container.h"
#include "platform/core/enumeration.h"
#include "platform/reactive/dictionary.h"

namespace platform {
class IAttribution;
}

namespace client {

enum class UserCardInfoType : std::int32_t {
  PlayerID,
  PlatformID,
  FacebookId,
  DeviceId,
  Campaign,
  EconomyTitle,
  ad_tracker_id
};
constexpr auto ValuesOf(UserCardInfoType) {
  using enum UserCardInfoType;
  return platform::Enumeration<PlayerID, PlatformID, FacebookId, DeviceId, Campaign, EconomyTitle, ad_tracker_id>;
}

class UserCardAnalyticContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    platform::IAttribution& Attribution;
  };

  using Properties = platform::ReactiveDictionary<UserCardInfoType, std::string>;

  explicit UserCardAnalyticContext(const Needs& needs) : _needs(needs) {}

  const Properties& UserCardProperties() const { return _userCardData; }
  // Absent values change nothing. Never throws.
  void AddToUserCard(UserCardInfoType type, std::optional<std::string> value);

  void Initialize() override;
  void Dispose() override { _conversions.Dispose(); }

 private:
  const Needs _needs;
  Properties _userCardData;
  platform::Subscription _conversions;
};

}  // namespace client
