// What the player's currencies are called, and what they are for.
#pragma once

#include <cstdint>
#include <string>

#include "client/contracts/client_reward_data.h"

namespace client {

class RewardIconResourceProvider;
class ToastProvider;

// The text with its name, if it has one. What it is for is under the same with " Use", and in a word or two with "
// For".
std::string TermOfCurrency(ClientRewardType type);
// "Reroll" of one, and "Rerolls" of more. Empty if it has none.
std::string NameOfCurrency(ClientRewardType type, std::int64_t amount);

// "gems for the shop", or its name alone.
std::string PurposeOfCurrency(ClientRewardType type, std::int64_t amount);

// Whether there is more to say, which a tap may ask for.
bool IsCurrencyExplained(ClientRewardType type);
void ExplainCurrency(ClientRewardType type, ToastProvider& toasts, const RewardIconResourceProvider& icons);

}  // namespace client
