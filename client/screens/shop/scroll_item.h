// Tells the offer that it belongs to, which is the nearest above it, whether the player can see it. What merely passes
// by as the shop opens doesn't count.
#pragma once

#include "platform/scene/component.h"

namespace client {

class IExposureable;
class PurchasesUI;

class ShopScrollRectItem final : public platform::Component {
 private:
  void Start() override;
  void LateUpdate() override;

  platform::Weak<PurchasesUI> _shop;
  platform::Weak<IExposureable> _exposureable;
};

}  // namespace client
