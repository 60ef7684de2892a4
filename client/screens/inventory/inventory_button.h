// Buttons that open the satchel.
#pragma once

#include "client/contracts/screens/inventory.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class TakesEarlyPresses;
}  // namespace platform

namespace client {

class RemoveTokenController;
class SlotMachine;
class VxTextTemplate;

// The button on the board. It shows how many symbols the player can still remove, or that an advert gives more of these
// tokens. A tap on the number opens the mode for removing symbols.
class InventoryButton final : public platform::Component {
 public:
  struct Needs {
    RemoveTokenController& RemoveTokens;
    const SlotMachine& Machine;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<InventoryButton>& type);

 private:
  void Start() override;
  void Sync();
  void OnClickedButton() { ShowInventoryPanel(); }
  void OnClickedTokens() { ShowSymbolsToRemove(); }

  platform::Late<Needs> _needs;
  platform::Weak<platform::TakesEarlyPresses> _satchel;
  platform::Weak<platform::Button> _removeTokensButton;
  platform::Weak<platform::Node> _rewardVideoActive;
  platform::Weak<VxTextTemplate> _removeTokenAmountText;
};

// For a Button on a screen that covers the real one. It opens the satchel, too, but shows no tokens.
class FakeInventoryButton final : public platform::Component {
 public:
  static void Describe(platform::Description<FakeInventoryButton>&) {}

 private:
  void Start() override;
};

}  // namespace client
