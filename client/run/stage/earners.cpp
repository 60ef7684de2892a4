/*
 * Sorts what was paid in a run by who paid it. The engine's statistics hold coins by id, and the
 * content tells what an id is: an id with an entity is a symbol or relic, and one without counts
 * as a rule. The lists leave out whoever has paid nothing or less, while the sum takes in negative
 * amounts too.
 */
#include "client/run/stage/earners.h"

#include <algorithm>
#include <functional>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/ui/text/terms/term.h"
#include "engine/dto/game_dto.h"
#include "engine/model/run/session_data.h"

namespace client {

namespace {

constexpr Term RuleOfTheRun{"Items/Rule Of The Run"};

// Needs an answer from the engine that has statistics, as neither is checked here.
const auto& PaidIn(const GameDataController& run) {
  return run.LastGameDto().Value()->GameSessionData.Statistics->PaidInRun;
}

}  // namespace

std::vector<Earner> AllEarnersOfRun(const GameDataController& run, const VarnholdResourceProvider& resources) {
  std::vector<Earner> earners;
  for (const auto& [id, coins] : PaidIn(run)) {
    const platform::Ptr<const IBaseEntityAsset> item = resources.GetEntity(id);
    if (item && coins > 0) earners.push_back({item, coins});
  }
  std::ranges::sort(earners, std::greater(), &Earner::Coins);
  return earners;
}

std::vector<Earner> EarnersOfRun(const GameDataController& run, const VarnholdResourceProvider& resources) {
  std::vector<Earner> earners = AllEarnersOfRun(run, resources);
  // Relics fail the cast and stay. Erasing keeps the order, so the list is still sorted by coins.
  std::erase_if(earners, [](const Earner& earner) {
    const auto symbol = platform::As<const SymbolAsset>(earner.Item);
    return symbol && symbol->IsCurse();
  });
  return earners;
}

std::vector<SpinPayer> RulesThatPaidIn(const GameDataController& run, const VarnholdResourceProvider& resources) {
  std::vector<SpinPayer> rules;
  for (const auto& [id, coins] : PaidIn(run)) {
    if (coins > 0 && !resources.GetEntity(id)) rules.push_back({SpinPayer::OfARule, coins, NameOfRule(id, resources)});
  }
  return rules;
}

std::string NameOfRule(const platform::Guid& id, const VarnholdResourceProvider& resources) {
  // A rule that the content doesn't know gets a general name instead of an empty one.
  const platform::Ptr<const GameModifierAsset> rule = resources.GetGameModifierAsset(id);
  return rule ? rule->Title() : RuleOfTheRun();
}

std::int64_t CoinsOfRun(const GameDataController& run) {
  std::int64_t sum = 0;
  for (const auto& [id, coins] : PaidIn(run)) sum += coins;
  return sum;
}

}  // namespace client
