// The scene SymbolPickFromInventoryPopup. A tap on a symbol opens its information, which asks for confirmation. If only
// one symbol is needed, that is the answer. A tap on a chosen symbol removes it from the choice.
#pragma once

#include "client/contracts/screens/symbol_selection.h"
#include "client/ui/tiles/tile_model.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class BoosterUiController;
class EntityTileList;
class ShowEntityInformationModelFactory;
class UiFader;
class VarnholdResourceProvider;
class VxTextTemplate;

// Asks one question and is then unloaded with its scene. Inject has to come before Ask, which
// looks up the symbols through the needs.
class SelectWithConfirmationFromInventoryUIController final : public platform::Component {
 public:
  struct Needs {
    const SpinContext& Spin;
    const VarnholdResourceProvider& Resources;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Call it once for each instance: the tiles and the chosen ids are added to and never cleared.
  // The result is empty only after Cancel.
  platform::Task<SelectedSymbols> Ask(SelectFromInventoryModel model);

  static void Describe(platform::Description<SelectWithConfirmationFromInventoryUIController>& type);

 private:
  // ShowQuestion runs once and ends in ShowWords, which runs again for each new language and ends
  // in Sync.
  void ShowQuestion();
  void ShowWords();
  void Sync();
  platform::Task<> TrySelect(std::size_t index);
  platform::Task<> ShowConfirmFromInfo(EntityUIOptionModel tile);
  bool IsSelectedAmountAllowed() const;
  platform::Ptr<const EntityBoosterAsset> BoosterOf(std::size_t choice) const;
  void TryConfirm();
  platform::Task<> Rejoice() const;
  // Gives no value instead of an empty list, so the caller can tell declining from having nothing
  // to choose.
  void Cancel() { _response.Give(std::nullopt); }

  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Label> _titleText;
  platform::Weak<platform::Label> _actionText;
  platform::Weak<BoosterUiController> _booster;
  platform::Weak<EntityTileList> _options;
  platform::Weak<platform::Node> _choice;
  // Placed once on each chosen tile when an upgrade is confirmed, as a child of the choice's node.
  platform::Template<> _joy;
  platform::Weak<platform::Node> _confirmationArea;
  platform::Weak<VxTextTemplate> _selectedAmountText;
  platform::Weak<platform::Button> _confirmButton;
  platform::Weak<platform::Node> _exitButton;

  platform::Late<Needs> _needs;

  // A copy of the question, whose amount may be lowered to the number of symbols that are left.
  SelectFromInventoryModel _model;
  std::vector<EntityUIOptionModel> _tiles;
  // In the order of the taps, which decides which booster is shown for which symbol.
  std::vector<engine::InstanceId> _selectedEntities;
  platform::Answer<SelectedSymbols> _response;
};

}  // namespace client
