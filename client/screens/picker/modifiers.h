// What is special about a pick, and what the spin before it has changed, unless that paid a stage. The weightiest such
// thing is spelt out on a bar above the cards, and a tap lists them all.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/model/enumerations/entity_types.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace engine {
class EntityPickEventMetadata;
class GameContextProvider;
}  // namespace engine

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class DescriptionParser;
class GameDataController;
class MinimizeNavigationBarController;
class SpinContext;
class VarnholdResourceProvider;

struct PickerModifiersItemModel {
  std::string Description;
  std::string Icon;
  std::string Details = {};   // only for the list
  bool IsOnEachCard = false;  // so that nobody need open the list for it
};

// The weightiest first. A rarity of which too few were left to offer is not promised.
std::vector<PickerModifiersItemModel> GetPickerModifiers(const engine::EntityPickEventMetadata& rules,
                                                         std::span<const engine::RarityType> cards);

class PickerModifierController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData, const SpinContext& run,
              const engine::GameContextProvider& contexts, DescriptionParser& parser,
              const MinimizeNavigationBarController& tabs) {
    _resourceProvider = resourceProvider;
    _gameData = gameData;
    _run = run;
    _contexts = contexts;
    _parser = parser;
    _tabs = tabs;
  }
  void ShowPickerModifiers(const engine::EntityPickEventMetadata& rules, std::span<const engine::RarityType> cards);

  static void Describe(platform::Description<PickerModifierController>& type);

 private:
  // The weightiest first: what the last spin has brought, what is owed to the player, and what these cards are.
  std::vector<PickerModifiersItemModel> NewsOf(const engine::EntityPickEventMetadata& rules,
                                               std::span<const engine::RarityType> cards) const;
  bool MayLearn(const engine::EntityPickEventMetadata& rules) const;
  void FillList(const std::vector<PickerModifiersItemModel>& modifiers) const;

  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Label> _weightiest;
  platform::Weak<platform::Node> _moreModifiers;
  platform::Weak<platform::Button> _showButton;
  platform::Weak<platform::Node> _list;
  platform::Template<> _row;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpinContext> _run;
  platform::Ptr<const engine::GameContextProvider> _contexts;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<const MinimizeNavigationBarController> _tabs;
  platform::Subscription _yielding;
};

}  // namespace client
