// Shows how many of a hero's symbols are unlocked, and opens the library: templates/tiles/library_button.yaml. Visible
// when the library is unlocked.
#pragma once

#include "client/ui/tiles/tile_model.h"
#include "platform/scene/component.h"

namespace client {

class LibraryContext;
class ScenesController;
class VxTextTemplate;

// The hero's own symbols and those of all heroes, in the order of the content.
platform::Task<std::vector<EntityUIOptionModel>> GetLibrarySymbols(const VarnholdResourceProvider& resourceProvider,
                                                                   EntityUIOptionModelFactory& tileFactory,
                                                                   engine::HeroType hero);
std::size_t CountUnlocked(const std::vector<EntityUIOptionModel>& symbols);

class LibraryButtonController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, EntityUIOptionModelFactory& tileFactory,
              ScenesController& scenesController, const LibraryContext& library);

  platform::Task<> SetHero(engine::HeroType hero);

  static void Describe(platform::Description<LibraryButtonController>& type);

 private:
  void Awake() override;
  platform::Task<> OnGoToLibraryRequested();

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<EntityUIOptionModelFactory> _tileFactory;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<const LibraryContext> _library;
  platform::Weak<VxTextTemplate> _symbolsAndLibraryAmountText;
  engine::HeroType _hero{};
};

}  // namespace client
