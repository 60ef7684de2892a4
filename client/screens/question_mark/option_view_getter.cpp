/*
 * Works out what an option costs and gives by searching the engine's actions behind it. The
 * methods first flatten the option into a list of game actions and then pick out the action types
 * they know, skipping the rest. Amounts that the engine computes are asked for through the bridge
 * at the moment of the call, so the answers hold only for the current state of the game. Nothing
 * is cached.
 */
#include "client/screens/question_mark/option_view_getter.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <iterator>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/run_state.h"

namespace client {

using namespace platform;

namespace {

using GameActions = std::vector<Ptr<const engine::IGameLogicAction>>;

// Goes depth first through compound actions, so the actions come out in the order in which they
// are listed. Other kinds of question mark action add nothing.
void CollectGameActions(const engine::IQuestionMarkAction& action, GameActions& found) {
  if (const auto single = As<const engine::GameActionQuestionMarkAction>(action)) found.push_back(single->ToPerform);
  if (const auto compound = As<const engine::CompoundQuestionMarkAction>(action)) {
    for (const auto& part : compound->Actions) CollectGameActions(*part, found);
  }
}

// Gives an empty list for an option that isn't plain, so callers need no check of their own.
GameActions GameActionsOf(const engine::IQuestionMarkOptionMetadata& option) {
  GameActions found;
  if (const auto plain = As<const engine::QuestionMarkOptionMetadata>(option))
    CollectGameActions(*plain->ToPerform, found);
  return found;
}

// Reads the result without waiting, because queries are answered at once.
template <class T>
T ValueOf(IMetaEngineBridge& metaEngine, const Ref<const engine::IValueProvider<T>>& provider) {
  return metaEngine.GetValueProviderValue<T>({provider}).Result().Body.value().Value;
}

}  // namespace

std::vector<OptionNumber> QuestionMarkOptionClientViewGetter::GetClientViewData(const Option& option) const {
  std::vector<OptionNumber> values;
  for (const auto action : GameActionsOf(option)) {
    if (const auto multiply = As<const engine::MultiplyBalanceAction>(action)) {
      const auto balance = static_cast<float>(_needs.GameData.StageCurrency().Data().Value());
      // The ratio is what remains, so the payment is the rest. With a ratio of 0.75 and a balance
      // of 101, pay is 0.25 and the value is 25.25, rounded up to "26".
      const float pay = 1 - multiply->NewBalanceRatio;
      values.push_back({fmt::format("MultiplyBalanceAction - Pay {0} Balance", pay),
                        fmt::format("{:.0f}", std::ceil(balance * pay))});
    } else if (const auto add = As<const engine::AddStageBalanceAction>(action)) {
      values.push_back(
          {"AddStageBalanceAction - Pay StageBalance", std::to_string(ValueOf(_needs.MetaBridge, add->AmountToAdd))});
    }
  }
  return values;
}

std::string QuestionMarkOptionClientViewGetter::EditorGetOptionsDescription(const QuestionMarkAsset& asset) const {
  std::string lines;
  // Runs on across the options instead of starting again: two options with one number each give
  // the indexes 0 and 1.
  int index = 0;
  for (const QuestionMarkOptionMetadataClient& option : asset.Options()) {
    for (const OptionNumber& number : GetClientViewData(option.EngineMetadata()))
      lines += fmt::format("index :[{0}] - {1}\n", index++, number.Description);
  }
  return lines;
}

std::vector<CurrencyRequirement> QuestionMarkOptionClientViewGetter::CheckIfQuestionMarkOptionRequirePay(
    const Option& option) const {
  std::vector<CurrencyRequirement> costs;
  for (const auto action : GameActionsOf(option)) {
    const auto add = As<const engine::AddCurrencyAction>(action);
    // Other actions count as 0, which the next line drops together with gains. An amount of -50
    // becomes a cost of 50. Two actions that take the same currency give two entries.
    const std::int32_t amount = add ? ValueOf(_needs.MetaBridge, add->AmountToAdd) : 0;
    if (amount < 0) costs.push_back({ValueOf(_needs.MetaBridge, add->CurrencyType), -amount});
  }
  return costs;
}

std::vector<ClientRewardType> QuestionMarkOptionClientViewGetter::CurrenciesToPay(const Option& option) const {
  std::vector<ClientRewardType> currencies;
  for (const CurrencyRequirement& cost : CheckIfQuestionMarkOptionRequirePay(option))
    currencies.push_back(ToClientRewardType(cost.ResourceType));
  // Uses the sum, so an option that both takes and gives marks is listed only if it takes more.
  if (MarksOf(option) < 0) currencies.push_back(ClientRewardType::MidRunShopCurrency);
  return currencies;
}

std::int32_t QuestionMarkOptionClientViewGetter::MarksOf(const Option& option) const {
  std::int32_t marks = 0;
  // Combined options are searched part by part here, because GameActionsOf finds nothing in them.
  // Parts with 30 and -50 marks give -20.
  if (const auto all = As<const engine::QuestionMarkAndOptionMetadata>(option)) {
    for (const auto& part : all->Options) marks += MarksOf(*part);
  }
  for (const auto action : GameActionsOf(option)) {
    if (const auto add = As<const engine::AddInGameCurrencyAction>(action))
      marks += ValueOf(_needs.MetaBridge, add->Amount);
  }
  return marks;
}

Task<ClientRewards> QuestionMarkOptionClientViewGetter::GetRewardsMetaData(const Option& option) const {
  ClientRewards rewards;
  for (const auto action : GameActionsOf(option)) {
    // Asks for one action after another, which keeps the rewards in the order of the actions.
    for (ClientRewardData& reward :
         co_await GetClientRewardsFromGameLogicAction(_needs.MetaBridge, *action, _needs.Resources)) {
      rewards.push_back(std::move(reward));
    }
  }
  co_return rewards;
}

}  // namespace client
