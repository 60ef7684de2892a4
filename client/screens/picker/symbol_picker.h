// The picker that follows a spin. A reroll costs tokens, or an advert once they are gone. Beside the cards it shows
// what the player should weigh: how many symbols they have already, and how lucky the offer is. Each of these shows
// only once it matters, so that a newcomer's first picks are about the cards.
#pragma once

#include "client/screens/picker/base_picker.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class Appraiser;
class LuckModifierUI;
class PickerFlyHandler;
class RoomOnBoard;
class SymbolCountWarningController;
class VarnholdResourceProvider;

class SymbolPicker final : public BasePicker {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const RoomOnBoard& room,
              const engine::GameContextProvider& contexts, PickerFlyHandler& flyHandler, Appraiser& appraiser);

  static void Describe(platform::Description<SymbolPicker>& type);

 private:
  void DisplayInternal(platform::DisposalList& display) override;
  void RefreshRerollButton() override;
  void OnClickedReroll() override;

  bool DoesAnAdvertPayForAReroll() const;
  bool AreAllPrecious() const;
  void ShowLuck() const;
  std::vector<std::string> Odds(int leastPercent = 1) const;
  void ShowSymbolCount() const;
  platform::Task<> ShowNextSpin();
  void OnSkipClick();
  void OnClickedRerollForAdvert();
  void OnLuckModifierButtonClicked();
  void OnSymbolCountWarningButtonClicked();

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const RoomOnBoard> _room;
  platform::Ptr<const engine::GameContextProvider> _contexts;
  platform::Ptr<PickerFlyHandler> _flyHandler;
  platform::Ptr<Appraiser> _appraiser;

  platform::Weak<platform::Node> _title;
  platform::Weak<platform::Button> _skipButton;
  platform::Weak<platform::Node> _tokens;
  platform::Weak<platform::Label> _rerollTokenAmountText;
  platform::Weak<platform::Node> _rerollAdvert;  // in the button's place, once the tokens are gone
  platform::Weak<platform::Node> _whyNoReroll;   // there, too: whoever knows rerolls would look for them
  platform::Weak<platform::Node> _symbolCount;
  platform::Weak<VxTextTemplate> _symbolCountText;
  platform::Weak<SymbolCountWarningController> _symbolCountWarningController;
  platform::Weak<platform::Node> _canRemove;  // shown while some symbols have no room
  platform::Weak<platform::Node> _pickLuck;
  platform::Weak<platform::Label> _luckModifierText;
  platform::Weak<platform::Node> _luckHelped;
  platform::Weak<LuckModifierUI> _luckModifierUI;
  platform::Weak<platform::Label> _activeEffectsText;
  platform::Weak<platform::Label> _nextSpinText;  // what it brings before the player has chosen
};

}  // namespace client
