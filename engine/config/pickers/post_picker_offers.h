// Now and then a symbol that was just picked can be improved by watching an advert.
#pragma once

#include <optional>

#include "engine/model/run/entity_pick.h"
#include "platform/core/date_time.h"

namespace engine {

class BasePostPickerRvOfferConfig : public platform::Object, public IGameIntegrityTestable {
 public:
  // Counted from the last advert of this kind that the player watched.
  std::optional<platform::TimeSpan> CooldownBetweenOffers = platform::TimeSpan::FromHours(1);
  std::int32_t MinStageForOffer = 5;  // both are numbers, from 1
  std::int32_t MinWorldForOffer = 2;
  RarityType MinRarityForOffer = RarityType::Epic;
  float OfferDisplayChance = 0.025f;  // when all of the above holds

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BasePostPickerRvOfferConfig>& type);

 protected:
  BasePostPickerRvOfferConfig() = default;
};

class PostPickerUpgradeRvOfferConfig final : public BasePostPickerRvOfferConfig {
 public:
  static void Describe(platform::Description<PostPickerUpgradeRvOfferConfig>& type);
};

class PostPickerBoostRvOfferConfig final : public BasePostPickerRvOfferConfig {
 public:
  PostPickerBoostRvOfferConfig();

  WeightedRarities BoostRarityChances;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PostPickerBoostRvOfferConfig>& type);
};

}  // namespace engine
