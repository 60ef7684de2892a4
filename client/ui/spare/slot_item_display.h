// Shows its relic's tile when the last stage of the run's world has been completed. No screen uses it yet.
#pragma once

#include "platform/scene/component.h"

namespace client {

class EquipmentItemController;

class EquipmentSlotItemDisplay final : public platform::Component {
 public:
  client::EquipmentItemController& EquipmentItemController() const { return *_display; }

  static void Describe(platform::Description<EquipmentSlotItemDisplay>& type);

 private:
  void OnEnable() override;

  platform::Weak<client::EquipmentItemController> _display;
};

}  // namespace client
