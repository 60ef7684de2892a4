// Modifiers that change what pickers offer, and what a pick gives.
#pragma once

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/unique_modifier.h"

namespace engine {

class EntityFactory;
class EntityGameComponentController;
class IEntityPickInputStateFactory;

// Gives a picked symbol twice, if a run may have two of it. Several of these modifiers act as one.
class DoubleAnyEntityPickedModifier final : public UniqueGameModifier {
 public:
  static bool CanDouble(const EntityGameComponentController& picked);

  static void Describe(platform::Description<DoubleAnyEntityPickedModifier>& type);
};

class DoubleAnyEntityPickedModifierHandler final
    : public BaseModifierHandler<DoubleAnyEntityPickedModifier, EntityPickedSignal> {
 public:
  explicit DoubleAnyEntityPickedModifierHandler(EntityFactory& entityFactory) : _entityFactory(entityFactory) {}

 private:
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const EntityPickedSignal& signal) override;

  EntityFactory& _entityFactory;
};

// Opens these pickers at the start of a new run, before anything else is asked.
class StartWithEntityPickersModifier final : public UniqueGameModifier {
 public:
  std::vector<EntityPickMetadataEditorProxy> Pickers;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StartWithEntityPickersModifier>& type);
};

class StartWithEntityPickersModifierHandler final
    : public BaseModifierHandler<StartWithEntityPickersModifier, NewGameStartedSignal> {
 public:
  explicit StartWithEntityPickersModifierHandler(IEntityPickInputStateFactory& pickerFactory)
      : _pickerFactory(pickerFactory) {}

 private:
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewGameStartedSignal& signal) override;

  IEntityPickInputStateFactory& _pickerFactory;
};

// The picker after a spin offers nothing below this rarity. When the modifier leaves, the minimum is Common again, even
// if another such modifier is still active.
class ChangeSymbolPickerMinimalRarityModifier final : public UniqueGameModifier {
 public:
  engine::RarityType RarityType = engine::RarityType::Common;

  static void Describe(platform::Description<ChangeSymbolPickerMinimalRarityModifier>& type);
};

class ChangeSymbolPickerMinimalRarityModifierHandler final
    : public BaseModifierHandler<ChangeSymbolPickerMinimalRarityModifier, NewGameStartedSignal> {
  void OnModifierAdded(const IGameContext& context, const ChangeSymbolPickerMinimalRarityModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const ChangeSymbolPickerMinimalRarityModifier& modifier) override;
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewGameStartedSignal& signal) override;
};

}  // namespace engine
