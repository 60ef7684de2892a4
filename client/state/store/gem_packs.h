// The bundles that hold gems and nothing else, for money.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/dto/premium_shop_dto.h"

namespace client {

class VarnholdResourceProvider;

std::int64_t SizeOfGemPack(const engine::PremiumShopBundleDTO& pack);

// The smallest first. A bundle that content places among them although it is none is reported and left out.
std::vector<engine::PremiumShopBundleDTO> GemPacksOf(const engine::PremiumShopDTO& shop,
                                                     const VarnholdResourceProvider& resourceProvider);

}  // namespace client
