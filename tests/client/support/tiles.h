// Finds tiles by the names of their items, because the robot can't read pictures.
#pragma once

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/descriptions/description_text.h"
#include "client/ui/tiles/entity_tile.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/label.h"
#include "tests/client/support/game_player.h"

namespace client {

inline std::vector<platform::Ptr<EntityUIOptionController>> ShownTiles() {
  return platform::Node::World().GetAllInChildren<EntityUIOptionController>();
}

// Returns the item's name and number, for example "Duck+ ×2".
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

// Returns the place of the last tile with this item, because that is the topmost one.
inline platform::Vector2 PlaceOfTile(GamePlayer& player, std::string_view words) {
  player.Wait(0.5f);
  platform::Vector2 place;
  const auto isInReach = [&] {
    platform::Ptr<EntityUIOptionController> found;
    for (const auto tile : ShownTiles()) {
      if (WordsOf(tile->GetData()) == words) found = tile;
    }
    if (!found) return false;
    place = found->GetNode().WorldRect().Center();
    const platform::Ptr<platform::Node> target = platform::Pointer::TargetAt(place);
    return target && target->IsWithin(found->GetNode());
  };
  player.Until(isInReach, "the tile can be tapped");
  return place;
}

inline void TapTile(GamePlayer& player, std::string_view words) {
  player.Tap(PlaceOfTile(player, words));
  player.Wait(0.5f);
}

// Returns the place of the item's picture in the first description that contains it.
inline platform::Vector2 PlaceInDescription(std::string_view item) {
  for (const auto text : platform::Node::World().GetAllInChildren<DescriptionText>()) {
    platform::Label& label = *text->GetNode().Get<platform::Label>();
    const auto corners = label.GetNode().WorldCorners();
    for (float y = corners[0].Y; y < corners[2].Y; y += 10) {
      for (float x = corners[0].X; x < corners[2].X; x += 10) {
        const auto picture = label.PictureAt({x, y});
        if (picture && picture->Name == item) return picture->Place.Center();
      }
    }
  }
  throw std::runtime_error("No description shows " + std::string(item));
}

}  // namespace client
