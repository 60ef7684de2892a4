// Currencies and chests within a text.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "client/contracts/visual_resource_type.h"

namespace client {

enum class ClientRewardType : std::int32_t;
struct ClientRewardData;

// Empty for a reward that is no currency or token.
std::optional<VisualResourceType> VisualResourceTypeOf(ClientRewardType type);

// The tag that draws it. Each throws for what the other knows.
std::string GetCurrencyIcon(VisualResourceType type);
std::string GetChestIcon(VisualResourceType type);
// Of a currency, a token or a chest.
std::string GetRewardIcon(const ClientRewardData& reward);

// "1,200" and its icon. An amount that the player cannot pay is in the colour of a warning.
std::string GetCurrencyFormatted(std::int64_t value, VisualResourceType type, bool hasEnoughCurrency = true,
                                 std::string_view templateValueIcon = "{0}{1}");

// "1,200" or "−1,200".
std::string TellCoins(std::int64_t coins);

// As round as an average is true, so that it stays the same while little changes.
std::int64_t Roughly(std::int64_t coins);

// In no more than four characters, rounded down: "950", "1.2k", "15k", "2M". For badges, which grow no wider.
std::string Briefly(std::int64_t amount);

}  // namespace client
