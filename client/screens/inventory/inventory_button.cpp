#include "client/screens/inventory/inventory_button.h"

#include "client/run/board/slot_machine.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/pointer.h"

namespace client {

void InventoryButton::Start() {
  _needs->RemoveTokens.Tokens().Subscribe([this](const auto&) { Sync(); }).AddTo(UntilDestroyed());
  // Disabled while the reels spin, because a tap then is meant to make them faster.
  _needs->Machine.IsMidSpin()
      .Subscribe([this](bool isMidSpin) { _satchel->SetEnabled(!isMidSpin); })
      .AddTo(UntilDestroyed());
}

void InventoryButton::Sync() {
  const RemoveTokens& tokens = _needs->RemoveTokens.Tokens().Value();
  _removeTokensButton->SetInteractable(tokens.CanBeUsed());
  _removeTokenAmountText->SetParams(tokens.Amount);
  _rewardVideoActive->SetActive(tokens.IsAdOffered());
}

void InventoryButton::Describe(platform::Description<InventoryButton>& type) {
  type.Members<&InventoryButton::_satchel, &InventoryButton::_removeTokensButton, &InventoryButton::_rewardVideoActive,
               &InventoryButton::_removeTokenAmountText>()
      .Tagged(platform::Operation::Of<&InventoryButton::OnClickedButton>())
      .Tagged(platform::Operation::Of<&InventoryButton::OnClickedTokens>());
}

void FakeInventoryButton::Start() {
  GetNode().Get<platform::Button>()->Clicked.Add(&ShowInventoryPanel).AddTo(UntilDestroyed());
}

}  // namespace client
