// Texts for currencies and chests.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "client/contracts/visual_resource_type.h"

namespace client {

enum class ClientRewardType : std::int32_t;
struct ClientRewardData;

// Empty if the reward is neither a currency nor a token.
std::optional<VisualResourceType> VisualResourceTypeOf(ClientRewardType type);

// Returns the tag for the icon. Each of these throws for types that only the other knows.
std::string GetCurrencyIcon(VisualResourceType type);
std::string GetChestIcon(VisualResourceType type);
// For a currency, a token or a chest.
std::string GetRewardIcon(const ClientRewardData& reward);

// For example "1,200" and the icon. If the player can't pay the amount, it has a warning colour.
std::string GetCurrencyFormatted(std::int64_t value, VisualResourceType type, bool hasEnoughCurrency = true,
                                 std::string_view templateValueIcon = "{0}{1}");

// For example "1,200" or "−1,200".
std::string TellCoins(std::int64_t coins);

}  // namespace client
