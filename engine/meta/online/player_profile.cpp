/*
 * Describes the profile's members under fixed text names, so renaming a C++ member alone doesn't
 * change its described name.
 */
#include "engine/meta/online/player_profile.h"

#include "platform/core/description.h"

namespace engine {

void PlayerProfile::Describe(platform::Description<PlayerProfile>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerProfile", "Varnhold.Core.Data")
      .Member<&PlayerProfile::Name>("Name")
      .Member<&PlayerProfile::ProfilePictureId>("ProfilePictureId");
}

}  // namespace engine
