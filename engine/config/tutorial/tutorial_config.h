// The tutorial consists of the player's first runs, in a separate world. For some of their spins, a script determines
// the symbols on the board and the picker after the spin. Runs, stages and spins are numbered from 1.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/model/primitives/vector2.h"

namespace engine {

struct BoardPlacementConstraints {
  struct Constraint {
    SimpleVector2Int Coordinate;
    platform::Ref<const IEntityGroupProvider> AllowedEntities;

    static void Describe(platform::Description<Constraint>& type);
  };

  std::vector<Constraint> Constraints;

  static void Describe(platform::Description<BoardPlacementConstraints>& type);
};

struct TutorialSpinConfig final : IGameIntegrityTestable {
  std::int32_t SpinNumber = 0;
  std::optional<BoardPlacementConstraints> PlacementConstraints;
  std::optional<EntityPickMetadataEditorProxy> PickMetadata;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<TutorialSpinConfig>& type);
};

struct TutorialStageConfig final : IGameIntegrityTestable {
  std::int32_t StageNumber = 0;
  std::vector<TutorialSpinConfig> TutorialSpins;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<TutorialStageConfig>& type);
};

struct TutorialGameConfig final : IGameIntegrityTestable {
  std::int32_t GameNumber = 0;
  std::vector<TutorialStageConfig> TutorialStages;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<TutorialGameConfig>& type);
};

class TutorialConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Guid TutorialWorldId;  // empty if there is no tutorial
  std::vector<TutorialGameConfig> TutorialGames;

  // True until the player has finished as many runs as the tutorial has, in any world.
  bool IsInTutorial(const IContext& context) const;
  // The script for the next stage or spin. Absent if the script doesn't cover it.
  platform::Ptr<const TutorialStageConfig> GetTutorialStageConfig(const IGameContext& context) const;
  platform::Ptr<const TutorialSpinConfig> GetTutorialSpinConfig(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<TutorialConfig>& type);
};

// Uses the tutorial of the loaded content.
bool IsInTutorial(const IContext& context);

}  // namespace engine
