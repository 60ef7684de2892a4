/*
 * Lends symbols to a run for a single stage. The metadata is the form for content, its
 * CreateModifier makes the modifier that a run carries, and the handler creates the symbols and
 * removes them again. What was created is remembered in the modifier, since the handler itself
 * holds nothing but references to services.
 */
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/modifier_metadata.h"

namespace engine {

class EntityFactory;
class GameBoardController;
class GameMetadataController;

// Symbols that are in the inventory for one stage.
class TemporalSymbolsGameModifier final : public ITemporalGameModifier {
 public:
  TemporalSymbolsGameModifier() = default;
  // Leaves AddedSymbolsInstanceIds empty, as no symbol exists before activation.
  TemporalSymbolsGameModifier(const platform::Guid& id, SourceType sourceType,
                              std::vector<platform::Guid> symbolsToAdd);

  // Ids of symbols in content, not of instances. An id that is listed twice is created twice, with
  // an instance id for each.
  std::vector<platform::Guid> SymbolsToAdd;
  // Set only in the copy that replaces this modifier in a run when the stage starts.
  std::vector<InstanceId> AddedSymbolsInstanceIds;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<TemporalSymbolsGameModifier>& type);
};

class TemporalSymbolsGameModifierMetadata final : public BaseGameModifierMetadata {
 public:
  // Copied into each modifier that is made from this. Setup looks up every id here, which the
  // modifier's own check doesn't do.
  std::vector<platform::Guid> SymbolsToAdd;

  platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TemporalSymbolsGameModifierMetadata>& type);
};

class TemporalSymbolsGameModifierHandler final : public BaseTemporalGameModifierHandler<TemporalSymbolsGameModifier> {
 public:
  TemporalSymbolsGameModifierHandler(EntityFactory& entityFactory, GameBoardController& boardController)
      : _entityFactory(entityFactory), _boardController(boardController) {}

 private:
  void ActivateModifierInternal(const IGameContext& context, const TemporalSymbolsGameModifier& modifier) override;
  void DeactivateModifierInternal(const IGameContext& context, const TemporalSymbolsGameModifier& modifier) override;

  // Needed on activation, while the board controller is needed on deactivation. Both are
  // references, so the services have to outlive the handler.
  EntityFactory& _entityFactory;
  GameBoardController& _boardController;
};

}  // namespace engine
