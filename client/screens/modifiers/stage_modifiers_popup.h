// Announces a stage: its number, its goal and what makes it hard.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/infra/content/assets/world_assets.h"
#include "client/ui/windows/choice_popup.h"
#include "engine/model/primitives/vector2.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
}  // namespace platform

namespace client {

class EntityUIOptionController;
class GameDataController;
class TargetableProviderHolder;
class VxTextTemplate;
struct StageCompletedData;

class StageModifiersScenePopupController final : public ChoicePopup {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              const TargetableProviderHolder& targetableProvider);

  // Without the stage before it nothing flies.
  platform::Task<> Converse(platform::Ref<const StageCompletedData> completed);

  static void Describe(platform::Description<StageModifiersScenePopupController>& type);

 private:
  void ShowGrowth(std::optional<engine::SimpleVector2Int> boardSize) const;
  void ShowDifficulty(const WorldAsset& world, std::int64_t stageIndex);
  void ShowCurses(const platform::OrderedMap<platform::Guid, std::int32_t>& curses);
  platform::Task<> FlyCurses();

  platform::Weak<VxTextTemplate> _stageNumber;
  platform::Weak<VxTextTemplate> _goal;                // takes cost, spins
  platform::Weak<VxTextTemplate> _boardGrowth;         // takes the new size
  platform::Weak<platform::Animator> _difficultyArea;  // its state is the difficulty
  // The state of each is its level.
  platform::Weak<platform::Animator> _stageTargetRow;
  platform::Weak<platform::Animator> _stageSpinReductionRow;
  platform::Weak<platform::Node> _cursesArea;
  platform::Weak<platform::Node> _cursesParent;
  platform::Template<EntityUIOptionController> _curseTile;
  float _timeFlying = 0.5f;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const TargetableProviderHolder> _targetableProvider;
};

}  // namespace client
