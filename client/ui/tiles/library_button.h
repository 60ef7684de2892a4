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
  struct Needs {
    const VarnholdResourceProvider& Resources;
    EntityUIOptionModelFactory& TileModels;
    ScenesController& Scenes;
    const LibraryContext& Library;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> SetHero(engine::HeroType hero);

  static void Describe(platform::Description<LibraryButtonController>& type);

 private:
  void Awake() override;
  platform::Task<> OnGoToLibraryRequested();

  platform::Late<Needs> _needs;
  platform::Weak<VxTextTemplate> _symbolsAndLibraryAmountText;
  engine::HeroType _hero{};
};

}  // namespace client
