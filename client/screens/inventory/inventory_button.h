// What opens the satchel.
#pragma once

#include "client/contracts/screens/inventory.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class TakesEarlyPresses;
}  // namespace platform

namespace client {

class GameDataController;
class RemoveTokenController;
class SlotMachine;
class VxTextTemplate;

// On the board. It shows how many symbols may still be removed, or that an advert would bring more of that. A tap on
// the number leads straight to where it is spent.
class InventoryButton final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, RemoveTokenController& removeTokens, const SlotMachine& slotMachine);

  static void Describe(platform::Description<InventoryButton>& type);

 private:
  void Start() override;
  void Sync();
  void OnClickedButton() { ShowInventoryPanel(); }
  void OnClickedTokens() { ShowSymbolsToRemove(); }

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<RemoveTokenController> _removeTokens;
  platform::Ptr<const SlotMachine> _slotMachine;
  platform::Weak<platform::TakesEarlyPresses> _satchel;
  platform::Weak<platform::Button> _removeTokensButton;
  platform::Weak<platform::Node> _rewardVideoActive;
  platform::Weak<VxTextTemplate> _removeTokenAmountText;
};

// Beside a Button, on a screen that covers the real one: it opens the satchel too, but shows no tokens.
class FakeInventoryButton final : public platform::Component {
 public:
  static void Describe(platform::Description<FakeInventoryButton>&) {}

 private:
  void Start() override;
};

}  // namespace client
