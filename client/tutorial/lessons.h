// What is taught in ordinary runs, when a feature has come within reach. Whether a lesson is due is read from the
// player's state, so one that a closed game has cut short begins again.
#pragma once

#include "client/contracts/tutorial_types.h"
#include "client/tutorial/guide.h"
#include "client/utils/data/player_pref_field.h"

namespace client {

class GameDataController;
class IEquipmentContext;
class IMainGameStateController;
class PlayerDataController;
class ScenesController;
class ShopContext;
class TutorialGlobalData;
class TutorialGlobalEvents;
class VarnholdResourceProvider;
struct MidRunShopModel;

class FeatureLessons final : public platform::Component {
 public:
  struct Needs {
    TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& Events;
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    const IMainGameStateController& Loop;
    const VarnholdResourceProvider& Resources;
    const ShopContext& Shop;
    const IEquipmentContext& Relics;
    const ScenesController& Scenes;
  };

  void Inject(const Needs& needs) { _needs.emplace(needs); }

 private:
  using Condition = std::function<bool()>;
  struct Step {
    int Number;
    std::string Target;
    std::string Term;
  };

  void Start() override;
  platform::Task<> TeachChest();
  platform::Task<> TeachUpgrade();
  platform::Task<> TeachSpinMultiplier();
  void OnMidRunShopOpened(const MidRunShopModel& shop);

  // Until that holds while the board waits for a spin, and no other lesson is going on.
  platform::Task<> UntilDue(Condition isDue) const;
  platform::Task<> Teach(TutorialFeatureType feature, std::vector<Step> steps, Condition isOver);

  std::optional<Needs> _needs;
  BooleanPlayerPrefField _hasSeenSpinMultiplier{"HasSeenSpinMultiplierLesson"};
};

}  // namespace client
