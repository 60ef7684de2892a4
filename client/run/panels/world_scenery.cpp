/*
 * Colours the ground in a world's light and shows its landmark. Awake falls back to the run's
 * world only if Show hasn't been called yet, so an earlier choice isn't overwritten.
 */
#include "client/run/panels/world_scenery.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

void WorldScenery::Awake() {
  if (!_isShown) Show(*_needs->Resources.GetWorldAsset(_needs->GameData.WorldId()));
}

void WorldScenery::Show(const WorldAsset& world) {
  _isShown = true;
  _ground->SetColor(world.Light());
  // A world may have no landmark. Its image is then hidden and keeps its previous picture.
  _landmark->GetNode().SetActive(!world.Landmark().empty());
  if (!world.Landmark().empty()) _landmark->SetPicture(world.Landmark());
}

void WorldScenery::Describe(platform::Description<WorldScenery>& type) {
  type.Members<&WorldScenery::_ground, &WorldScenery::_landmark>();
}

}  // namespace client
