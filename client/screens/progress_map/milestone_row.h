// One row of the map: a level's number, or one thing that the level gives or unlocks.
#pragma once

#include "client/integration/rewards/client_rewards.h"
#include "client/state/unlocks/progression_map.h"
#include "client/ui/controllers/poolable.h"
#include "client/ui/states/state_animator.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
}

namespace client {

class AlreadyLocalizedVxText;
class EntityTileList;
class EntityUIOptionModelFactory;
class RewardItemDisplayPrefabsProvider;
class VarnholdResourceProvider;
class VxTextTemplate;

// Its state is the milestone's type. Whether the row is locked is a separate flag, so each type
// can be shown locked or unlocked.
class PlayerProgressionMapMilestoneAnimatorState final : public StateAnimator<PlayerProgressionMapType> {};

// The view of a pooled row. It gets many milestones in its lifetime, so anything it adds for one
// of them must be removed or overwritten for the next.
class PlayerProgressionMapMilestoneView final : public View<PlayerProgressionMapMilestoneModel> {
 public:
  // These are references, so the services must outlive the row.
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    EntityUIOptionModelFactory& TileModels;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<PlayerProgressionMapMilestoneView>& type);

 private:
  bool ControlObjectSetActive() const override { return false; }
  void HandleDataInternal() override;
  void DestroyPreviousChildren() const;
  void ShowLevelRewards(const PlayerProgressionMapMilestoneModel& model);
  void ShowRewards(const ClientRewards& rewards) const;
  platform::Task<> ShowEntities(std::vector<platform::Ptr<const IBaseEntityAsset>> entities);

  // Gets the bare number, while _levelName puts the same number into a text template.
  platform::Weak<AlreadyLocalizedVxText> _levelText;
  platform::Weak<VxTextTemplate> _levelName;
  platform::Weak<PlayerProgressionMapMilestoneAnimatorState> _stateAnimator;
  // An area is visible exactly if the milestone unlocks its feature, so several can be visible at
  // once.
  platform::OrderedMap<UnlockFeaturesType, platform::Weak<platform::Node>> _featureAreas;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<AlreadyLocalizedVxText> _heroName;
  // Holds the tiles if there are more than two rewards. The node itself is scaled, so its tiles
  // shrink together. Smaller numbers of rewards go to _rewardsInWords.
  platform::Weak<platform::Node> _rewardsArea;
  platform::Template<> _rewardInWords;  // used if there is room beside its picture
  platform::Weak<platform::Node> _rewardsInWords;
  // Shared by symbols and relics. It is emptied at once for new data and filled later, when the
  // tiles are ready.
  platform::Weak<EntityTileList> _unlockedEntitiesHolder;

  platform::Late<Needs> _needs;
};

// Ties the model and the view together for the pool from which the map's list takes its rows.
class PlayerProgressionMapMilestoneController final
    : public PoolableMonoController<PlayerProgressionMapMilestoneModel, PlayerProgressionMapMilestoneView,
                                    PlayerProgressionMapMilestoneController> {
  // The controller adds no state of its own, and the view clears itself whenever it gets new data,
  // so there is nothing to reset on reuse.
  void Reinitialize() override {}
};

}  // namespace client
