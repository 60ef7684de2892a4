// The bonuses that shape the player's gains of experience, one by one.
// Whoever grants a bonus answers the collect request for its kind.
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

// What everybody gets.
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
  std::vector<platform::Ref<AdditiveXpDetailsDto>> AdditiveDetails;  // the starting one first
  std::vector<platform::Ref<MultiplicativeXpDetailsDTO>> MultiplicativeDetails;
};

// ---- The older form, in which every bonus is a multiplier. Answers carry the one above.

struct BaseXpMultiplierDetailsDTO {
  float XpMultiplier = 0;
};

struct StartingXpMultiplierDetailsDTO final : BaseXpMultiplierDetailsDTO {};

struct EntityBaseXpMultiplierDetailsDto final : BaseXpMultiplierDetailsDTO {
  platform::Guid EntityId;
};

}  // namespace engine
