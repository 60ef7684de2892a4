// The picker after a spin. A reroll costs tokens, or an advert if none are left. Beside the cards it shows the number
// of the player's symbols and the offer's luck.
#pragma once

#include "client/screens/picker/base_picker.h"

namespace client {

class IToastProvider;
class LuckModifierUI;
class PickerFlyHandler;
class SlotMachine;
class SymbolCountWarningController;
class VarnholdResourceProvider;

class SymbolPicker final : public BasePicker {
 public:
  struct Needs : BasePicker::Needs {
    const VarnholdResourceProvider& Resources;
    const SlotMachine& Machine;
    PickerFlyHandler& Flights;
    IToastProvider& Toasts;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<SymbolPicker>& type);

 private:
  void DisplayInternal(platform::DisposalList& display) override;
  void ShowWords() override;
  void RefreshRerollButton() override;
  void OnClickedReroll() override;

  bool AllowsRerolls() const;
  bool DoesAnAdvertPayForAReroll() const;
  void ShowSymbolCount() const;
  void OnSkipClick();
  void OnClickedRerollForAdvert();
  void OnLuckModifierButtonClicked();
  void OnSymbolCountWarningButtonClicked();

  platform::Late<Needs> _needs;

  platform::Weak<platform::Node> _title;
  platform::Weak<platform::Button> _skipButton;
  platform::Weak<platform::Label> _rerollTokenAmountText;
  platform::Weak<platform::Node> _rerollRVArea;  // replaces the button if no tokens are left
  platform::Weak<VxTextTemplate> _symbolCountText;
  platform::Weak<SymbolCountWarningController> _symbolCountWarningController;
  platform::Weak<platform::Label> _luckModifierText;
  platform::Weak<LuckModifierUI> _luckModifierUI;
  platform::Weak<platform::Label> _activeEffectsText;
};

}  // namespace client
