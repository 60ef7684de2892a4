// Rewards that contain no other rewards: each gives one currency, chest, relic or other benefit.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/reward_types.h"
#include "engine/model/rewards/reward_dto.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

// ---- Rewards with an amount that content computes each time they are given

struct BasePlayerQuantitativeRewardData : IGameIntegrityTestable {
  // Asked again each time the reward is given, so the amount is not stored anywhere in the reward.
  // It must not be null.
  platform::Ref<const IValueProvider<std::int32_t>> ValueProvider;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BasePlayerQuantitativeRewardData>& type);
};

struct PlayerMetaCurrencyRewardData final : BasePlayerQuantitativeRewardData {
  // Starts as the enum's zero value, so content that leaves it out still gets a currency type
  // without any complaint from the checks in this struct.
  MetaGameResourceType Type{};

  // The method has the same name as the enum and hides it inside the struct, so the return type
  // needs the engine:: prefix. The reward type follows from the configured currency here, whereas
  // the season currency and chest data return a constant.
  engine::RewardType RewardType() const { return ToRewardType(Type); }

  static void Describe(platform::Description<PlayerMetaCurrencyRewardData>& type);
};

struct PlayerSeasonPassCurrencyRewardData final : BasePlayerQuantitativeRewardData {
  engine::RewardType RewardType() const { return engine::RewardType::SeasonPassCurrency; }

  static void Describe(platform::Description<PlayerSeasonPassCurrencyRewardData>& type);
};

// One class serves all chests: the reward type is constant and ChestId tells them apart. The id
// must be known to the game metadata.
struct RelicChestRewardData final : BasePlayerQuantitativeRewardData {
  platform::Guid ChestId;

  engine::RewardType RewardType() const { return engine::RewardType::RelicChest; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestRewardData>& type);
};

// Shared part of the rewards whose amount comes from a value provider. Data has to offer
// RewardType() and AssertSetupValidity(). The derived classes build their DTO from the same
// RewardType() that GetAllRewardTypes reports, so the announced type and the given type agree.
// Only the creation of the DTO is left to them, as they differ in the context they pass and in the
// extra data.
template <class Data>
class BasePlayerQuantitativeRewardLogic : public IPlayerReward {
 public:
  Data RewardData;

  std::vector<RewardType> GetAllRewardTypes() const override { return {RewardData.RewardType()}; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override {
    // Runs the check of the concrete data type, so for chests the id is looked up as well.
    RewardData.AssertSetupValidity(assert, container, source);
  }
};

class PlayerMetaCurrencyRewardLogic final : public BasePlayerQuantitativeRewardLogic<PlayerMetaCurrencyRewardData> {
 public:
  // The amount is evaluated like a value in a spin, so it may use everything that items can use.
  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;

  static void Describe(platform::Description<PlayerMetaCurrencyRewardLogic>& type);
};

class PlayerSeasonPassCurrencyRewardLogic final
    : public BasePlayerQuantitativeRewardLogic<PlayerSeasonPassCurrencyRewardData> {
 public:
  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;

  static void Describe(platform::Description<PlayerSeasonPassCurrencyRewardLogic>& type);
};

class RelicChestRewardLogic final : public BasePlayerQuantitativeRewardLogic<RelicChestRewardData> {
 public:
  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;

  static void Describe(platform::Description<RelicChestRewardLogic>& type);
};

// ---- Rewards that never change

struct BoosterRewardData {
  // This struct has no check of its own; ProgressionBoosterRewardLogic enforces the limit and also
  // refuses zero and negative durations.
  platform::TimeSpan BoosterDuration;  // a multiple of 15 minutes

  static void Describe(platform::Description<BoosterRewardData>& type);
};

// Makes runs pay more for a limited time.
class ProgressionBoosterRewardLogic final : public IPlayerReward {
 public:
  BoosterRewardData RewardData;

  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;
  std::vector<RewardType> GetAllRewardTypes() const override { return {RewardType::InGameResourceGainBooster}; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ProgressionBoosterRewardLogic>& type);
};

// Gives copies of one particular relic. Data goes into the DTO as configured and Amount becomes
// its quantity, so nothing here depends on the context or on chance.
class RelicInstanceRewardLogic final : public IPlayerReward {
 public:
  RelicInstanceRewardData Data;
  // The default of 0 fails the check, which asks for at least 1, so content has to set it.
  std::int32_t Amount = 0;  // the number of copies

  ConcreteRewards CreateConcreteRewards(const IGameContext& context) const override;
  std::vector<RewardType> GetAllRewardTypes() const override { return {RewardType::Relic}; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicInstanceRewardLogic>& type);
};

// The reward type is the template argument, so there are no fields to fill in or check. It is
// given with an amount of 1, as the benefit is either owned or not.
template <RewardType Kind>
class RemoveAdsLogic final : public IPlayerReward {
 public:
  ConcreteRewards CreateConcreteRewards(const IGameContext&) const override {
    return {platform::Make<RewardDTO>(Kind, 1)};
  }
  std::vector<RewardType> GetAllRewardTypes() const override { return {Kind}; }

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<RemoveAdsLogic>& type);
};

using RemoveInterstitialAdsRewardLogic = RemoveAdsLogic<RewardType::RemoveInterstitialAds>;
using RemoveRewardAdsLogic = RemoveAdsLogic<RewardType::RemoveRewardAds>;

// These specializations must be declared before anything uses them, so that every source file that
// includes this header refers to the definitions in the .cpp file.
template <>
void RemoveInterstitialAdsRewardLogic::Describe(platform::Description<RemoveAdsLogic>& type);
template <>
void RemoveRewardAdsLogic::Describe(platform::Description<RemoveAdsLogic>& type);

}  // namespace engine
