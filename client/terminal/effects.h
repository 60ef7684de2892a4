// Content has no texts yet, so what an offer or an item does is read off the actions that it is made of.
#pragma once

#include <string>
#include <vector>

#include "platform/core/ref.h"

namespace engine {
class GameMetadataController;
class IQuestionMarkOptionMetadata;
}  // namespace engine

namespace client {

// "Pay 20 coins, get 3 reroll tokens".
std::string DescribeOption(const engine::IQuestionMarkOptionMetadata& option,
                           const engine::GameMetadataController& content);

// What a component gives without an event that says so: tokens, picks, the currencies that outlast the run.
std::vector<std::string> GiftsOf(platform::Ptr<const platform::Object> component);
// Upgrades have no event either.
bool Upgrades(platform::Ptr<const platform::Object> component);

}  // namespace client
