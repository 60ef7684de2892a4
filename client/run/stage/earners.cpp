#include "client/run/stage/earners.h"

#include <algorithm>
#include <functional>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/run/stage/run_diary.h"

namespace client {

std::vector<Earner> EarnersOfRun(RunDiary& diary, const VarnholdResourceProvider& resources) {
  std::vector<Earner> earners;
  for (const auto& [id, coins] : diary.Earned()) {
    const platform::Ptr<const IBaseEntityAsset> item = resources.GetEntity(id);
    // What a boss gives back, others have earned.
    const auto symbol = platform::As<const SymbolAsset>(item);
    if (coins > 0 && !(symbol && symbol->IsCurse())) earners.push_back({item, coins});
  }
  std::ranges::sort(earners, std::greater(), &Earner::Coins);
  return earners;
}

}  // namespace client
