// A page with everything that the player hasn't unlocked yet, with the reasons and the progress. Screens use it with
// `use: unlocks/page`.
#pragma once

#include <map>
#include <vector>

#include "client/ui/tiles/tile_model.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
class Slider;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class IEquipmentContext;
class ScenesController;
class ShowEntityInformationModelFactory;

// A tap explains what the item does.
class UnlockItemController final : public platform::Component {
 public:
  struct Needs {
    DescriptionParser& Descriptions;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetData(EntityUIOptionModel lockedEntity);

  static void Describe(platform::Description<UnlockItemController>& type);

 private:
  platform::Task<> OnItemIconClicked();

  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Image> _frame;
  platform::Weak<AlreadyLocalizedVxText> _reason;
  platform::Weak<platform::Slider> _completionFill;
  std::vector<platform::Weak<platform::Node>> _rarityParticles;  // beginning with Rare

  platform::Late<Needs> _needs;
  EntityUIOptionModel _model;
};

class UnlockDisplayController final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    EntityUIOptionModelFactory& TileModels;
    const IEquipmentContext& Equipment;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Existing rows keep their places. New ones are added at the end, beginning with those that are nearest to being
  // unlocked.
  platform::Task<> Sync();

  static void Describe(platform::Description<UnlockDisplayController>& type);

 private:
  using ByFill = std::multimap<float, EntityUIOptionModel, std::greater<>>;

  void Refresh(ByFill lockedEntities);

  platform::Weak<platform::Node> _container;
  platform::Template<UnlockItemController> _row;
  platform::Weak<platform::Node> _nothingLocked;

  platform::Late<Needs> _needs;
  platform::OrderedMap<platform::Guid, platform::Weak<UnlockItemController>> _displayed;
};

}  // namespace client
