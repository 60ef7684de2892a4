#include "engine/model/rewards/reward_dto.h"

#include <cmath>
#include <limits>

#include "platform/description.h"

namespace engine {

void RewardDTO::MultiplyRewardAmount(float multiplyBy) {
  constexpr float limit = 9223372036854775808.0f;  // 2^63
  const float product = std::floor(static_cast<float>(_amount) * multiplyBy);
  if (product >= limit) {
    _amount = std::numeric_limits<std::int64_t>::max();
  } else if (product >= -limit) {
    _amount = static_cast<std::int64_t>(product);
  } else {
    _amount = std::isnan(product) ? 0 : std::numeric_limits<std::int64_t>::min();
  }
}

void RewardDTO::Describe(platform::Description<RewardDTO>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.RewardDTO", "Varnhold.Core.Data")
      .Member<&RewardDTO::_type>("Type")
      .Member<&RewardDTO::_amount>("Amount");
}

template <>
void ExtendedRewardDTO<platform::Guid>::Describe(platform::Description<ExtendedRewardDTO>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.ExtendedRewardDTO`1[[Guid]]", "Varnhold.Core.Data")
      .Base<RewardDTO>()
      .Member<&ExtendedRewardDTO::ExtendedData>("ExtendedData");
}

template <>
void ExtendedRewardDTO<platform::TimeSpan>::Describe(platform::Description<ExtendedRewardDTO>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.ExtendedRewardDTO`1[[TimeSpan]]", "Varnhold.Core.Data")
      .Base<RewardDTO>()
      .Member<&ExtendedRewardDTO::ExtendedData>("ExtendedData");
}

template <>
void ExtendedRewardDTO<RelicInstanceRewardData>::Describe(platform::Description<ExtendedRewardDTO>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.ExtendedRewardDTO`1[[RelicInstanceRewardData]]", "Varnhold.Core.Data")
      .Base<RewardDTO>()
      .Member<&ExtendedRewardDTO::ExtendedData>("ExtendedData");
}

void RelicInstanceRewardData::Describe(platform::Description<RelicInstanceRewardData>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.RelicInstanceRewardData", "Varnhold.Core.Data")
      .Member<&RelicInstanceRewardData::TypeId>("TypeId");
}

}  // namespace engine
