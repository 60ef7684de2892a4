// What the screen needs to know of an option and the engine doesn't say outright, found by walking its actions in their
// order. Options that combine others have nothing of their own to show.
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
class SpinContext;

struct CurrencyRequirement {
  engine::MetaGameResourceType ResourceType{};
  std::int32_t CurrencyAmount = 0;  // positive
};

struct OptionNumber {
  std::string Description;
  std::string Value;
};

class QuestionMarkOptionClientViewGetter {
 public:
  using Option = engine::IQuestionMarkOptionMetadata;

  QuestionMarkOptionClientViewGetter(IMetaEngineBridge& metaEngine, GameDataController& gameData,
                                     const SpinContext& spinContext, const VarnholdResourceProvider& resourceProvider)
      : _metaEngine(metaEngine), _gameData(gameData), _spinContext(spinContext), _resourceProvider(resourceProvider) {}

  // For {0}, {1}… in its text: what it would take from or add to the stage's balance now, or how many symbols there are
  // to choose from for a boost.
  std::vector<OptionNumber> GetClientViewData(const Option& option) const;
  // A line for each such number of the event, for authors.
  std::string EditorGetOptionsDescription(const QuestionMarkAsset& asset) const;
  // The gems and coins that it costs, whether or not the player has them.
  std::vector<CurrencyRequirement> CheckIfQuestionMarkOptionRequirePay(const Option& option) const;
  // All that it costs, the run's marks too.
  std::vector<ClientRewardType> CurrenciesToPay(const Option& option) const;
  // The run's marks that it brings, below 0 if it costs them.
  std::int32_t MarksOf(const Option& option) const;
  platform::Task<ClientRewards> GetRewardsMetaData(const Option& option) const;

 private:
  IMetaEngineBridge& _metaEngine;
  GameDataController& _gameData;
  const SpinContext& _spinContext;
  const VarnholdResourceProvider& _resourceProvider;
};

}  // namespace client
