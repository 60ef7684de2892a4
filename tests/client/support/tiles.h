// Tiles show pictures, which the robot cannot read.
#pragma once

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/tiles/entity_tile.h"
#include "tests/client/support/game_player.h"

namespace client {

inline std::vector<platform::Ptr<EntityUIOptionController>> ShownTiles() {
  return platform::Node::World().GetAllInChildren<EntityUIOptionController>();
}

// "Duck+ ×2"
inline std::string WordsOf(const EntityUIOptionModel& tile) {
  const std::int32_t count = tile.AdditionalParams.Count;
  return tile.Asset().NonLocalizedName() + (tile.IsUpgraded() ? "+" : "") +
         (count > 1 ? " ×" + std::to_string(count) : "");
}

inline std::vector<std::string> WordsOfShownTiles() {
  std::vector<std::string> words;
  for (const auto tile : ShownTiles()) words.push_back(WordsOf(tile->GetData()));
  return words;
}

// The last that shows it, which is the topmost.
inline void TapTile(GamePlayer& player, std::string_view words) {
  player.Wait(0.5f);
  platform::Ptr<EntityUIOptionController> found;
  for (const auto tile : ShownTiles()) {
    if (WordsOf(tile->GetData()) == words) found = tile;
  }
  player.Tap(found->GetNode().WorldRect().Center());
  player.Wait(0.5f);
}

}  // namespace client
