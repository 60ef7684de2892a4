// Tells of a stage: its number, its goal and what makes it hard.
#pragma once

#include <cstdint>
#include <vector>

#include "client/infra/content/assets/world_assets.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class Foes;
class GameDataController;
class IBaseEntityAsset;
class SpecialStageContext;
class VarnholdResourceProvider;
class VxTextTemplate;

class StageModifiersScenePopupController final : public ChoicePopup {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              const SpecialStageContext& specialStages, const Foes& foes);

  platform::Task<> Converse();

  static void Describe(platform::Description<StageModifiersScenePopupController>& type);

 private:
  void ShowFoe(const IBaseEntityAsset& foe);
  void ShowDifficulty(const WorldAsset& world, std::int64_t stageIndex);
  void ShowCurses(const platform::OrderedMap<platform::Guid, std::int32_t>& curses);

  platform::Weak<VxTextTemplate> _stageNumber;  // gives way to the name of a boss
  platform::Weak<platform::Image> _crest;
  platform::Weak<platform::Animator> _difficultyArea;  // its state is the difficulty
  // The state of each is its level.
  platform::Weak<platform::Animator> _stageTargetRow;
  platform::Weak<platform::Animator> _stageSpinReductionRow;
  platform::Weak<platform::Node> _cursesArea;
  platform::Weak<platform::Node> _cursesParent;
  platform::Template<> _curse;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
  platform::Ptr<const Foes> _foes;
};

}  // namespace client
