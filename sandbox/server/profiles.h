// Names and pictures, by the player's id in the save. This is not the id of the account.
#pragma once

#include "engine/meta/online/profile_client.h"
#include "platform/core/ordered_map.h"

namespace sandbox {

class Profiles {
 public:
  void Create(const engine::wire::CreatePlayerProfileRequest& request);
  void Update(const platform::Guid& playerId, const engine::wire::UpdatePlayerProfileRequest& request);

  bool Has(const platform::Guid& playerId) const { return _profiles.Contains(playerId); }
  const engine::wire::PlayerProfileDto& Get(const platform::Guid& playerId) const;

  static void Describe(platform::Description<Profiles>& type);

 private:
  platform::OrderedMap<platform::Guid, engine::wire::PlayerProfileDto> _profiles;
};

}  // namespace sandbox
