// The lesson that leads the player from an opened chest to the relic whose first upgrade is free.
//
// The player's very first chest gives this upgrade. It is the consolation for the first run, during which no lessons
// are active. So this lesson also starts after later chests from the shop, as long as the upgrade hasn't been used.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"
#include "platform/core/guid.h"

namespace client {

class EquipmentItemController;
class HeroesData;
class IEquipmentContext;

class TutorialPermaItemsFeatureStateController final : public TutorialFeatureStateController {
 public:
  struct Needs : TutorialFeatureStateController::Needs {
    const IEquipmentContext& Equipment;
    const HeroesData& Heroes;
  };

  TutorialPermaItemsFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowPermaItems) {}
  void Inject(const Needs& needs) { _needs = needs; }

  void Init() override;

  static void Describe(platform::Description<TutorialPermaItemsFeatureStateController>& type);

 private:
  void OnFirstChestOpened();
  std::optional<platform::Guid> RelicWithAFreeUpgrade() const;
  // Also ends if the relic has been upgraded in another way.
  platform::Task<> AwaitClickOrUpgrade(platform::Guid relic) const;

  // Begins with the chest's summary, unless that has told the relic's id already.
  platform::Task<> PlayPermaItemsTutorial(std::optional<platform::Guid> relic);
  platform::Task<std::optional<platform::Guid>> ShowSpecialSummary();
  platform::Task<> LeadToTheRelics();
  // Returns false if the relic's tile doesn't appear.
  platform::Task<bool> ShowPermaItemAndWaitForClick(platform::Guid ftueItemId);
  platform::Weak<EquipmentItemController> TileOf(const platform::Guid& relic) const;
  platform::Hold ShowPermaItem(EquipmentItemController& tile);
  platform::Task<> ShowTheUpgrade(platform::Guid relic);

  float _particlesTime = 0;

  platform::Late<Needs> _needs;
};

}  // namespace client
