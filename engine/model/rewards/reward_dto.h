// Rewards as they are given and shown. They are also saved inside notifications that wait to be claimed.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

class RewardDTO : public IConcreteRewardData {
 public:
  RewardDTO() = default;
  RewardDTO(RewardType type, std::int64_t amount) : _type(type), _amount(amount) {}

  RewardType Type() const override { return _type; }
  std::int64_t Amount() const override { return _amount; }
  // Calculates in single precision and rounds down, so amounts above 2^24 lose their last digits.
  void MultiplyRewardAmount(float multiplyBy) override;

  static void Describe(platform::Description<RewardDTO>& type);

 private:
  RewardType _type{};
  std::int64_t _amount = 0;
};

// A reward with more data than its amount: which chest, which relic, or how long.
template <class TExtendedData>
class ExtendedRewardDTO final : public RewardDTO {
 public:
  ExtendedRewardDTO() = default;
  ExtendedRewardDTO(RewardType type, std::int64_t amount, TExtendedData identifier)
      : RewardDTO(type, amount), ExtendedData(std::move(identifier)) {}

  TExtendedData ExtendedData{};

  static void Describe(platform::Description<ExtendedRewardDTO>& type);
};

struct RelicInstanceRewardData {
  platform::Guid TypeId;

  static void Describe(platform::Description<RelicInstanceRewardData>& type);
};

}  // namespace engine
