// Fills its node, which must have a Grid or a Row, with tiles, and reuses them.
//
// After each change of the list, taps are ignored for a moment. Otherwise the second tap of a double tap could hit
// another tile than the player wanted.
#pragma once

#include "client/ui/tiles/entity_tile.h"
#include "platform/async/main_loop.h"

namespace client {

class EntityTileList final : public platform::Component {
 public:
  void Show(const std::vector<EntityUIOptionModel>& models);
  platform::Vector2 CenterOf(std::size_t index) const { return _tiles.at(index)->GetNode().WorldRect().Center(); }

  // Raised with the tile's index in the list.
  platform::Event<std::size_t> Clicked;

  static void Describe(platform::Description<EntityTileList>& type);

 private:
  void OnClicked(std::size_t index);
  bool Changes(const std::vector<EntityUIOptionModel>& models) const;

  platform::Template<EntityUIOptionController> _tile;
  EntityTiles _tiles;
  platform::MainLoop::Duration _takesTapsFrom{0};
};

}  // namespace client
