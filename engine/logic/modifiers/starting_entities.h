// Symbols that a run starts with, besides those of its hero and its world. They stay when the modifier leaves.
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/unique_modifier.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

class EntityFactory;
class EntityPickerService;

// Only one modifier of either kind fits into a set of modifiers.
class BaseStartingEntitiesModifier : public UniqueGameModifier {
 public:
  platform::Ref<const IEntityGroupProvider> NewEntities;

  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override;

  static void Describe(platform::Description<BaseStartingEntitiesModifier>& type);

 protected:
  BaseStartingEntitiesModifier() = default;
};

// Adds one of each entity in the group, as soon as the modifier joins the run.
class AddEntitiesOnGameStartModifier final : public BaseStartingEntitiesModifier {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddEntitiesOnGameStartModifier>& type);
};

class AddEntitiesOnGameStartModifierHandler final : public BaseModifierHandler<AddEntitiesOnGameStartModifier> {
 public:
  AddEntitiesOnGameStartModifierHandler(IDebug& debug, EntityFactory& entityFactory)
      : _debug(debug), _entityFactory(entityFactory) {}

 private:
  void OnModifierAdded(const IGameContext& context, const AddEntitiesOnGameStartModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const AddEntitiesOnGameStartModifier& modifier) override;

  IDebug& _debug;
  EntityFactory& _entityFactory;
};

// Draws each symbol like a picker's option. NewEntities is ignored.
class StartWithRandomDeckModifier final : public BaseStartingEntitiesModifier {
 public:
  StartWithRandomDeckModifier();

  std::int32_t AmountOfRandomEntities = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StartWithRandomDeckModifier>& type);
};

class StartWithRandomDeckModifierHandler final
    : public BaseModifierHandler<StartWithRandomDeckModifier, NewGameStartedSignal> {
 public:
  StartWithRandomDeckModifierHandler(EntityFactory& entityFactory, const EntityPickerService& picker)
      : _entityFactory(entityFactory), _picker(picker) {}

 private:
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewGameStartedSignal& signal) override;

  EntityFactory& _entityFactory;
  const EntityPickerService& _picker;
};

}  // namespace engine
