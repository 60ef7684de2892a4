#include "client/ui/tiles/tile_list.h"

#include "platform/scene/component_type.h"

namespace client {

void EntityTileList::Show(const std::vector<EntityUIOptionModel>& models) {
  for (std::size_t index = _tiles.size(); index < models.size(); ++index) {
    EntityUIOptionController& tile = _tile.Instantiate(GetNode());
    tile.OnClick().Subscribe([this, index](auto) { Clicked.Invoke(index); }).AddTo(UntilDestroyed());
    _tiles.emplace_back(tile);
  }
  for (std::size_t index = 0; index < _tiles.size(); ++index) {
    EntityUIOptionController& tile = *_tiles[index];
    if (index < models.size()) {
      tile.SetData(models[index], /*andActivate=*/!tile.IsActive()).Forget();
    } else if (tile.IsActive()) {
      tile.ForceDeactivateWithoutPool().Forget();
    }
  }
}

void EntityTileList::Describe(platform::Description<EntityTileList>& type) { type.Members<&EntityTileList::_tile>(); }

}  // namespace client
