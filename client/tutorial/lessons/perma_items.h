// After a chest, leads out of the shop and to the relic whose first upgrade is free.
//
// It is the player's very first chest that gives the upgrade away. That is the first run's consolation, when the
// relics' tab is still locked; so the lesson also follows a free basket for as long as the upgrade hasn't been taken.
#pragma once

#include "client/tutorial/lessons/feature_controller.h"
#include "platform/core/guid.h"

namespace client {

class EquipmentItemController;
class HeroesData;
class IEquipmentContext;

class TutorialPermaItemsFeatureStateController final : public TutorialFeatureStateController {
 public:
  TutorialPermaItemsFeatureStateController() : TutorialFeatureStateController(TutorialFeatureType::ShowPermaItems) {}
  void Inject(const IEquipmentContext& equipmentContext, const HeroesData& heroData);

  void Init() override;

  static void Describe(platform::Description<TutorialPermaItemsFeatureStateController>& type);

 private:
  void OnFirstChestOpened();
  std::optional<platform::Guid> RelicWithAFreeUpgrade() const;
  // Without a relic, it waits for the chest that is being opened to name one.
  platform::Task<> PlayPermaItemsTutorial(std::optional<platform::Guid> relic);
  platform::Task<std::optional<platform::Guid>> ShowSpecialSummary();
  platform::Task<> LeadToTheRelics();
  // False if its tile never comes.
  platform::Task<bool> ShowPermaItemAndWaitForClick(platform::Guid ftueItemId);
  platform::Weak<EquipmentItemController> TileOf(const platform::Guid& relic) const;
  platform::Hold ShowPermaItem(EquipmentItemController& tile);
  platform::Task<> ShowTheUpgrade();

  float _particlesTime = 0;

  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<const HeroesData> _heroData;
};

}  // namespace client
