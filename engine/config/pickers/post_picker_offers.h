// Sometimes the player can improve a symbol that was just picked by watching an advert.
#pragma once

#include <optional>

#include "engine/model/run/entity_pick.h"
#include "platform/core/date_time.h"

namespace engine {

class BasePostPickerRvOfferConfig : public platform::Object, public IGameIntegrityTestable {
 public:
  // Starts when the player has watched an advert of this kind.
  std::optional<platform::TimeSpan> CooldownBetweenOffers = platform::TimeSpan::FromHours(1);
  std::int32_t MinStageForOffer = 5;  // stage and world numbers start at 1
  std::int32_t MinWorldForOffer = 2;
  RarityType MinRarityForOffer = RarityType::Epic;
  float OfferDisplayChance = 0.025f;  // used if all conditions above are met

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
