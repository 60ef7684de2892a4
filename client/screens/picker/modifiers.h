// What is special about a pick. One such thing is spelt out on a bar beside the cards; several are pictures there, and
// a tap lists them.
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

// The weightiest first. A rarity of which too few were left to offer is not promised.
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
  platform::Weak<platform::Node> _moreModifiers;  // shown once there are more than pictures
  platform::Weak<platform::Button> _showButton;
  platform::Weak<platform::Node> _list;
  platform::Template<> _row;
};

}  // namespace client
