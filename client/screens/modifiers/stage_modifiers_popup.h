// Announces a stage with its number, its toll, what makes it hard, and the rewards that the player takes into it.
#pragma once

#include <cstdint>

#include "client/infra/content/assets/world_assets.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
}  // namespace platform

namespace client {

class DescriptionParser;
class GameDataController;
class RewardRow;
class TargetableProviderHolder;
class VarnholdResourceProvider;
class VxTextTemplate;
struct StageCompletedData;

class StageModifiersScenePopupController final : public ChoicePopup {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    GameDataController& GameData;
    const TargetableProviderHolder& Targets;
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // If `completed` is absent, there are no rewards, and nothing flies away.
  platform::Task<> Converse(platform::Ptr<const StageCompletedData> completed);

  static void Describe(platform::Description<StageModifiersScenePopupController>& type);

 private:
  void ShowDifficulty(const WorldAsset& world, std::int64_t stageIndex);
  void ShowCurses(const platform::OrderedMap<platform::Guid, std::int32_t>& curses);
  ClientRewards RewardsOf(const StageCompletedData& completed) const;
  platform::Task<> FlyCurses();

  platform::Weak<VxTextTemplate> _stageNumber;
  platform::Weak<VxTextTemplate> _goal;                // takes the toll and the spins
  platform::Weak<platform::Node> _crest;               // shown if the stage is hard; contains its first curse
  platform::Weak<platform::Animator> _difficultyArea;  // its state is the difficulty
  // The state of each row is its level.
  platform::Weak<platform::Animator> _stageTargetRow;
  platform::Weak<platform::Animator> _stageSpinReductionRow;
  platform::Weak<platform::Node> _cursesArea;
  platform::Weak<platform::Node> _cursesParent;
  platform::Template<> _curse;
  float _timeFlying = 0.5f;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<RewardRow> _rewards;

  platform::Late<Needs> _needs;
};

}  // namespace client
