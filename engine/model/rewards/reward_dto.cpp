/*
 * Scales reward amounts and describes the reward types for saving. An extended reward is described
 * as a RewardDTO plus its ExtendedData, so the type and amount are listed in one place only. Each
 * kind of extra data has its own specialization, because the type name contains the name of the
 * data.
 */
#include "engine/model/rewards/reward_dto.h"

#include <cmath>

#include "engine/foundations/math_utils.h"
#include "platform/core/description.h"

namespace engine {

void RewardDTO::MultiplyRewardAmount(float multiplyBy) {
  // An amount of 15 multiplied by 1.5 is 22.5 and becomes 22. The new amount replaces the old one,
  // so repeated calls build on results that are already rounded.
  _amount = CutToWhole<std::int64_t>(std::floor(static_cast<float>(_amount) * multiplyBy));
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

// The extended reward above only refers to this struct as a member, so its own field is described
// separately.
void RelicInstanceRewardData::Describe(platform::Description<RelicInstanceRewardData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Atomic.Relic.RelicInstanceRewardData", "Varnhold.Core.Data")
      .Member<&RelicInstanceRewardData::TypeId>("TypeId");
}

}  // namespace engine
