// Describes the events that follow a completed stage. The code that performs them is in engine/logic/run.
#pragma once

#include <optional>
#include <vector>

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/run_types.h"

namespace engine {

class IStageEndEventMetadata : public platform::Object, public IGameIntegrityTestable {
 public:
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

 protected:
  IStageEndEventMetadata() = default;
};

// Determines which events are possible in the current state of a run.
class BaseStageEventProvider : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual std::vector<platform::Ref<const IStageEndEventMetadata>> GetValidEvents(
      const IGameContext& context) const = 0;
};

class BaseEntityPickStageEndEventMetadata : public IStageEndEventMetadata {
 protected:
  BaseEntityPickStageEndEventMetadata() = default;
};

// Fills the relic slot that is unlocked after this stage.
class RelicPickStageEndEventMetadata final : public BaseEntityPickStageEndEventMetadata {
 public:
  static void Describe(platform::Description<RelicPickStageEndEventMetadata>& type);
};

class SymbolPickStageEndEventMetadata final : public BaseEntityPickStageEndEventMetadata {
 public:
  EntityPickMetadataEditorProxy SymbolPickMetadataEditorProxy;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SymbolPickStageEndEventMetadata>& type);
};

class InGameShopStageEndEventMetadata final : public IStageEndEventMetadata {
 public:
  static void Describe(platform::Description<InGameShopStageEndEventMetadata>& type);
};

// Draws one of the question-mark events.
class QuestionMarkStageEndEventMetadata final : public IStageEndEventMetadata {
 public:
  static void Describe(platform::Description<QuestionMarkStageEndEventMetadata>& type);
};

// The player replaces symbols by others.
class ReplaceSymbolsStageEndEventMetadata final : public IStageEndEventMetadata {
 public:
  std::int32_t NumberOfSymbolsToReplace = 1;
  engine::ReplacementStrategyType ReplacementStrategyType = engine::ReplacementStrategyType::UpgradeSymbol;
  // Offered instead if too few symbols qualify.
  std::optional<EntityPickMetadataEditorProxy> FallBackPicker;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ReplaceSymbolsStageEndEventMetadata>& type);
};

}  // namespace engine
