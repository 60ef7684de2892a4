// The bonuses on the experience that the player gains. Each service that gives a bonus answers the collect request for
// its kind.
#pragma once

#include <vector>

#include "platform/core/date_time.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

struct BaseXpDetailsDTO : platform::Object {
  float BonusAmount;

 protected:
  explicit BaseXpDetailsDTO(float bonusAmount) : BonusAmount(bonusAmount) {}
};

struct AdditiveXpDetailsDto : BaseXpDetailsDTO {
 protected:
  using BaseXpDetailsDTO::BaseXpDetailsDTO;
};

// The part that all players get.
struct StartingXpDetailsDto final : AdditiveXpDetailsDto {
  StartingXpDetailsDto() : AdditiveXpDetailsDto(1) {}
};

struct EntityBaseXpDetailsDto final : AdditiveXpDetailsDto {
  EntityBaseXpDetailsDto(float bonusAmount, const platform::Guid& entityId)
      : AdditiveXpDetailsDto(bonusAmount), EntityId(entityId) {}

  platform::Guid EntityId;  // in content
};

struct MultiplicativeXpDetailsDTO : BaseXpDetailsDTO {
  explicit MultiplicativeXpDetailsDTO(float bonusAmount) : BaseXpDetailsDTO(bonusAmount) {}
};

struct XpBoosterRewardXpDetailsDTO final : MultiplicativeXpDetailsDTO {
  XpBoosterRewardXpDetailsDTO(float bonusAmount, platform::DateTime activeUntil)
      : MultiplicativeXpDetailsDTO(bonusAmount), ActiveUntil(activeUntil) {}

  platform::DateTime ActiveUntil;
};

struct XpConsecutiveLoginsDto final : MultiplicativeXpDetailsDTO {
  using MultiplicativeXpDetailsDTO::MultiplicativeXpDetailsDTO;
};

struct XpDetailsDTO {
  std::vector<platform::Ref<AdditiveXpDetailsDto>> AdditiveDetails;  // starting with StartingXpDetailsDto
  std::vector<platform::Ref<MultiplicativeXpDetailsDTO>> MultiplicativeDetails;
};

// ---- The older format, in which all bonuses are multipliers. Answers use the format above.

struct BaseXpMultiplierDetailsDTO {
  float XpMultiplier = 0;
};

struct StartingXpMultiplierDetailsDTO final : BaseXpMultiplierDetailsDTO {};

struct EntityBaseXpMultiplierDetailsDto final : BaseXpMultiplierDetailsDTO {
  platform::Guid EntityId;
};

}  // namespace engine
