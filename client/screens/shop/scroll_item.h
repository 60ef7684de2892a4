// Tells its offer, which is the nearest one above it in the tree, whether the player can see it. While the shop scrolls
// at its opening, passing offers don't count.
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
