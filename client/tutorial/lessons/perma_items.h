// Points at the relic whose first upgrade is free, when the player comes to the relics, unless one has been upgraded
// already.
//
// It is the player's very first chest that gives the upgrade away. That is the first run's consolation, when the
// relics' tab is still locked; so the upgrade waits until the tab has opened, and the lesson until it is taken.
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
  bool IsNewcomer() const;
  bool HasUpgradedAny() const;
  std::optional<platform::Guid> RelicWithAFreeUpgrade() const;  // before any other
  // For as long as the first chest is being opened.
  platform::Task<> ShowSpecialSummary();
  platform::Task<> PlayPermaItemsTutorial(platform::Guid relic);
  // False if its tile never comes, or its level has been taken without it.
  platform::Task<bool> ShowPermaItemAndWaitForClick(platform::Guid ftueItemId);
  platform::Weak<EquipmentItemController> TileOf(const platform::Guid& relic) const;
  platform::Hold PointAt(EquipmentItemController& tile);

  float _particlesTime = 0;

  platform::Ptr<const IEquipmentContext> _equipmentContext;
  platform::Ptr<const HeroesData> _heroData;
};

}  // namespace client
