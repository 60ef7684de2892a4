#include "client/run/stage/earners.h"

#include <algorithm>
#include <functional>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/dto/game_dto.h"
#include "engine/model/run/session_data.h"

namespace client {

namespace {

const auto& PaidIn(const GameDataController& run) {
  return run.LastGameDto().Value()->GameSessionData.Statistics->PaidInRun;
}

}  // namespace

std::vector<Earner> EarnersOfRun(const GameDataController& run, const VarnholdResourceProvider& resources) {
  std::vector<Earner> earners;
  for (const auto& [id, coins] : PaidIn(run)) {
    const platform::Ptr<const IBaseEntityAsset> item = resources.GetEntity(id);
    // What a boss gives back, others have earned.
    const auto symbol = platform::As<const SymbolAsset>(item);
    if (item && coins > 0 && !(symbol && symbol->IsCurse())) earners.push_back({item, coins});
  }
  std::ranges::sort(earners, std::greater(), &Earner::Coins);
  return earners;
}

std::int64_t CoinsOfRules(const GameDataController& run) {
  const std::int64_t* const coins = PaidIn(run).Find(platform::Guid());
  return coins ? *coins : 0;
}

std::int64_t CoinsOfRun(const GameDataController& run) {
  std::int64_t sum = 0;
  for (const auto& [id, coins] : PaidIn(run)) sum += coins;
  return sum;
}

}  // namespace client
