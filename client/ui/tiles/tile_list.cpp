/*
 * Keeps one tile for each model, makes further tiles when needed and deactivates surplus ones, so
 * that a tile keeps its index. Clicked reports that index. When a visible tile changes or goes,
 * taps are ignored for a moment, since they may have been meant for the item before.
 */
#include "client/ui/tiles/tile_list.h"

#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Application;
using platform::Clock;

namespace {

constexpr std::chrono::milliseconds DoubleTap{350};

bool IsSame(const EntityUIOptionModel& one, const EntityUIOptionModel& other) {
  const auto idOf = [](const EntityUIOptionModel& tile) {
    return tile.HasInstance() ? std::optional(tile.Entity->EntityInstance()->InstanceId) : std::nullopt;
  };
  return &one.Asset() == &other.Asset() && idOf(one) == idOf(other) &&
         one.AdditionalParams.Count == other.AdditionalParams.Count;
}

}  // namespace

void EntityTileList::Show(const std::vector<EntityUIOptionModel>& models) {
  // Has to run before the loop below, because Changes compares the models with the data that the
  // tiles still have.
  if (Changes(models)) _takesTapsFrom = Application::Loop().Time(Clock::Real) + DoubleTap;
  for (std::size_t index = _tiles.size(); index < models.size(); ++index) {
    EntityUIOptionController& tile = _tile.Instantiate(GetNode());
    tile.OnClick().Subscribe([this, index](auto) { OnClicked(index); }).AddTo(UntilDestroyed());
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

void EntityTileList::OnClicked(std::size_t index) {
  if (Application::Loop().Time(Clock::Real) >= _takesTapsFrom) Clicked.Invoke(index);
}

bool EntityTileList::Changes(const std::vector<EntityUIOptionModel>& models) const {
  for (std::size_t index = 0; index < _tiles.size(); ++index) {
    const EntityUIOptionController& tile = *_tiles[index];
    // Inactive tiles don't count. Going from two items to three with the same first two leaves
    // taps enabled, but going from three to two blocks them.
    if (tile.IsActive() && (index >= models.size() || !IsSame(tile.GetData(), models[index]))) return true;
  }
  return false;
}

void EntityTileList::Describe(platform::Description<EntityTileList>& type) { type.Members<&EntityTileList::_tile>(); }

}  // namespace client
