// Items that give the player more copies of the run's symbols, except those that content excludes from copying.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

class IGameMetadataController;

// An item that the player activates between spins. The player then chooses a symbol to copy, after everything that the
// run is waiting for. Does nothing if no symbol can be copied.
struct DuplicateSymbolFromInventoryComponent final : IGameComponent, IManuallyActivatedComponent {
  static void Describe(platform::Description<DuplicateSymbolFromInventoryComponent>& type);
};

// On each of its turns, makes one coming picker offer copies of the run's other types of symbols, if there are any.
struct ChangeNextSymbolPickerToInventorySymbolPickerComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> SymbolsInPick = Constant(3);
  WeightedRarities RarityChances;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChangeNextSymbolPickerToInventorySymbolPickerComponent>& type);
};

class DuplicateSymbolFromInventorySystem final
    : public BaseGameSystem<DuplicateSymbolFromInventoryComponent, IActivateManually> {
 public:
  explicit DuplicateSymbolFromInventorySystem(const IGameMetadataController& content) : _content(content) {}

 private:
  void ActivateManually(IGameSpinContext& context, const DuplicateSymbolFromInventoryComponent& component) override;

  const IGameMetadataController& _content;
};

class ChangeNextSymbolPickerToInventorySymbolPickerSystem final
    : public BaseGameSystem<ChangeNextSymbolPickerToInventorySymbolPickerComponent, IActivateOnSelf> {
 public:
  explicit ChangeNextSymbolPickerToInventorySymbolPickerSystem(const IGameMetadataController& content)
      : _content(content) {}

 private:
  void TryActivateOnSelf(IGameSpinContext& context,
                         const ChangeNextSymbolPickerToInventorySymbolPickerComponent& component) override;

  const IGameMetadataController& _content;
};

}  // namespace engine
