// What opens the satchel.
#pragma once

#include "client/contracts/screens/inventory.h"
#include "platform/scene/component.h"

namespace platform {
class TakesEarlyPresses;
}

namespace client {

class GameDataController;
class IMainGameStateController;
class RemoveTokenController;
class RoomOnBoard;
class SlotMachine;
class VxTextTemplate;

// On the board. Once removing is of use, it shows the tokens for that, or that an advert would bring some. A tap on
// the tokens leads straight to where they are spent. Whoever keeps them while far too many symbols have no room is told
// how many.
class InventoryButton final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, const RoomOnBoard& room, RemoveTokenController& removeTokens,
              const SlotMachine& slotMachine, const IMainGameStateController& loop);

  static void Describe(platform::Description<InventoryButton>& type);

 private:
  void Start() override;
  void Sync();
  void TellSurplus();
  void OnClickedButton() { ShowInventoryPanel(); }
  void OnClickedTokens() { ShowSymbolsToRemove(); }

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const RoomOnBoard> _room;
  platform::Ptr<RemoveTokenController> _removeTokens;
  platform::Ptr<const SlotMachine> _slotMachine;
  platform::Ptr<const IMainGameStateController> _loop;
  platform::Weak<platform::TakesEarlyPresses> _satchel;
  platform::Weak<platform::Node> _hasRemoveTokens;
  platform::Weak<platform::Node> _rewardVideoActive;
  platform::Weak<VxTextTemplate> _removeTokenAmountText;
  platform::Weak<platform::Node> _caption;
  platform::Weak<VxTextTemplate> _surplus;  // in its place
};

// Beside a Button, on a screen that covers the real one: it opens the satchel too, but shows no tokens.
class FakeInventoryButton final : public platform::Component {
 public:
  static void Describe(platform::Description<FakeInventoryButton>&) {}

 private:
  void Start() override;
};

}  // namespace client
