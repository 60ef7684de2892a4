// Shows what is special about a pick on a bar beside the cards. A single modifier is shown as text, several as
// pictures. A tap lists them.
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
}

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

struct PickerModifiersItemModel {
  std::string Description;
  std::string Icon;
  int WeightOrder = 0;
};

// Sorted by importance. A guaranteed rarity is left out if there were too few such items to offer.
std::vector<PickerModifiersItemModel> GetPickerModifiers(const engine::EntityPickEventMetadata& rules,
                                                         std::span<const engine::RarityType> cards);

class PickerModifierController final : public platform::Component {
 public:
  void ShowPickerModifiers(const engine::EntityPickEventMetadata& rules, std::span<const engine::RarityType> cards);

  static void Describe(platform::Description<PickerModifierController>& type);

 private:
  void FillList(const std::vector<PickerModifiersItemModel>& modifiers) const;

  std::vector<platform::Weak<platform::Image>> _modifiersIcon;
  platform::Weak<platform::Label> _singleModifier;
  platform::Weak<platform::Node> _plusIcon;
  platform::Weak<platform::Node> _moreModifiers;  // shown if there are more modifiers than pictures
  platform::Weak<platform::Button> _showButton;
  platform::Weak<platform::Node> _list;
  platform::Template<> _row;
};

}  // namespace client
