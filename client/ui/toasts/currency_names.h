// The names of the player's currencies, and explanations of them.
#pragma once

#include <cstdint>
#include <string>

#include "client/contracts/client_reward_data.h"

namespace client {

class RewardIconResourceProvider;
class ToastProvider;

// The term for the name. Empty if there is none. The explanation has the same term with " Use", and a very short one
// with " For".
std::string TermOfCurrency(ClientRewardType type);
// For example "Reroll" for one and "Rerolls" for more. Empty if there is no name.
std::string NameOfCurrency(ClientRewardType type, std::int64_t amount);

// For example "gems for the shop", or only the name.
std::string PurposeOfCurrency(ClientRewardType type, std::int64_t amount);

// Whether there is an explanation that a tap can open.
bool IsCurrencyExplained(ClientRewardType type);
void ExplainCurrency(ClientRewardType type, ToastProvider& toasts, const RewardIconResourceProvider& icons);

}  // namespace client
