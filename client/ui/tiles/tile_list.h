// Fills its node, which has a Grid or a Row, with tiles. It keeps them for the next time.
//
// When other tiles than before come to stand under the finger, the second tap of a double one would hit what it never
// meant. So whenever the list has changed, taps count only a moment later.
#pragma once

#include "client/ui/tiles/entity_tile.h"
#include "platform/async/main_loop.h"

namespace client {

class EntityTileList final : public platform::Component {
 public:
  void Show(const std::vector<EntityUIOptionModel>& models);
  platform::Vector2 CenterOf(std::size_t index) const { return _tiles.at(index)->GetNode().WorldRect().Center(); }

  // With the tile's place in the list.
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
