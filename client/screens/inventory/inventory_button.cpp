#include "client/screens/inventory/inventory_button.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/board/room_on_board.h"
#include "client/run/board/slot_machine.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/pointer.h"

namespace client {

void InventoryButton::Inject(GameDataController& gameData, const RoomOnBoard& room, RemoveTokenController& removeTokens,
                             const SlotMachine& slotMachine, const IMainGameStateController& loop) {
  _gameData = gameData;
  _room = room;
  _removeTokens = removeTokens;
  _slotMachine = slotMachine;
  _loop = loop;
}

void InventoryButton::Start() {
  MergeWithoutReturnValue(_removeTokens->Tokens(), _gameData->Inventory(), _gameData->BoardSize())
      .Subscribe([this] { Sync(); })
      .AddTo(UntilDestroyed());
  // While the board waits, there surely is a next spin to have room in.
  MergeWithoutReturnValue(_loop->IsWaitingForSpinClick(), _removeTokens->Tokens(), _gameData->Inventory())
      .Subscribe([this] {
        if (_loop->IsWaitingForSpinClick().Value()) TellSurplus();
      })
      .AddTo(UntilDestroyed());
  // Whoever taps while the reels spin wants to hurry them.
  _slotMachine->IsMidSpin()
      .Subscribe([this](bool isMidSpin) { _satchel->SetEnabled(!isMidSpin); })
      .AddTo(UntilDestroyed());
}

void InventoryButton::Sync() {
  const RemoveTokens& tokens = _removeTokens->Tokens().Value();
  _hasRemoveTokens->SetActive(tokens.Amount > 0);
  _rewardVideoActive->SetActive(tokens.IsAdOffered() && _room->IsCrowded());
  _removeTokenAmountText->SetParams(tokens.Amount);
}

void InventoryButton::TellSurplus() {
  const SymbolCountWarningModel room = _room->BesideOthers();
  const bool isWasteful = _removeTokens->Tokens().Value().Amount > 0 && _room->IsCrowded() &&
                          JudgeSymbolCount(room) == SymbolCountVerdict::FarOver;
  _caption->SetActive(!isWasteful);
  _surplus->GetNode().SetActive(isWasteful);
  _surplus->SetParams(room.Surplus());
}

void InventoryButton::Describe(platform::Description<InventoryButton>& type) {
  type.Members<&InventoryButton::_satchel, &InventoryButton::_hasRemoveTokens, &InventoryButton::_rewardVideoActive,
               &InventoryButton::_removeTokenAmountText, &InventoryButton::_caption, &InventoryButton::_surplus>()
      .Tagged(platform::Operation::Of<&InventoryButton::OnClickedButton>())
      .Tagged(platform::Operation::Of<&InventoryButton::OnClickedTokens>());
}

void FakeInventoryButton::Start() {
  GetNode().Get<platform::Button>()->Clicked.Add(&ShowInventoryPanel).AddTo(UntilDestroyed());
}

}  // namespace client
