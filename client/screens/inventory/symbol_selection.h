// The scene SymbolPickFromInventoryPopup. A tap on a symbol chooses it, or puts it back, and shows at once what becomes
// of it. Once there are enough, another takes the last one's place, until the choice is confirmed below.
#pragma once

#include "client/contracts/screens/symbol_selection.h"
#include "client/ui/tiles/tile_model.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace engine {
class GameContextProvider;
}

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class BoosterUiController;
class DescriptionParser;
class EntityTileList;
class GameDataController;
class UiFader;
class VarnholdResourceProvider;

class SelectWithConfirmationFromInventoryUIController final : public platform::Component, public ISymbolSelection {
 public:
  void Inject(const SpinContext& spinContext, const VarnholdResourceProvider& resourceProvider,
              const engine::GameContextProvider& gameContextProvider, DescriptionParser& parser,
              ScenesController& scenes, const GameDataController& run);

  platform::Task<SelectedSymbols> Ask(SelectFromInventoryModel model) override;
  platform::Task<> Close() override;

  static void Describe(platform::Description<SelectWithConfirmationFromInventoryUIController>& type);

 private:
  void ShowOptions();
  void SpareTheLent();
  bool IsLent(engine::InstanceId symbol) const;
  void ShowQuestion();
  void Sync();
  OptionalEntityInstance OutcomeOf(const EntityUIOptionModel& tile, std::size_t choice) const;
  void Choose(std::size_t index);
  platform::Task<> Rejoice() const;
  std::string Question() const;
  std::string WhatTheLastBecomes() const;
  std::string AboveTheButton() const;
  bool IsSelectedAmountAllowed() const;
  platform::Ptr<const EntityBoosterAsset> BoosterOf(std::size_t choice) const;
  void TryConfirm();
  void Cancel() { _response.Give(std::nullopt); }

  platform::Weak<UiFader> _fader;
  platform::Weak<platform::Label> _titleText;
  platform::Weak<platform::Label> _actionText;
  platform::Weak<BoosterUiController> _booster;
  platform::Weak<EntityTileList> _options;
  platform::Weak<platform::Label> _whatTheyPaid;
  platform::Weak<platform::Node> _choice;
  platform::Template<> _joy;
  platform::Weak<platform::Label> _aboveTheButton;
  platform::Weak<platform::Button> _confirmButton;
  platform::Weak<platform::Label> _confirmText;
  platform::Weak<platform::Node> _exitButton;

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const engine::GameContextProvider> _gameContextProvider;
  platform::Ptr<DescriptionParser> _parser;
  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const GameDataController> _run;

  SelectFromInventoryModel _model;
  std::vector<EntityUIOptionModel> _tiles;
  std::vector<engine::InstanceId> _selectedEntities;
  platform::Answer<SelectedSymbols> _response;
};

}  // namespace client
