// Leads from an opened chest to the relic whose first upgrade is free.
//
// It is the player's very first chest that gives the upgrade away: the parcel that consoles for the first run, where no
// lesson is armed. So this one also follows later chests that are opened in the shop, while the upgrade waits.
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
  // Also once it has been upgraded otherwise.
  platform::Task<> AwaitClickOrUpgrade(platform::Guid relic) const;

  // Begins with the chest's summary, unless that has named the relic already.
  platform::Task<> PlayPermaItemsTutorial(std::optional<platform::Guid> relic);
  platform::Task<std::optional<platform::Guid>> ShowSpecialSummary();
  platform::Task<> LeadToTheRelics();
  // False if its tile never comes.
  platform::Task<bool> ShowPermaItemAndWaitForClick(platform::Guid ftueItemId);
  platform::Weak<EquipmentItemController> TileOf(const platform::Guid& relic) const;
  platform::Hold ShowPermaItem(EquipmentItemController& tile);
  platform::Task<> ShowTheUpgrade(platform::Guid relic);

  float _particlesTime = 0;

  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<const HeroesData> _heroData;
};

}  // namespace client
