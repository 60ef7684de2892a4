// The scene Library: a hero's symbols by rarity, including locked ones, and the player's statistics.
#pragma once

#include "client/ui/tiles/tile_model.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class ScenesController;
class ShowEntityInformationModelFactory;
class TopBarRequestsQueueController;
class UnlockDisplayController;
class VxTextTemplate;

// Unlocked symbols come first, and among them the hero's own. The others follow by the time at which they are unlocked,
// and by name.
void SortForLibrary(std::vector<EntityUIOptionModel>& symbols);

class SymbolLibraryWindow final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    EntityUIOptionModelFactory& TileModels;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
    TopBarRequestsQueueController& TopBar;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the window has closed.
  platform::Task<> Show(engine::HeroType hero);

  static void Describe(platform::Description<SymbolLibraryWindow>& type);

 private:
  enum class Content : std::size_t { Library, Unlocks, Statistics };

  platform::Task<> CreateItems(std::vector<EntityUIOptionModel> symbols);
  void CreateRarityGroup(engine::RarityType rarity, std::vector<EntityUIOptionModel> symbols);
  void OnEntityClicked(const EntityUIOptionModel& symbol);
  void SetContent(Content content);
  void Close() { _closeClicked.Give(); }

  // Both in the order of Content.
  std::vector<platform::Weak<platform::Button>> _tabs;
  std::vector<platform::Weak<platform::Node>> _pages;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Label> _heroName;
  platform::Weak<VxTextTemplate> _unlockedAmountText;
  platform::Weak<platform::Node> _symbolHolder;
  platform::Template<> _rarityGroup;
  platform::Weak<UnlockDisplayController> _unlocks;

  platform::Late<Needs> _needs;

  BooleanPlayerPrefField _showAsUpgraded{OfDevice("ShowAsUpgraded")};
  platform::Answer<> _closeClicked;
};

}  // namespace client
