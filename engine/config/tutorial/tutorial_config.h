// A player's first runs are the tutorial. They take place in one world, and a script says for some of their spins which
// symbols stand where, and what is offered afterwards. Runs, stages and spins are numbered from 1.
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
  platform::Guid TutorialWorldId;  // empty where there is no tutorial
  std::vector<TutorialGameConfig> TutorialGames;

  // Until the player has finished as many runs as the tutorial has, in whichever world.
  bool IsInTutorial(const IContext& context) const;
  // Of the stage and the spin that are about to be played; absent where the script leaves them to chance.
  platform::Ptr<const TutorialStageConfig> GetTutorialStageConfig(const IGameContext& context) const;
  platform::Ptr<const TutorialSpinConfig> GetTutorialSpinConfig(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<TutorialConfig>& type);
};

// By the tutorial of the content that is loaded.
bool IsInTutorial(const IContext& context);

}  // namespace engine
