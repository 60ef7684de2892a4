// The page of everything that the player has yet to unlock, each with its reason and how far there is to go. A screen
// gets it by `use: unlocks/page`.
#pragma once

#include <map>
#include <vector>

#include "client/ui/tiles/tile_model.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Image;
class Slider;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class ScenesController;
class ShowEntityInformationModelFactory;

// A tap tells what the item will do.
class UnlockItemController final : public platform::Component {
 public:
  void Inject(DescriptionParser& descriptions, ShowEntityInformationModelFactory& informationFactory,
              ScenesController& scenes);
  void SetData(EntityUIOptionModel lockedEntity);

  static void Describe(platform::Description<UnlockItemController>& type);

 private:
  platform::Task<> OnItemIconClicked();

  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Image> _frame;
  platform::Weak<AlreadyLocalizedVxText> _reason;
  platform::Weak<platform::Slider> _completionFill;
  std::vector<platform::Weak<platform::Node>> _rarityParticles;  // from Rare on

  platform::Ptr<DescriptionParser> _descriptions;
  platform::Ptr<ShowEntityInformationModelFactory> _informationFactory;
  platform::Ptr<ScenesController> _scenes;
  EntityUIOptionModel _model;
};

class UnlockDisplayController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, EntityUIOptionModelFactory& modelFactory);

  // Rows keep their places; new ones come last, the nearest to being unlocked first.
  platform::Task<> Sync();

  static void Describe(platform::Description<UnlockDisplayController>& type);

 private:
  using ByFill = std::multimap<float, EntityUIOptionModel, std::greater<>>;

  void Refresh(ByFill lockedEntities);

  platform::Weak<platform::Node> _container;
  platform::Template<UnlockItemController> _row;
  platform::Weak<platform::Node> _nothingLocked;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<EntityUIOptionModelFactory> _modelFactory;
  platform::OrderedMap<platform::Guid, platform::Weak<UnlockItemController>> _displayed;
};

}  // namespace client
