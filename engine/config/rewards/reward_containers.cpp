/*
 * Combines rewards into larger ones: one container gives all its parts, one draws some of them by
 * weight, and one splits an amount at random between currencies. The first two hold other rewards,
 * possibly containers again, so both creating rewards and listing types descend through the whole
 * tree and return one flat list. Listing the types draws nothing and names everything that could
 * come out. IsAllowedOutOfGame depends on this to judge a reward before it is given.
 */
#include "engine/config/rewards/reward_containers.h"

#include <algorithm>

#include "engine/foundations/game_container.h"
#include "engine/model/rewards/reward_dto.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// Takes the second list by value and moves its elements out. The callers pass temporary results,
// so nothing is copied.
template <class T>
void Append(std::vector<T>& list, std::vector<T> more) {
  std::ranges::move(more, std::back_inserter(list));
}

}  // namespace

// One in-game type anywhere in a container is enough to refuse the whole reward, even if it
// belongs to an option that is rarely drawn. A reward that lists no types is allowed.
bool IsAllowedOutOfGame(const IPlayerReward& reward) {
  return std::ranges::none_of(reward.GetAllRewardTypes(), IsInGameReward);
}

ConcreteRewards AndPlayerRewardContainerLogic::CreateConcreteRewards(const IGameContext& context) const {
  ConcreteRewards rewards;
  // The parts are created in the configured order, and all of them get the same context. An empty
  // container gives an empty list.
  for (const auto& reward : RewardsData.Rewards) Append(rewards, reward->CreateConcreteRewards(context));
  return rewards;
}

// Types are not made unique: two parts that both give soft currency list it twice.
std::vector<RewardType> AndPlayerRewardContainerLogic::GetAllRewardTypes() const {
  std::vector<RewardType> types;
  for (const auto& reward : RewardsData.Rewards) Append(types, reward->GetAllRewardTypes());
  return types;
}

void AndPlayerRewardContainerLogic::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                        Ptr<const Object> source) const {
  assert.AssertIntegrity(RewardsData.Rewards, source, false);
}

// Makes two kinds of draw: first how many rewards to give, then that many options. The drawn
// options create their rewards at once, so a container among them makes its own draws from the
// same context before the next option is picked.
ConcreteRewards WeightedPlayerRewardContainerLogic::CreateConcreteRewards(const IGameContext& context) const {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  const std::int32_t amount =
      WeightedChanceGenerator<std::int32_t>(random, RewardsData.AmountWeightChances).GenerateWeightedResult();
  // Built once before the loop, so all draws of one call go through the same generator.
  WeightedChanceGenerator<platform::Ref<const IPlayerReward>> options(random, RewardsData.RewardsWeightChances);
  ConcreteRewards rewards;
  for (std::int32_t i = 0; i < amount; ++i) {
    Append(rewards, options.GenerateWeightedResult()->CreateConcreteRewards(context));
  }
  return rewards;
}

// Lists the types of all options regardless of their weights, so the result is usually wider than
// what a single draw gives.
std::vector<RewardType> WeightedPlayerRewardContainerLogic::GetAllRewardTypes() const {
  std::vector<RewardType> types;
  for (const auto& option : RewardsData.RewardsWeightChances) Append(types, option->Result->GetAllRewardTypes());
  return types;
}

void WeightedPlayerRewardContainerLogic::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const Object> source) const {
  // The names are bound by position, so the struct must hold exactly these two fields, with the
  // amounts first.
  const auto& [amounts, options] = RewardsData;
  assert.IsNotNullOrEmpty(amounts, "AmountWeightChances is null or empty", source);
  assert.IsNotNullOrEmpty(options, "RewardsWeightChances is null or empty", source);
  for (const auto& amount : amounts) {
    // With three options, amounts of 1 to 3 pass, while 0 and 4 fail. Each amount that can be
    // drawn is checked, whatever its weight.
    assert.IsTrue(amount->Result > 0 && amount->Result <= std::ssize(options),
                  "chance.Result > 0 && chance.Result <= RewardsWeightChances.Count", source);
  }
  for (const auto& option : options) assert.AssertIntegrity(option->Result, source, false);
}

// Rounds the total down to whole batches, cuts it into random pieces and gives each piece to a
// randomly picked currency. With a total of 107 and batches of 25, 7 are dropped and the pieces
// add up to 100. A total below one batch, such as 20, is rounded to 0 and gives an empty list.
ConcreteRewards BatchedPlayerRewardContainerData::Split(const IGameContext& context) const {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  std::int32_t left = TotalAmount->Get(context);
  const std::int32_t batch = BatchSize->Get(context);
  // Has to come before the remainder is taken, since dividing by zero is undefined. The provider's
  // value is known only with a context, so the setup check cannot do this.
  if (batch < 1) throw platform::Exception("A reward cannot be split into batches of " + std::to_string(batch));
  left -= left % batch;

  // Pieces for the same currency are added up, so the result has at most one DTO for each
  // currency, and none for a currency that was never picked.
  platform::OrderedMap<MetaGameResourceType, std::int64_t> sums;
  while (left > 0) {
    // The upper limit is the smaller of the batch size and what is left, which keeps the last
    // piece from exceeding the total. The lower limit of 1 makes each piece reduce the rest, so
    // the loop ends.
    const std::int32_t piece = random.Range(1, std::min(batch, left), true);
    sums[random.PickOne(RewardOptions)] += piece;
    left -= piece;
  }
  ConcreteRewards rewards;
  for (const auto& [currency, sum] : sums) rewards.push_back(platform::Make<RewardDTO>(ToRewardType(currency), sum));
  return rewards;
}

void BatchedPlayerRewardContainerData::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                           Ptr<const Object> source) const {
  // The split picks from this list for every piece, so it needs at least one currency.
  assert.IsNotNullOrEmpty(RewardOptions, "RewardOptions is null or empty", nullptr);
  assert.AssertIntegrity(TotalAmount, source, false);
  assert.AssertIntegrity(BatchSize, source, false);
}

ConcreteRewards BatchedPlayerRewardContainerLogic::CreateConcreteRewards(const IGameContext& context) const {
  return ContainerData.Split(context);
}

// Names every currency option, including those that a given split may not pick. It uses the same
// conversion as Split, so the types match those of the DTOs.
std::vector<RewardType> BatchedPlayerRewardContainerLogic::GetAllRewardTypes() const {
  std::vector<RewardType> types;
  std::ranges::transform(ContainerData.RewardOptions, std::back_inserter(types), ToRewardType);
  return types;
}

void BatchedPlayerRewardContainerLogic::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                            Ptr<const Object> source) const {
  ContainerData.AssertSetupValidity(assert, container, source);
}

void AndPlayerRewardContainerData::Describe(Description<AndPlayerRewardContainerData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Container.AndPlayerRewardContainerData", "Varnhold.Core.Data")
      .Member<&AndPlayerRewardContainerData::Rewards>("Rewards");
}

void WeightedPlayerRewardContainerData::Describe(Description<WeightedPlayerRewardContainerData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Container.WeightedPlayerRewardContainerData", "Varnhold.Core.Data")
      .Member<&WeightedPlayerRewardContainerData::AmountWeightChances>("AmountWeightChances")
      .Member<&WeightedPlayerRewardContainerData::RewardsWeightChances>("RewardsWeightChances");
}

// Describes only the configuration. The logic class below registers it as its ContainerData field,
// and the other two containers are divided into data and logic in the same way.
void BatchedPlayerRewardContainerData::Describe(Description<BatchedPlayerRewardContainerData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Container.BatchedPlayerRewardContainerData", "Varnhold.Core.Data")
      .Member<&BatchedPlayerRewardContainerData::RewardOptions>("RewardOptions")
      .Member<&BatchedPlayerRewardContainerData::TotalAmount>("TotalAmount")
      .Member<&BatchedPlayerRewardContainerData::BatchSize>("BatchSize");
}

void AndPlayerRewardContainerLogic::Describe(Description<AndPlayerRewardContainerLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.AndPlayerRewardContainerLogic", "Varnhold.GameLogic")
      .Member<&AndPlayerRewardContainerLogic::RewardsData>("RewardsData");
}

void WeightedPlayerRewardContainerLogic::Describe(Description<WeightedPlayerRewardContainerLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.WeightedPlayerRewardContainerLogic", "Varnhold.GameLogic")
      .Member<&WeightedPlayerRewardContainerLogic::RewardsData>("RewardsData");
}

void BatchedPlayerRewardContainerLogic::Describe(Description<BatchedPlayerRewardContainerLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.BatchedPlayerRewardContainerLogic", "Varnhold.GameLogic")
      .Member<&BatchedPlayerRewardContainerLogic::ContainerData>("ContainerData");
}

}  // namespace engine
