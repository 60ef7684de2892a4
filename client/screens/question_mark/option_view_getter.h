// Finds values of an option that the engine doesn't provide directly, by searching its actions in their order. Options
// that combine others have no values of their own.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/integration/rewards/client_rewards.h"

namespace engine {
class IQuestionMarkOptionMetadata;
}

namespace client {

class QuestionMarkAsset;

struct CurrencyRequirement {
  engine::MetaGameResourceType ResourceType{};
  std::int32_t CurrencyAmount = 0;  // always positive
};

struct OptionNumber {
  std::string Description;
  std::string Value;
};

class QuestionMarkOptionClientViewGetter {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
  };

  using Option = engine::IQuestionMarkOptionMetadata;

  explicit QuestionMarkOptionClientViewGetter(const Needs& needs) : _needs(needs) {}

  // The values for {0}, {1}… in the option's text, which no text uses at present. Each is the amount that the option
  // would now add to the stage's balance or take from it.
  std::vector<OptionNumber> GetClientViewData(const Option& option) const;
  // One line for each such number of the question mark, for authors.
  std::string EditorGetOptionsDescription(const QuestionMarkAsset& asset) const;
  // The gems and florins that the option costs, even if the player doesn't have them.
  std::vector<CurrencyRequirement> CheckIfQuestionMarkOptionRequirePay(const Option& option) const;
  // All currencies that the option costs, including the run's marks.
  std::vector<ClientRewardType> CurrenciesToPay(const Option& option) const;
  // The marks that the option gives. Negative if it costs marks.
  std::int32_t MarksOf(const Option& option) const;
  platform::Task<ClientRewards> GetRewardsMetaData(const Option& option) const;

 private:
  const Needs _needs;
};

}  // namespace client
