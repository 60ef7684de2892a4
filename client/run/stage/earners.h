#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/ref.h"

namespace client {

class IBaseEntityAsset;
class RunDiary;
class VarnholdResourceProvider;

// What all symbols or relics of one kind have paid.
struct Earner {
  platform::Ptr<const IBaseEntityAsset> Item;
  std::int64_t Coins = 0;
};

// In the whole run; who has earned most comes first.
std::vector<Earner> EarnersOfRun(RunDiary& diary, const VarnholdResourceProvider& resources);

}  // namespace client
