// Fills its node, which has a Grid or a Row, with tiles. It keeps them for the next time.
#pragma once

#include "client/ui/tiles/entity_tile.h"

namespace client {

class EntityTileList final : public platform::Component {
 public:
  void Show(const std::vector<EntityUIOptionModel>& models);

  // With the tile's place in the list.
  platform::Event<std::size_t> Clicked;

  static void Describe(platform::Description<EntityTileList>& type);

 private:
  platform::Template<EntityUIOptionController> _tile;
  EntityTiles _tiles;
};

}  // namespace client
